#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "engine/sound/VorbisReader.h"

namespace engine {

// A finished sound in memory: an Ogg Vorbis file, whose comments may tell more:
//   LOOPSTART, LOOPEND        in frames: it is endless and jumps from the end back to the start
//   INNERRANGE, AUDIBLERANGE  in metres: how near it has its full volume, how far it is silent
//   CATEGORY                  what a mixer's settings call such sounds
// Any number of voices plays it at once.
class SoundFile {
 public:
  // Null when the bytes are no sound. In a movie it finds the sound track.
  static std::shared_ptr<SoundFile> Open(std::shared_ptr<const std::string> bytes);
  static std::shared_ptr<SoundFile> Open(std::string bytes) {
    return Open(std::make_shared<const std::string>(std::move(bytes)));
  }

  int Rate() const { return rate_; }
  int Channels() const { return channels_; }
  int64_t Length() const { return length_; }
  float Seconds() const { return static_cast<float>(static_cast<double>(length_) / rate_); }
  bool IsEndless() const { return loopEnd_ > 0; }
  int64_t LoopStart() const { return loopStart_; }
  int64_t LoopEnd() const { return loopEnd_ > 0 ? loopEnd_ : length_; }
  float InnerRange() const { return innerRange_; }
  float AudibleRange() const { return audibleRange_; }
  const std::string& Category() const { return category_; }

  // A short sound is decoded once, as far as somebody has heard it. A long one needs a reader for each voice.
  bool IsShort() const { return length_ <= longestKept * rate_; }
  // Of a short sound: frames from a place on. For the mixer, while it is locked.
  int ReadKept(int64_t from, float* left, float* right, int count);
  std::unique_ptr<VorbisReader> Read() const { return std::make_unique<VorbisReader>(*bytes_); }

 private:
  static constexpr int64_t longestKept = 10; // seconds

  explicit SoundFile(std::shared_ptr<const std::string> bytes);
  void Keep(int64_t count);

  std::shared_ptr<const std::string> bytes_;
  std::unique_ptr<VorbisReader> reader_;
  std::array<std::vector<int16_t>, 2> kept_; // the second only where the sides differ
  int rate_, channels_;
  int64_t length_, loopStart_ = 0, loopEnd_ = 0;
  float innerRange_ = 1, audibleRange_ = 50;
  std::string category_;
};

} // namespace engine
