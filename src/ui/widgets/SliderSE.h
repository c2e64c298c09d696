#pragma once

#include <string>

#include "engine/describe/Description.h"
#include "engine/objects/Component.h"

class SliderEx;

// Gives the slider on its object a sound; without it, it is silent.
class SliderSE : public engine::Component {
 public:
  enum class SEType : int32_t {
    None, // the sound of that name
    Normal,
  };

  SEType seType = SEType::Normal;
  std::string soundName;

  void OnValueChanged() const;
  // What start-up connects to the changes of all sliders.
  static void OnValueChangedSent(SliderEx& slider);

  COMPONENT(SliderSE, Component, seType, soundName)
};
ENUM_NAMES(SliderSE::SEType, None, Normal)
