#pragma once

#include <cstddef>
#include <vector>

namespace synth {

// Stereo samples.
struct Sound {
  static constexpr int rate = 48000; // a second, that of the mixer
  // Packed in equal blocks, each round of an endless sound gives the same bytes, and so the same sound to the last
  // sample. A round is therefore some of these long.
  static constexpr size_t block = 1024;

  std::vector<float> left, right;
  // An endless sound jumps from its loopEnd back to its loopStart. It plays once when loopEnd is 0.
  size_t loopStart = 0, loopEnd = 0;

  size_t Count() const { return left.size(); }
  void Resize(size_t count) {
    left.resize(count);
    right.resize(count);
  }
  void Grow(size_t count) {
    if (count > Count()) Resize(count);
  }
};

} // namespace synth
