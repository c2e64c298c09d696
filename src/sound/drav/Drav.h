#pragma once

#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/math/Vectors.h"
#include "sound/drav/DravPerformance.h"

// The sound engine `Drav`, by which designers' scenes, tools and the game's sound manager play banks. A bank with the
// ending .sab is an Ogg Vorbis file with one sound, whose comments tell its loop, ranges and category (see
// engine/sound/SoundFile.h); one with .mab holds one piece of music or one instrument (engine/sound/MusicFile.h).
namespace DRAV {

// A result below 0 is a failure, which changes nothing; what this engine can't do fails always. Handles are never used
// again; `dest` is 0 when nothing was made. Times are in seconds; volumes and pitches of 1 leave things as they are.
class API {
 public:
  static constexpr const char* PluginName = "drav";

  static bool dravResultSucceeded(int32_t result) { return result >= 0; }
  static bool dravResultFailed(int32_t result) { return result < 0; }

  // The engine itself. `config` is its configuration; without one it doesn't start.

  static int32_t dravInitialize(std::string_view config, int32_t numBanks, uint32_t numBankUpdateDestributes,
                                uint32_t numVoiceTracks, uint32_t numMusicTracks, uint32_t numInstrumentTracks,
                                uint32_t numMusics, uint32_t numEvents, int32_t numActions,
                                bool enableMainRestrictedAudioPort, bool enablePadSpeaker, float fadeoutLowerLimit);
  static int32_t dravRelease();
  static int32_t dravDebugHostInitialize(int32_t port); // opens nothing
  static void dravDebugHostRelease() {}
  static void dravSetAssetManager(void*) {} // banks lie in ordinary files
  static bool dravIsActive();
  static bool dravIsSuspended();
  static void dravSuspend();
  static void dravResume();
  // The peaks of what is heard now, as many as there is room for.
  static int32_t dravGetVolumeLevels(float* dest, int32_t& channelCount);
  static int32_t dravSetMasterVolume(float vol, float fadetime);
  static float dravGetMasterVolume();
  static int32_t dravSetMasterPitch(float pitch, float fadetime);
  static float dravGetMasterPitch();
  static int32_t dravCallEvent(const std::string& name);
  static int32_t dravGetEventInfo(EventInfo* pInfos, int32_t& pNumInfos);
  static int32_t dravSetExternalParameter(const std::string& name, float value);

  // Banks. The engine keeps a copy of their bytes.

  static int32_t dravCreateBank(uint64_t& dest, std::string_view sab);
  // A path on this device, or one below the files that the game came with.
  static int32_t dravCreateBankFromPath(uint64_t& dest, const std::string& filepath, bool isExternalStrage);
  static int32_t dravCreateStreamBank(uint64_t& dest, const std::string& filepath, int32_t streamBufferSize,
                                      int32_t streamCount = 1, bool isExternalStorage = false);
  static int32_t dravBankCreateSound(uint64_t h, uint64_t& dest, int32_t number,
                                     DRAV_SOUND_PORT port = DRAV_SOUND_PORT::AUTO,
                                     uint64_t externalID = Define::DRAV_INVALID_EXTERNAL_ID);
  static int32_t dravBankCreateMusic(uint64_t h, uint64_t& dest, int32_t number,
                                     DRAV_SOUND_PORT port = DRAV_SOUND_PORT::AUTO,
                                     uint64_t externalID = Define::DRAV_INVALID_EXTERNAL_ID);
  static int32_t dravBankCreateInstrument(uint64_t h, uint64_t& dest, int32_t number,
                                          uint64_t externalID = Define::DRAV_INVALID_EXTERNAL_ID);
  static int32_t dravBankDestroy(uint64_t h, bool async); // its sounds end with it
  static bool dravBankIsValid(uint64_t h);
  static int32_t dravBankStopSounds(uint64_t h, float fadeOutTime = 0);
  static int32_t dravBankGetRefSoundCount(uint64_t h); // that play or are ready to
  static int32_t dravBankGetNumSounds(uint64_t h);

