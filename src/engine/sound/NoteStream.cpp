/*
 * Writes silence for the frames of the pause, then the chosen tone, and counts both in passed_;
 * Choose starts all of it anew.
 */
#include "engine/sound/NoteStream.h"

#include <algorithm>

namespace engine {

// Needs an instrument: its first tone stands ready, so Rate and Length have an answer before
// Choose.
NoteStream::NoteStream(std::shared_ptr<const MusicFile> instrument)
    : instrument_(std::move(instrument)), tone_(instrument_->tones[0]) {}

bool NoteStream::Choose(int32_t tone, int64_t pause, const MusicTiming& timing) {
  if (tone < 0 || tone >= int32_t(instrument_->tones.size())) return false;
  tone_ = SoundStream(instrument_->tones[tone]);
  pause_ = std::max<int64_t>(pause, 0);
  passed_ = 0;
  timing_ = timing;
  return true;
}

float NoteStream::Elapsed() const {
  return static_cast<float>(passed_) / static_cast<float>(Rate());
}

float NoteStream::QuantizedElapsed() const {
  // With a pause of 4800 frames, 1200 of them passed, this is -3600 frames in seconds.
  return static_cast<float>(passed_ - pause_) / static_cast<float>(Rate());
}

int NoteStream::Read(float* left, float* right, int count) {
  const int silent = static_cast<int>(std::clamp<int64_t>(pause_ - passed_, 0, count));
  std::fill_n(left, silent, 0.f);
  std::fill_n(right, silent, 0.f);
  const int read = silent + (silent < count ? tone_.Read(left + silent, right + silent, count - silent) : 0);
  passed_ += read;
  return read;
}

} // namespace engine
