#pragma once

#include <deque>
#include <memory>
#include <string>

#include "engine/draw/Texture.h"
#include "engine/movies/MovieReader.h"
#include "engine/sound/AudioMixer.h"
#include "engine/tasks/BackgroundWork.h"

namespace engine {

// Plays a movie that lies in memory: its pictures as a texture, its sound through the mixer. The pictures are decoded
// beside the game and follow the sound.
class MoviePlayer {
 public:
  enum class State : uint8_t {
    Stop,
    Prep,  // opens the movie and decodes its first picture
    Ready, // waits for Start
    Playing,
    PlayEnd,
    Error, // it is no movie
  };

  MoviePlayer() = default;
  ~MoviePlayer();
  MoviePlayer(const MoviePlayer&) = delete;
  MoviePlayer& operator=(const MoviePlayer&) = delete;

  void Prepare(std::shared_ptr<const std::string> bytes);
  void Start(); // as soon as it is ready
  void Stop();
  void SetPaused(bool on);
  bool IsPaused() const { return isPaused_; }
  void SetVolume(float volume);

  // Once a frame.
  void Update();

  State GetState() const { return state_; }
  // Known from Ready on.
  int Width() const { return width_; }
  int Height() const { return height_; }
  // The first one from Ready on; null before it.
  Texture* Picture() const { return picture_.get(); }

 private:
  // What the work beside the game needs; nobody else touches it meanwhile.
  struct Decoding {
    std::shared_ptr<const std::string> bytes;
    std::unique_ptr<MovieReader> reader;
    std::shared_ptr<SoundFile> sound;
    std::deque<MovieReader::Frame> frames;
    bool isOver = false;
  };
  static void DecodeSome(Decoding& decoding, double now);
  void DecodeOn();

  void TakeDecoded();
  void PassTime();
  void ShowDue();
  void ShowNext();

  State state_ = State::Stop;
  bool starts_ = false, isPaused_ = false;
  float volume_ = 1;
  double time_ = 0; // since the start of the movie
  int width_ = 0, height_ = 0;

  std::unique_ptr<Decoding> decoding_;
  std::unique_ptr<BackgroundWork> work_; // ends before what it works on
  std::deque<MovieReader::Frame> frames_;
  std::unique_ptr<Texture> picture_;
  AudioMixer::Handle voice_ = 0;
};

} // namespace engine
