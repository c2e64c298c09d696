#pragma once

#include <algorithm>
#include <concepts>
#include <cstdint>
#include <string>
#include <string_view>

#include "engine/describe/Description.h"
#include "engine/sound/BeatGrid.h"

// What the sound engine's functions take and give. Records have fixed layouts, which tools read as they lie in memory.
namespace DRAV {

struct Define {
  static constexpr uint64_t DRAV_INVALID_HANDLE = 0;
  static constexpr uint64_t DRAV_INVALID_EXTERNAL_ID = UINT64_MAX;
};

enum class DRAV_SOUND_PORT : int32_t { NONE = 0, AUTO = 1, MAIN = 2, MAIN_RESTRICTED = 4 };
enum class DRAV_SOUND_STATE : int32_t { INVALID = 0, READY = 1, PLAYING = 2, PAUSED = 3 };

enum class DRAV_TRANSITION_STATE : int32_t {
  TRANSITION_STATE_INVALID,
  TRANSITION_STATE_INTRO,
  TRANSITION_STATE_READY,
  TRANSITION_STATE_WAIT, // another section was asked for
  TRANSITION_STATE_STREAMING,
  TRANSITION_STATE_SYNCED,
  TRANSITION_STATE_PRE_ENTRY,
  TRANSITION_STATE_POST_ENTRY, // the section before rings out
};
ENUM_NAMES(DRAV_TRANSITION_STATE, TRANSITION_STATE_INVALID, TRANSITION_STATE_INTRO, TRANSITION_STATE_READY,
           TRANSITION_STATE_WAIT, TRANSITION_STATE_STREAMING, TRANSITION_STATE_SYNCED, TRANSITION_STATE_PRE_ENTRY,
           TRANSITION_STATE_POST_ENTRY)

enum class DRAV_MODE_STATE : int32_t {
  MODE_STATE_INVALID,
  MODE_STATE_READY,
  MODE_STATE_SYNC, // another mode waits for the beat
  MODE_STATE_FADING,
  MODE_STATE_QUANTIZE,
  MODE_STATE_BLEND,
};
ENUM_NAMES(DRAV_MODE_STATE, MODE_STATE_INVALID, MODE_STATE_READY, MODE_STATE_SYNC, MODE_STATE_FADING,
           MODE_STATE_QUANTIZE, MODE_STATE_BLEND)

// What of a music's beat to wait for.
enum class DravSyncType : int32_t {
  INVALID,
  IMMEDIATE,
  NEXT_UNIT,
  NEXT_2UNIT,
  NEXT_3UNIT,
  NEXT_BEAT,
  NEXT_2BEAT,
  NEXT_BAR,
  NEXT_2BAR,
  NEXT_4BAR,
  NEXT_8BAR,
  END,
  MARKER0,
  MARKER1,
  MARKER2,
  MARKER3,
  MARKER4,
  MARKER5,
  MARKER6,
  MARKER7,
};
ENUM_NAMES(DravSyncType, INVALID, IMMEDIATE, NEXT_UNIT, NEXT_2UNIT, NEXT_3UNIT, NEXT_BEAT, NEXT_2BEAT, NEXT_BAR,
           NEXT_2BAR, NEXT_4BAR, NEXT_8BAR, END, MARKER0, MARKER1, MARKER2, MARKER3, MARKER4, MARKER5, MARKER6, MARKER7)

enum class SoundCallbackType : uint32_t { None, Start, Finish };
enum class MusicCallbackType : uint32_t { None, OnStart, OnFinish, OnSectionChanged, OnMarker };

// Called once a frame for what has happened. The arguments are an int32_t, the new section, or a MarkerInfo.
using SoundCallback = void (*)(SoundCallbackType callbackType, void* userData);
using MusicCallback = void (*)(MusicCallbackType callbackType, const void* Args, void* userData);

struct MarkerInfo {
  int32_t markerIndex = 0, pointIndex = 0, pointNum = 0;
};

// A text in a record. What doesn't fit is cut off.
struct NameField {
  static constexpr size_t DRAV_NAME_MAX_LENGTH = 256;

  NameField() = default;
  template <std::convertible_to<std::string_view> Text>
  NameField(const Text& text) {
    std::string_view(text).copy(bytes, DRAV_NAME_MAX_LENGTH - 1);
  }
  std::string Text() const { return std::string(bytes, std::find(bytes, bytes + DRAV_NAME_MAX_LENGTH, '\0')); }

  char bytes[DRAV_NAME_MAX_LENGTH] = {};
};

struct Timing {
  int32_t bar = 0, beat = 0, unit = 0;

  std::string ToString() const;
};
static_assert(sizeof(Timing) == 12);

struct SOUNDSOURCEOBJECTDYNAMICPOINTSOUNDPARAM {
  float audibleRange = 0, innerRange = 0, interiorFactor = 0;
  float posX = 0, posY = 0, posZ = 0;
  int32_t ignoreObstruction = 0;
  float dopplerFactor = 0, yThickness = 0;
  int32_t isForcePlay = 0;
  int32_t enableVolumeAttenuation = 0;

  void InitializeParameter() { *this = {.enableVolumeAttenuation = 1}; }
};
static_assert(sizeof(SOUNDSOURCEOBJECTDYNAMICPOINTSOUNDPARAM) == 44);

// An event, a category or an effect preset.
struct NumberedInfo {
  int32_t Number = 0;
  NameField Name;
};
static_assert(sizeof(NumberedInfo) == 260);
using EventInfo = NumberedInfo;
using CategoryInfo = NumberedInfo;
using EffectPresetInfo = NumberedInfo;

// What banks hold. Lengths are in seconds, ranges in metres.

struct SABSoundInfo {
  NameField name;
  int32_t number = 0;
  float volume = 0, playLength = 0, innnerRange = 0, audiobleRange = 0;
  int32_t isLoop = 0;

  std::string ToString() const;
};
static_assert(sizeof(SABSoundInfo) == 280);

struct SABMaterialInfo {
  uint8_t format = 0, channel = 0;
  int32_t sampleRate = 0;
  uint32_t loopStart = 0, loopEnd = 0;
};
static_assert(sizeof(SABMaterialInfo) == 16);

struct MABMusicInfo {
  NameField name;
  float volume = 0, audiobleRange = 0;
  uint16_t number = 0;
  float innerRange = 0;
  int32_t useGranular = 0;
  uint32_t sampleRate = 0;
  uint8_t numSection = 0, numMode = 0;

  std::string ToString() const;
};
static_assert(sizeof(MABMusicInfo) == 284);

struct MABInstrumentInfo {
  NameField name;
  uint16_t number = 0;
  float playLength = 0, volume = 0, innerRange = 0, audiobleRange = 0;

  std::string ToString() const;
};
static_assert(sizeof(MABInstrumentInfo) == 276);

struct MABMaterialInfo {
  uint32_t number = 0;
  uint8_t sampleFormat = 0, channel = 0;
  uint32_t sampleRate = 0, loopStart = 0, loopEnd = 0;

  std::string ToString() const;
};
static_assert(sizeof(MABMaterialInfo) == 20);

} // namespace DRAV
