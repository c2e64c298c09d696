#pragma once

#include <compare>
#include <cstdint>

namespace engine {

// A place in music: all three count from 0.
struct MusicTiming {
  int32_t bar = 0, beat = 0, unit = 0;

  auto operator<=>(const MusicTiming&) const = default;
};

// Where the bars, beats and units of a piece lie.
struct BeatGrid {
  int64_t barLength = 96000; // in frames
  int32_t beats = 4;         // of a bar
  int32_t units = 4;         // of a beat

  int32_t UnitsPerBar() const { return beats * units; }
  // The first frame of a unit, and the unit that a frame belongs to, counted from the start.
  int64_t FrameOf(int64_t unit) const { return (unit * barLength + UnitsPerBar() - 1) / UnitsPerBar(); }
  int64_t UnitAt(int64_t frame) const { return frame * UnitsPerBar() / barLength; }

  int64_t UnitOf(const MusicTiming& timing) const {
    return int64_t(timing.bar) * UnitsPerBar() + int64_t(timing.beat) * units + timing.unit;
  }
  MusicTiming TimingOf(int64_t unit) const {
    const auto inBar = static_cast<int32_t>(unit % UnitsPerBar());
    return {static_cast<int32_t>(unit / UnitsPerBar()), inBar / units, inBar % units};
  }
};

} // namespace engine
