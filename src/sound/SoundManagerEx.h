#pragma once

#include <cstdint>
#include <string>

#include "core/objects/ComponentSingleton.h"

// The music of the game.
class SoundManagerEx : public ComponentSingleton<SoundManagerEx> {
 public:
  int32_t currentBGMID = -1;

  // Fades the one that plays out, in seconds.
  void ChangeBGM(int32_t bgm_id, float /*volume*/, float /*fadeout_time*/) { currentBGMID = bgm_id; }

  void PlaySE(const std::string& /*name*/) {}
  void ClearCache() {}
  void UpdateVoiceCharaRandom() {}

  COMPONENT(SoundManagerEx, ComponentSingleton<SoundManagerEx>)
};
