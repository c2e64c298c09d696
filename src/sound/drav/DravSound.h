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
  std::string StreamingFilePath;
  EReadMode ReadMode = EReadMode::TextAsset;
  int32_t SoundNumber = 0;
  bool PlayOnStart = false;
  bool Is3DSound = false;
  bool UseEditor3DParam = false; // these ranges in place of the bank's, in metres
  float AudibleRange = 30, InnerRange = 10;

  std::string AssetName() const;
  uint64_t Handle() const { return sound_; }
  DRAV::DRAV_SOUND_STATE State() const { return DRAV::API::dravSoundGetState(sound_); }
  bool IsPlaying() const { return State() == DRAV::DRAV_SOUND_STATE::PLAYING; }
  // 0 when nothing plays.
  float Volume() const { return Ask(DRAV::API::dravSoundGetVolume); }
  float Pitch() const { return Ask(DRAV::API::dravSoundGetPitch); }
  float NowSourceVolume() const { return Ask(DRAV::API::dravSoundGetNowSourceVolume); }
  float ElapsedTime() const { return Ask(DRAV::API::dravSoundGetElapsedTime); }
  float PlayLength() const { return Ask(DRAV::API::dravSoundGetPlayLength); }

  // Times are in seconds.
  void Play(float fadeTime = 0, float seekTime = 0);
  void Stop(float fadeTime = 0) { DRAV::API::dravSoundStop(sound_, fadeTime); }
  void Suspend(float fadeTime = 0) { DRAV::API::dravSoundSuspend(sound_, fadeTime); }
  void Resume(float fadeTime = 0) { DRAV::API::dravSoundResume(sound_, fadeTime); }
  void SetVolume(float volume, float fadeTime = 0) { DRAV::API::dravSoundSetVolume(sound_, volume, fadeTime); }
  void SetPitch(float pitch, float fadeTime = 0) { DRAV::API::dravSoundSetPitch(sound_, pitch, fadeTime); }
  void SetPanning(float pan, float fadeTime = 0) { DRAV::API::dravSoundSetPanning(sound_, pan, fadeTime); }

  void OnFirstFrame() override;
  void OnFrame() override;
  void OnTeardown() override;

  COMPONENT(DravSound, Component, DravSoundFile, StreamingFilePath, ReadMode, SoundNumber, PlayOnStart, Is3DSound,
            UseEditor3DParam, AudibleRange, InnerRange)

 private:
  float Ask(int32_t (*question)(uint64_t, float&)) const {
    float answer = 0;
    question(sound_, answer);
    return answer;
  }
  bool LoadBank();

  uint64_t bank_ = 0, sound_ = 0;
};
