#include "sound/drav/DravSound.h"

#include "engine/base/Log.h"

using DRAV::API;

std::string DravSound::AssetName() const {
  if (ReadMode != EReadMode::TextAsset) return StreamingFilePath;
  return DravSoundFile ? DravSoundFile->Name() : "_null_";
}

void DravSound::OnFirstFrame() {
  if (LoadBank() && PlayOnStart) Play();
}

bool DravSound::LoadBank() {
  const auto fail = [](const std::string& problem) {
    engine::LogError("sound", problem);
    return false;
  };
  if (!API::dravIsActive()) return fail("Drav is not initialized!");
  if (ReadMode != EReadMode::TextAsset) {
    API::dravCreateBankFromPath(bank_, StreamingFilePath);
    return bank_ != 0 || fail("Can't find " + StreamingFilePath + " !");
  }
  if (!DravSoundFile) return fail("Please set Drav Sound File to " + Name());
  API::dravCreateBank(bank_, DravSoundFile->bytes());
  return bank_ != 0;
}

void DravSound::Play(float fadeTime, float seekTime) {
  if (!Is3DSound) {
    API::dravBankCreateSound(bank_, sound_, SoundNumber);
  } else if (UseEditor3DParam) {
    API::dravLayCreateDynamicSoundObjectWithParam(sound_, bank_, SoundNumber, Object().Position(), AudibleRange,
                                                  InnerRange);
  } else {
    API::dravLayCreateDynamicSoundObject(sound_, bank_, SoundNumber);
    API::dravSoundSetPosition(sound_, Object().Position(), false);
  }
  API::dravSoundPlay(sound_, fadeTime, seekTime);
}

void DravSound::OnFrame() {
  if (Is3DSound && sound_ != 0) API::dravSoundSetPosition(sound_, Object().Position(), true);
}

void DravSound::OnTeardown() {
  if (API::dravIsActive()) API::dravBankDestroy(bank_, false);
}
