#pragma once

#include "assets/files/TextAsset.h"
#include "engine/objects/SceneObject.h"
#include "sound/drav/Drav.h"

enum class DravReadMode : uint8_t { TextAsset, StreamingAssets, ExternalStorage };
ENUM_NAMES(DravReadMode, TextAsset, StreamingAssets, ExternalStorage)

// Plays a bank in a scene without the game's sound manager, flat or from where its object is. Each Play begins a new
// sound; the one before goes on by itself, and the other functions are for the newest.
class DravSound : public engine::Component {
 public:
  using EReadMode = DravReadMode;

  engine::Ref<TextAsset> DravSoundFile; // the bank, or the path of its file, as ReadMode says
  std::string StreamingFilePath;        // below the files that the game came with, or on the device
  EReadMode ReadMode = EReadMode::TextAsset;
  int32_t SoundNumber = 0;
  bool PlayOnStart = false;
  bool Is3DSound = false;
  bool IsStreamingPlay = false;  // of a file
  bool UseEditor3DParam = false; // the values below in place of the bank's ranges, in metres
  float AudibleRange = 30, InnerRange = 10;
  float InteriorFactor = 0, DopplerFactor = 0, YThickness = 0;
  bool IsForcePlay = false;
  bool EnableCallback = false; // logs when it starts and ends

  std::string AssetName() const;
  std::string GetAssetPath() const;                             // of its file; empty when it has none
  bool IsValidStreamingFilePath(const std::string& path) const; // logs what isn't there
  virtual int32_t StreamCount() const { return 1; }

  uint64_t Handle() const { return sound_; }
  DRAV::DRAV_SOUND_STATE State() const { return DRAV::API::dravSoundGetState(sound_); }
  bool IsPlaying() const { return State() == DRAV::DRAV_SOUND_STATE::PLAYING; }
  // 0 when nothing plays.
  float Volume() const { return Ask(DRAV::API::dravSoundGetVolume); }
  float Pitch() const { return Ask(DRAV::API::dravSoundGetPitch); }
  float SwitchValue() const { return Ask(DRAV::API::dravSoundGetSwitchValue); }
  float NowSourceVolume() const { return Ask(DRAV::API::dravSoundGetNowSourceVolume); }
  virtual float ElapsedTime() const { return Ask(DRAV::API::dravSoundGetElapsedTime); }
  float PlayLength() const { return Ask(DRAV::API::dravSoundGetPlayLength); }

  // Times are in seconds.
  virtual void Play(float fadeTime = 0, float seekTime = 0);
  void Stop(float fadeTime = 0) { DRAV::API::dravSoundStop(sound_, fadeTime); }
  void Suspend(float fadeTime = 0) { DRAV::API::dravSoundSuspend(sound_, fadeTime); }
  void Resume(float fadeTime = 0) { DRAV::API::dravSoundResume(sound_, fadeTime); }
  void SetVolume(float volume, float fadeTime = 0) { DRAV::API::dravSoundSetVolume(sound_, volume, fadeTime); }
  void SetPitch(float pitch, float fadeTime = 0) { DRAV::API::dravSoundSetPitch(sound_, pitch, fadeTime); }
  void SetPanning(float pan, float fadeTime = 0) { DRAV::API::dravSoundSetPanning(sound_, pan, fadeTime); }
  void SetZeroone(int32_t slot, float value, float fadeTime = 0) {
    DRAV::API::dravSoundSetZeroOne(sound_, slot, value, fadeTime);
  }
  void SetSwitchValue(float value) { DRAV::API::dravSoundSetSwitchValue(sound_, value); }
  void SetPanSmoothing(bool on) { DRAV::API::dravSoundSetPanSmoothing(sound_, on); }
  void SetVolumeSmoothing(bool on) { DRAV::API::dravSoundSetVolumeSmoothing(sound_, on); }
  void SetEnableLowpass(bool on) { DRAV::API::dravSoundSetEnableLowpass(sound_, on); }
  void SetLowpassValue(float value, float fadeTime = 0) {
    DRAV::API::dravSoundSetLowpassValue(sound_, value, fadeTime);
  }

  static void SoundCallback(DRAV::SoundCallbackType callbackType, void* userData);

  void OnFirstFrame() override;
  void OnFrame() override;
  void OnTeardown() override;

  COMPONENT(DravSound, Component, DravSoundFile, StreamingFilePath, ReadMode, SoundNumber, PlayOnStart, Is3DSound,
            IsStreamingPlay, UseEditor3DParam, AudibleRange, InnerRange, InteriorFactor, DopplerFactor, YThickness,
            IsForcePlay, EnableCallback)

 protected:
  using CreateFlat = int32_t (*)(uint64_t bank, uint64_t& dest, int32_t number);
  using CreatePlaced = int32_t (*)(uint64_t& dest, uint64_t bank, int32_t number, uint64_t externalID);
  // A new sound, flat or where the object is.
  void Create(CreateFlat flat, CreatePlaced placed);

  uint64_t bank_ = 0, sound_ = 0;

 private:
  float Ask(int32_t (*question)(uint64_t, float&)) const {
    float answer = 0;
    question(sound_, answer);
    return answer;
  }
  bool LoadBank();
};
