#pragma once

#include "engine/sound/AudioStream.h"
#include "engine/sound/SoundFile.h"

namespace engine {

// Reads a sound from anywhere on, round after round when it is endless.
class SoundStream final : public AudioStream {
 public:
  explicit SoundStream(std::shared_ptr<SoundFile> sound);

  int Rate() const override { return sound_->Rate(); }
  float Length() const override { return sound_->Seconds(); }
  float Elapsed() const override;
  void Seek(float seconds) override;
  void SetEndless(bool on) override { isEndless_ = on; }
  int Read(float* left, float* right, int count) override;

  void JumpTo(int64_t frame);

 private:
  std::shared_ptr<SoundFile> sound_;
  std::unique_ptr<VorbisReader> reader_; // of a long sound
  int64_t at_ = 0;
  bool isEndless_;
};

} // namespace engine
