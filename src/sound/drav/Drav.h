#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "engine/math/Vectors.h"

// The sound engine `Drav`, as the game's sound manager knows it. It plays banks: each is an Ogg Vorbis file with one
// sound, whose comments tell its loop and its ranges (see engine/sound/SoundFile.h).
namespace DRAV {

struct Define {
  static constexpr uint64_t DRAV_INVALID_HANDLE = 0;
  static constexpr uint64_t DRAV_INVALID_EXTERNAL_ID = UINT64_MAX;
};

enum class DRAV_SOUND_PORT : int32_t { NONE = 0, AUTO = 1, MAIN = 2, MAIN_RESTRICTED = 4 };
enum class DRAV_SOUND_STATE : int32_t { INVALID = 0, READY = 1, PLAYING = 2, PAUSED = 3 };

// What a bank says of one of its sounds.
struct SABSoundInfo {
  std::string name;
  int32_t number = 0;
  float volume = 0;
  float playLength = 0; // seconds
  float innnerRange = 0, audiobleRange = 0;
  bool isLoop = false;
};

// Handles are never used again. A result below 0 is a failure; `dest` is 0 when nothing was made. Times are in seconds.
class API {
 public:
  static bool dravResultSucceeded(int32_t result) { return result >= 0; }
  static bool dravResultFailed(int32_t result) { return result < 0; }

  // `config` is the engine's configuration. Without one it doesn't start.
  static int32_t dravInitialize(std::string_view config, int32_t numBanks, uint32_t numBankUpdateDestributes,
                                uint32_t numVoiceTracks, uint32_t numMusicTracks, uint32_t numInstrumentTracks,
                                uint32_t numMusics, uint32_t numEvents, int32_t numActions,
                                bool enableMainRestrictedAudioPort, bool enablePadSpeaker, float fadeoutLowerLimit);
  static int32_t dravRelease();
  static bool dravIsActive();
  static bool dravIsSuspended();
  static void dravSuspend();
  static void dravResume();
  static int32_t dravSetMasterVolume(float vol, float fadetime);
  static float dravGetMasterVolume();
  static int32_t dravSetMasterPitch(float pitch, float fadetime);

  // Keeps a copy of the bank's bytes.
  static int32_t dravCreateBank(uint64_t& dest, std::string_view sab);
  static int32_t dravCreateBankFromPath(uint64_t& dest, const std::string& filepath);
  static int32_t dravBankCreateSound(uint64_t h, uint64_t& dest, int32_t number,
                                     DRAV_SOUND_PORT port = DRAV_SOUND_PORT::AUTO,
                                     uint64_t externalID = Define::DRAV_INVALID_EXTERNAL_ID);
  // Its sounds end with it.
  static int32_t dravBankDestroy(uint64_t h, bool async);

  static int32_t dravSoundPlay(uint64_t h, float fadeInTime, float seekTime);
  static int32_t dravSoundStop(uint64_t h, float fadeOutTime);
  static int32_t dravSoundSuspend(uint64_t h, float fadeOutTime);
  static int32_t dravSoundResume(uint64_t h, float fadeInTime);
  static int32_t dravSoundSetVolume(uint64_t h, float vol, float fadeTime);
  static int32_t dravSoundGetVolume(uint64_t h, float& volume);
  static int32_t dravSoundSetPitch(uint64_t h, float pitch, float fadeTime = 0);
  static int32_t dravSoundGetPitch(uint64_t h, float& pitch);
  static int32_t dravSoundSetPanning(uint64_t h, float pan, float fadeTime);
  // How loud it is heard at this moment.
  static int32_t dravSoundGetNowSourceVolume(uint64_t h, float& volume);
  static int32_t dravSoundSetPosition(uint64_t h, const engine::Vector3& position, bool isMove);
  // INVALID once it has ended.
  static DRAV_SOUND_STATE dravSoundGetState(uint64_t h);
  static int32_t dravSoundGetElapsedTime(uint64_t h, float& dest);
  static int32_t dravSoundGetPlayLength(uint64_t h, float& dest);

  static int32_t dravLayInitialize();
  static void dravLayRelease();
  static bool dravLayIsActive();
  static int32_t dravLayListenerSetTransformation(const engine::Vector3& pos, const engine::Vector3& dir,
                                                  const engine::Vector3& up, bool isMove);
  // A sound with a place in the world.
  static int32_t dravLayCreateDynamicSoundObject(uint64_t& dest, uint64_t hBank, int32_t soundnumber,
                                                 uint64_t externalID = Define::DRAV_INVALID_EXTERNAL_ID);

  // The same with ranges of its own, in metres.
  static int32_t dravLayCreateDynamicSoundObjectWithParam(uint64_t& dest, uint64_t hBank, int32_t soundnumber,
                                                          const engine::Vector3& position, float audibleRange,
                                                          float innerRange,
                                                          uint64_t externalID = Define::DRAV_INVALID_EXTERNAL_ID);

  // Of a bank's bytes, without making one.
  static int32_t dravSabGetSoundCount(std::string_view sab, int32_t& numSound);
  static int32_t dravSabGetSoundInfo(std::string_view sab, int32_t index, SABSoundInfo& soundInfo);
};

} // namespace DRAV
