#pragma once

#include <optional>

#include "engine/sound/AudioStream.h"
#include "engine/sound/MusicFile.h"
#include "engine/sound/SoundStream.h"

namespace engine {

// Plays one tone of an instrument, after a pause if it has to wait for the beat.
class NoteStream final : public AudioStream {
 public:
  explicit NoteStream(std::shared_ptr<const MusicFile> instrument);

  // False when there is no such tone. The pause is in frames, the timing that of its end.
  bool Choose(int32_t tone, int64_t pause, const MusicTiming& timing);

  float QuantizedElapsed() const; // since the beat that it waits for: below 0 until then
  const MusicTiming& QuantizedTiming() const { return timing_; }

  int Rate() const override { return tone_.Rate(); }
  float Length() const override { return tone_.Length(); }
  float Elapsed() const override; // with the pause
  void Seek(float seconds) override { tone_.Seek(seconds); }
  int Read(float* left, float* right, int count) override;

 private:
  std::shared_ptr<const MusicFile> instrument_;
  SoundStream tone_;
  int64_t pause_ = 0, passed_ = 0;
  MusicTiming timing_;
};

} // namespace engine
