#pragma once

#include "game/decks/DeckManager.h"

// The player's teams, and the one that is being edited.
inline DeckManager& Decks() {
  return *DeckManager::instance();
}
