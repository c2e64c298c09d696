#pragma once

#include "sound/SoundPlayer.h"

// A sound that somebody started, for whoever wants to stop it or to wait for its end. One without a sound, or whose
// sound has ended, does nothing.
class SoundHandler {
 public:
  SoundHandler() = default;
  explicit SoundHandler(SoundManagerBase::Player player) : soundPlayer(player) {}

  SoundManagerBase::Player soundPlayer;

  bool IsPlaying() const;
  void Stop(); // fades out
  // How loud it is heard at this moment, 0 to 1: lips move by it.
  float GetNowSourceVolume() const;
};

using SoundCallback = engine::Callback<void(const SoundHandler&)>;

namespace SoundHandlerEx {

// Whether the sound plays, or any sound is still being loaded: it may be this one.
bool IsPlayingOrLoadingAny(const SoundHandler& handler);

} // namespace SoundHandlerEx
