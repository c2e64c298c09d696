/*
 * Makes a music's sound and starts it, from a place in seconds, a section and mode, or a bar, beat
 * and unit. The ways to play all go through CreateMusic first, because the start calls need the
 * handle it leaves in sound_. CreateMusic also connects the callback that writes the music's
 * events to the log, if that is enabled.
 */
#include "sound/drav/DravMusic.h"

#include "engine/base/Log.h"
#include "engine/text/Format.h"
#include "engine/text/Utf.h"

using DRAV::API;

namespace {

std::string NameOf(int32_t (*question)(uint64_t, std::string&, int32_t), uint64_t music, int32_t index) {
  constexpr size_t longest = 16; // what the panels have room for
  std::string name;
  return question(music, name, index) < 0 ? "NULL" : engine::CutText(name, longest);
}

} // namespace

std::string DravMusic::GetSectionName(int32_t index) const {
  return NameOf(API::dravGetSectionName, sound_, index);
}

std::string DravMusic::GetModeName(int32_t index) const {
  return NameOf(API::dravGetModeName, sound_, index);
}

void DravMusic::CreateMusic() {
  Create([](uint64_t bank, uint64_t& dest, int32_t number) { return API::dravBankCreateMusic(bank, dest, number); },
         API::dravLayCreateDynamicMusicObject);
  // This comes after Create, which the handle depends on, and before the callers start the music,
  // so the callback is in place by then.
  if (EnableCallback) API::dravMusicSetCallback(sound_, MusicCallback, nullptr);
}

void DravMusic::Play(float fadeTime, float seekTime) {
  CreateMusic();
  API::dravSoundPlay(sound_, fadeTime, seekTime);
}

void DravMusic::Play(int32_t sectionIndex, int32_t modeIndex, float fadeTime, float seekTime) {
  CreateMusic();
  API::dravMusicPlayFrom(sound_, sectionIndex, modeIndex, fadeTime, seekTime);
}

void DravMusic::PlayFrom(int32_t sectionIndex, const DravTiming& timing, float fadeInTime, int32_t modeIndex) {
  // The refusal comes before CreateMusic, so no sound is made for it.
  if (Is3DSound) {
    engine::LogError("sound", "DravMusic::PlayFrom(sectionIndex, timing) is not implemented in 3D sound");
    return;
  }
  CreateMusic();
  API::dravMusicPlayFromTiming(sound_, timing.Bar, timing.Beat, timing.Unit, fadeInTime, sectionIndex, modeIndex);
}

// What Args points to depends on the type: an int32_t for a changed section, a MarkerInfo for a
// marker. The other types don't read it.
void DravMusic::MusicCallback(DRAV::MusicCallbackType callbackType, const void* Args, void*) {
  using enum DRAV::MusicCallbackType;
  std::string line;
  if (callbackType == OnStart) line = "OnStart";
  if (callbackType == OnFinish) line = "OnFinish";
  if (callbackType == OnSectionChanged) {
    line = engine::Format("sectionIndex : {0}", *static_cast<const int32_t*>(Args));
  }
  if (callbackType == OnMarker) {
    const auto& marker = *static_cast<const DRAV::MarkerInfo*>(Args);
    line = engine::Format("markerIndex : {0} pointIndex : {1} pointNum : {2}", marker.markerIndex, marker.pointIndex,
                          marker.pointNum);
  }
  // A type without a branch above leaves the line empty and isn't logged.
  if (!line.empty()) engine::LogInfo("sound", line);
}
