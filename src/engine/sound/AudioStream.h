#pragma once

namespace engine {

// What a voice plays, frame after frame. A frame is one sample for each side.
class AudioStream {
 public:
  virtual ~AudioStream() = default;

  virtual int Rate() const = 0;     // frames a second
  virtual float Length() const = 0; // in seconds; of an endless one that of a round
  virtual float Elapsed() const = 0;
  virtual void Seek(float seconds) = 0;
  virtual void SetEndless(bool) {}
  // Fewer frames than asked for only at the end.
  virtual int Read(float* left, float* right, int count) = 0;
};

} // namespace engine
