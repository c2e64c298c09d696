/*
 * Loads one bank on the first frame and makes a sound from it on each Play. LoadBank fills bank_
 * from a text asset or a file, and Play puts a new handle in sound_, either flat, placed at the
 * object, or with the component's own 3D values. OnFrame then moves a 3D sound along with the
 * object, and OnTeardown destroys the bank.
 */
#include "sound/drav/DravSound.h"

#include "engine/base/Log.h"
#include "engine/files/Files.h"

using DRAV::API;

std::string DravSound::AssetName() const {
  if (ReadMode != EReadMode::TextAsset) return StreamingFilePath;
  return DravSoundFile ? DravSoundFile->Name() : "_null_";
}

std::string DravSound::GetAssetPath() const {
  return ReadMode == EReadMode::TextAsset ? "" : StreamingFilePath;
}

// Looks only for files in ExternalStorage; in the other modes the path passes unchecked.
bool DravSound::IsValidStreamingFilePath(const std::string& path) const {
  if (ReadMode != EReadMode::ExternalStorage || engine::FileExists(path)) return true;
  engine::LogError("sound", "Can't find " + path + " !");
  return false;
}

void DravSound::OnFirstFrame() {
  if (LoadBank() && PlayOnStart) Play();
}

// False when there is nothing to load.
bool DravSound::LoadBank() {
  const auto fail = [](const std::string& problem) {
    engine::LogError("sound", problem);
    return false;
  };
  if (!API::dravIsActive()) return fail("Drav is not initialized!");
  if (ReadMode != EReadMode::TextAsset) {
    constexpr int32_t bufferSize = 32768; // of a stream
    const std::string path = GetAssetPath();
    const bool isExternal = ReadMode == EReadMode::ExternalStorage;
    if (!IsValidStreamingFilePath(path)) return false;
    if (IsStreamingPlay) {
      // The buffer grows with the number of streams: 1 gives 32768, and an override of StreamCount
      // that returns 3 gives 3 * 32768 = 98304.
      API::dravCreateStreamBank(bank_, path, StreamCount() * bufferSize, StreamCount(), isExternal);
    } else {
      API::dravCreateBankFromPath(bank_, path, isExternal);
    }
    return true;
  }
  if (!DravSoundFile) return fail("Please set Drav Sound File to " + Name());
  if (IsStreamingPlay) return fail("TextAsset doesn't support streaming-play");
  API::dravCreateBank(bank_, DravSoundFile->bytes());
  return true;
}

void DravSound::Create(CreateFlat flat, CreatePlaced placed) {
  if (!Is3DSound) {
    flat(bank_, sound_, SoundNumber);
    return;
  }
  // The two kinds of creator take the bank and the destination in opposite order.
  placed(sound_, bank_, SoundNumber, DRAV::Define::DRAV_INVALID_EXTERNAL_ID);
  API::dravSoundSetPosition(sound_, Object().Position(), false);
}

void DravSound::Play(float fadeTime, float seekTime) {
  if (Is3DSound && UseEditor3DParam) {
    const engine::Vector3 position = Object().Position();
    DRAV::SOUNDSOURCEOBJECTDYNAMICPOINTSOUNDPARAM param;
    // Sets enableVolumeAttenuation to 1 and everything else to 0, so it has to run before the
    // fields are filled in; ignoreObstruction stays 0.
    param.InitializeParameter();
    param.audibleRange = AudibleRange;
    param.innerRange = InnerRange;
    param.interiorFactor = InteriorFactor;
    param.posX = position.x;
    param.posY = position.y;
    param.posZ = position.z;
    param.dopplerFactor = DopplerFactor;
    param.yThickness = YThickness;
    param.isForcePlay = IsForcePlay;
    API::dravLayCreateDynamicSoundObjectWithDetailParam(sound_, bank_, SoundNumber, param);
  } else {
    Create([](uint64_t bank, uint64_t& dest, int32_t number) { return API::dravBankCreateSound(bank, dest, number); },
           API::dravLayCreateDynamicSoundObject);
  }
  // Set before the sound plays, so that the callback is in place for the start.
  if (EnableCallback) API::dravSoundSetCallback(sound_, SoundCallback, nullptr);
  API::dravSoundPlay(sound_, fadeTime, seekTime);
}

void DravSound::SoundCallback(DRAV::SoundCallbackType callbackType, void*) {
  if (callbackType == DRAV::SoundCallbackType::Start) engine::LogInfo("sound", "Start");
  if (callbackType == DRAV::SoundCallbackType::Finish) engine::LogInfo("sound", "Finish");
}

void DravSound::OnFrame() {
  // Handle 0 means that no sound has been made yet. Sounds of earlier Play calls are no longer
  // moved, since sound_ holds just the newest.
  if (Is3DSound && sound_ != 0) API::dravSoundSetPosition(sound_, Object().Position(), true);
}

void DravSound::OnTeardown() {
  if (API::dravIsActive()) API::dravBankDestroy(bank_, false);
}
