/*
 * Plain records in which the engine's state is reported: memory, categories, banks, streams,
 * sounds, sound objects, buses, timings and parameters. Most come in pairs, an Info with totals
 * and a Descriptor for one item, where the Info points to an array of descriptors and carries its
 * length. The Info doesn't own that array, so it must outlive the use of the pointer. Many sizes
 * are fixed by assertions, so a changed field stops the build until the number is changed as well.
 */
#pragma once

#include <span>
#include <utility>
#include <vector>

#include "sound/drav/DravEffects.h"
#include "sound/drav/DravTypes.h"

// What the sound engine tells tools of its work. The caller gives room for descriptors, and is told how many there are.
namespace DRAV {

enum MEMORYCATEGORYTYPES : int32_t {
  MEM_CATEGORY_DRIVER,
  MEM_CATEGORY_DRIVER_CORE,
  MEM_CATEGORY_DRIVER_EFFECT,
  MEM_CATEGORY_LAYOUT,
  MEM_CATEGORY_MAGI,
  MEM_CATEGORY_DECODER,
  MEM_CATEGORY_AUTOSE,
  MEM_CATEGORY_DEBUG,
  MEM_CATEGORY_ENGINE_RESOURCE,
  // Stays last, because its value is the number of categories above and sets the length of
  // SystemInfo::useMems. A category added after it would index past that array.
  MEM_NUM_CATEGORY,
};

struct SystemInfo {
  int32_t limitActionQueues = 0, maxActionQueues = 0, nowActionQueues = 0;
  int32_t limitLayActionQueues = 0, maxLayActionQueues = 0, nowLayActionQueues = 0;
  int32_t useVoices = 0, useTracks = 0;
  uint64_t useMems[MEM_NUM_CATEGORY] = {};
};
// Eight 32-bit numbers make 32 bytes and nine 64-bit ones make 72. A new memory category adds 8.
static_assert(sizeof(SystemInfo) == 104);

struct CategoryDescriptor {
  NameField name;
  int32_t number = 0, limitSounds = 0, maxSounds = 0, nowSounds = 0, pauseCnt = 0;
  float volume = 0, layerVolumes[32] = {};
  int32_t depth = 0;
};
// The name takes 256 bytes, the five counts 20, the volume 4, the 32 layer volumes 128 and the
// depth 4.
static_assert(sizeof(CategoryDescriptor) == 412);

struct CategoryPerformanceInfo {
  static constexpr int32_t MAX_NUM_CATEGORY_LAYERS = 32;

  int32_t numCategories = 0;
  CategoryDescriptor* descriptors = nullptr;
  int32_t numDescriptors = 0, numVolumeLayers = 0;
  // Pointers, unlike the names held in the descriptors, so the text lives elsewhere and has to
  // stay there while this is read.
  const char* volumeLayerNames[MAX_NUM_CATEGORY_LAYERS] = {};
};
static_assert(sizeof(CategoryPerformanceInfo) == 280);

struct BankDescriptor {
  NameField name, subname;
  int32_t number = 0, type = 0;
  const void* dataAddr = nullptr;
  int32_t dataSize = 0;
};
// The two names take 512 bytes and the two numbers 8, which puts the pointer at 520. The last 4 of
// the 536 bytes are padding, and the sum holds only with 8-byte pointers.
static_assert(sizeof(BankDescriptor) == 536);

struct BankInfo {
  int32_t limitCnt = 0, maxCnt = 0, nowCnt = 0, nowSize = 0, maxSize = 0;
  BankDescriptor* descriptors = nullptr;
  int32_t numDescriptors = 0;
};

struct AudioStream {
  int32_t fillSize = 0, bufferSize = 0;
};

struct StreamingBankDescriptor {
  static constexpr int32_t NUM_MAX_STREAMS = 16;

