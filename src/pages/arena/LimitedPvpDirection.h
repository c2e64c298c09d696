#pragma once

#include <cstdint>

// The turning points of the cup that are shown in full.
enum class LimitedPvpResultType : int32_t {
  None,
  FirstStart, // the cup or a new round begins
  PhaseResult,
  FinalStart,
  FinalResult,
  FirstAndFinalStart, // the player comes for the first time, and the final phase runs already
};

// What the page "LimitedPvpDirectionTop" is opened with.
struct LimitedPvpDirection {
  LimitedPvpResultType type{};
  bool isFirstVisit = false; // the film that presents the cup comes first
};
