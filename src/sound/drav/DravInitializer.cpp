/*
 * Starts the sound engine from the component's settings when it is created and releases it when
 * the application quits. The remaining methods pass straight to the API, so the engine's state
 * lives there and not in the component.
 */
#include "sound/drav/DravInitializer.h"

#include "engine/base/Log.h"
#include "engine/device/Application.h"
#include "sound/drav/Drav.h"
#include "sound/drav/DravPreviewer.h"

using DRAV::API;

void DravInitializer::OnCreated() {
  // A preview on the same object has to end before the engine is initialized.
  if (auto* previewer = Object().Get<DravPreviewer>()) previewer->EndPreview();
  Initialize();
  quitting_ = engine::Application::Current().Quitting.Connect({this, &DravInitializer::Release});
}

void DravInitializer::Initialize() {
  if (!DravConfigFile) return engine::LogError("sound", "Please set Drav Config File to " + Name());
  API::dravInitialize(DravConfigFile->bytes(), NumBanks, NumBankUpdateDestributes, NumVoiceTracks, NumMusicTracks,
                      NumInstrumentTracks, NumMusics, NumEvents, NumActions, EnableMainRestrictedAudioPort,
                      EnablePadSpeaker, fadeoutLowerLimit);
  if (EnableLayout) API::dravLayInitialize();
}

void DravInitializer::Release() {
  // The layout was set up after the engine, so it goes first.
  if (API::dravLayIsActive()) API::dravLayRelease();
  API::dravRelease();
}

bool DravInitializer::IsActive() const {
  return API::dravIsActive();
}

bool DravInitializer::IsSuspended() const {
  return API::dravIsSuspended();
}

void DravInitializer::SetIsSuspended(bool on) {
  // Acts only on a change, so a repeated pause doesn't suspend twice.
  if (on != IsSuspended()) on ? API::dravSuspend() : API::dravResume();
}

float DravInitializer::MasterVolume() const {
  return API::dravGetMasterVolume();
}

void DravInitializer::SetMasterVolume(float volume) {
  // Without a running engine the volume is dropped, not kept for later.
  if (IsActive()) SetMasterVolume(volume, 0);
}

void DravInitializer::SetMasterVolume(float volume, float fadeTime) {
  API::dravSetMasterVolume(volume, fadeTime);
}

void DravInitializer::SetMasterPitch(float pitch, float fadeTime) {
  API::dravSetMasterPitch(pitch, fadeTime);
}
