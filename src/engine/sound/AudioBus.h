#pragma once

#include <array>
#include <memory>
#include <vector>

#include "engine/sound/AudioEffect.h"
#include "engine/sound/AudioVoice.h"

namespace engine {

// Where sounds come together: it has a volume and effects for all of them, and can let them stand still.
struct AudioBus {
  size_t into = 0; // an earlier one; what comes into the first is heard
  Ramp volume{1};
  Ramp flow{1}; // at 0 its sounds wait
  std::vector<std::unique_ptr<AudioEffect>> effects;

  // For the mixer.
  struct Way {
    float *left = nullptr, *right = nullptr; // where its sounds go
    float volume = 1;                        // with that of all buses on the way
    bool isStill = false;
  };
  Way way;
  float lastFlow = 1;                               // with which the last frames were mixed
  std::array<float, AudioVoice::Block> left, right; // while effects need its sounds apart from others
};

} // namespace engine
