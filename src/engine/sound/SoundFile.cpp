/*
 * Holds the bytes of a sound and what its comments say, and keeps the samples of a short one for
 * all voices together. Open reads the facts through a first reader. A short sound keeps that
 * reader, and ReadKept has Keep decode with it as far as needed; a long one drops it, since each
 * voice brings its own.
 */
#include "engine/sound/SoundFile.h"

#include <algorithm>
#include <cmath>

namespace engine {

std::shared_ptr<SoundFile> SoundFile::Open(std::shared_ptr<const std::string> bytes) {
  std::shared_ptr<SoundFile> sound(new SoundFile(std::move(bytes)));
  return sound->length_ > 0 ? sound : nullptr;
}

SoundFile::SoundFile(std::shared_ptr<const std::string> bytes)
    : bytes_(std::move(bytes)),
      reader_(Read()),
      rate_(reader_->Rate()),
      channels_(reader_->Channels()),
      length_(reader_->Length()) {
  if (!reader_->IsOpen()) return;
  const double start = reader_->Comment("LOOPSTART").value_or(0), end = reader_->Comment("LOOPEND").value_or(0);
  // Missing comments count as 0 and 0, which is no loop.
  if (start >= 0 && start < end && end <= static_cast<double>(length_)) {
    loopStart_ = static_cast<int64_t>(start);
    loopEnd_ = static_cast<int64_t>(end);
  }
  innerRange_ = static_cast<float>(reader_->Comment("INNERRANGE").value_or(innerRange_));
  audibleRange_ = static_cast<float>(reader_->Comment("AUDIBLERANGE").value_or(audibleRange_));
  category_ = reader_->TextComment("CATEGORY");
  if (!IsShort()) reader_.reset();
}

int SoundFile::ReadKept(int64_t from, float* left, float* right, int count) {
  Keep(from + count);
  const auto there = static_cast<int64_t>(kept_[0].size());
  const int found = static_cast<int>(std::clamp<int64_t>(there - from, 0, count));
  // With one channel both sides come from the same samples.
  const int16_t *first = kept_[0].data() + from, *second = kept_[channels_ - 1].data() + from;
  for (int i = 0; i < found; i++) left[i] = static_cast<float>(first[i]) * (1 / 32767.f);
  for (int i = 0; i < found; i++) right[i] = static_cast<float>(second[i]) * (1 / 32767.f);
  return found;
}

// Decodes on until so many frames are there, or all.
void SoundFile::Keep(int64_t count) {
  constexpr int portion = 1024;
  float sides[2][portion];
  // Whole portions are decoded: asking for 100 frames at first keeps up to 1024.
  while (reader_ && static_cast<int64_t>(kept_[0].size()) < count) {
    const int read = reader_->Read(sides[0], sides[1], portion);
    for (int side = 0; side < channels_; side++) {
      for (int i = 0; i < read; i++) {
        kept_[side].push_back(static_cast<int16_t>(std::lrint(std::clamp(sides[side][i], -1.f, 1.f) * 32767)));
      }
    }
    // A short portion is the end; without a reader nothing is decoded again.
    if (read < portion) reader_.reset();
  }
}

} // namespace engine
