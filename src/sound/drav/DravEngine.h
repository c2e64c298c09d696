#pragma once

#include <map>
#include <memory>

#include "engine/base/Signal.h"
#include "engine/sound/AudioMixer.h"
#include "engine/sound/MusicFile.h"
#include "sound/drav/Drav.h"
#include "sound/drav/DravConfig.h"

// What stands behind the functions of the API.
namespace DRAV {

inline constexpr int32_t succeeded = 0, failed = -1;

class Engine {
 public:
  // One sound, one piece of music or one instrument.
  struct Bank {
    std::shared_ptr<engine::SoundFile> sound;
    std::shared_ptr<const engine::MusicFile> music;
    size_t size = 0;
  };
  struct Sound {
    uint64_t bank = 0;
    bool hasPlace = false;
    SoundCallback callback = nullptr;
    MusicCallback musicCallback = nullptr;
    void* userData = nullptr;
    bool hasStarted = false; // as the callbacks were told
    int32_t section = 0;

    bool HasCallback() const { return callback || musicCallback; }
  };
  enum class Item : uint8_t { Sound, Music, Instrument };

  static inline std::unique_ptr<Engine> running; // null while it doesn't run

  // Whether a bank is a sound file. Other banks have some inside.
  static bool HoldsSound(std::string_view bank) { return bank.starts_with("OggS"); }

  explicit Engine(DravConfig settings);
  ~Engine();

  // 0 when the bank has no such thing.
  uint64_t Create(uint64_t bank, int32_t number, Item item, bool hasPlace);
  void Stop(uint64_t bank, float fade);
  // Sets all effects as the configuration or one of its presets says.
  bool ApplyPreset(int32_t number, float fade);
  void ResetEffect(size_t bus, size_t effect, float fade) const;
  static bool SetEffect(size_t bus, size_t effect, size_t parameter, float value, float fade);

  // In the mixer the categories stand behind the buses.
  size_t BusOfCategory(size_t category) const { return config.buses.size() + category; }
  // Handles of buses and of their effects, which count from 1 here; they end with this run of the engine.
  uint64_t HandleOf(size_t bus, size_t effect = 0) const;
  bool Find(uint64_t handle, size_t& bus, size_t& effect) const;

  DravConfig config;
  size_t mostBanks = 0, mostSounds = 0, mostAtOnce = 0;
  std::map<uint64_t, Bank> banks;
  std::map<uint64_t, Sound> sounds; // some may have ended
  int32_t preset = -1;

 private:
  void TellCallbacks();
  size_t BusFor(const std::string& category) const;

  const uint64_t run_;
  engine::Connection frames_;
};

// Lets `use` change or ask a sound that has not ended.
template <class Use>
int32_t With(uint64_t sound, Use use) {
  return engine::AudioMixer::Current().With(sound, use) ? succeeded : failed;
}

} // namespace DRAV
