/*
 * Turns a configuration into the mixer's buses, makes sounds from loaded banks and routes them by
 * category. The constructor lays out the configured buses first and the categories behind them,
 * and the other methods rely on that order to find a bus. Create records a sound under the mixer's
 * handle, and TellCallbacks later compares that record with the voice to report start, section
 * change and finish. Voices can end by themselves, so the records may outlive them.
 */
#include "sound/drav/DravEngine.h"

#include <algorithm>

#include "engine/objects/World.h"
#include "engine/sound/MusicStream.h"
#include "engine/sound/NoteStream.h"

using engine::AudioBus;
using engine::AudioEffect;
using engine::AudioMixer;
using engine::AudioVoice;
using engine::MusicStream;
using engine::NoteStream;

namespace DRAV {

namespace {

// Raised before use, so the first engine is run 1 and handles of an earlier engine don't match a
// later one.
uint64_t lastRun = 0;

AudioBus MakeBus(const DravConfig::Bus& described) {
  AudioBus bus;
  bus.into = static_cast<size_t>(std::max(described.into, 0));
  for (const DravConfig::Effect& effect : described.effects) {
    auto made = AudioEffect::Make(effect.kind);
    if (!made) made = AudioEffect::Make("spectrum"); // keeps the places of those behind it
    // Surplus values are ignored: five values for three parameters set the first three.
    const size_t count = std::min(effect.values.size(), made->Parameters().size());
    for (size_t i = 0; i < count; i++) made->Set(i, effect.values[i]);
    bus.effects.push_back(std::move(made));
  }
  return bus;
}

} // namespace

Engine::Engine(DravConfig settings) : config(std::move(settings)), run_(++lastRun) {
  // There must be a bus 0: unknown categories fall back to it, and size() - 1 below would wrap
  // around on an empty list.
  if (config.buses.empty()) config.buses.emplace_back();
  std::vector<AudioBus> buses;
  for (const DravConfig::Bus& bus : config.buses) buses.push_back(MakeBus(bus));
  for (const DravConfig::Category& category : config.categories) {
    AudioBus& bus = buses.emplace_back();
    // With three buses, a category that names bus 7 goes into 2, and one that names -1 into 0.
    bus.into = std::min<size_t>(std::max(category.bus, 0), config.buses.size() - 1);
    bus.volume = engine::Ramp(category.volume);
  }
  AudioMixer::Current().SetBuses(std::move(buses));
  if (engine::World::Exists()) {
    engine::World& world = engine::World::Current();
    frames_ = world.onInput.Connect({&world, [this] { TellCallbacks(); }});
  }
}

Engine::~Engine() {
  for (const auto& [bank, _] : banks) Stop(bank, 0);
  AudioMixer::Current().SetBuses({});
}

uint64_t Engine::Create(uint64_t bank, int32_t number, Item item, bool hasPlace) {
  AudioMixer& mixer = AudioMixer::Current();
  const auto found = banks.find(bank);
  // The limit starts at 0, so nothing can be created until mostSounds is set.
  if (number != 0 || found == banks.end() || mixer.VoiceCount() >= mostSounds) return 0;
  const auto& [sound, music, _] = found->second;
  // A bank without a sound must have music, which is used here unchecked.
  const Item there = sound ? Item::Sound : music->IsInstrument() ? Item::Instrument : Item::Music;
  if (item != there) return 0;

  // Ended sounds with a callback stay, because TellCallbacks still has to report their finish.
  std::erase_if(sounds, [&](const auto& entry) { return !entry.second.HasCallback() && !mixer.IsThere(entry.first); });
  const uint64_t handle = item == Item::Sound   ? mixer.Add(sound)
                          : item == Item::Music ? mixer.Add(std::make_unique<MusicStream>(music))
                                                : mixer.Add(std::make_unique<NoteStream>(music));
  const size_t bus = BusFor(sound ? sound->Category() : music->category);
  mixer.With(handle, [bus](AudioVoice& voice) { voice.SetBus(bus); });
  sounds[handle] = {.bank = bank, .hasPlace = hasPlace};
  mostAtOnce = std::max(mostAtOnce, mixer.VoiceCount());
  return handle;
}

size_t Engine::BusFor(const std::string& category) const {
  const auto found = std::ranges::find(config.categories, category, &DravConfig::Category::name);
  // With two buses, the category at index 1 gives mixer bus 3; an unknown one gives bus 0.
  return found == config.categories.end() ? 0 : BusOfCategory(size_t(found - config.categories.begin()));
}

void Engine::Stop(uint64_t bank, float fade) {
  for (const auto& [handle, sound] : sounds) {
    if (sound.bank == bank) With(handle, [fade](AudioVoice& voice) { voice.Stop(fade); });
  }
}

bool Engine::ApplyPreset(int32_t number, float fade) {
  if (number < -1 || number >= int32_t(config.presets.size())) return false;
  // Resetting first keeps effects that only the former preset changed from lingering under the new
  // one.
  for (size_t bus = 0; bus < config.buses.size(); bus++) {
    for (size_t effect = 0; effect < config.buses[bus].effects.size(); effect++) ResetEffect(bus, effect, fade);
  }
  preset = number;
  if (number < 0) return true;
  for (const DravConfig::Setting& setting : config.presets[number].settings) {
    SetEffect(size_t(setting.bus), size_t(setting.effect), size_t(setting.parameter), setting.value, fade);
  }
  return true;
}

void Engine::ResetEffect(size_t bus, size_t effect, float fade) const {
  const std::vector<float>& values = config.buses[bus].effects[effect].values;
  AudioMixer::Current().WithBus(bus, [&](AudioBus& there) {
    AudioEffect& made = *there.effects[effect];
    for (size_t i = 0; i < made.Parameters().size(); i++) {
      // With two configured values and four parameters, the last two return to their standard.
      made.Set(i, i < values.size() ? values[i] : made.Parameters()[i].standard, fade);
    }
  });
}

bool Engine::SetEffect(size_t bus, size_t effect, size_t parameter, float value, float fade) {
  bool isSet = false;
  AudioMixer::Current().WithBus(bus, [&](AudioBus& there) {
    isSet = effect < there.effects.size() && parameter < there.effects[effect]->Parameters().size();
    if (isSet) there.effects[effect]->Set(parameter, value, fade);
  });
  return isSet;
}

// The run in the upper half, then the bus and, counted from 1, its effect.
uint64_t Engine::HandleOf(size_t bus, size_t effect) const {
  // In run 1 the second effect of bus 0 is 0x100010002; a low half of 0 after the bus means the
  // bus itself.
  return run_ << 32 | (bus + 1) << 16 | effect;
}

bool Engine::Find(uint64_t handle, size_t& bus, size_t& effect) const {
  bus = (handle >> 16 & 0xFFFF) - 1;
  // For a handle of a bus this wraps to the largest size_t. The effect isn't checked here, so
  // callers must do that.
  effect = (handle & 0xFFFF) - 1;
  return handle >> 32 == run_ && bus < config.buses.size() + config.categories.size();
}

void Engine::TellCallbacks() {
  AudioMixer& mixer = AudioMixer::Current();
  std::vector<std::pair<uint64_t, Sound>> told; // who is called may change the sounds
  for (const auto& [handle, sound] : sounds) {
    if (sound.HasCallback()) told.emplace_back(handle, sound);
  }
  for (auto& [handle, sound] : told) {
    bool hasStarted = sound.hasStarted;
    int32_t section = sound.section;
    const bool isThere = mixer.With(handle, [&](const AudioVoice& voice) {
      hasStarted = hasStarted || voice.GetState() == AudioVoice::State::Playing;
      if (const auto* music = voice.StreamAs<MusicStream>()) section = music->Now().section;
    });
    const auto tell = [&](SoundCallbackType type, MusicCallbackType musicType, const void* arguments) {
      if (sound.callback && type != SoundCallbackType::None) sound.callback(type, sound.userData);
      if (sound.musicCallback) sound.musicCallback(musicType, arguments, sound.userData);
    };
    if (!isThere) {
      // Erased before the call, so the callback finds the handle already gone.
      sounds.erase(handle);
      tell(SoundCallbackType::Finish, MusicCallbackType::OnFinish, nullptr);
    } else if (Sound& now = sounds[handle]; hasStarted && !sound.hasStarted) {
      // The record is updated before the callback, which may erase it and leave `now` dangling.
      now.hasStarted = true;
      now.section = section;
      tell(SoundCallbackType::Start, MusicCallbackType::OnStart, nullptr);
    } else if (section != sound.section) {
      now.section = section;
      tell(SoundCallbackType::None, MusicCallbackType::OnSectionChanged, &section);
    }
  }
}

} // namespace DRAV
