#pragma once

#include "game/decks/DeckManager.h"
#include "game/quests/ToPlay.h"

// The player's teams, and the one that is being edited.
inline DeckManager& Decks() {
  return *DeckManager::instance();
}

// What a page of teams shows, and for which battle. It keeps that for its visit: others may show and choose something
// else before the player comes back.
struct ShownDecks {
  DeckManager::Place place;
  ToPlay toPlay;
  int32_t bonusEvent = -1; // whose cards count more there

  static ShownDecks Now();
  bool Restore() const; // false when nothing was shown yet
};
