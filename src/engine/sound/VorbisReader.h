#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <string_view>

struct OggVorbis_File;

namespace engine {

// Reads the samples of an Ogg Vorbis file that lies in memory. A frame is one sample for each side.
class VorbisReader {
 public:
  // The file must outlive its reader. One that is damaged at its start, or has more than two channels, doesn't open;
  // other damage is left out.
  explicit VorbisReader(std::string_view file);
  ~VorbisReader();
  VorbisReader(const VorbisReader&) = delete;
  VorbisReader& operator=(const VorbisReader&) = delete;

  bool IsOpen() const { return length_ > 0; }
  int Rate() const { return rate_; } // frames a second
  int Channels() const { return channels_; }
  int64_t Length() const { return length_; } // in frames
  std::optional<double> Comment(const char* name) const;
  std::string_view TextComment(const char* name) const; // empty when there is none

  bool Seek(int64_t frame);
  // The next frames, with both sides the same when there is one channel. Fewer than asked for only at the end.
  int Read(float* left, float* right, int count);

 private:
  struct Memory;

  std::unique_ptr<Memory> memory_;
  std::unique_ptr<OggVorbis_File> file_;
  int rate_ = 0, channels_ = 0;
  int64_t length_ = 0;
};

} // namespace engine
