#pragma once

#include "sound/SoundManagerEx.h"

// A gacha shows a card's special skill, as a battle would: GachaDirectionSp plays it.
namespace GachaScene {

inline bool isShown = false;
// Its own sounds are not to be heard: whoever shows it has others.
inline bool isSilent() {
  return SoundManagerEx::isValid() && SoundManagerEx::instance()->isSceneSilent;
}

} // namespace GachaScene
