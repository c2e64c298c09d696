#pragma once

#include <string_view>

#include "engine/motion/StateBehaviour.h"

// Marks the states of a controller that have a placeholder, for which every character brings a clip of its own.
class AnimatorDummyClipBehaviour final : public engine::StateBehaviour {
 public:
  static constexpr std::string_view dummyClipKey = "DUMMY_"; // how the names of placeholders begin
};
