#pragma once

#include <string_view>

#include "battle/screen/InGameTelop.h"

class TextEx;

// Tells which of how many waves begins. Its effect may have both numbers as well, each a particle system with a sheet
// of 16 pictures that begins with the ten digits.
class InGameWave : public InGameTelop {
 public:
  engine::Ref<TextEx> txt_Number; // "2 / 3"

  void Setup(int32_t waveNow, int32_t waveMax);
  static void SetupFxNumber(EffectCtrl& effect, std::string_view objectName, int32_t number);

  COMPONENT_CLASS(InGameWave, InGameTelop)
};
