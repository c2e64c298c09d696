/*
 * Answers for a started sound through its Ref, which is null once the sound has ended, so each
 * call tests it before touching the player.
 */
#include "sound/SoundHandler.h"

#include "sound/SoundManagerEx.h"

bool SoundHandler::IsPlaying() const {
  return soundPlayer && SoundManagerBase::controller->IsPlaying(*soundPlayer->source);
}

void SoundHandler::Stop() {
  if (soundPlayer) soundPlayer->Stop();
}

float SoundHandler::GetNowSourceVolume() const {
  return soundPlayer ? DravSoundManager::GetNowSourceVolume(*soundPlayer->source) : 0;
}

bool SoundHandlerEx::IsPlayingOrLoadingAny(const SoundHandler& handler) {
  return (SoundManagerEx::isValid() && SoundManagerEx::instance()->isLoading()) || handler.IsPlaying();
}
