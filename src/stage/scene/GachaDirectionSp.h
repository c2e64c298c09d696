#pragma once

#include "sound/SoundManagerEx.h"

// The special direction of a gacha, which plays a battle scene.
class GachaDirectionSp {
 public:
  static bool isValid() { return false; } // one plays
  // The scene's own sounds are not to be heard: the direction tells the sound manager.
  static bool isSilent() { return SoundManagerEx::isValid() && SoundManagerEx::instance()->isSceneSilent; }

  // The motions of its characters tell it what they did.
  static void OnDeleteSpecialBG() {}
};
