#pragma once

#include "assets/files/TextAsset.h"
#include "engine/base/Signal.h"
#include "engine/objects/SceneObject.h"

// Runs the sound engine in a scene that has no sound manager, with the settings of its designer.
class DravInitializer : public engine::Component {
 public:
  engine::Ref<TextAsset> DravConfigFile;
  int32_t NumBanks = 128;
  uint32_t NumBankUpdateDestributes = 1;
  uint32_t NumVoiceTracks = 96;
  uint32_t NumMusicTracks = 32;
  uint32_t NumInstrumentTracks = 0;
  uint32_t NumMusics = 8;
  uint32_t NumEvents = 64;
  int32_t NumActions = 1024;
  bool EnableMainRestrictedAudioPort = false;
  bool EnablePadSpeaker = false;
  bool EnableLayout = false; // sounds have places in the world
  float fadeoutLowerLimit = 0;
  int32_t DebugPort = 49999; // this and the next one are for editors
  bool SuspendWhenEditorPause = true;

  void Initialize();
  void Release();

  bool IsActive() const;
  bool IsSuspended() const;
  void SetIsSuspended(bool on);
  float MasterVolume() const;
  void SetMasterVolume(float volume); // while the engine runs
  void SetMasterVolume(float volume, float fadeTime);
  void SetMasterPitch(float pitch, float fadeTime = 0);

  void OnCreated() override;
  void OnAppPaused(bool paused) override { SetIsSuspended(paused); }

  COMPONENT(DravInitializer, Component, DravConfigFile, NumBanks, NumBankUpdateDestributes, NumVoiceTracks,
            NumMusicTracks, NumInstrumentTracks, NumMusics, NumEvents, NumActions, EnableMainRestrictedAudioPort,
            EnablePadSpeaker, EnableLayout, fadeoutLowerLimit, DebugPort, SuspendWhenEditorPause)

 private:
  engine::Connection quitting_;
};