  // Sounds; pieces of music and notes of instruments are some, too.

  static int32_t dravSoundPlay(uint64_t h, float fadeInTime, float seekTime);
  static int32_t dravSoundSetCallback(uint64_t h, SoundCallback callback, void* userData);
  static int32_t dravSoundStop(uint64_t h, float fadeOutTime);
  static int32_t dravSoundSuspend(uint64_t h, float fadeOutTime);
  static int32_t dravSoundResume(uint64_t h, float fadeInTime);
  static int32_t dravSoundSetVolume(uint64_t h, float vol, float fadeTime);
  static int32_t dravSoundGetNowSourceVolume(uint64_t h, float& volume); // how loud it is heard at this moment
  static int32_t dravSoundSetPitch(uint64_t h, float pitch, float fadeTime = 0);
  static int32_t dravSoundSetPanning(uint64_t h, float pan, float fadeTime);
  static int32_t dravSoundSetEnableLowpass(uint64_t h, bool enable);
  static int32_t dravSoundSetLowpassValue(uint64_t h, float value, float fadeTime = 0); // 1 clear, 0 dull
  static int32_t dravSoundSetPosition(uint64_t h, const engine::Vector3& position, bool isMove);
  static int32_t dravSoundAddPosition(uint64_t h, const engine::Vector3& way, bool isMove = true);
  static DRAV_SOUND_STATE dravSoundGetState(uint64_t h); // INVALID once it has ended
  static uint64_t dravSoundGetParentBankHandle(uint64_t h);
  static int32_t dravSoundGetElapsedTime(uint64_t h, float& dest);
  static int32_t dravSoundGetPlayLength(uint64_t h, float& dest);
  static int32_t dravSoundGetVolume(uint64_t h, float& volume);
  static int32_t dravSoundGetPitch(uint64_t h, float& pitch);
  static int32_t dravSoundGetPanning(uint64_t h, float& pan, float& frpan, float& udpan);
  static int32_t dravSoundGetEnableLowpass(uint64_t h, bool& enable);
  static int32_t dravSoundGetLowpassValue(uint64_t h, float& value);
  static int32_t dravSoundGetDistance(uint64_t h, float& distance);
  // Volume and panning never jump.
  static int32_t dravSoundSetPanSmoothing(uint64_t h, bool enable);
  static int32_t dravSoundSetVolumeSmoothing(uint64_t h, bool enable);
  static int32_t dravSoundGetPanSmoothing(uint64_t h, bool& enable);
  static int32_t dravSoundGetVolumeSmoothing(uint64_t h, bool& enable);
  // Banks have no values by which a sound changes, and a distance comes from its place alone: these fail.
  static int32_t dravSoundSetZeroOne(uint64_t h, int32_t slot, float zeroone, float fadeTime = 0);
  static int32_t dravSoundGetZeroOne(uint64_t h, int32_t slot, float& zeroone);
  static int32_t dravSoundSetSwitchValue(uint64_t h, float value);
  static int32_t dravSoundGetSwitchValue(uint64_t h, float& value);
  static int32_t dravSoundSetDistance(uint64_t h, float distance);

  // Categories, buses and their effects, as the configuration has them; numbers count from 0.

