/*
 * Plays sounds from banks that sources and a cache share. Play goes through Setup, which gets the
 * clip's bank from GetBank and makes a sound of it; the other calls act on that sound's handle and
 * do nothing while Check fails. A bank lives as long as the cache or a source holds it, and its
 * destructor gives it back to the sound engine. So the reference count tells whether a bank may
 * leave the cache.
 */
#include "sound/DravController.h"

#include <algorithm>

#include "assets/files/TextAsset.h"
#include "sound/SoundPlayer.h"
#include "sound/drav/Drav.h"

using DRAV::API;

namespace {

DravSource& AsDrav(SoundSource& source) {
  return static_cast<DravSource&>(source);
}

// Only the cache holds it.
bool IsUnused(const std::shared_ptr<DravBank>& bank) {
  return bank.use_count() == 1;
}

} // namespace

// Banks

DravBank::DravBank(TextAsset& asset) : clip(&asset) {
  // While the engine is off the handle stays 0, and GetBank then refuses the bank.
  if (DravController::isEnabled) API::dravCreateBank(hBank, asset.bytes());
}

DravBank::~DravBank() {
  if (hBank != 0 && DravController::isEnabled) API::dravBankDestroy(hBank, false);
}

std::shared_ptr<DravBank> DravController::GetBank(engine::Object* clip) {
  auto* asset = dynamic_cast<TextAsset*>(clip);
  if (!asset || asset->bytes().empty()) return nullptr;
  const auto known = std::ranges::find_if(banks_, [asset](const auto& bank) { return bank->clip.Get() == asset; });
  if (known != banks_.end()) return *known;
  // New banks go to the end, so the search meets the oldest unused one first. If all are in use,
  // nothing is dropped and the list grows past numBanks.
  if (banks_.size() >= numBanks) {
    if (const auto unused = std::ranges::find_if(banks_, IsUnused); unused != banks_.end()) banks_.erase(unused);
  }
  auto bank = std::make_shared<DravBank>(*asset);
  // A bank that failed isn't kept, so the next request for its clip tries again.
  return bank->hBank != 0 ? banks_.emplace_back(std::move(bank)) : nullptr;
}

void DravController::ClearCache() {
  std::erase_if(banks_, IsUnused);
}

void DravController::Forget(const DravBank& bank) {
  std::erase_if(banks_, [&](const auto& kept) { return kept.get() == &bank; });
}

void DravSource::Clear(bool is_release_cache) {
  hSound = 0;
  auto* controller = dynamic_cast<DravController*>(SoundManagerBase::controller.get());
  // This comes before the reset, as the source's own reference keeps the bank alive while the
  // cache drops it. Another source that plays from it keeps it alive further.
  if (bank && is_release_cache && controller) controller->Forget(*bank);
  bank.reset();
}

// Sources

std::unique_ptr<SoundPlayer> DravController::CreateSoundPlayer() {
  return std::make_unique<SoundPlayer>();
}

std::unique_ptr<SoundObject> DravController::CreateSoundObject() {
  return std::make_unique<SoundObject>();
}

std::unique_ptr<SoundSource> DravController::CreateSource3D(engine::SceneObject*) {
  return std::make_unique<DravSource>(true);
}

std::unique_ptr<SoundSource> DravController::CreateSource2D(engine::SceneObject*) {
  return std::make_unique<DravSource>(false);
}

bool DravController::Setup(SoundSource& source, engine::Object* clip) {
  DravSource& drav = ::AsDrav(source);
  if (!isEnabled || !clip) return false;
  // Another clip needs another bank, so the old sound and bank go first. With the same clip a
  // sound that is still valid is used again; one that has become invalid is made anew from the
  // same bank.
  if (!drav.bank || drav.bank->clip.Get() != clip) {
    drav.Clear();
    drav.bank = GetBank(clip);
    if (!drav.bank) return false;
  } else if (API::dravSoundGetState(drav.hSound) != DRAV::DRAV_SOUND_STATE::INVALID) {
    return true;
  }
  if (drav.is3D) {
    API::dravLayCreateDynamicSoundObject(drav.hSound, drav.bank->hBank, 0);
  } else {
    API::dravBankCreateSound(drav.bank->hBank, drav.hSound, 0);
  }
  return drav.hSound != 0;
}

void DravController::Cleanup(SoundPlayer& player) {
  ::AsDrav(*player.source).Clear();
}

void DravController::Play(SoundSource& source, engine::Object* clip, bool) {
  if (Setup(source, clip)) API::dravSoundPlay(::AsDrav(source).hSound, 0, 0);
}

void DravController::Stop(SoundSource& source) {
  if (Check(source)) API::dravSoundStop(::AsDrav(source).hSound, 0);
}

void DravController::Dispose(SoundSource& source) {
  ::AsDrav(source).Clear(true);
}

bool DravController::IsPlaying(const SoundSource& source) const {
  // Any state but INVALID counts as playing.
  return Check(source) && API::dravSoundGetState(AsDrav(source).hSound) != DRAV::DRAV_SOUND_STATE::INVALID;
}

void DravController::SetVolume(SoundSource& source, float volume) {
  // Nothing is remembered for later: a volume set before Setup has made a sound is lost.
  if (Check(source)) API::dravSoundSetVolume(::AsDrav(source).hSound, volume, 0);
}

float DravController::GetVolume(const SoundSource& source) const {
  float volume = 0;
  if (Check(source)) API::dravSoundGetVolume(AsDrav(source).hSound, volume);
  return volume;
}

void DravController::SetPosition(SoundSource& source, engine::SceneObject*, const engine::Vector3& position) {
  if (Check(source)) API::dravSoundSetPosition(::AsDrav(source).hSound, position, false);
}

void DravController::SetPositionAndRotation(SoundSource& source, engine::SceneObject*, const engine::Vector3& position,
                                            const engine::Quaternion&) {
  // The rotation isn't passed on; the last argument is what sets this call apart from SetPosition.
  if (Check(source)) API::dravSoundSetPosition(::AsDrav(source).hSound, position, true);
}
