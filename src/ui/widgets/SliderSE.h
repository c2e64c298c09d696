#pragma once

#include <string>

#include "engine/describe/Description.h"
#include "engine/objects/Component.h"

class SliderEx;

enum class SliderSoundType : int32_t {
  None, // the sound of that name
  Normal,
};
ENUM_NAMES(SliderSoundType, None, Normal)

// Gives the slider on its object a sound; without it, it is silent.
class SliderSE : public engine::Component {
 public:
  using SEType = SliderSoundType;

  SEType seType = SEType::Normal;
  std::string soundName;

  void OnValueChanged() const;
  // What start-up connects to the changes of all sliders.
  static void OnValueChangedSent(SliderEx& slider);

  COMPONENT(SliderSE, Component, seType, soundName)
};