  static int32_t dravGetCategoryHandle(uint64_t& dest, int32_t number);
  static int32_t dravGetCategoryInfo(CategoryInfo* pInfos, int32_t& numInfos);
  static int32_t dravCategoryStop(uint64_t h, float fadeOutTime);
  static int32_t dravCategorySuspend(uint64_t h, float fadeOutTime);
  static int32_t dravCategoryResume(uint64_t h, float fadeInTime);
  static int32_t dravCategorySetVolume(uint64_t h, float vol, float fadeTime);
  static int32_t dravGetBusHandle(uint64_t& dest, int32_t number);
  static int32_t dravSetEffectPreset(int32_t number, float fadeTime = 0); // -1 for none
  static int32_t dravGetBusEffectHandle(uint64_t h, uint64_t& dest, int32_t slot);
  static int32_t dravGetEffectPresetInfo(EffectPresetInfo* pInfos, int32_t& pNumInfos);
  static int32_t dravEffectGetParameter(uint64_t h, float& dest, DRAV_EFFECT_PARAMETER_TYPES param);
  static int32_t dravEffectSetParameter(uint64_t h, DRAV_EFFECT_PARAMETER_TYPES param, float value, float fadetime);
  static int32_t dravEffectResetParameters(uint64_t h, float fadetime);
  // How strong equal parts of the spectrum are: as many as there is room for.
  static int32_t dravEffectGetAnalysisResult(uint64_t h, std::span<float> left, std::span<float> right);
  static int32_t dravEffectSetBypass(uint64_t h, bool bypass);

  // Music. Sections and modes come on the beat; see engine/sound/MusicStream.h.

  static int32_t dravMusicPlayFrom(uint64_t h, int32_t sectionIndex, int32_t modeIndex = 0, float fadeInTime = 0,
                                   float seekTime = 0);
  static int32_t dravMusicSetCallback(uint64_t h, MusicCallback callback, void* userData);
  static int32_t dravMusicSetLayerVolume(uint64_t h, int32_t index, float vol, float fadeTime = 0);
  static int32_t dravMusicSetNextSection(uint64_t h, int32_t sectionIndex);
  static int32_t dravMusicSetNextSectionByName(uint64_t h, std::string_view sectionName);
  static int32_t dravMusicSetMode(uint64_t h, int32_t modeIndex);
  static int32_t dravMusicSetModeByName(uint64_t h, std::string_view modeName);
  static int32_t dravMusicBlendMode(uint64_t h, int32_t modeIndex, float rate, float fadeTime);
  static int32_t dravMusicBlendModeByName(uint64_t h, std::string_view modeName, float rate, float fadeTime);
  static int32_t dravMusicPlayFromTiming(uint64_t h, int32_t bar, int32_t beat = 0, int32_t unit = 0,
                                         float fadeInTime = 0, int32_t sectionIndex = 0, int32_t modeIndex = 0);
  static int32_t dravMusicJumpTo(uint64_t h, int32_t sectionIndex, int32_t bar, int32_t beat = 0, int32_t unit = 0);
  static int32_t dravMusicSetNextSectionAndTiming(uint64_t h, int32_t nextSectionIndex, int32_t bar, int32_t beat = 0,
                                                  int32_t unit = 0, float fadeInOffset = -0.5f, float fadeInTime = 0.5f,
                                                  bool useTransitionEffect = false);
  static int32_t dravMusicSetNextSectionAndTimingByName(uint64_t h, std::string_view sectionName, int32_t bar,
                                                        int32_t beat = 0, int32_t unit = 0, float fadeInOffset = -0.5f,
                                                        float fadeInTime = 0.5f, bool useTransitionEffect = false);
  static int32_t dravMusicSyncTo(uint64_t h, int32_t nextSectionIndex, float fadeInTime = 0.5f); // at the same place
  static int32_t dravMusicSyncToByName(uint64_t h, std::string_view nextSectionName, float fadeInTime = 0.5f);
  static int32_t dravMusicSetNextMusic(uint64_t h, uint64_t targetMusicHandle, int32_t sectionIndex = 0,
                                       int32_t modeIndex = 0); // with the next bar
  static float dravMusicGetPlaySec(uint64_t h);
  static int32_t dravMusicGetSectionIndex(uint64_t h); // these are -1 for what is no music
  static int32_t dravMusicGetModeIndex(uint64_t h);
  static Timing dravMusicCalcCurrentTiming(uint64_t h);
  static Timing dravMusicGetJust(uint64_t h); // the last unit
  static Timing dravMusicGetNear(uint64_t h); // the nearest one
  static int32_t dravMusicGetUnitPerBeat(uint64_t h);
  static int32_t dravMusicGetUnitPerBar(uint64_t h);
  static float dravMusicGetTempo(uint64_t h);       // beats a minute
  static float dravMusicGetMusicalTime(uint64_t h); // in units since the section began
  static float dravMusicGetRemainTimeSecUntilTiming(uint64_t h, int32_t bar, int32_t beat = 0, int32_t unit = 0);
  static float dravMusicGetRemainTimeSecUntil(uint64_t h, DravSyncType syncType, float syncTimeSec = 0);
  static float dravMusicGetTransitionPlaySec(uint64_t h);
  static int32_t dravMusicGetNextSectionIndex(uint64_t h); // that was asked for
  static DRAV_TRANSITION_STATE dravMusicGetTransitionState(uint64_t h);
  // Where the change that was asked for happens.
  static Timing dravMusicGetSyncPointTiming(uint64_t h);
  static int32_t dravMusicGetSyncPointSample(uint64_t h);
  static float dravMusicGetRemainTimeSecBeforeSyncPoint(uint64_t h);
  static DRAV_MODE_STATE dravMusicGetModeState(uint64_t h);
  static int32_t dravMusicGetModeSyncPointSample(uint64_t h);
  static float dravMusicGetModeTransitionRate(uint64_t h); // 1 when it is over
  static float dravMusicGetRemainTimeSecBeforeModeSyncPoint(uint64_t h);
  static int32_t dravGetNumSections(uint64_t h);
  static int32_t dravGetNumModes(uint64_t h);
  static int32_t dravGetNumLayers(uint64_t h);
  static int32_t dravGetSectionName(uint64_t h, std::string& outName, int32_t index);
  static int32_t dravGetModeName(uint64_t h, std::string& outName, int32_t index);