  NameField name, subname;
  int32_t useAudioStreamCnt = 0;
  AudioStream audioStream[NUM_MAX_STREAMS];
};
static_assert(sizeof(StreamingBankDescriptor) == 644);

struct StreamingBankInfo {
  int32_t maxCnt = 0, nowCnt = 0;
  StreamingBankDescriptor* descriptors = nullptr;
  int32_t numDescriptors = 0;
};

struct Sends {
  int32_t bus = 0;
  float vol = 0;
};

struct SoundDescriptor {
  NameField name, bankname;
  int32_t id = 0;
  uint64_t handle = 0;
  float volume = 0, pitch = 0, pan = 0, frpan = 0, udpan = 0;
  int32_t category = 0, numSends = 0;
  float zeroones[2] = {}, lowpass = 0, switchValue = 0;
  Sends sends[5];
  DRAV_SOUND_STATE state = DRAV_SOUND_STATE::INVALID;
  float subVolumes[6] = {}, subPitches[2] = {};
};
// Four bytes of padding follow `id`, because the handle must start at a multiple of 8: 516 becomes
// 520.
static_assert(sizeof(SoundDescriptor) == 648);

struct SoundInfo {
  int32_t limitCnt = 0, maxCnt = 0, nowCnt = 0;
  SoundDescriptor* descriptors = nullptr;
  int32_t numDescriptors = 0;
};

enum SOUNDOBJECT_TYPES : int32_t {
  SOUNDOBJECT_TYPE_NULL,
  SOUNDOBJECT_TYPE_SOUNDSOURCE_DYNAMIC,
  SOUNDOBJECT_TYPE_SOUNDSOURCE_AMBIENT,
  SOUNDOBJECT_TYPE_SOUNDSOURCE_DIRECTION,
  SOUNDOBJECT_TYPE_SOUNDSOURCE_POINT,
  SOUNDOBJECT_TYPE_SOUNDSOURCE_POLYGON,
  SOUNDOBJECT_TYPE_SOUNDSOURCE_SPHERICAL_WEDGE,
  SOUNDOBJECT_TYPE_SOUNDSOURCE_CYLINDRICALSECTOR,
  SOUNDOBJECT_TYPE_OBSTRUCTION_POLYGON,
  SOUNDOBJECT_TYPE_MAX,
};

enum ONOBSTRUCTIONINFO_SOURCEOBJINFO_STATE : int32_t { STATE_NONE, STATE_DETOUR, STATE_OBSTRUCTION, STATE_SKIP };

// The type and state fill 8 bytes and the handle 8 more, so the source starts at 16 without
// padding. Putting a single 32-bit field before the handle would move it.
struct SoundObjectDescriptor {
  struct Source {
    uint64_t srcHandle = 0;
    float volume = 0;
    ONOBSTRUCTIONINFO_SOURCEOBJINFO_STATE obstructionState = STATE_NONE;
  };

  SOUNDOBJECT_TYPES type = SOUNDOBJECT_TYPE_NULL;
  DRAV_SOUND_STATE state = DRAV_SOUND_STATE::INVALID;
  uint64_t handle = 0;
  Source source;
};
static_assert(sizeof(SoundObjectDescriptor) == 32 && offsetof(SoundObjectDescriptor, source) == 16);

struct SoundObjectInfo {
  int32_t limitCnt = 0, maxCnt = 0, nowCnt = 0;
  SoundObjectDescriptor* descriptors = nullptr;
  int32_t numDescriptors = 0;
};

struct BusDescriptor {
  static constexpr size_t mostEffects = 4, mostSends = 5, mostChannels = 16;

  NameField name;
  int32_t number = 0, mixCnt = 0; // sounds that come in
  float volumeLevels[mostChannels] = {};
  // A single byte before a 32-bit field, so three bytes of padding follow; the same goes for
  // busType.
  uint8_t depth = 0;
  int32_t numChannels = 0;
  uint8_t busType = 0;
  int32_t numSends = 0;
  Sends sends[mostSends];
  int32_t numEffects = 0;
  Effects effects[mostEffects];

  std::vector<int32_t> ToArraySendsBus() const;
  std::vector<float> ToArraySendsVolume() const;
};
static_assert(sizeof(BusDescriptor) == 1268);

struct BusInfo {
  // Presets are numbered by their place from 0, so -1 names none of them.
  int32_t currentEffectPresetNumber = -1;
  NameField currentEffectPresetName;
  int32_t numBusses = 0;
  BusDescriptor* descriptors = nullptr;
  int32_t numDescriptors = 0;
};
static_assert(sizeof(BusInfo) == 280);

struct FRAME_DATA {
  uint64_t start = 0, end = 0;
};

struct CoreInfo {
  static constexpr int32_t MAX_NUM_CORE_PERFORMANCE_FRAMES = 32;

  int32_t renderTotalUSec = 0, renderClearUSec = 0, renderSourceUSec = 0, renderSubmixUSec = 0, renderMasterUSec = 0,
          renderDownMixUSec = 0;
  int32_t renderMaxTotalUSec = 0, renderMaxClearUSec = 0, renderMaxSourceUSec = 0, renderMaxSubmixUSec = 0,
          renderMaxMasterUSec = 0, renderMaxDownMixUSec = 0;
  int32_t sourceVoiceLimitCnt = 0, sourceVoiceUsingCnt = 0, sourceVoiceMaxUsingCnt = 0;
  int32_t voiceHeapLimitCnt = 0, voiceHeapUsingCnt = 0;
  float loudnessMeasureProcTime = 0, loudness = 0;
  uint64_t currentTime = 0;
  FRAME_DATA frameData[MAX_NUM_CORE_PERFORMANCE_FRAMES];
};
// The numbers before currentTime end at byte 76 and are padded to 80. With the time that makes 88,
// and 32 frames of 16 bytes add 512.
static_assert(sizeof(CoreInfo) == 600);

struct LoudnessInfo {
  float loudnessMeasureProcTime = 0, loudness = 0;
};

struct ExternalParameterDescriptor {
  NameField name;
  float value = 0;
};
static_assert(sizeof(ExternalParameterDescriptor) == 260);

struct ExternalParameterInfo {
  int32_t numParameters = 0;
  ExternalParameterDescriptor* descriptors = nullptr;
  int32_t numDescriptors = 0;
};

} // namespace DRAV
