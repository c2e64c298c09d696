/*
 * Unpacks stored music, opens its sounds and checks that its tables fit each other, giving null at
 * the first thing that does not. Tones decide: with them it is an instrument, and the grid,
 * sections and modes are not looked at. MusicStream relies on the checks, as it indexes layers and
 * modes without looking again.
 */
#include "engine/sound/MusicFile.h"

#include "engine/describe/MessagePack.h"
#include "engine/sound/AudioMixer.h"

namespace engine {

namespace {

// False when one of them can't be played.
bool OpenAll(std::vector<std::string>& files, std::vector<std::shared_ptr<SoundFile>>& sounds) {
  for (std::string& file : files) {
    sounds.push_back(SoundFile::Open(std::move(file)));
    if (!sounds.back() || sounds.back()->Rate() != AudioMixer::Rate) return false;
  }
  // An empty list fails too, so a section has at least one layer.
  return !files.empty();
}

} // namespace

std::shared_ptr<const MusicFile> MusicFile::Open(std::string_view bytes) {
  constexpr int64_t longestBar = 60 * AudioMixer::Rate;
  MusicContent content;
  if (!FromMessagePack(bytes, content)) return nullptr;
  auto music = std::make_shared<MusicFile>();
  music->category = content.category;
  if (!content.tones.empty()) return OpenAll(content.tones, music->tones) ? music : nullptr;

  if (content.barLength < AudioMixer::Rate / 10 || content.barLength > longestBar) return nullptr;
  if (content.beats < 1 || content.beats > 16 || content.sections.empty() || content.modes.empty()) return nullptr;
  music->grid = {.barLength = content.barLength, .beats = content.beats};
  const auto count = static_cast<int32_t>(content.sections.size());
  for (MusicContent::Section& section : content.sections) {
    // A section may be followed by itself or by one further down, so next is held against the full
    // count.
    if (section.bars < 1 || section.bars > 1000 || section.next < -1 || section.next >= count) return nullptr;
    Section& made = music->sections.emplace_back(section.name, section.bars * content.barLength, section.next);
    // The first section is compared with itself here and sets the count for the others.
    if (!OpenAll(section.layers, made.layers) || made.layers.size() != music->LayerCount()) return nullptr;
  }
  music->modes = std::move(content.modes);
  for (const MusicContent::Mode& mode : music->modes) {
    if (mode.levels.size() != music->LayerCount()) return nullptr;
  }
  return music;
}

float MusicFile::Seconds() const {
  if (IsInstrument()) return tones[0]->Seconds();
  int64_t length = 0;
  for (const Section& section : sections) length += section.length;
  return static_cast<float>(static_cast<double>(length) / AudioMixer::Rate);
}

} // namespace engine
