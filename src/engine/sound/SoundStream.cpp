/*
 * Keeps one voice's place in a sound that others may play too. Short sounds come from the samples
 * that SoundFile keeps, long ones from a reader of its own, which JumpTo has to move along with
 * at_.
 */
#include "engine/sound/SoundStream.h"

#include <algorithm>
#include <cmath>

namespace engine {

SoundStream::SoundStream(std::shared_ptr<SoundFile> sound)
    : sound_(std::move(sound)),
      reader_(sound_->IsShort() ? nullptr : sound_->Read()),
      isEndless_(sound_->IsEndless()) {}

float SoundStream::Elapsed() const {
  return static_cast<float>(static_cast<double>(at_) / sound_->Rate());
}

void SoundStream::Seek(float seconds) {
  JumpTo(std::llround(double(seconds) * sound_->Rate()));
}

void SoundStream::JumpTo(int64_t frame) {
  at_ = std::clamp<int64_t>(frame, 0, sound_->Length());
  if (reader_) reader_->Seek(at_);
}

int SoundStream::Read(float* left, float* right, int count) {
  const int64_t end = isEndless_ ? sound_->LoopEnd() : sound_->Length();
  bool hasJumped = false;
  int done = 0;
  while (done < count) {
    const int wanted = static_cast<int>(std::min<int64_t>(count - done, end - at_));
    int read = 0;
    if (wanted > 0) {
      read = reader_ ? reader_->Read(left + done, right + done, wanted)
                     : sound_->ReadKept(at_, left + done, right + done, wanted);
    }
    done += read;
    at_ += read;
    if (read > 0) {
      hasJumped = false;
    } else if (isEndless_ && !hasJumped) {
      // With a loop end of 1000, 300 frames from 900 on are 100 frames, a jump and the rest. A
      // second jump with nothing read in between could go round forever, so reading stops there.
      JumpTo(sound_->LoopStart());
      hasJumped = true;
    } else {
      break;
    }
  }
  return done;
}

} // namespace engine
