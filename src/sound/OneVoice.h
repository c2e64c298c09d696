#pragma once

#include <utility>

#include "sound/SoundHandler.h"

// Lets one voice speak at a time: whoever starts one gives Next() to the sound manager.
class OneVoice {
 public:
  // Ends the former voice. A voice that was never recorded counts as started, too.
  SoundCallback Next(const engine::Callback<void()>& onStarted = nullptr) {
    Stop();
    return {&listener_, [this, onStarted](const SoundHandler& voice) {
              voice_ = voice;
              onStarted();
            }};
  }
  // One that is still being loaded stays silent.
  void Stop() {
    listener_.EndWork();
    std::exchange(voice_, {}).Stop();
  }

  bool IsPlaying() const { return voice_.IsPlaying(); }
  bool IsPlayingOrLoadingAny() const { return SoundHandlerEx::IsPlayingOrLoadingAny(voice_); }
  float GetNowSourceVolume() const { return voice_.GetNowSourceVolume(); }

 private:
  engine::Tracked listener_; // waits for the voice that was asked for last
  SoundHandler voice_;
};
