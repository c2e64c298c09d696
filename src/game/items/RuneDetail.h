#pragma once

#include <cstdint>

#include "records/enums/Rewards.h"

// What the dialog opens with that tells all of a rune.
struct RuneDetail {
  int64_t uniqId = 0; // 0 for one that the player hasn't got
  int32_t runeId = 0;
  Rarity rarity{};          // as the icon showed it
  bool withButtons = false; // it can be raised and refined from there
};
void Open(const RuneDetail& with);

// The one that is raised or refined.
struct ChosenRune {
  int64_t uniqId = 0;
};
