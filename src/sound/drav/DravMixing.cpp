// Categories, buses, effects and presets.
#include <algorithm>

#include "sound/drav/DravEngine.h"

using engine::AudioBus;
using engine::AudioMixer;

namespace DRAV {

namespace {

// How the engine's lists are given: as many as there is room for, numbered by their place.
template <class Named>
int32_t Tell(const std::vector<Named> DravConfig::*list, NumberedInfo* infos, int32_t& count) {
  // Without a running engine the list counts as empty, so the count becomes 0 and neither the list
  // nor `infos` is touched.
  const size_t there = Engine::running ? (Engine::running->config.*list).size() : 0;
  // The count comes in as the room in `infos` and goes out as the number written. Room for 8 with
  // 3 entries gives 3, room for 2 gives 2, and a negative room gives 0.
  count = std::clamp<int32_t>(count, 0, static_cast<int32_t>(there));
  for (int32_t i = 0; i < count; i++) infos[i] = {i, (Engine::running->config.*list)[i].name};
  return succeeded;
}

// Lets `use` change a category's bus.
template <class Use>
int32_t WithCategory(uint64_t h, Use use) {
  size_t bus = 0, none = 0;
  // Plain buses and categories share one kind of handle, and categories have the bus numbers from
  // BusOfCategory(0) on. The last test keeps a plain bus from being changed as if it were a
  // category.
  const bool isThere =
      Engine::running && Engine::running->Find(h, bus, none) && bus >= Engine::running->BusOfCategory(0);
  return isThere && AudioMixer::Current().WithBus(bus, use) ? succeeded : failed;
}

// What an effect's handle means. The kind is null when there is no such effect.
struct FoundEffect {
  // Each early return leaves the kind null, though bus and effect may already be set by then. Test
  // the kind before using either of them.
  explicit FoundEffect(uint64_t h) {
    if (!Engine::running || !Engine::running->Find(h, bus, effect)) return;
    if (bus >= Engine::running->config.buses.size()) return;
    const auto& effects = Engine::running->config.buses[bus].effects;
    if (effect >= effects.size()) return;
    // The search matches by name and ends at the table's end when the kind is unknown, which must
    // be turned into null because the other methods test only for that.
    kind = std::ranges::find(dravEffectKinds, effects[effect].kind, &DravEffectKind::name);
    if (kind == std::end(dravEffectKinds)) kind = nullptr;
  }
  // The place of a parameter in its kind's block; a very high one for those of others.
  size_t PlaceOf(DRAV_EFFECT_PARAMETER_TYPES parameter) const {
    constexpr auto none = DRAV_EFFECT_PARAMETER_TYPES::EFFECT_PARAM_NONE;
    // A kind's parameters follow one another from its first, so the one two after the first has
    // place 2. SIZE_MAX fails a comparison with any real parameter count. A parameter of a later
    // kind gives a place too, so the caller still has to check the upper end.
    if (!kind || kind->firstParameter == none || parameter < kind->firstParameter) return SIZE_MAX;
    return size_t(parameter) - size_t(kind->firstParameter);
  }
  template <class Use>
  int32_t With(Use use) const {
    if (!kind) return failed;
    AudioMixer::Current().WithBus(bus, [&](AudioBus& there) { use(*there.effects[effect]); });
    return succeeded;
  }

