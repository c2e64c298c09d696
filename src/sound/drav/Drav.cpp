#include "sound/drav/Drav.h"

#include <map>
#include <memory>

#include "engine/files/Files.h"
#include "engine/sound/AudioMixer.h"

using engine::AudioMixer;
using engine::AudioVoice;
using engine::SoundFile;

namespace DRAV {

namespace {

constexpr int32_t succeeded = 0, failed = -1;

struct Engine {
  size_t mostBanks = 0, mostVoices = 0;
  std::map<uint64_t, std::shared_ptr<SoundFile>> banks;
};

std::unique_ptr<Engine> running;
uint64_t lastBank = 0;
bool hasLay = false;

template <class Use>
int32_t With(uint64_t sound, Use use) {
  return AudioMixer::Current().With(sound, use) ? succeeded : failed;
}

int32_t CreateSound(uint64_t bank, uint64_t& dest, int32_t number) {
  dest = Define::DRAV_INVALID_HANDLE;
  if (!running || number != 0) return failed;
  const auto found = running->banks.find(bank);
  AudioMixer& mixer = AudioMixer::Current();
  if (found == running->banks.end() || mixer.VoiceCount() >= running->mostVoices) return failed;
  dest = mixer.Add(found->second);
  return succeeded;
}

} // namespace

// The engine itself

int32_t API::dravInitialize(std::string_view config, int32_t numBanks, uint32_t /*numBankUpdateDestributes*/,
                            uint32_t numVoiceTracks, uint32_t numMusicTracks, uint32_t numInstrumentTracks,
                            uint32_t /*numMusics*/, uint32_t /*numEvents*/, int32_t /*numActions*/,
                            bool /*enableMainRestrictedAudioPort*/, bool /*enablePadSpeaker*/,
                            float /*fadeoutLowerLimit*/) {
  if (running || config.empty() || numBanks < 0) return failed;
  running = std::make_unique<Engine>();
  running->mostBanks = static_cast<size_t>(numBanks);
  running->mostVoices = size_t(numVoiceTracks) + numMusicTracks + numInstrumentTracks;
  return succeeded;
}

int32_t API::dravRelease() {
  if (!running) return failed;
  dravResume();
  while (!running->banks.empty()) dravBankDestroy(running->banks.begin()->first, false);
  running.reset();
  return succeeded;
}

bool API::dravIsActive() {
  return running != nullptr;
}

bool API::dravIsSuspended() {
  return AudioMixer::Current().IsSuspended();
}

void API::dravSuspend() {
  AudioMixer::Current().SetSuspended(true);
}

void API::dravResume() {
  AudioMixer::Current().SetSuspended(false);
}

int32_t API::dravSetMasterVolume(float vol, float fadetime) {
  AudioMixer::Current().SetVolume(vol, fadetime);
  return succeeded;
}

float API::dravGetMasterVolume() {
  return AudioMixer::Current().Volume();
}

int32_t API::dravSetMasterPitch(float pitch, float fadetime) {
  AudioMixer::Current().SetPitch(pitch, fadetime);
  return succeeded;
}

// Banks

int32_t API::dravCreateBank(uint64_t& dest, std::string_view sab) {
  dest = Define::DRAV_INVALID_HANDLE;
  if (!running) return failed;
  std::shared_ptr<SoundFile> sound = SoundFile::Open(std::string(sab));
  if (!sound) return failed;
  dest = ++lastBank;
  running->banks.emplace(dest, std::move(sound));
  return succeeded;
}

int32_t API::dravCreateBankFromPath(uint64_t& dest, const std::string& filepath) {
  return dravCreateBank(dest, engine::ReadFile(filepath).value_or(""));
}

int32_t API::dravBankCreateSound(uint64_t h, uint64_t& dest, int32_t number, DRAV_SOUND_PORT, uint64_t) {
  return CreateSound(h, dest, number);
}

int32_t API::dravBankDestroy(uint64_t h, bool) {
  if (!running) return failed;
  const auto found = running->banks.find(h);
  if (found == running->banks.end()) return failed;
  AudioMixer::Current().StopAll(*found->second);
  running->banks.erase(found);
  return succeeded;
}

// Sounds

int32_t API::dravSoundPlay(uint64_t h, float fadeInTime, float seekTime) {
  return With(h, [=](AudioVoice& voice) { voice.Play(fadeInTime, seekTime); });
}

int32_t API::dravSoundStop(uint64_t h, float fadeOutTime) {
  return With(h, [=](AudioVoice& voice) { voice.Stop(fadeOutTime); });
}

int32_t API::dravSoundSuspend(uint64_t h, float fadeOutTime) {
  return With(h, [=](AudioVoice& voice) { voice.Pause(fadeOutTime); });
}

int32_t API::dravSoundResume(uint64_t h, float fadeInTime) {
  return With(h, [=](AudioVoice& voice) { voice.Resume(fadeInTime); });
}

int32_t API::dravSoundSetVolume(uint64_t h, float vol, float fadeTime) {
  return With(h, [=](AudioVoice& voice) { voice.SetVolume(vol, fadeTime); });
}

int32_t API::dravSoundGetVolume(uint64_t h, float& volume) {
  return With(h, [&](const AudioVoice& voice) { volume = voice.Volume(); });
}

int32_t API::dravSoundSetPitch(uint64_t h, float pitch, float fadeTime) {
  return With(h, [=](AudioVoice& voice) { voice.SetPitch(pitch, fadeTime); });
}

int32_t API::dravSoundGetPitch(uint64_t h, float& pitch) {
  return With(h, [&](const AudioVoice& voice) { pitch = voice.Pitch(); });
}

int32_t API::dravSoundSetPanning(uint64_t h, float pan, float fadeTime) {
  return With(h, [=](AudioVoice& voice) { voice.SetPan(pan, fadeTime); });
}

int32_t API::dravSoundGetNowSourceVolume(uint64_t h, float& volume) {
  return With(h, [&](const AudioVoice& voice) { volume = voice.Level(); });
}

int32_t API::dravSoundSetPosition(uint64_t h, const engine::Vector3& position, bool) {
  return With(h, [&](AudioVoice& voice) { voice.Place(position); });
}

DRAV_SOUND_STATE API::dravSoundGetState(uint64_t h) {
  DRAV_SOUND_STATE state = DRAV_SOUND_STATE::INVALID;
  With(h, [&](const AudioVoice& voice) {
    constexpr DRAV_SOUND_STATE states[] = {DRAV_SOUND_STATE::READY, DRAV_SOUND_STATE::PLAYING, DRAV_SOUND_STATE::PAUSED,
                                           DRAV_SOUND_STATE::INVALID};
    state = states[size_t(voice.GetState())];
  });
  return state;
}

int32_t API::dravSoundGetElapsedTime(uint64_t h, float& dest) {
  return With(h, [&](const AudioVoice& voice) { dest = voice.Elapsed(); });
}

int32_t API::dravSoundGetPlayLength(uint64_t h, float& dest) {
  return With(h, [&](const AudioVoice& voice) { dest = voice.Sound().Seconds(); });
}

// The world around the listener

int32_t API::dravLayInitialize() {
  hasLay = true;
  return succeeded;
}

void API::dravLayRelease() {
  hasLay = false;
}

bool API::dravLayIsActive() {
  return hasLay;
}

int32_t API::dravLayListenerSetTransformation(const engine::Vector3& pos, const engine::Vector3& dir,
                                              const engine::Vector3& up, bool) {
  if (!hasLay) return failed;
  AudioMixer::Current().SetListener({.position = pos, .right = engine::Normalized(cross(up, dir))});
  return succeeded;
}

int32_t API::dravLayCreateDynamicSoundObject(uint64_t& dest, uint64_t hBank, int32_t soundnumber, uint64_t) {
  dest = Define::DRAV_INVALID_HANDLE;
  return hasLay ? CreateSound(hBank, dest, soundnumber) : failed;
}

int32_t API::dravLayCreateDynamicSoundObjectWithParam(uint64_t& dest, uint64_t hBank, int32_t soundnumber,
                                                      const engine::Vector3& position, float audibleRange,
                                                      float innerRange, uint64_t externalID) {
  const int32_t result = dravLayCreateDynamicSoundObject(dest, hBank, soundnumber, externalID);
  With(dest, [&](AudioVoice& voice) {
    voice.SetRanges(innerRange, audibleRange);
    voice.Place(position);
  });
  return result;
}

// Bytes of banks

int32_t API::dravSabGetSoundCount(std::string_view sab, int32_t& numSound) {
  numSound = SoundFile::Open(std::string(sab)) ? 1 : 0;
  return numSound > 0 ? succeeded : failed;
}

int32_t API::dravSabGetSoundInfo(std::string_view sab, int32_t index, SABSoundInfo& soundInfo) {
  const std::shared_ptr<SoundFile> sound = index == 0 ? SoundFile::Open(std::string(sab)) : nullptr;
  if (!sound) return failed;
  soundInfo = {.name = "",
               .number = 0,
               .volume = 1,
               .playLength = sound->Seconds(),
               .innnerRange = sound->InnerRange(),
               .audiobleRange = sound->AudibleRange(),
               .isLoop = sound->IsEndless()};
  return succeeded;
}

} // namespace DRAV
