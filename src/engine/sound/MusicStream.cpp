/*
 * Mixes the layers of the sections that sound into one stream. Read cuts the time asked for into
 * portions that end where the next event is due, so PassEvents can begin sections and modes on the
 * exact frame, and AddRound adds each playing round. Requests leave a change_ or newMode_ behind,
 * whose frames are counted in the newest round, the one round_ points to. Loudness is the round's
 * level times the layer's share and volume, which the rounds have in common.
 */
#include "engine/sound/MusicStream.h"

#include "engine/sound/AudioMixer.h"

namespace engine {

namespace {

constexpr int frameRate = AudioMixer::Rate;
constexpr float unheard = 0.005f; // too short a time to hear a fade, long enough against a click

float ToSeconds(int64_t frames) {
  return static_cast<float>(static_cast<double>(frames) / frameRate);
}

} // namespace

MusicStream::MusicStream(std::shared_ptr<const MusicFile> music) : music_(std::move(music)) {
  // Rounds 2 * s and 2 * s + 1 belong to section s. Their sounds must end, even those with a loop,
  // or a round would never ring out.
  for (size_t i = 0; i < 2 * music_->sections.size(); i++) {
    Round& round = rounds_.emplace_back(static_cast<int32_t>(i / 2));
    for (const auto& layer : music_->sections[i / 2].layers) round.layers.emplace_back(layer).SetEndless(false);
  }
  layers_.resize(music_->LayerCount());
  // Taken only now, since a growing vector moves its elements.
  round_ = rounds_.data();
  Start({});
}

bool MusicStream::Start(const Place& place, int32_t mode) {
  if (!Has(place.section) || mode < 0 || mode >= int32_t(music_->modes.size())) return false;
  for (Round& round : rounds_) round.isPlaying = false;
  change_.reset();
  newMode_.reset();
  pause_ = 0;
  Begin(place, 0);
  Apply({.at = 0, .mode = mode, .rate = 1, .fade = 0});
  for (Layer& layer : layers_) layer.before = layer.Level();
  return true;
}

bool MusicStream::GoTo(const Place& place, float fade) {
  if (!Has(place.section)) return false;
  change_ = {round_->at, place, std::max(fade, unheard)};
  return true;
}

bool MusicStream::GoToAtNextBar(const Place& place, float offset, float fade) {
  if (!Has(place.section)) return false;
  const auto shift = static_cast<int64_t>(std::clamp(offset, -60.f, 60.f) * frameRate);
  Change change{round_->at + FramesUntil(music_->grid.UnitsPerBar()) + shift, place, fade};
  change.place.frame += shift;
  // With the bar at frame B, a shift of -4800 and place 1000, the frame is -3800: it begins at B -
  // 1000 with frame 0, and reaches 1000 at B.
  if (change.place.frame < 0) { // it has nothing before its start
    change.at -= change.place.frame;
    change.place.frame = 0;
  }
  // Too late to begin that early: it joins as many frames in as were missed, which keeps it on the
  // bar.
  if (change.at < round_->at) {
    change.place.frame += round_->at - change.at;
    change.at = round_->at;
  }
  change_ = change;
  return true;
}

void MusicStream::HandOver(MusicStream& next) {
  // Both count the same frames from now on, so the other's silence ends where this one's change is
  // due.
  next.pause_ = FramesUntil(music_->grid.UnitsPerBar());
  change_ = {round_->at + next.pause_, {.section = -1}, 0};
}

bool MusicStream::SetMode(int32_t mode, float share, float fade) {
  if (mode < 0 || mode >= int32_t(music_->modes.size())) return false;
  newMode_ = {round_->at + FramesUntil(music_->grid.units), mode, std::clamp(share, 0.f, 1.f),
              fade < 0 ? BeatSeconds() : fade};
  return true;
}

bool MusicStream::SetLayerVolume(int32_t layer, float volume, float fade) {
  if (layer < 0 || layer >= int32_t(layers_.size())) return false;
  layers_[layer].volume.Go(volume, std::max(fade, unheard));
  return true;
}

float MusicStream::RingingSeconds() const {
  const auto rings = [this](const Round& round) { return round.isPlaying && &round != round_; };
  return std::ranges::any_of(rounds_, rings) ? ToSeconds(round_->at) : 0;
}

int64_t MusicStream::FramesUntil(int32_t units, int64_t least) const {
  const BeatGrid& grid = music_->grid;
  const int64_t earliest = round_->at + least;
  // In bars of 96000 frames with 4 beats of 4 units, frame 25000 is in unit 4, which starts at
  // 24000; the next beat is unit 8 at 48000, 23000 frames away. At 24000 itself the result is 0.
  int64_t next = grid.UnitAt(earliest) / units * units;
  if (grid.FrameOf(next) < earliest) next += units;
  return std::min(grid.FrameOf(next) - round_->at, FramesUntilEnd());
}

float MusicStream::BeatSeconds() const {
  return ToSeconds(music_->grid.barLength / music_->grid.beats);
}

int MusicStream::Rate() const {
  return frameRate;
}

float MusicStream::Elapsed() const {
  return ToSeconds(played_);
}

// Through the sections as they follow each other by themselves.
void MusicStream::Seek(float seconds) {
  Place place{round_->section, std::max<int64_t>(static_cast<int64_t>(double(seconds) * frameRate), 0)};
  // Sections can follow each other in a circle, so the walk is limited. Behind the last one the
  // frame stays too large, and Begin holds it to the section's length.
  for (size_t i = 0; i < 1000 && place.frame >= music_->sections[place.section].length; i++) {
    const MusicFile::Section& section = music_->sections[place.section];
    if (section.next < 0) break;
    place = {section.next, place.frame - section.length};
  }
  Start(place, mode_);
  played_ = static_cast<int64_t>(double(seconds) * frameRate);
}

// Playing

int MusicStream::Read(float* left, float* right, int count) {
  // Rounds are added onto the buffers, so these start silent; a pause is just left that way.
  std::fill_n(left, count, 0.f);
  std::fill_n(right, count, 0.f);
  int done = static_cast<int>(std::min<int64_t>(pause_, count));
  pause_ -= done;
  while (done < count) {
    PassEvents();
    if (isOver_ && !round_->isPlaying) break;
    const int portion = static_cast<int>(std::min<int64_t>({count - done, AudioVoice::Block, FramesUntilEvent()}));
    if (portion == 0) continue; // the next thing happens at once, too
    const float seconds = ToSeconds(portion);
    modeProgress_.Pass(seconds);
    for (Layer& layer : layers_) {
      // Kept before the ramps move on, as AddRound slides from here to the new loudness.
      layer.before = layer.Level();
      layer.share.Pass(seconds);
      layer.volume.Pass(seconds);
    }
    for (Round& round : rounds_) {
      if (round.isPlaying) AddRound(round, left + done, right + done, portion);
    }
    done += portion;
    played_ += portion;
  }
  return done;
}

void MusicStream::PassEvents() {
  if (newMode_ && newMode_->at <= round_->at) {
    Apply(*newMode_);
    newMode_.reset();
  }
  // A change due on the last frame wins over the section that would follow by itself.
  if (change_ && change_->at <= round_->at) {
    const Change change = *change_;
    change_.reset();
    // What is cut off would go on with its tune; what is over rings out by itself.
    if (round_->at < Section().length) round_->level.Go(0, std::max(change.fade, BeatSeconds() / 2));
    isOver_ = change.place.section < 0;
    if (!isOver_) Begin(change.place, change.fade);
  } else if (!isOver_ && round_->at >= Section().length) {
    isOver_ = Section().next < 0;
    if (!isOver_) Begin({.section = Section().next}, 0);
  }
}

int64_t MusicStream::FramesUntilEvent() const {
  int64_t next = isOver_ ? AudioVoice::Block : FramesUntilEnd();
  if (change_) next = std::min(next, change_->at - round_->at);
  if (newMode_) next = std::min(next, newMode_->at - round_->at);
  return next;
}

void MusicStream::Begin(const Place& place, float fade) {
  // A section that follows itself takes its other round, so that the one before can ring out.
  Round& first = rounds_[2 * place.section];
  Round& round = &first == round_ && first.isPlaying ? rounds_[2 * place.section + 1] : first;
  round.isPlaying = true;
  round.at = std::min(place.frame, music_->sections[place.section].length);
  for (SoundStream& layer : round.layers) layer.JumpTo(round.at);
  round.level = Ramp(fade > 0 ? 0 : 1);
  round.level.Go(1, fade);
  round_ = &round;
  isOver_ = false;
  if (newMode_) newMode_->at = round.at; // the next beat is now
}

void MusicStream::Apply(const NewMode& mode) {
  mode_ = mode.mode;
  modeProgress_ = Ramp(0);
  modeProgress_.Go(1, mode.fade);
  for (size_t i = 0; i < layers_.size(); i++) {
    Ramp& share = layers_[i].share;
    const float level = music_->modes[mode.mode].levels[i];
    // A rate of 0.25 takes a share of 0.8 a quarter of the way to a level of 0, which is 0.6.
    share.Go(share.Value() + mode.rate * (level - share.Value()), mode.fade);
  }
}

void MusicStream::AddRound(Round& round, float* left, float* right, int count) {
  const float levelBefore = round.level.Value();
  round.level.Pass(ToSeconds(count));
  float taken[2][AudioVoice::Block];
  bool isOver = true;
  for (size_t i = 0; i < round.layers.size(); i++) {
    // Read even when it is silent, so that the layer stays in step with the others.
    const int read = round.layers[i].Read(taken[0], taken[1], count);
    isOver = isOver && read < count;
    const float from = layers_[i].before * levelBefore, to = layers_[i].Level() * round.level.Value();
    if (from == 0 && to == 0) continue;
    const float step = (to - from) / static_cast<float>(count);
    for (int frame = 0; frame < read; frame++) {
      // The last frame has the new loudness, from which the next portion goes on without a step.
      const float level = from + step * static_cast<float>(frame + 1);
      left[frame] += level * taken[0][frame];
      right[frame] += level * taken[1][frame];
    }
  }
  round.at += count;
  // The newest one keeps the time until its last bar, even when its sounds are shorter.
  const bool keepsTime = &round == round_ && !isOver_, isFaded = round.level.IsThere() && round.level.Value() == 0;
  if (isFaded || (isOver && !keepsTime)) round.isPlaying = false;
}

} // namespace engine
