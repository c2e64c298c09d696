#pragma once

#include <array>
#include <memory>

#include "engine/math/Vectors.h"
#include "engine/sound/AudioStream.h"
#include "engine/sound/Ramp.h"
#include "engine/sound/SoundFile.h"

namespace engine {

// Where everything in the world is heard from.
struct ListenerPose {
  Vector3 position;
  Vector3 right = Right;
};

// One playing of a sound. It belongs to the mixer, which locks it for whoever changes or asks it.
class AudioVoice {
 public:
  enum class State : uint8_t { Ready, Playing, Paused, Ended };
  static constexpr int Block = 256; // frames that are mixed at a time

  explicit AudioVoice(std::shared_ptr<SoundFile> sound);
  explicit AudioVoice(std::unique_ptr<AudioStream> stream);

  // Times are in seconds; a fade of 0 changes at once, without a click.
  void Play(float fade = 0, float from = 0);
  void Pause(float fade = 0);
  void Resume(float fade = 0);
  void Stop(float fade = 0);
  void Seek(float seconds);
  void SetVolume(float volume, float fade = 0) { volume_.Go(volume, fade); }
  void SetPitch(float pitch, float fade = 0) { pitch_.Go(pitch, fade); } // 2 is an octave higher and twice as fast
  void SetPan(float pan, float fade = 0) { pan_.Go(pan, fade); }         // -1 left, 1 right
  void SetEndless(bool on) { stream_->SetEndless(on); }
  // How much of the high tones is kept: 1 all, 0 as through a wall.
  void SetClearness(float clearness, float fade = 0) { clearness_.Go(clearness, fade); }
  void SetMuffled(bool on) { isMuffled_ = on; } // otherwise that doesn't count
  // Into which of the mixer's buses it plays.
  void SetBus(size_t bus) { bus_ = bus; }
  // From now on it sounds from there. Its ranges are those of the sound file unless they are set.
  void Place(const Vector3& position);
  void SetRanges(float inner, float audible);

  AudioStream& Stream() const { return *stream_; }
  // What it plays, when it is of that kind.
  template <class T>
  T* StreamAs() const {
    return dynamic_cast<T*>(stream_.get());
  }
  State GetState() const;
  float Volume() const { return volume_.Value(); }
  float Pitch() const { return pitch_.Value(); }
  float Pan() const { return pan_.Value(); }
  float Clearness() const { return clearness_.Value(); }
  bool IsMuffled() const { return isMuffled_; }
  size_t Bus() const { return bus_; }
  const Vector3* Position() const { return isPlaced_ ? &position_ : nullptr; }
  float Elapsed() const { return stream_->Elapsed(); } // where in the sound it is
  // How loud it is heard at this moment, 0 to 1: lips move by it. 0 in the pauses of a speech.
  float Level() const;

  // What all voices have in common.
  struct Surroundings {
    const ListenerPose& listener;
    float volume = 1, pitch = 1;
  };
  // For the mixer: adds the next frames, at most a block. What was stopped at once still takes one to fall silent.
  void AddTo(float* left, float* right, int count, const Surroundings& around);
  // In place of that, while its bus stands still.
  void Wait();
  bool IsOver() const { return state_ == State::Ended; }

 private:
  static constexpr float FastestStep = 16; // frames of the sound for one of the mixer

  struct Sides {
    float left, right;
  };

  Sides Gains(const Surroundings& around) const;
  int TakeBent(float* left, float* right, int count, float step);
  void Muffle(float* left, float* right, int count);

  std::unique_ptr<AudioStream> stream_;
  size_t bus_ = 0;
  State state_ = State::Ready;
  bool isStopping_ = false, isPausing_ = false, isMuffled_ = false;

  Ramp volume_{1}, fade_{1}, pitch_{1}, pan_{0}, clearness_{1};
  Sides dull_{0, 0}; // what the high tones were taken from
  bool isPlaced_ = false;
  Vector3 position_;
  float innerRange_ = 1, audibleRange_ = 50;

  bool isHeard_ = false; // the last gains are those of the block before
  Sides gains_{0, 0};
  std::array<float, 4> levels_{}; // of the last blocks
  size_t nextLevel_ = 0;

  // Between two frames of the sound, where it doesn't run at the mixer's speed.
  bool isBent_ = false;
  float between_ = 0;
  std::array<Sides, 2> rest_{}; // taken, but not passed yet
  int restCount_ = 0;
};

} // namespace engine
