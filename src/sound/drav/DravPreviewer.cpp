/*
 * Keeps a map from bank assets to engine handles and the sounds begun from them. StartPreview
 * initializes the engine through the DravInitializer, Play fills the map, and IsPlaying asks the
 * engine about the remembered sounds. Stop drops one entry, and EndPreview destroys all banks
 * before it releases the engine.
 */
#include "sound/drav/DravPreviewer.h"

#include <algorithm>

#include "engine/objects/SceneObject.h"
#include "sound/drav/Drav.h"
#include "sound/drav/DravInitializer.h"

using DRAV::API;

DravInitializer* DravPreviewer::Initializer() {
  if (!initializer_) initializer_ = Object().Get<DravInitializer>();
  return initializer_.Get();
}

void DravPreviewer::StartPreview() {
  if (!Initializer()) return;
  Initializer()->Initialize();
  isPreviewing_ = isPreviewing_ || API::dravIsActive();
}

void DravPreviewer::EndPreview() {
  if (!isPreviewing_ || !Initializer()) return;
  for (const auto& [_, bank] : banks_) API::dravBankDestroy(bank.handle, false);
  banks_.clear();
  Initializer()->Release();
  isPreviewing_ = false;
}

void DravPreviewer::Play(TextAsset& bank) {
  // A bank that isn't in the map gets an entry with handle 0, which makes the next line load it;
  // after Stop that happens again.
  BankData& data = banks_[&bank];
  if (data.handle == 0) API::dravCreateBank(data.handle, bank.bytes());
  uint64_t sound = 0;
  if (bank.Name().ends_with("sab")) {
    API::dravBankCreateSound(data.handle, sound, 0);
  } else if (bank.Name().ends_with("mab")) {
    // When no music can be made, the bank is tried as an instrument. If sound is still 0 after
    // that, nothing is played or remembered.
    if (API::dravResultFailed(API::dravBankCreateMusic(data.handle, sound, 0))) {
      API::dravBankCreateInstrument(data.handle, sound, 0);
    }
  }
  if (sound == 0) return;
  API::dravSoundPlay(sound, 0, 0);
  data.sounds.push_back(sound);
}

bool DravPreviewer::IsPlaying(const TextAsset& bank) const {
  const auto found = banks_.find(&bank);
  return found != banks_.end() && std::ranges::any_of(found->second.sounds, [](uint64_t sound) {
           return API::dravSoundGetState(sound) == DRAV::DRAV_SOUND_STATE::PLAYING;
         });
}

void DravPreviewer::Stop(const TextAsset& bank) {
  const auto found = banks_.find(&bank);
  if (found == banks_.end()) return;
  API::dravBankDestroy(found->second.handle, false);
  banks_.erase(found);
}
