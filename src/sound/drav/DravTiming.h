/*
 * Holds a bar, beat and unit that convert from the engine's Timing and compare as one position.
 */
#pragma once

#include <compare>

#include "sound/drav/DravTypes.h"

// A place on the beat of a music; all three count from 0.
struct DravTiming {
  DravTiming(int32_t bar = 0, int32_t beat = 0, int32_t unit = 0) : Bar(bar), Beat(beat), Unit(unit) {}
  DravTiming(const DRAV::Timing& timing) : DravTiming(timing.bar, timing.beat, timing.unit) {}

  void Copy(const DravTiming& other) { *this = other; }
  void Set(const DRAV::Timing& timing) { *this = timing; }
  void Set(int32_t bar, int32_t beat = 0, int32_t unit = 0) { *this = {bar, beat, unit}; }

  // Compares the fields in the order of their declaration, so Bar decides first: {1, 0, 0} is
  // later than {0, 3, 2}. Reordering them would change this.
  auto operator<=>(const DravTiming&) const = default;
  int CompareTo(const DravTiming& other) const { return *this == other ? 0 : *this > other ? 1 : -1; }
  std::string ToString() const { return DRAV::Timing{Bar, Beat, Unit}.ToString(); }

  int32_t Bar, Beat, Unit;
};