  // Instruments. A note waits for the beat of a music, or sounds at once without one.

  static int32_t dravInstrumentPlay(uint64_t h, uint64_t musicHandle, DravSyncType syncType, int32_t tone,
                                    float fadeInTime);
  static float dravInstrumentGetPlaySec(uint64_t h);
  static float dravInstrumentGetQuantizedPlaySec(uint64_t h); // since that beat
  static Timing dravInstrumentGetQuantizedTiming(uint64_t h);

  // The world around the listener. These sounds have a place in it.

  static int32_t dravLayInitialize();
  static void dravLayRelease();
  static bool dravLayIsActive();
  static int32_t dravLayListenerSetTransformation(const engine::Vector3& pos, const engine::Vector3& dir,
                                                  const engine::Vector3& up, bool isMove);
  static int32_t dravLayCreateDynamicSoundObject(uint64_t& dest, uint64_t hBank, int32_t soundnumber,
                                                 uint64_t externalID = Define::DRAV_INVALID_EXTERNAL_ID);
  static int32_t dravLayCreateDynamicSoundObjectWithParam(uint64_t& dest, uint64_t hBank, int32_t soundnumber,
                                                          const engine::Vector3& position, float audibleRange,
                                                          float innerRange,
                                                          uint64_t externalID = Define::DRAV_INVALID_EXTERNAL_ID);
  static int32_t dravLayCreateDynamicSoundObjectWithDetailParam(uint64_t& dest, uint64_t hBank, int32_t soundnumber,
                                                                SOUNDSOURCEOBJECTDYNAMICPOINTSOUNDPARAM& param,
                                                                uint64_t externalID = Define::DRAV_INVALID_EXTERNAL_ID);
  static int32_t dravLayCreateDynamicMusicObject(uint64_t& dest, uint64_t hBank, int32_t soundnumber,
                                                 uint64_t externalID = Define::DRAV_INVALID_EXTERNAL_ID);
  static int32_t dravLayCreateDynamicInstrumentObject(uint64_t& dest, uint64_t hBank, int32_t soundnumber,
                                                      uint64_t externalID = Define::DRAV_INVALID_EXTERNAL_ID);

