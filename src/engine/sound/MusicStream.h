#pragma once

#include <algorithm>
#include <optional>

#include "engine/sound/AudioStream.h"
#include "engine/sound/MusicFile.h"
#include "engine/sound/Ramp.h"
#include "engine/sound/SoundStream.h"

namespace engine {

// Plays music section by section. A section follows exactly on the last bar of the one before, which rings out
// meanwhile. Other sections and modes are asked for at any time and come on the beat.
class MusicStream final : public AudioStream {
 public:
  explicit MusicStream(std::shared_ptr<const MusicFile> music);

  // Where in which section, in frames.
  struct Place {
    int32_t section = 0;
    int64_t frame = 0;
  };

  // False for a section, mode or layer that there isn't. Times are in seconds.
  bool Start(const Place& place, int32_t mode = 0); // as the first
  bool GoTo(const Place& place, float fade);
  // With an offset below 0 it begins so much earlier, and is at the place when the bar begins.
  bool GoToAtNextBar(const Place& place, float offset, float fade);
  // It ends with the next bar, and another piece takes over there.
  void HandOver(MusicStream& next);
  // From the next beat on, within a beat unless a time is given. A rate below 1 mixes it with what is heard now.
  bool SetMode(int32_t mode, float rate = 1, float fade = -1);
  bool SetLayerVolume(int32_t layer, float volume, float fade);

  const MusicFile& Music() const { return *music_; }
  Place Now() const { return {round_->section, round_->at}; }
  int32_t Mode() const { return mode_; }
  int32_t NextSection() const { return change_ ? change_->place.section : -1; } // that was asked for
  // Where in this section the next section or mode begins that was asked for; -1 when none was.
  int64_t ChangeFrame() const { return change_ ? change_->at : -1; }
  int64_t ModeFrame() const { return newMode_ ? newMode_->at : -1; }
  float ModeProgress() const { return modeProgress_.Value(); } // 1 when the mode is heard as it is
  // Since the last change; 0 when nothing of the section before is heard any more.
  float RingingSeconds() const;
  // Frames until the next of every so many units that is at least so far away, or until the end of the section.
  int64_t FramesUntil(int32_t units, int64_t least = 0) const;
  int64_t FramesUntilEnd() const { return std::max<int64_t>(Section().length - round_->at, 0); }

  int Rate() const override;
  float Length() const override { return music_->Seconds(); }
  float Elapsed() const override; // since it began
  void Seek(float seconds) override;
  int Read(float* left, float* right, int count) override;

 private:
  // One playing of a section.
  struct Round {
    int32_t section;
    std::vector<SoundStream> layers;
    bool isPlaying = false;
    int64_t at = 0;
    Ramp level{1};
  };
  struct Layer {
    Ramp share{0}, volume{1}; // as the mode says, and as somebody set it
    float before = 0;         // how loud it was a moment ago

    float Level() const { return share.Value() * volume.Value(); }
  };
  struct Change {
    int64_t at;  // in the section that plays
    Place place; // with the section -1 it ends
    float fade;
  };
  struct NewMode {
    int64_t at;
    int32_t mode;
    float rate, fade;
  };

  const MusicFile::Section& Section() const { return music_->sections[round_->section]; }
  bool Has(int32_t section) const { return section >= 0 && section < int32_t(music_->sections.size()); }
  float BeatSeconds() const;
  void Begin(const Place& place, float fade);
  void Apply(const NewMode& mode);
  void PassEvents();
  int64_t FramesUntilEvent() const;
  void AddRound(Round& round, float* left, float* right, int count);

  std::shared_ptr<const MusicFile> music_;
  std::vector<Round> rounds_; // two of each section: one rings out while the other begins
  Round* round_;              // the newest
  std::vector<Layer> layers_;
  int32_t mode_ = 0;
  Ramp modeProgress_{1};
  std::optional<Change> change_;
  std::optional<NewMode> newMode_;
  bool isOver_ = false; // the last section rings out
  int64_t pause_ = 0;   // until it begins
  int64_t played_ = 0;
};

} // namespace engine
