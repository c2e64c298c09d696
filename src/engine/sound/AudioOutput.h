#pragma once

#include <cstdint>

namespace engine {

// Lets the mixer be heard through the machine's sound device, as long as it stands. Where there is none, the game goes
// on in silence.
class AudioOutput {
 public:
  AudioOutput();
  ~AudioOutput();
  AudioOutput(const AudioOutput&) = delete;
  AudioOutput& operator=(const AudioOutput&) = delete;

  bool IsOpen() const { return device_ != 0; }
  // Each frame: when the device was pulled out, the one that the machine uses now takes its place.
  void Follow();

 private:
  void Open();
  void Close();

  bool wasLost_ = false;
  double triesAgainAt_ = 0;
  uint32_t device_ = 0;
};

} // namespace engine
