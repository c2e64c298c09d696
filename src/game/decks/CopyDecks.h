#pragma once

#include <array>

#include "records/data/Story.h"
#include "records/player/Cards.h"

// Line-ups that the player puts aside on this device: decks, without their runes, and the first 15 pairs of legions.
struct CopyDecks {
  std::array<proto::UserDeckInfo, 10> decks;
  std::array<proto::UserLegionInfo, 3> legions;
  bool isNameAndPaste = true; // a deck that is pasted takes its name along

  static CopyDecks Load(); // empty ones with default names where nothing was put aside
  void Save() const;
};