  size_t bus = 0, effect = 0;
  const DravEffectKind* kind = nullptr;
};

} // namespace

int32_t API::dravGetCategoryHandle(uint64_t& dest, int32_t number) {
  const bool isThere = Engine::running && number >= 0 && size_t(number) < Engine::running->config.categories.size();
  dest = isThere ? Engine::running->HandleOf(Engine::running->BusOfCategory(size_t(number))) : 0;
  return isThere ? succeeded : failed;
}

int32_t API::dravGetCategoryInfo(CategoryInfo* pInfos, int32_t& numInfos) {
  return Tell(&DravConfig::categories, pInfos, numInfos);
}

int32_t API::dravCategoryStop(uint64_t h, float fadeOutTime) {
  size_t bus = 0, none = 0;
  // The empty change only tests the handle. Once it succeeds, the engine is running and the handle
  // is a category's, so the lookup below can be used without another test.
  if (WithCategory(h, [](AudioBus&) {}) == failed) return failed;
  Engine::running->Find(h, bus, none);
  // Stopping acts on voices, not on the bus, so every voice is visited and those on this
  // category's bus are stopped. The bus keeps its volume and flow for later sounds.
  AudioMixer::Current().WithAll([&](uint64_t, engine::AudioVoice& voice) {
    if (voice.Bus() == bus) voice.Stop(fadeOutTime);
  });
  return succeeded;
}

int32_t API::dravCategorySuspend(uint64_t h, float fadeOutTime) {
  // Only the bus's flow goes to 0 and no voice is stopped here, which is what lets
  // dravCategoryResume bring it back to 1.
  return WithCategory(h, [=](AudioBus& bus) { bus.flow.Go(0, fadeOutTime); });
}

int32_t API::dravCategoryResume(uint64_t h, float fadeInTime) {
  return WithCategory(h, [=](AudioBus& bus) { bus.flow.Go(1, fadeInTime); });
}

int32_t API::dravCategorySetVolume(uint64_t h, float vol, float fadeTime) {
  return WithCategory(h, [=](AudioBus& bus) { bus.volume.Go(vol, fadeTime); });
}

int32_t API::dravGetBusHandle(uint64_t& dest, int32_t number) {
  const bool isThere = Engine::running && number >= 0 && size_t(number) < Engine::running->config.buses.size();
  dest = isThere ? Engine::running->HandleOf(size_t(number)) : 0;
  return isThere ? succeeded : failed;
}

int32_t API::dravSetEffectPreset(int32_t number, float fadeTime) {
  return Engine::running && Engine::running->ApplyPreset(number, fadeTime) ? succeeded : failed;
}

int32_t API::dravGetBusEffectHandle(uint64_t h, uint64_t& dest, int32_t slot) {
  // An effect's handle is its bus's handle plus the slot plus 1, so slot 0 differs from the bus
  // itself. The limit keeps the added number at 0xFFFF or less, and a bus handle of 0 from a
  // failed lookup stays 0.
  dest = slot >= 0 && slot < 0xFFFF && h != 0 ? h + static_cast<uint64_t>(slot) + 1 : 0;
  // The sum can name a slot that holds no effect, so it is looked up before it is given out.
  if (!FoundEffect(dest).kind) dest = 0;
  return dest != 0 ? succeeded : failed;
}

int32_t API::dravGetEffectPresetInfo(EffectPresetInfo* pInfos, int32_t& pNumInfos) {
  return Tell(&DravConfig::presets, pInfos, pNumInfos);
}

int32_t API::dravEffectGetParameter(uint64_t h, float& dest, DRAV_EFFECT_PARAMETER_TYPES param) {
  const FoundEffect found(h);
  const size_t place = found.PlaceOf(param);
  bool isThere = false;
  found.With([&](const engine::AudioEffect& effect) {
    // `dest` is written only when the effect has that parameter; otherwise it keeps the caller's
    // value.
    isThere = place < effect.Parameters().size();
    if (isThere) dest = effect.Get(place);
  });
  return isThere ? succeeded : failed;
}

int32_t API::dravEffectSetParameter(uint64_t h, DRAV_EFFECT_PARAMETER_TYPES param, float value, float fadetime) {
  const FoundEffect found(h);
  return found.kind && Engine::SetEffect(found.bus, found.effect, found.PlaceOf(param), value, fadetime) ? succeeded
                                                                                                         : failed;
}

int32_t API::dravEffectResetParameters(uint64_t h, float fadetime) {
  const FoundEffect found(h);
  if (!found.kind) return failed;
  Engine::running->ResetEffect(found.bus, found.effect, fadetime);
  return succeeded;
}

int32_t API::dravEffectGetAnalysisResult(uint64_t h, std::span<float> left, std::span<float> right) {
  bool listens = false;
  FoundEffect(h).With([&](const engine::AudioEffect& effect) { listens = effect.Analyse(left, right); });
  return listens ? succeeded : failed;
}

int32_t API::dravEffectSetBypass(uint64_t h, bool bypass) {
  return FoundEffect(h).With([=](engine::AudioEffect& effect) { effect.SetBypassed(bypass); });
}

// The handle is looked up once, here. An analyzer made while no engine is running keeps handle 0
// and doesn't look again later.
DravSpectrumAnalyzer::DravSpectrumAnalyzer(int32_t spectrumSize, int32_t busNumber, int32_t effectSlotNumber)
    : size_(static_cast<size_t>(std::clamp(spectrumSize, 0, 4096))) {
  uint64_t bus = 0;
  API::dravGetBusHandle(bus, busNumber);
  API::dravGetBusEffectHandle(bus, effect_, effectSlotNumber);
}

void DravSpectrumAnalyzer::GetAnalysisResult(std::vector<float>& left, std::vector<float>& right) const {
  // The vectors are never resized: the result covers the smaller of the vector's size and size_.
  // With size_ 1024, a vector of 512 gets at most 512 values.
  const auto upTo = [this](std::vector<float>& values) {
    return std::span(values).first(std::min(values.size(), size_));
  };
  API::dravEffectGetAnalysisResult(effect_, upTo(left), upTo(right));
}

} // namespace DRAV
