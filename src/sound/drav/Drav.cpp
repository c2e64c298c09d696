/*
 * Offers a sound interface built on handles and carries it out with the engine's own mixer. Bytes
 * become a bank, a bank yields sounds, and calls on a sound go through With, which hands the voice
 * of that handle to a small function. The running engine keeps banks and records of sounds, while
 * master volume, pitch, suspension and the listener belong to the mixer and can be reached without
 * it. Call dravInitialize before making banks, and dravLayInitialize before making sounds with a
 * place. Results are mostly status codes, with values returned through reference parameters.
 */
#include "sound/drav/Drav.h"

#include <limits>

#include "assets/load/AssetLoadManager.h"
#include "engine/base/Log.h"
#include "engine/describe/Json.h"
#include "engine/files/Files.h"
#include "sound/drav/DravEngine.h"

using engine::AudioMixer;
using engine::AudioVoice;
using engine::SoundFile;

namespace DRAV {

namespace {

// Grows before use and is not reset by dravRelease, so the handle of a bank from an earlier run
// can't come to mean a new one.
uint64_t lastBank = 0;
// Independent of the engine: dravRelease leaves it set, and it can be set before dravInitialize.
bool hasLay = false;

// Returns the owning pointer by reference, so that callers can fill and reset it as well as test
// it.
std::unique_ptr<Engine>& Running() {
  return Engine::running;
}

// The common way to make sound, music and instrument. Without an engine, or for a placed one
// without the lay part, dest becomes 0; the engine's own 0 counts as failure in the same way.
int32_t Create(uint64_t& dest, uint64_t bank, int32_t number, Engine::Item item, bool hasPlace) {
  dest = Running() && (hasLay || !hasPlace) ? Running()->Create(bank, number, item, hasPlace) : 0;
  return dest != 0 ? succeeded : failed;
}

int32_t CountOf(int32_t& number, int32_t count) {
  number = count;
  return succeeded;
}

} // namespace

// The engine itself

int32_t API::dravInitialize(std::string_view config, int32_t numBanks, uint32_t /*numBankUpdateDestributes*/,
                            uint32_t numVoiceTracks, uint32_t numMusicTracks, uint32_t numInstrumentTracks,
                            uint32_t /*numMusics*/, uint32_t /*numEvents*/, int32_t /*numActions*/,
                            bool /*enableMainRestrictedAudioPort*/, bool /*enablePadSpeaker*/,
                            float /*fadeoutLowerLimit*/) {
  // A second start fails and leaves the running engine alone. A negative number of banks must be
  // refused here, as the cast to size_t below would make it enormous.
  if (Running() || config.empty() || numBanks < 0) return failed;
  DravConfig settings;
  // Read into a local value first, so a faulty configuration leaves no half-made engine behind.
  if (const engine::ReadResult result = engine::FromJson(config, settings); !result) {
    engine::LogError("sound", "the sound engine's configuration: " + result.error);
    return failed;
  }
  Running() = std::make_unique<Engine>(std::move(settings));
  Running()->mostBanks = static_cast<size_t>(numBanks);
  // The three kinds of track share one limit: 8, 2 and 4 allow 14 sounds of any kind. Widening the
  // first number makes the sum run in size_t and not in 32 bits.
  Running()->mostSounds = size_t(numVoiceTracks) + numMusicTracks + numInstrumentTracks;
  return succeeded;
}

int32_t API::dravRelease() {
  if (!Running()) return failed;
  // Suspension is kept by the mixer and would outlast the engine, leaving the next one silent.
  dravResume();
  Running().reset();
  return succeeded;
}

int32_t API::dravDebugHostInitialize(int32_t) {
  return failed;
}

bool API::dravIsActive() {
  return Running() != nullptr;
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

int32_t API::dravGetVolumeLevels(float* dest, int32_t& channelCount) {
  const std::array<float, 2> peaks = AudioMixer::Current().Peaks();
  // On entry this is the room in dest, on return the number of values written. A 6 becomes 2, and
  // a negative number becomes 0, so the copy below stays within both arrays.
  channelCount = std::clamp<int32_t>(channelCount, 0, peaks.size());
  std::copy_n(peaks.data(), channelCount, dest);
  return succeeded;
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

float API::dravGetMasterPitch() {
  return AudioMixer::Current().Pitch();
}

int32_t API::dravCallEvent(const std::string&) {
  return failed;
}

int32_t API::dravGetEventInfo(EventInfo*, int32_t& pNumInfos) {
  // There are no events, which is a valid answer and not a failure; pNumInfos becomes 0 and the
  // array is left alone.
  return CountOf(pNumInfos, 0);
}

int32_t API::dravSetExternalParameter(const std::string&, float) {
  return failed;
}

// Banks

int32_t API::dravCreateBank(uint64_t& dest, std::string_view sab) {
  // Set first, so that each failure below leaves an invalid handle and not an old value.
  dest = Define::DRAV_INVALID_HANDLE;
  if (!Running()) return failed;
  Engine::Bank bank{.size = sab.size()};
  // The bytes themselves tell the kind. A bank holds either a sound or a piece of music, and
  // whichever is not opened stays empty.
  if (Engine::HoldsSound(sab)) {
    bank.sound = SoundFile::Open(std::string(sab));
  } else {
    bank.music = engine::MusicFile::Open(sab);
  }
  if (!bank.sound && !bank.music) return failed;
  // A number is used up only after the contents have opened.
  dest = ++lastBank;
  Running()->banks.emplace(dest, std::move(bank));
  return succeeded;
}

int32_t API::dravCreateBankFromPath(uint64_t& dest, const std::string& filepath, bool isExternalStrage) {
  // Paths outside external storage are relative to the streaming assets.
  const std::string path = isExternalStrage ? filepath : AssetLoadManager::streamingAssetsPath + "/" + filepath;
  return dravCreateBank(dest, engine::ReadFile(path).value_or(""));
}

// Long sounds are decoded while they play, from wherever they come.
int32_t API::dravCreateStreamBank(uint64_t& dest, const std::string& filepath, int32_t, int32_t,
                                  bool isExternalStorage) {
  return dravCreateBankFromPath(dest, filepath, isExternalStorage);
}

int32_t API::dravBankCreateSound(uint64_t h, uint64_t& dest, int32_t number, DRAV_SOUND_PORT, uint64_t) {
  return Create(dest, h, number, Engine::Item::Sound, false);
}

int32_t API::dravBankCreateMusic(uint64_t h, uint64_t& dest, int32_t number, DRAV_SOUND_PORT, uint64_t) {
  return Create(dest, h, number, Engine::Item::Music, false);
}

int32_t API::dravBankCreateInstrument(uint64_t h, uint64_t& dest, int32_t number, uint64_t) {
  return Create(dest, h, number, Engine::Item::Instrument, false);
}

int32_t API::dravBankDestroy(uint64_t h, bool) {
  if (!dravBankIsValid(h)) return failed;
  // Sounds of this bank are cut without a fade, and before the bank is erased, because they play
  // from its contents.
  Running()->Stop(h, 0);
  Running()->banks.erase(h);
  return succeeded;
}

bool API::dravBankIsValid(uint64_t h) {
  return Running() && Running()->banks.contains(h);
}

int32_t API::dravBankStopSounds(uint64_t h, float fadeOutTime) {
  if (!dravBankIsValid(h)) return failed;
  Running()->Stop(h, fadeOutTime);
  return succeeded;
}

int32_t API::dravBankGetRefSoundCount(uint64_t h) {
  if (!dravBankIsValid(h)) return failed;
  // A record may still be there after its voice has gone, so the mixer is asked as well. An
  // unknown bank gives failed through the same return value, which callers have to tell from a
  // count.
  return static_cast<int32_t>(std::ranges::count_if(Running()->sounds, [h](const auto& sound) {
    return sound.second.bank == h && AudioMixer::Current().IsThere(sound.first);
  }));
}

int32_t API::dravBankGetNumSounds(uint64_t h) {
  // One, because dravCreateBank puts a single sound or piece of music into a bank.
  return dravBankIsValid(h) ? 1 : failed;
}

// Sounds

int32_t API::dravSoundPlay(uint64_t h, float fadeInTime, float seekTime) {
  return With(h, [=](AudioVoice& voice) { voice.Play(fadeInTime, seekTime); });
}

int32_t API::dravSoundSetCallback(uint64_t h, SoundCallback callback, void* userData) {
  // Asked before the lookup, since operator[] would otherwise add an empty record for a handle
  // that has ended.
  if (!Running() || !AudioMixer::Current().IsThere(h)) return failed;
  Engine::Sound& sound = Running()->sounds[h];
  sound.callback = callback;
  // Kept as a bare pointer: the caller owns the data and must keep it alive for as long as the
  // callback may run.
  sound.userData = userData;
  return succeeded;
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

int32_t API::dravSoundGetNowSourceVolume(uint64_t h, float& volume) {
  return With(h, [&](const AudioVoice& voice) { volume = voice.Level(); });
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

int32_t API::dravSoundGetPanning(uint64_t h, float& pan, float& frpan, float& udpan) {
  return With(h, [&](const AudioVoice& voice) {
    pan = voice.Pan();
    // Voices can be moved between left and right only, so front-rear and up-down are reported as
    // centred.
    frpan = udpan = 0;
  });
}

int32_t API::dravSoundSetEnableLowpass(uint64_t h, bool enable) {
  return With(h, [=](AudioVoice& voice) { voice.SetMuffled(enable); });
}

int32_t API::dravSoundGetEnableLowpass(uint64_t h, bool& enable) {
  return With(h, [&](const AudioVoice& voice) { enable = voice.IsMuffled(); });
}

int32_t API::dravSoundSetLowpassValue(uint64_t h, float value, float fadeTime) {
  return With(h, [=](AudioVoice& voice) { voice.SetClearness(value, fadeTime); });
}

int32_t API::dravSoundGetLowpassValue(uint64_t h, float& value) {
  return With(h, [&](const AudioVoice& voice) { value = voice.Clearness(); });
}

int32_t API::dravSoundSetPosition(uint64_t h, const engine::Vector3& position, bool) {
  return With(h, [&](AudioVoice& voice) { voice.Place(position); });
}

int32_t API::dravSoundAddPosition(uint64_t h, const engine::Vector3& way, bool) {
  // A voice without a place has no position to read, so the way counts from the origin: adding (1,
  // 0, 0) puts it at (1, 0, 0).
  return With(
      h, [&](AudioVoice& voice) { voice.Place(way + (voice.Position() ? *voice.Position() : engine::Vector3())); });
}

int32_t API::dravSoundGetDistance(uint64_t h, float& distance) {
  const engine::Vector3 ear = AudioMixer::Current().Listener().position;
  // The result of With is not enough here: a voice can exist without having a place, and that must
  // count as failure too. In that case distance keeps its old value.
  bool hasPlace = false;
  With(h, [&](const AudioVoice& voice) {
    hasPlace = voice.Position() != nullptr;
    if (hasPlace) distance = glm::distance(*voice.Position(), ear);
  });
  return hasPlace ? succeeded : failed;
}

DRAV_SOUND_STATE API::dravSoundGetState(uint64_t h) {
  // Stays INVALID when the handle has no voice.
  DRAV_SOUND_STATE state = DRAV_SOUND_STATE::INVALID;
  With(h, [&](const AudioVoice& voice) {
    // Indexed by the voice's own state, so the order has to follow that enumeration, and a new
    // state there needs an entry here.
    constexpr DRAV_SOUND_STATE states[] = {DRAV_SOUND_STATE::READY, DRAV_SOUND_STATE::PLAYING, DRAV_SOUND_STATE::PAUSED,
                                           DRAV_SOUND_STATE::INVALID};
    state = states[size_t(voice.GetState())];
  });
  return state;
}

uint64_t API::dravSoundGetParentBankHandle(uint64_t h) {
  // As in dravSoundSetCallback, the test keeps operator[] from adding a record for a dead handle.
  if (!Running() || !AudioMixer::Current().IsThere(h)) return Define::DRAV_INVALID_HANDLE;
  return Running()->sounds[h].bank;
}

int32_t API::dravSoundGetElapsedTime(uint64_t h, float& dest) {
  return With(h, [&](const AudioVoice& voice) { dest = voice.Elapsed(); });
}

int32_t API::dravSoundGetPlayLength(uint64_t h, float& dest) {
  return With(h, [&](const AudioVoice& voice) { dest = voice.Stream().Length(); });
}

int32_t API::dravSoundSetPanSmoothing(uint64_t h, bool enable) {
  // Smoothing can't be turned off. Asking for it succeeds on a living sound, asking for its end
  // fails, and the getter below reports true.
  return enable && AudioMixer::Current().IsThere(h) ? succeeded : failed;
}

int32_t API::dravSoundSetVolumeSmoothing(uint64_t h, bool enable) {
  return dravSoundSetPanSmoothing(h, enable);
}

int32_t API::dravSoundGetPanSmoothing(uint64_t h, bool& enable) {
  return With(h, [&](const AudioVoice&) { enable = true; });
}

int32_t API::dravSoundGetVolumeSmoothing(uint64_t h, bool& enable) {
  return dravSoundGetPanSmoothing(h, enable);
}

// This and the four functions after it have no effect. The getters leave their output untouched,
// so a caller must look at the result before using it.
int32_t API::dravSoundSetZeroOne(uint64_t, int32_t, float, float) {
  return failed;
}

int32_t API::dravSoundGetZeroOne(uint64_t, int32_t, float&) {
  return failed;
}

int32_t API::dravSoundSetSwitchValue(uint64_t, float) {
  return failed;
}

int32_t API::dravSoundGetSwitchValue(uint64_t, float&) {
  return failed;
}

int32_t API::dravSoundSetDistance(uint64_t, float) {
  return failed;
}

// The world around the listener

int32_t API::dravLayInitialize() {
  hasLay = true;
  return succeeded;
}

void API::dravLayRelease() {
  // Just bars new placed sounds and moves of the listener. Placed sounds that already play are not
  // stopped.
  hasLay = false;
}

bool API::dravLayIsActive() {
  return hasLay;
}

int32_t API::dravLayListenerSetTransformation(const engine::Vector3& pos, const engine::Vector3& dir,
                                              const engine::Vector3& up, bool) {
  if (!hasLay) return failed;
  // The mixer wants the direction to the right, which is the cross product of up and forward: (0,
  // 1, 0) and (0, 0, 1) give (1, 0, 0). The two must not be parallel, as their product would then
  // have no direction.
  AudioMixer::Current().SetListener({.position = pos, .right = engine::Normalized(cross(up, dir))});
  return succeeded;
}

int32_t API::dravLayCreateDynamicSoundObject(uint64_t& dest, uint64_t hBank, int32_t soundnumber, uint64_t) {
  return Create(dest, hBank, soundnumber, Engine::Item::Sound, true);
}

int32_t API::dravLayCreateDynamicSoundObjectWithParam(uint64_t& dest, uint64_t hBank, int32_t soundnumber,
                                                      const engine::Vector3& position, float audibleRange,
                                                      float innerRange, uint64_t externalID) {
  // The result of the creation is what the caller gets. If it failed, dest is 0, With finds no
  // voice, and the ranges and the place are skipped.
  const int32_t result = dravLayCreateDynamicSoundObject(dest, hBank, soundnumber, externalID);
  With(dest, [&](AudioVoice& voice) {
    // The inner range goes first here, while this function takes the audible one first. Both are
    // floats, so a swap would compile.
    voice.SetRanges(innerRange, audibleRange);
    voice.Place(position);
  });
  return result;
}

// Of the details it knows the place and the ranges, which it leaves out where distance shall not matter.
int32_t API::dravLayCreateDynamicSoundObjectWithDetailParam(uint64_t& dest, uint64_t hBank, int32_t soundnumber,
                                                            SOUNDSOURCEOBJECTDYNAMICPOINTSOUNDPARAM& param,
                                                            uint64_t externalID) {
  constexpr float everywhere = std::numeric_limits<float>::max();
  // Without attenuation the audible range becomes the largest float, so no distance in the game
  // gets near it. The inner range is passed on in either case.
  const bool fades = param.enableVolumeAttenuation != 0;
  return dravLayCreateDynamicSoundObjectWithParam(dest, hBank, soundnumber, {param.posX, param.posY, param.posZ},
                                                  fades ? param.audibleRange : everywhere, param.innerRange,
                                                  externalID);
}

// Music and instruments have no variant that takes a position; dravSoundSetPosition can give them
// one afterwards.
int32_t API::dravLayCreateDynamicMusicObject(uint64_t& dest, uint64_t hBank, int32_t soundnumber, uint64_t) {
  return Create(dest, hBank, soundnumber, Engine::Item::Music, true);
}

int32_t API::dravLayCreateDynamicInstrumentObject(uint64_t& dest, uint64_t hBank, int32_t soundnumber, uint64_t) {
  return Create(dest, hBank, soundnumber, Engine::Item::Instrument, true);
}

} // namespace DRAV
