/*
 * Starts and ends the sound engine and tells it where the listener is. OnCreated installs the
 * controller and the loader, which DoInitialize needs to fetch the configuration for
 * InitializeDrav. From then on DravController::isEnabled opens the way for the controller's calls,
 * and OnLateFrame passes on the listener's moves. FinalizeDrav closes it all again, at teardown or
 * when the application quits, whichever comes first.
 */
#include "sound/DravSoundManager.h"

#include "assets/files/TextAsset.h"
#include "assets/load/AssetLoader.h"
#include "engine/base/Log.h"
#include "engine/device/Application.h"
#include "engine/objects/FrameHooks.h"
#include "engine/objects/FramePlace.h"
#include "engine/objects/World.h"
#include "sound/SoundManagerEx.h"
#include "sound/drav/Drav.h"

using DRAV::API;

namespace {

// After the cameras, or the listener would lag behind them.
const engine::AtFirstScene placed(engine::AtFirstScene::Before, [] {
  for (const char* name : {"DravSoundManager", "SoundManagerEx"}) {
    // The result of Find is used unchecked, so both classes must be registered under these names.
    engine::FrameHooks::StatePlace(*engine::ComponentClass::Find(name), engine::FramePlace::Listener);
  }
});

DravController* OwnController() {
  return dynamic_cast<DravController*>(SoundManagerBase::controller.get());
}

} // namespace

void DravSoundManager::OnCreated() {
  loader_ = &Object().Add<AssetLoader>();
  // Set before the base class starts, so that whatever it makes there comes from this controller.
  controller = std::make_unique<DravController>();
  SoundManager::OnCreated();
  quitting_ = engine::Application::Current().Quitting.Connect({this, &DravSoundManager::FinalizeDrav});
}

void DravSoundManager::OnTeardown() {
  SoundManager::OnTeardown();
  FinalizeDrav();
}

engine::Task<> DravSoundManager::DoInitialize() {
  const AssetPath path(AssetPacking::one, AssetEncrypt::xor_, AsciiString("drav_config"), AsciiString("drav.config"));
  loader_->Load<TextAsset>(path);
  co_await loader_->Wait();
  const engine::Ref<AssetLoadObject> loaded = loader_->Get<TextAsset>(path);
  const TextAsset* config = loaded ? loaded->GetAsset<TextAsset>() : nullptr;
  // The warning also comes when the configuration was found but the engine isn't active after its
  // start. The bytes belong to the loaded asset, so it is released only after this.
  if (!config || !InitializeDrav(config->bytes()))
    engine::LogWarning("sound", "without its configuration all is silent");
  loader_->ReleaseAllAssetLoadObjects();
}

bool DravSoundManager::InitializeDrav(std::string_view config) {
  // A second start ends the former run first.
  FinalizeDrav();
  constexpr int32_t numBankUpdateDestributes = 1, numVoiceTracks = 96, numMusicTracks = 32, numInstrumentTracks = 0,
                    numMusics = 8, numEvents = 64, numActions = 1024;
  API::dravInitialize(config, DravController::numBanks, numBankUpdateDestributes, numVoiceTracks, numMusicTracks,
                      numInstrumentTracks, numMusics, numEvents, numActions, false, false, 0);
  API::dravLayInitialize();
  DravController::isEnabled = API::dravIsActive();
  // Its dot product with any rotation is 0, so the next late frame with a listener tells the
  // engine, even if nothing has moved.
  listenerRotation_ = {0, 0, 0, 0}; // nobody has told this engine yet
  return DravController::isEnabled;
}

void DravSoundManager::FinalizeDrav() {
  // Must come before isEnabled is cleared: a bank's destructor gives its handle back only while
  // that is set.
  if (DravController* drav = OwnController()) drav->ClearCache();
  DravController::isEnabled = false;
  if (API::dravLayIsActive()) API::dravLayRelease();
  API::dravRelease();
}

void DravSoundManager::InitializeWithAssetBundle() {
  if (SoundManagerEx::isValid()) SoundManagerEx::instance()->ChangeBGM(-1, 1, 1);
}

void DravSoundManager::ClearCache() {
  if (DravController* drav = OwnController()) drav->ClearCache();
}

void DravSoundManager::OnLateFrame() {
  SoundManager::OnLateFrame();
  if (!listenerTransform || !DravController::isEnabled) return;
  constexpr float nearest = 0.00001f, same = 0.999999f;
  const engine::Vector3 position = listenerTransform->Position();
  const engine::Quaternion rotation = listenerTransform->Rotation();
  // For unit quaternions the dot product is the cosine of half the angle between them, so turns
  // below about 0.16 degrees are skipped. The comparison is with what was last sent, not with the
  // last frame, so a slow drift adds up until it is told.
  if (distance(position, listenerPosition_) < nearest && dot(rotation, listenerRotation_) > same) return;
  listenerPosition_ = position;
  listenerRotation_ = rotation;
  API::dravLayListenerSetTransformation(position, rotation * engine::Forward, rotation * engine::Up, true);
}

void DravSoundManager::OnAppPaused(bool paused) {
  // Skips a repeated notice, so the engine isn't suspended or resumed twice in a row.
  if (paused == API::dravIsSuspended()) return;
  paused ? API::dravSuspend() : API::dravResume();
}

// Sources

float DravSoundManager::GetNowSourceVolume(const SoundSource& source) {
  float volume = 0;
  if (DravController::Check(source)) API::dravSoundGetNowSourceVolume(DravController::AsDrav(source).hSound, volume);
  return volume;
}

bool DravSoundManager::GetSoundLoop(const SoundSource& source) {
  if (!DravController::Check(source)) return false;
  // A source with a sound has a bank, too: Setup makes the sound from it, and Clear drops both.
  // The clip itself may be gone.
  const TextAsset* clip = DravController::AsDrav(source).bank->clip.Get();
  if (!clip) return false;
  int32_t count = 0;
  API::dravSabGetSoundCount(clip->bytes(), count);
  for (int32_t i = 0; i < count; i++) {
    DRAV::SABSoundInfo info;
    // A negative result means that there is no info to read. One looping sound in the bank is
    // enough, whichever of them is playing.
    if (API::dravSabGetSoundInfo(clip->bytes(), i, info) >= 0 && info.isLoop) return true;
  }
  return false;
}

float DravSoundManager::GetClipLength(const SoundSource& source) {
  float length = -1;
  if (DravController::Check(source)) API::dravSoundGetPlayLength(DravController::AsDrav(source).hSound, length);
  return length;
}
