#include "engine/movies/MoviePlayer.h"

#include <algorithm>
#include <span>
#include <utility>

#include "engine/device/Clock.h"

namespace engine {

namespace {

constexpr size_t ahead = 4; // pictures that are decoded before their time

} // namespace

MoviePlayer::~MoviePlayer() {
  Stop();
}

void MoviePlayer::Prepare(std::shared_ptr<const std::string> bytes) {
  Stop();
  decoding_ = std::make_unique<Decoding>();
  decoding_->bytes = std::move(bytes);
  DecodeOn();
  state_ = State::Prep;
}

void MoviePlayer::Start() {
  starts_ = true;
}

void MoviePlayer::Stop() {
  AudioMixer::Current().With(voice_, [](AudioVoice& voice) { voice.Stop(); });
  voice_ = 0;
  work_.reset();
  decoding_.reset();
  frames_.clear();
  starts_ = isPaused_ = false;
  time_ = 0;
  state_ = State::Stop;
}

void MoviePlayer::SetPaused(bool on) {
  isPaused_ = on;
  AudioMixer::Current().With(voice_, [on](AudioVoice& voice) { on ? voice.Pause() : voice.Resume(); });
}

void MoviePlayer::SetVolume(float volume) {
  volume_ = volume;
  AudioMixer::Current().With(voice_, [volume](AudioVoice& voice) { voice.SetVolume(volume); });
}

void MoviePlayer::DecodeOn() {
  work_ = std::make_unique<BackgroundWork>([decoding = decoding_.get(), now = time_] { DecodeSome(*decoding, now); });
}

// Where decoding takes longer than the movie, it leaves out what is over by now.
void MoviePlayer::DecodeSome(Decoding& decoding, double now) {
  if (!decoding.reader) {
    decoding.reader = std::make_unique<MovieReader>(*decoding.bytes);
    decoding.sound = SoundFile::Open(decoding.bytes);
  }
  while (!decoding.isOver && decoding.frames.size() < ahead) {
    decoding.isOver = !decoding.reader->Read(decoding.frames.emplace_back(), now);
    if (decoding.isOver) decoding.frames.pop_back();
  }
}

void MoviePlayer::Update() {
  if (!decoding_ || state_ == State::PlayEnd || state_ == State::Error) return;
  TakeDecoded();
  if (state_ == State::Ready && starts_) {
    state_ = State::Playing;
    if (decoding_->sound) {
      voice_ = AudioMixer::Current().Add(decoding_->sound);
      AudioMixer::Current().With(voice_, [this](AudioVoice& voice) {
        voice.SetEndless(false);
        voice.SetVolume(volume_);
        voice.Play();
      });
    }
    ShowDue();
  } else if (state_ == State::Playing && !isPaused_) {
    PassTime();
    ShowDue();
  }
}

void MoviePlayer::TakeDecoded() {
  if (!work_->IsDone()) return;
  for (MovieReader::Frame& frame : std::exchange(decoding_->frames, {})) frames_.push_back(std::move(frame));
  if (state_ == State::Prep) {
    width_ = decoding_->reader->Width();
    height_ = decoding_->reader->Height();
    state_ = frames_.empty() ? State::Error : State::Ready;
    if (state_ == State::Ready) ShowNext();
  }
  if (decoding_->isOver || frames_.size() >= ahead) return;
  DecodeOn();
}

// The sound leads where there is one: ears notice what eyes don't. A silent movie goes on where it was when the player
// left the game.
void MoviePlayer::PassTime() {
  constexpr float longest = 1; // second in one frame
  const bool isHeard =
      AudioMixer::Current().With(voice_, [this](const AudioVoice& voice) { time_ = double(voice.Elapsed()); });
  if (!isHeard) time_ += double(std::min(Clock::Current().UnscaledFrameTime(), longest));
}

void MoviePlayer::ShowDue() {
  bool isNew = false;
  while (frames_.size() > 1 && frames_.front().end <= time_) {
    frames_.pop_front();
    isNew = true;
  }
  if (frames_.empty()) return;
  if (isNew) ShowNext();
  const bool isLast = frames_.size() == 1 && work_->IsDone() && decoding_->isOver && decoding_->frames.empty();
  if (isLast && frames_.front().end <= time_ && !AudioMixer::Current().IsThere(voice_)) state_ = State::PlayEnd;
}

void MoviePlayer::ShowNext() {
  const bool fits = picture_ && picture_->Width() == width_ && picture_->Height() == height_;
  if (!fits) picture_ = std::make_unique<Texture>(width_, height_);
  picture_->SetPixels(frames_.front().pixels);
}

} // namespace engine
