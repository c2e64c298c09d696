// Music and instruments.
#include <algorithm>
#include <cmath>

#include "engine/sound/MusicStream.h"
#include "engine/sound/NoteStream.h"
#include "sound/drav/DravEngine.h"

using engine::AudioMixer;
using engine::AudioVoice;
using engine::BeatGrid;
using engine::MusicStream;
using engine::MusicTiming;
using engine::NoteStream;

namespace DRAV {

namespace {

// The division is done in double because a float holds whole numbers exactly only up to
// 16,777,216, which a long piece can exceed in frames. Only the quotient is narrowed.
float ToSeconds(int64_t frames) {
  return static_cast<float>(static_cast<double>(frames) / AudioMixer::Rate);
}

Timing ToTiming(const MusicTiming& timing) {
  return {timing.bar, timing.beat, timing.unit};
}

// What a music or a note answers; `none` when the sound is no such thing.
template <class Stream = MusicStream, class Answer, class Question>
Answer Ask(uint64_t h, Answer none, Question question) {
  // `none` serves as both default and result: it is overwritten only if the voice is found and its
  // stream is of the wanted kind. The getters below rely on this instead of checking handles
  // themselves.
  With(h, [&](const AudioVoice& voice) {
    if (const auto* stream = voice.StreamAs<Stream>()) none = question(*stream);
  });
  return none;
}

// Changes a music; `change` answers whether it could.
template <class Change>
int32_t Set(uint64_t h, Change change) {
  // Stays false for an unknown handle, for a sound that is no music and for a change the music
  // refuses, so the caller can't tell these apart.
  bool isDone = false;
  With(h, [&](AudioVoice& voice) {
    if (auto* music = voice.StreamAs<MusicStream>()) isDone = change(*music);
  });
  return isDone ? succeeded : failed;
}

int32_t PlayFrom(uint64_t h, int32_t mode, float fade, auto placeIn) {
  bool isDone = false;
  With(h, [&](AudioVoice& voice) {
    auto* music = voice.StreamAs<MusicStream>();
    // The place is worked out here, after the test for a music, because a place given in bars
    // needs that music's own grid. The voice is played only if the stream accepts the place and
    // the mode.
    isDone = music && music->Start(placeIn(music->Music()), mode);
    if (isDone) voice.Play(fade);
  });
  return isDone ? succeeded : failed;
}

int64_t FrameOf(const BeatGrid& grid, int32_t bar, int32_t beat, int32_t unit) {
  // A point before the start, such as one in bar -1, counts as frame 0.
  return std::max<int64_t>(grid.FrameOf(grid.UnitOf({bar, beat, unit})), 0);
}

template <class Named>
int32_t Find(const std::vector<Named>& list, std::string_view name) {
  // When names repeat, the first one wins. The methods that take a name pass the -1 on to those
  // that take a number.
  const auto found = std::ranges::find(list, name, &Named::name);
  return found == list.end() ? -1 : static_cast<int32_t>(found - list.begin());
}

int32_t FindSection(uint64_t h, std::string_view name) {
  // The answer is -1 both when there is no music and when it has no section of that name.
  return Ask(h, -1, [&](const MusicStream& music) { return Find(music.Music().sections, name); });
}

int32_t FindMode(uint64_t h, std::string_view name) {
  return Ask(h, -1, [&](const MusicStream& music) { return Find(music.Music().modes, name); });
}

// Frames until that point of the beat; below 0 when the music has none.
int64_t FramesUntil(const MusicStream& music, DravSyncType type, int64_t least = 0) {
  // Beats and bars are turned into units, so one question to the stream serves them all. With 16
  // units to a bar, NEXT_2BAR asks with 32 and NEXT_8BAR with 128.
  const BeatGrid& grid = music.Music().grid;
  const int32_t bar = grid.UnitsPerBar();
  switch (type) {
    case DravSyncType::IMMEDIATE:
      return least;
    case DravSyncType::NEXT_UNIT:
      return music.FramesUntil(1, least);
    case DravSyncType::NEXT_2UNIT:
      return music.FramesUntil(2, least);
    case DravSyncType::NEXT_3UNIT:
      return music.FramesUntil(3, least);
    case DravSyncType::NEXT_BEAT:
      return music.FramesUntil(grid.units, least);
    case DravSyncType::NEXT_2BEAT:
      return music.FramesUntil(2 * grid.units, least);
    case DravSyncType::NEXT_BAR:
      return music.FramesUntil(bar, least);
    case DravSyncType::NEXT_2BAR:
      return music.FramesUntil(2 * bar, least);
    case DravSyncType::NEXT_4BAR:
      return music.FramesUntil(4 * bar, least);
    case DravSyncType::NEXT_8BAR:
      return music.FramesUntil(8 * bar, least);
    case DravSyncType::END:
      // The end is a fixed point, so `least` plays no part here.
      return music.FramesUntilEnd();
    default:
      return -1; // no piece has markers
  }
}

int32_t NameOf(const auto& list, std::string& outName, int32_t index) {
  // A wrong index leaves outName as it was.
  if (index < 0 || index >= int32_t(list.size())) return failed;
  outName = list[index].name;
  return succeeded;
}

} // namespace

// Playing

int32_t API::dravMusicPlayFrom(uint64_t h, int32_t sectionIndex, int32_t modeIndex, float fadeInTime, float seekTime) {
  return PlayFrom(h, modeIndex, fadeInTime, [&](const engine::MusicFile&) {
    // A negative seek time starts at frame 0. Multiplying in double and rounding gives the nearest
    // frame, so 1.5 seconds become one and a half times Rate.
    return MusicStream::Place{sectionIndex, std::llround(double(std::max(seekTime, 0.f)) * AudioMixer::Rate)};
  });
}

int32_t API::dravMusicPlayFromTiming(uint64_t h, int32_t bar, int32_t beat, int32_t unit, float fadeInTime,
                                     int32_t sectionIndex, int32_t modeIndex) {
  return PlayFrom(h, modeIndex, fadeInTime, [&](const engine::MusicFile& music) {
    return MusicStream::Place{sectionIndex, FrameOf(music.grid, bar, beat, unit)};
  });
}

int32_t API::dravMusicSetCallback(uint64_t h, MusicCallback callback, void* userData) {
  // The change does nothing and only tests that the handle is a music, so that no callback is
  // stored for anything else.
  if (!Engine::running || Set(h, [](MusicStream&) { return true; }) == failed) return failed;
  Engine::Sound& sound = Engine::running->sounds[h];
  sound.musicCallback = callback;
  sound.userData = userData;
  return succeeded;
}

int32_t API::dravMusicSetLayerVolume(uint64_t h, int32_t index, float vol, float fadeTime) {
  return Set(h, [=](MusicStream& music) { return music.SetLayerVolume(index, vol, fadeTime); });
}

int32_t API::dravMusicSetNextSection(uint64_t h, int32_t sectionIndex) {
  // The section begins at its first frame, with neither an offset nor a fade.
  return Set(h, [=](MusicStream& music) { return music.GoToAtNextBar({.section = sectionIndex}, 0, 0); });
}

int32_t API::dravMusicSetNextSectionByName(uint64_t h, std::string_view sectionName) {
  return dravMusicSetNextSection(h, FindSection(h, sectionName));
}

int32_t API::dravMusicSetNextSectionAndTiming(uint64_t h, int32_t nextSectionIndex, int32_t bar, int32_t beat,
                                              int32_t unit, float fadeInOffset, float fadeInTime,
                                              bool useTransitionEffect) {
  if (useTransitionEffect) return failed; // there are none
  return Set(h, [=](MusicStream& music) {
    // The frame has to be worked out inside the change, where the music's grid is at hand. It is a
    // place in the new section, while the moment of the change is left to GoToAtNextBar.
    const int64_t frame = FrameOf(music.Music().grid, bar, beat, unit);
    return music.GoToAtNextBar({nextSectionIndex, frame}, fadeInOffset, fadeInTime);
  });
}

int32_t API::dravMusicSetNextSectionAndTimingByName(uint64_t h, std::string_view sectionName, int32_t bar, int32_t beat,
                                                    int32_t unit, float fadeInOffset, float fadeInTime,
                                                    bool useTransitionEffect) {
  return dravMusicSetNextSectionAndTiming(h, FindSection(h, sectionName), bar, beat, unit, fadeInOffset, fadeInTime,
                                          useTransitionEffect);
}

int32_t API::dravMusicJumpTo(uint64_t h, int32_t sectionIndex, int32_t bar, int32_t beat, int32_t unit) {
  return Set(h, [=](MusicStream& music) {
    return music.GoTo({sectionIndex, FrameOf(music.Music().grid, bar, beat, unit)}, 0);
  });
}

int32_t API::dravMusicSyncTo(uint64_t h, int32_t nextSectionIndex, float fadeInTime) {
  // The current frame is kept and only the section differs: at frame 5000 of one section, the
  // other is entered at its frame 5000.
  return Set(h, [=](MusicStream& music) { return music.GoTo({nextSectionIndex, music.Now().frame}, fadeInTime); });
}

int32_t API::dravMusicSyncToByName(uint64_t h, std::string_view nextSectionName, float fadeInTime) {
  return dravMusicSyncTo(h, FindSection(h, nextSectionName), fadeInTime);
}

int32_t API::dravMusicSetNextMusic(uint64_t h, uint64_t targetMusicHandle, int32_t sectionIndex, int32_t modeIndex) {
  bool isDone = false;
  // Both voices are needed in the same call, because the current music is given the stream of the
  // next one.
  AudioMixer::Current().WithBoth(h, targetMusicHandle, [&](const AudioVoice& voice, AudioVoice& target) {
    auto *music = voice.StreamAs<MusicStream>(), *next = target.StreamAs<MusicStream>();
    // The next music is started first. If it refuses the section or the mode, the current music
    // hasn't been told of it and goes on as before. The comparison keeps a music from being handed
    // over to itself.
    isDone = music && next && music != next && next->Start({.section = sectionIndex}, modeIndex);
    if (!isDone) return;
    music->HandOver(*next);
    target.Play();
  });
  return isDone ? succeeded : failed;
}

int32_t API::dravMusicSetMode(uint64_t h, int32_t modeIndex) {
  return Set(h, [=](MusicStream& music) { return music.SetMode(modeIndex); });
}

int32_t API::dravMusicSetModeByName(uint64_t h, std::string_view modeName) {
  return dravMusicSetMode(h, FindMode(h, modeName));
}

int32_t API::dravMusicBlendMode(uint64_t h, int32_t modeIndex, float rate, float fadeTime) {
  // A fade below 0 becomes 0. dravMusicSetMode instead leaves the rate and the fade to the
  // stream's defaults.
  return Set(h, [=](MusicStream& music) { return music.SetMode(modeIndex, rate, std::max(fadeTime, 0.f)); });
}

int32_t API::dravMusicBlendModeByName(uint64_t h, std::string_view modeName, float rate, float fadeTime) {
  return dravMusicBlendMode(h, FindMode(h, modeName), rate, fadeTime);
}

// Where it is

float API::dravMusicGetPlaySec(uint64_t h) {
  return Ask(h, 0.f, [](const MusicStream& music) { return music.Elapsed(); });
}

int32_t API::dravMusicGetSectionIndex(uint64_t h) {
  return Ask(h, -1, [](const MusicStream& music) { return music.Now().section; });
}

int32_t API::dravMusicGetModeIndex(uint64_t h) {
  return Ask(h, -1, [](const MusicStream& music) { return music.Mode(); });
}

Timing API::dravMusicCalcCurrentTiming(uint64_t h) {
  // The same answer as dravMusicGetJust; both names are kept in step by this call.
  return dravMusicGetJust(h);
}

Timing API::dravMusicGetJust(uint64_t h) {
  return Ask(h, Timing(), [](const MusicStream& music) {
    const BeatGrid& grid = music.Music().grid;
    return ToTiming(grid.TimingOf(grid.UnitAt(music.Now().frame)));
  });
}

Timing API::dravMusicGetNear(uint64_t h) {
  return Ask(h, Timing(), [](const MusicStream& music) {
    const BeatGrid& grid = music.Music().grid;
    // FrameOf(1) is the length of one unit, so this looks half a unit ahead. With units of 1000
    // frames, frame 1600 is looked up as 2100, while dravMusicGetJust looks up 1600 itself.
    return ToTiming(grid.TimingOf(grid.UnitAt(music.Now().frame + grid.FrameOf(1) / 2)));
  });
}

int32_t API::dravMusicGetUnitPerBeat(uint64_t h) {
  return Ask(h, 0, [](const MusicStream& music) { return music.Music().grid.units; });
}

int32_t API::dravMusicGetUnitPerBar(uint64_t h) {
  return Ask(h, 0, [](const MusicStream& music) { return music.Music().grid.UnitsPerBar(); });
}

float API::dravMusicGetTempo(uint64_t h) {
  return Ask(h, 0.f, [](const MusicStream& music) {
    const BeatGrid& grid = music.Music().grid;
    // Beats per minute, from the beats in a bar and the bar's length in seconds: 4 beats in 2
    // seconds give 60 * 4 / 2 = 120.
    return 60 * static_cast<float>(grid.beats) / ToSeconds(grid.barLength);
  });
}

float API::dravMusicGetMusicalTime(uint64_t h) {
  return Ask(h, 0.f, [](const MusicStream& music) {
    const BeatGrid& grid = music.Music().grid;
    // In units with a fraction. One and a half bars of 16 units give 24. Working in double keeps
    // the fraction, which whole numbers would cut off.
    return static_cast<float>(double(music.Now().frame) * grid.UnitsPerBar() / double(grid.barLength));
  });
}

// Until something

float API::dravMusicGetRemainTimeSecUntilTiming(uint64_t h, int32_t bar, int32_t beat, int32_t unit) {
  return Ask(h, 0.f, [=](const MusicStream& music) {
    // Below 0 once the music has passed that point, and 0 also when the sound is no music.
    return ToSeconds(FrameOf(music.Music().grid, bar, beat, unit) - music.Now().frame);
  });
}

float API::dravMusicGetRemainTimeSecUntil(uint64_t h, DravSyncType syncType, float syncTimeSec) {
  // The least wait is kept between 0 and one hour, so the conversion to frames stays in range.
  const auto least = static_cast<int64_t>(std::clamp(syncTimeSec, 0.f, 3600.f) * AudioMixer::Rate);
  // For a sync type without a point, the -1 frame comes out as a tiny negative time, so test for a
  // value below 0.
  return Ask(h, 0.f, [=](const MusicStream& music) { return ToSeconds(FramesUntil(music, syncType, least)); });
}

float API::dravMusicGetTransitionPlaySec(uint64_t h) {
  return Ask(h, 0.f, [](const MusicStream& music) { return music.RingingSeconds(); });
}

int32_t API::dravMusicGetNextSectionIndex(uint64_t h) {
  return Ask(h, -1, [](const MusicStream& music) { return music.NextSection(); });
}

DRAV_TRANSITION_STATE API::dravMusicGetTransitionState(uint64_t h) {
  using enum DRAV_TRANSITION_STATE;
  return Ask(h, TRANSITION_STATE_INVALID, [](const MusicStream& music) {
    // A change that still waits is reported first, even while an earlier section rings on.
    // ChangeFrame is below 0 when none waits.
    if (music.ChangeFrame() >= 0) return TRANSITION_STATE_WAIT;
    return music.RingingSeconds() > 0 ? TRANSITION_STATE_POST_ENTRY : TRANSITION_STATE_READY;
  });
}

Timing API::dravMusicGetSyncPointTiming(uint64_t h) {
  return Ask(h, Timing(), [](const MusicStream& music) {
    const BeatGrid& grid = music.Music().grid;
    // With no change waiting the answer is a default Timing, the same as for a sound that is no
    // music. The transition state tells whether the timing means anything.
    return music.ChangeFrame() < 0 ? Timing() : ToTiming(grid.TimingOf(grid.UnitAt(music.ChangeFrame())));
  });
}

int32_t API::dravMusicGetSyncPointSample(uint64_t h) {
  // Below 0 also when a music is there but no change waits.
  return Ask(h, -1, [](const MusicStream& music) { return static_cast<int32_t>(music.ChangeFrame()); });
}

float API::dravMusicGetRemainTimeSecBeforeSyncPoint(uint64_t h) {
  return Ask(h, 0.f, [](const MusicStream& music) {
    // 0 stands both for a change that is due now and for none at all, so ask for the transition
    // state first.
    return music.ChangeFrame() < 0 ? 0 : ToSeconds(music.ChangeFrame() - music.Now().frame);
  });
}

DRAV_MODE_STATE API::dravMusicGetModeState(uint64_t h) {
  using enum DRAV_MODE_STATE;
  return Ask(h, MODE_STATE_INVALID, [](const MusicStream& music) {
    // A waiting mode comes before a running fade: SYNC until its frame is reached, FADING while
    // the progress is below 1, then READY.
    if (music.ModeFrame() >= 0) return MODE_STATE_SYNC;
    return music.ModeProgress() < 1 ? MODE_STATE_FADING : MODE_STATE_READY;
  });
}

int32_t API::dravMusicGetModeSyncPointSample(uint64_t h) {
  return Ask(h, -1, [](const MusicStream& music) { return static_cast<int32_t>(music.ModeFrame()); });
}

float API::dravMusicGetModeTransitionRate(uint64_t h) {
  return Ask(h, 0.f, [](const MusicStream& music) { return music.ModeProgress(); });
}

float API::dravMusicGetRemainTimeSecBeforeModeSyncPoint(uint64_t h) {
  return Ask(h, 0.f, [](const MusicStream& music) {
    // As with sections, 0 can also mean that no mode is waiting.
    return music.ModeFrame() < 0 ? 0 : ToSeconds(music.ModeFrame() - music.Now().frame);
  });
}

// What it is made of

int32_t API::dravGetNumSections(uint64_t h) {
  // A sound that is no music gives -1, which keeps it apart from a music with an empty list.
  return Ask(h, -1, [](const MusicStream& music) { return static_cast<int32_t>(music.Music().sections.size()); });
}

int32_t API::dravGetNumModes(uint64_t h) {
  return Ask(h, -1, [](const MusicStream& music) { return static_cast<int32_t>(music.Music().modes.size()); });
}

int32_t API::dravGetNumLayers(uint64_t h) {
  return Ask(h, -1, [](const MusicStream& music) { return static_cast<int32_t>(music.Music().LayerCount()); });
}

int32_t API::dravGetSectionName(uint64_t h, std::string& outName, int32_t index) {
  // Fails for a sound that is no music as well as for a wrong index, and writes the name only on
  // success.
  return Ask(h, failed, [&](const MusicStream& music) { return NameOf(music.Music().sections, outName, index); });
}

int32_t API::dravGetModeName(uint64_t h, std::string& outName, int32_t index) {
  return Ask(h, failed, [&](const MusicStream& music) { return NameOf(music.Music().modes, outName, index); });
}

// Instruments

int32_t API::dravInstrumentPlay(uint64_t h, uint64_t musicHandle, DravSyncType syncType, int32_t tone,
                                float fadeInTime) {
  bool isDone = false;
  // Shared by both ways below. The voice is played straight away and the wait is left to the note
  // stream, which gets it as `pause` in frames. A negative pause, a refused tone or a sound that
  // is no instrument leaves the voice alone.
  const auto play = [&](AudioVoice& voice, int64_t pause, const MusicTiming& timing) {
    auto* note = voice.StreamAs<NoteStream>();
    isDone = note && pause >= 0 && note->Choose(tone, pause, timing);
    if (isDone) voice.Play(fadeInTime);
  };
  // Without a music there is no beat to wait for, so the sync type is ignored, the pause is 0 and
  // the timing is the default one.
  if (musicHandle == Define::DRAV_INVALID_HANDLE) {
    With(h, [&](AudioVoice& voice) { play(voice, 0, {}); });
  } else {
    AudioMixer::Current().WithBoth(h, musicHandle, [&](AudioVoice& voice, const AudioVoice& other) {
      const auto* music = other.StreamAs<MusicStream>();
      // A handle that belongs to something other than a music makes the call fail; it doesn't fall
      // back to playing at once.
      if (!music) return;
      // Counted in the music's own frames, so the note's wait is this divided by the music's
      // pitch: 24000 frames at pitch 2 become 12000. The floor of 0.01 avoids a division by 0.
      const int64_t pause = FramesUntil(*music, syncType);
      // The timing the note is given uses the undivided pause, because the grid counts the music's
      // frames whatever its speed.
      const BeatGrid& grid = music->Music().grid;
      // A music that plays faster is there sooner.
      play(voice, std::llround(double(pause) / std::max(other.Pitch(), 0.01f)),
           grid.TimingOf(grid.UnitAt(music->Now().frame + std::max<int64_t>(pause, 0))));
    });
  }
  return isDone ? succeeded : failed;
}

float API::dravInstrumentGetPlaySec(uint64_t h) {
  // The stream kind is named here because Ask otherwise looks for a music. A music's handle
  // therefore gives 0.
  return Ask<NoteStream>(h, 0.f, [](const NoteStream& note) { return note.Elapsed(); });
}

float API::dravInstrumentGetQuantizedPlaySec(uint64_t h) {
  return Ask<NoteStream>(h, 0.f, [](const NoteStream& note) { return note.QuantizedElapsed(); });
}

Timing API::dravInstrumentGetQuantizedTiming(uint64_t h) {
  // Without a note the answer is a default Timing.
  return Ask<NoteStream>(h, Timing(), [](const NoteStream& note) { return ToTiming(note.QuantizedTiming()); });
}

} // namespace DRAV
