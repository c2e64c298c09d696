#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/describe/Description.h"
#include "engine/sound/BeatGrid.h"
#include "engine/sound/SoundFile.h"

namespace engine {

// Music that changes while it plays, or the tones of an instrument, as they are stored. Sounds are Ogg Vorbis files at
// the mixer's rate.
struct MusicContent {
  struct Section {
    std::string name;
    int32_t bars = 0;
    int32_t next = 0;                // what follows it by itself; -1 when it is the last one
    std::vector<std::string> layers; // which ring on behind its last bar

    DESCRIBE(Section, name, bars, next, layers)
  };
  struct Mode {
    std::string name;
    std::vector<float> levels; // of the layers

    DESCRIBE(Mode, name, levels)
  };

  std::string category;
  int64_t barLength = 0; // in frames
  int32_t beats = 4;
  std::vector<Section> sections;
  std::vector<Mode> modes;
  std::vector<std::string> tones; // of an instrument, which has no sections

  DESCRIBE(MusicContent, category, barLength, beats, sections, modes, tones)
};

// The same, checked and ready to be played by any number of voices.
class MusicFile {
 public:
  static std::shared_ptr<const MusicFile> Open(std::string_view bytes); // null when something is wrong with it

  struct Section {
    std::string name;
    int64_t length; // in frames, without what rings on
    int32_t next;
    std::vector<std::shared_ptr<SoundFile>> layers;
  };

  std::string category;
  BeatGrid grid;
  std::vector<Section> sections;
  std::vector<MusicContent::Mode> modes; // at least one where there are sections
  std::vector<std::shared_ptr<SoundFile>> tones;

  bool IsInstrument() const { return !tones.empty(); }
  size_t LayerCount() const { return sections.empty() ? 0 : sections[0].layers.size(); }
  float Seconds() const; // of all sections, or of the first tone
};

} // namespace engine