  // What a bank's bytes hold, without making one.

  static int32_t dravSabGetSoundCount(std::string_view sab, int32_t& numSound);
  static int32_t dravSabGetSoundInfo(std::string_view sab, int32_t index, SABSoundInfo& soundInfo);
  static int32_t dravSabGetMaterialCount(std::string_view sab, int32_t& numMaterial);
  static int32_t dravSabGetMaterialInfo(std::string_view sab, int32_t index, SABMaterialInfo& materialInfo);
  static int32_t dravMabGetMusicCount(std::string_view mab, int32_t& numSound);
  static int32_t dravMabGetMusicInfo(std::string_view mab, int32_t index, MABMusicInfo& soundInfo);
  static int32_t dravMabGetInstrumentCount(std::string_view mab, int32_t& numInstrument);
  static int32_t dravMabGetInstrumentInfo(std::string_view mab, int32_t index, MABInstrumentInfo& materialInfo);
  static int32_t dravMabGetMaterialCount(std::string_view mab, int32_t& numMaterial);
  static int32_t dravMabGetMaterialInfo(std::string_view mab, int32_t index, MABMaterialInfo& materialInfo);

  // How the engine does, for tools.

  static int32_t dravGetSystemPerformance(SystemInfo& info);
  static int32_t dravGetCategoryPerformance(CategoryPerformanceInfo& info);
  static int32_t dravGetBankPerformance(BankInfo& info);
  static int32_t dravGetStreamingBankPerformance(StreamingBankInfo& info);
  static int32_t dravGetSoundPerformance(SoundInfo& info);
  static int32_t dravGetSoundObjectPerformance(SoundObjectInfo& info);
  static int32_t dravGetBusPerformance(BusInfo& info);
  static int32_t dravGetCorePerformance(CoreInfo& info);
  static int32_t dravStartLoudnessMeasure(); // it measures none: these fail
  static int32_t dravStopLoudnessMeasure();
  static int32_t dravGetLoudnessPerformance(LoudnessInfo& info);
  static int32_t dravGetExternalParameterPerformance(ExternalParameterInfo& info);

  // The same as lists.

  static std::vector<EventInfo> GetEventInfo();
  static std::vector<CategoryInfo> GetCategoryInfo();
  static std::vector<EffectPresetInfo> GetEffectPresetInfo();
  // With the names of the volume layers.
  static std::pair<std::vector<CategoryDescriptor>, std::vector<std::string>> GetCategoryPerformance(
      CategoryPerformanceInfo& info);
  static std::vector<BankDescriptor> GetBankPerformance(BankInfo& info);
  static std::vector<StreamingBankDescriptor> GetStreamingBankPerformance(StreamingBankInfo& info);
  static std::vector<SoundDescriptor> GetSoundPerformance(SoundInfo& info);
  static std::vector<SoundObjectDescriptor> GetSoundObjectPerformance(SoundObjectInfo& info);
  static std::vector<BusDescriptor> GetBusPerformance(BusInfo& info);
  static std::vector<ExternalParameterDescriptor> GetExternalParameterPerformance(ExternalParameterInfo& info);
};

// Reads how strong the parts of the spectrum are on a bus that has an effect for it.
class DravSpectrumAnalyzer {
 public:
  DravSpectrumAnalyzer(int32_t spectrumSize, int32_t busNumber, int32_t effectSlotNumber);

  // Fills both, as far as the size goes.
  void GetAnalysisResult(std::vector<float>& left, std::vector<float>& right) const;

 private:
  size_t size_;
  uint64_t effect_ = 0;
};

} // namespace DRAV
