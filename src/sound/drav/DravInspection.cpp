// What banks hold, and how the engine does.
#include <algorithm>
#include <cstring>

#include "sound/drav/DravEngine.h"

using engine::AudioBus;
using engine::AudioMixer;
using engine::AudioVoice;
using engine::MusicFile;
using engine::SoundFile;

namespace DRAV {

namespace {

// Banks hold one thing; nothing else has an index.

std::shared_ptr<SoundFile> SoundIn(std::string_view sab, int32_t index = 0) {
  // The index and the leading bytes are checked first, so other data is not copied or opened as a
  // sound.
  return index == 0 && Engine::HoldsSound(sab) ? SoundFile::Open(std::string(sab)) : nullptr;
}

// Music and instruments share one file format, so the kind has to match as well: an instrument
// asked for as music gives null, just like an index other than 0.
std::shared_ptr<const MusicFile> MusicIn(std::string_view mab, bool isInstrument, int32_t index = 0) {
  std::shared_ptr<const MusicFile> music = index == 0 ? MusicFile::Open(mab) : nullptr;
  return music && music->IsInstrument() == isInstrument ? music : nullptr;
}

// All recordings in a bank, section by section.
std::vector<std::shared_ptr<SoundFile>> MaterialsIn(std::string_view mab) {
  const std::shared_ptr<const MusicFile> music = MusicFile::Open(mab);
  if (!music) return {};
  // Tones come first, then the layers of each section. This order gives materials their index:
  // without tones and with sections of three and two layers, index 3 is the first layer of the
  // second section. A recording used twice is listed twice.
  std::vector<std::shared_ptr<SoundFile>> materials = music->tones;
  for (const MusicFile::Section& section : music->sections) {
    materials.insert(materials.end(), section.layers.begin(), section.layers.end());
  }
  return materials;
}

// Writes the count even when it is 0, but then answers failed, so a bank without such things looks
// the same to callers as one that can't be opened.
int32_t Count(int32_t& count, size_t there) {
  count = static_cast<int32_t>(there);
  return there > 0 ? succeeded : failed;
}

// Fills descriptors as far as there is room for them.
template <class Info, class Descriptor>
void Add(Info& info, int32_t& count, const Descriptor& descriptor) {
  // The count is also the next free place. Once the room is used up, further descriptors are
  // dropped and the count stays; with no room at all the pointer isn't touched.
  if (count < info.numDescriptors) info.descriptors[count++] = descriptor;
}

// Lends a query a buffer and returns the part it filled. The count is passed as a pointer to
// member because the infos name theirs differently, such as nowCnt or numBusses.
template <class Descriptor, class Info>
std::vector<Descriptor> Read(int32_t (*query)(Info&), Info& info, int32_t Info::*count, size_t capacity) {
  std::vector<Descriptor> descriptors(capacity);
  info.descriptors = descriptors.data();
  info.numDescriptors = static_cast<int32_t>(capacity);
  // Queries return early while the engine doesn't run, some without touching the count; a stale
  // one would then pass for results.
  info.*count = 0;
  query(info);
  // Keeps the size within the buffer: with room for 32, a count of -3 gives none and 40 gives 32.
  descriptors.resize(std::clamp<size_t>(size_t(std::max(info.*count, 0)), 0, capacity));
  // The buffer belongs to the returned vector, so info must not go on pointing into it.
  info.descriptors = nullptr;
  return descriptors;
}

std::vector<NumberedInfo> ReadInfos(int32_t (*query)(NumberedInfo*, int32_t&), int32_t capacity) {
  std::vector<NumberedInfo> infos(static_cast<size_t>(capacity));
  // The capacity goes in as the room there is and is passed by reference, so what the query leaves
  // in it becomes the size of the list.
  query(infos.data(), capacity);
  infos.resize(static_cast<size_t>(capacity));
  return infos;
}

} // namespace

// Banks

int32_t API::dravSabGetSoundCount(std::string_view sab, int32_t& numSound) {
  return Count(numSound, SoundIn(sab) ? 1 : 0);
}

int32_t API::dravSabGetSoundInfo(std::string_view sab, int32_t index, SABSoundInfo& soundInfo) {
  const std::shared_ptr<SoundFile> sound = SoundIn(sab, index);
  if (!sound) return failed;
  // Replaces the whole struct, so nothing from an earlier call remains. On failure above it is
  // left as it was.
  soundInfo = {.volume = 1,
               .playLength = sound->Seconds(),
               .innnerRange = sound->InnerRange(),
               .audiobleRange = sound->AudibleRange(),
               .isLoop = sound->IsEndless()};
  return succeeded;
}

int32_t API::dravSabGetMaterialCount(std::string_view sab, int32_t& numMaterial) {
  // The one sound of such a bank is also its one recording.
  return dravSabGetSoundCount(sab, numMaterial);
}

int32_t API::dravSabGetMaterialInfo(std::string_view sab, int32_t index, SABMaterialInfo& materialInfo) {
  const std::shared_ptr<SoundFile> sound = SoundIn(sab, index);
  if (!sound) return failed;
  materialInfo = {.channel = static_cast<uint8_t>(sound->Channels()), .sampleRate = sound->Rate()};
  // Loop points are given only for endless sounds; for others the fields keep the defaults of the
  // struct.
  if (sound->IsEndless()) {
    materialInfo.loopStart = static_cast<uint32_t>(sound->LoopStart());
    materialInfo.loopEnd = static_cast<uint32_t>(sound->LoopEnd());
  }
  return succeeded;
}

int32_t API::dravMabGetMusicCount(std::string_view mab, int32_t& numSound) {
  return Count(numSound, MusicIn(mab, false) ? 1 : 0);
}

int32_t API::dravMabGetMusicInfo(std::string_view mab, int32_t index, MABMusicInfo& soundInfo) {
  const std::shared_ptr<const MusicFile> music = MusicIn(mab, false, index);
  if (!music) return failed;
  // The first layer of the first section speaks for the ranges of the whole piece, so music that
  // opens must have at least one section with one layer. The rate is the mixer's and not that of
  // the recordings.
  soundInfo = {.volume = 1,
               .audiobleRange = music->sections[0].layers[0]->AudibleRange(),
               .innerRange = music->sections[0].layers[0]->InnerRange(),
               .sampleRate = AudioMixer::Rate,
               .numSection = static_cast<uint8_t>(music->sections.size()),
               .numMode = static_cast<uint8_t>(music->modes.size())};
  return succeeded;
}

int32_t API::dravMabGetInstrumentCount(std::string_view mab, int32_t& numInstrument) {
  return Count(numInstrument, MusicIn(mab, true) ? 1 : 0);
}

int32_t API::dravMabGetInstrumentInfo(std::string_view mab, int32_t index, MABInstrumentInfo& materialInfo) {
  const std::shared_ptr<const MusicFile> instrument = MusicIn(mab, true, index);
  if (!instrument) return failed;
  // As with music, the first recording gives the ranges, so an instrument needs at least one tone.
  materialInfo = {.playLength = instrument->Seconds(),
                  .volume = 1,
                  .innerRange = instrument->tones[0]->InnerRange(),
                  .audiobleRange = instrument->tones[0]->AudibleRange()};
  return succeeded;
}

int32_t API::dravMabGetMaterialCount(std::string_view mab, int32_t& numMaterial) {
  return Count(numMaterial, MaterialsIn(mab).size());
}

int32_t API::dravMabGetMaterialInfo(std::string_view mab, int32_t index, MABMaterialInfo& materialInfo) {
  const std::vector<std::shared_ptr<SoundFile>> materials = MaterialsIn(mab);
  // The sign is tested before the cast, since -1 would turn into a huge index. The list is rebuilt
  // from the bank on each call, in the same order that dravMabGetMaterialCount counts.
  if (index < 0 || size_t(index) >= materials.size()) return failed;
  materialInfo = {.number = static_cast<uint32_t>(index),
                  .channel = static_cast<uint8_t>(materials[index]->Channels()),
                  .sampleRate = static_cast<uint32_t>(materials[index]->Rate())};
  return succeeded;
}

// The engine

int32_t API::dravGetSystemPerformance(SystemInfo& info) {
  if (!Engine::running) return failed;
  info = {};
  // Voices and tracks are not told apart, so both show the mixer's voice count.
  info.useVoices = info.useTracks = static_cast<int32_t>(AudioMixer::Current().VoiceCount());
  // Memory is the sum of the bank sizes, put under a single category.
  for (const auto& [_, bank] : Engine::running->banks) info.useMems[MEM_CATEGORY_ENGINE_RESOURCE] += bank.size;
  return succeeded;
}

int32_t API::dravGetCategoryPerformance(CategoryPerformanceInfo& info) {
  if (!Engine::running) return failed;
  info.numCategories = info.numVolumeLayers = 0;
  const std::vector<DravConfig::Category>& categories = Engine::running->config.categories;
  for (size_t i = 0; i < categories.size(); i++) {
    CategoryDescriptor descriptor{.name = categories[i].name, .number = static_cast<int32_t>(i), .depth = 1};
    // Position in the configuration and bus in the mixer differ: with three buses, category 0 is
    // mixer bus 3.
    const size_t number = Engine::running->BusOfCategory(i);
    AudioMixer& mixer = AudioMixer::Current();
    mixer.WithBus(number, [&](const AudioBus& bus) {
      descriptor.volume = bus.volume.Value();
      // Looks at where the flow is heading, so a category counts as paused, with 1, as soon as a
      // fade to 0 begins.
      descriptor.pauseCnt = bus.flow.Target() == 0;
    });
    // Adds 1 for each voice that plays directly into this category's bus.
    mixer.WithAll([&](uint64_t, const AudioVoice& voice) { descriptor.nowSounds += voice.Bus() == number; });
    Add(info, info.numCategories, descriptor);
  }
  return succeeded;
}

int32_t API::dravGetBankPerformance(BankInfo& info) {
  if (!Engine::running) return failed;
  info.limitCnt = static_cast<int32_t>(Engine::running->mostBanks);
  info.nowCnt = info.nowSize = 0;
  for (const auto& [handle, bank] : Engine::running->banks) {
    const auto size = static_cast<int32_t>(bank.size);
    // The size covers all banks, even those without room for a descriptor: three banks of 100
    // bytes with room for two give a size of 300 and a count of 2.
    info.nowSize += size;
    // The type is 1 for music and instruments and 0 for sound files.
    Add(info, info.nowCnt,
        BankDescriptor{.number = static_cast<int32_t>(handle), .type = bank.music != nullptr, .dataSize = size});
  }
  // The peaks live in the caller's info, so they hold only across calls that pass the same one.
  info.maxCnt = std::max(info.maxCnt, info.nowCnt);
  info.maxSize = std::max(info.maxSize, info.nowSize);
  return succeeded;
}

int32_t API::dravGetStreamingBankPerformance(StreamingBankInfo& info) {
  info.nowCnt = 0; // all banks lie in memory
  return Engine::running ? succeeded : failed;
}

int32_t API::dravGetSoundPerformance(SoundInfo& info) {
  if (!Engine::running) return failed;
  info.limitCnt = static_cast<int32_t>(Engine::running->mostSounds);
  // Unlike the peak of the banks, this one is kept by the engine, which raises it in Create.
  info.maxCnt = static_cast<int32_t>(Engine::running->mostAtOnce);
  info.nowCnt = 0;
  const size_t firstCategory = Engine::running->BusOfCategory(0);
  for (const auto& [handle, _] : Engine::running->sounds) {
    SoundDescriptor descriptor{
        .id = static_cast<int32_t>(handle), .handle = handle, .state = dravSoundGetState(handle)};
    const int32_t found = With(handle, [&](const AudioVoice& voice) {
      descriptor.volume = voice.Volume();
      descriptor.pitch = voice.Pitch();
      descriptor.pan = voice.Pan();
      descriptor.lowpass = voice.Clearness();
      // Voices on a plain bus have no category and get -1. With two buses, a voice on mixer bus 3
      // belongs to category 1.
      descriptor.category = voice.Bus() < firstCategory ? -1 : static_cast<int32_t>(voice.Bus() - firstCategory);
    });
    // The engine's list may still hold ended sounds; With fails for them and they are left out.
    if (found == succeeded) Add(info, info.nowCnt, descriptor);
  }
  return succeeded;
}

int32_t API::dravGetSoundObjectPerformance(SoundObjectInfo& info) {
  if (!Engine::running) return failed;
  info.limitCnt = static_cast<int32_t>(Engine::running->mostSounds);
  info.nowCnt = 0;
  for (const auto& [handle, sound] : Engine::running->sounds) {
    SoundObjectDescriptor descriptor{.type = SOUNDOBJECT_TYPE_SOUNDSOURCE_DYNAMIC,
                                     .state = dravSoundGetState(handle),
                                     .handle = handle,
                                     .source = {.srcHandle = handle}};
    // Sounds without a place are passed over before the volume is asked for, and a failed volume
    // query leaves a sound out too.
    if (!sound.hasPlace || dravSoundGetVolume(handle, descriptor.source.volume) == failed) continue;
    Add(info, info.nowCnt, descriptor);
  }
  info.maxCnt = std::max(info.maxCnt, info.nowCnt);
  return succeeded;
}

int32_t API::dravGetBusPerformance(BusInfo& info) {
  if (!Engine::running) return failed;
  const DravConfig& config = Engine::running->config;
  info.currentEffectPresetNumber = Engine::running->preset;
  // A preset of -1 stands for the plain configuration, which has no name and must not be used as
  // an index.
  info.currentEffectPresetName =
      Engine::running->preset < 0 ? std::string() : config.presets[Engine::running->preset].name;
  info.numBusses = 0;
  for (size_t i = 0; i < config.buses.size(); i++) {
    BusDescriptor descriptor{.name = config.buses[i].name, .number = static_cast<int32_t>(i), .numChannels = 2};
    // Bus 0 is shown without a send; the others show one, at full volume, to the bus they are
    // configured to flow into.
    if (i > 0) {
      descriptor.numSends = 1;
      descriptor.sends[0] = {config.buses[i].into, 1};
    }
    AudioMixer::Current().WithBus(i, [&](const AudioBus& bus) {
      for (size_t k = 0; k < std::min(bus.effects.size(), BusDescriptor::mostEffects); k++) {
        // The kind comes from the configuration and the state from the mixer. Both can use index k
        // because MakeBus fills the place of an unknown kind instead of skipping it.
        const auto kind = std::ranges::find(dravEffectKinds, config.buses[i].effects[k].kind, &DravEffectKind::name);
        // Skipped kinds leave no gap: if the second of three is not in the table, the third lands
        // in place 1. A place in the descriptor is therefore not always the index that SetEffect
        // takes.
        if (kind == std::end(dravEffectKinds)) continue;
        Effects& effect = descriptor.effects[descriptor.numEffects++];
        effect.type = kind->type;
        effect.bypass = bus.effects[k]->IsBypassed();
        for (size_t parameter = 0; parameter < bus.effects[k]->Parameters().size(); parameter++) {
          const float value = bus.effects[k]->Get(parameter);
          // Parameters are stored as raw bytes, one float after another, so with four-byte floats
          // parameter 2 starts at byte 8.
          std::memcpy(effect.parameters + parameter * sizeof(float), &value, sizeof(float));
        }
      }
    });
    AudioMixer::Current().WithAll([&](uint64_t, const AudioVoice& voice) {
      // Wraps to a huge number for voices on a plain bus, so it may be used only once hasCategory
      // is known to be true.
      const size_t category = voice.Bus() - config.buses.size();
      const bool hasCategory = voice.Bus() >= config.buses.size() && category < config.categories.size();
      // A voice in a category counts for the bus which that category names, other voices for their
      // own. Buses further down the chain don't count it.
      if (i != (hasCategory ? size_t(config.categories[category].bus) : voice.Bus())) return;
      descriptor.mixCnt++;
      for (int32_t channel = 0; channel < descriptor.numChannels; channel++) {
        // The level is split evenly over the two channels, so a voice at 0.8 adds 0.4 to each. The
        // sum over many voices has no upper limit here.
        descriptor.volumeLevels[channel] += voice.Level() / 2;
      }
    });
    Add(info, info.numBusses, descriptor);
  }
  return succeeded;
}

int32_t API::dravGetCorePerformance(CoreInfo& info) {
  if (!Engine::running) return failed;
  const AudioMixer& mixer = AudioMixer::Current();
  const AudioMixer::Load load = mixer.GetLoad();
  info = {};
  // Load times are scaled by a million for the microsecond fields: 0.002 becomes 2000.
  info.renderTotalUSec = static_cast<int32_t>(load.last * 1e6f);
  info.renderMaxTotalUSec = static_cast<int32_t>(load.longest * 1e6f);
  info.sourceVoiceLimitCnt = static_cast<int32_t>(Engine::running->mostSounds);
  info.sourceVoiceUsingCnt = static_cast<int32_t>(mixer.VoiceCount());
  info.sourceVoiceMaxUsingCnt = static_cast<int32_t>(Engine::running->mostAtOnce);
  return succeeded;
}

int32_t API::dravStartLoudnessMeasure() {
  // Loudness isn't measured: starting, stopping and asking all fail, whether the engine runs or
  // not.
  return failed;
}

int32_t API::dravStopLoudnessMeasure() {
  return failed;
}

int32_t API::dravGetLoudnessPerformance(LoudnessInfo&) {
  return failed;
}

int32_t API::dravGetExternalParameterPerformance(ExternalParameterInfo& info) {
  // Set before the engine is checked, so the count is 0 even when the call fails.
  info.numParameters = 0;
  return Engine::running ? succeeded : failed;
}

// Lists

std::vector<EventInfo> API::GetEventInfo() {
  return ReadInfos(dravGetEventInfo, 128);
}

std::vector<CategoryInfo> API::GetCategoryInfo() {
  return ReadInfos(dravGetCategoryInfo, 64);
}

std::vector<EffectPresetInfo> API::GetEffectPresetInfo() {
  return ReadInfos(dravGetEffectPresetInfo, 64);
}

std::pair<std::vector<CategoryDescriptor>, std::vector<std::string>> API::GetCategoryPerformance(
    CategoryPerformanceInfo& info) {
  info.numVolumeLayers = CategoryPerformanceInfo::MAX_NUM_CATEGORY_LAYERS;
  auto descriptors =
      Read<CategoryDescriptor>(dravGetCategoryPerformance, info, &CategoryPerformanceInfo::numCategories, 32);
  std::vector<std::string> layers;
  // The query lowers the number of layers to 0 while the engine runs, so the list is then empty.
  // The smaller of both numbers keeps the index inside the array of names.
  for (int32_t i = 0; i < std::min(info.numVolumeLayers, CategoryPerformanceInfo::MAX_NUM_CATEGORY_LAYERS); i++) {
    // A std::string must not be made from a null pointer, so a missing name becomes an empty one.
    layers.emplace_back(info.volumeLayerNames[i] ? info.volumeLayerNames[i] : "");
  }
  return {std::move(descriptors), std::move(layers)};
}

std::vector<BankDescriptor> API::GetBankPerformance(BankInfo& info) {
  // Lists up to 128 banks. The info keeps its totals next to the list, and its peaks carry over if
  // the caller passes it again.
  return Read<BankDescriptor>(dravGetBankPerformance, info, &BankInfo::nowCnt, 128);
}

std::vector<StreamingBankDescriptor> API::GetStreamingBankPerformance(StreamingBankInfo& info) {
  return Read<StreamingBankDescriptor>(dravGetStreamingBankPerformance, info, &StreamingBankInfo::nowCnt, 32);
}

std::vector<SoundDescriptor> API::GetSoundPerformance(SoundInfo& info) {
  return Read<SoundDescriptor>(dravGetSoundPerformance, info, &SoundInfo::nowCnt, 128);
}

std::vector<SoundObjectDescriptor> API::GetSoundObjectPerformance(SoundObjectInfo& info) {
  return Read<SoundObjectDescriptor>(dravGetSoundObjectPerformance, info, &SoundObjectInfo::nowCnt, 128);
}

std::vector<BusDescriptor> API::GetBusPerformance(BusInfo& info) {
  return Read<BusDescriptor>(dravGetBusPerformance, info, &BusInfo::numBusses, 64);
}

std::vector<ExternalParameterDescriptor> API::GetExternalParameterPerformance(ExternalParameterInfo& info) {
  return Read<ExternalParameterDescriptor>(dravGetExternalParameterPerformance, info,
                                           &ExternalParameterInfo::numParameters, 64);
}

std::vector<int32_t> BusDescriptor::ToArraySendsBus() const {
  std::vector<int32_t> buses;
  // The count is a plain field that anyone can fill, and first() must not go beyond the array: a
  // negative count gives an empty list, and one above mostSends gives mostSends entries.
  for (const Sends& send : std::span(sends).first(std::clamp<size_t>(std::max(numSends, 0), 0, mostSends)))
    buses.push_back(send.bus);
  return buses;
}

std::vector<float> BusDescriptor::ToArraySendsVolume() const {
  std::vector<float> volumes;
  // Uses the same bounds and order as ToArraySendsBus, so equal positions in the two lists
  // describe the same send.
  for (const Sends& send : std::span(sends).first(std::clamp<size_t>(std::max(numSends, 0), 0, mostSends)))
    volumes.push_back(send.vol);
  return volumes;
}

} // namespace DRAV
