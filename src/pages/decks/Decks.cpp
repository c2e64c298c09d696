#include "pages/decks/Decks.h"

#include "game/story/StoryManager.h"

ShownDecks ShownDecks::Now() {
  return {Decks().place(), StoryManager::instance()->toPlay()};
}

bool ShownDecks::Restore() const {
  if (place.type == DeckType::None) return false;
  StoryManager::instance()->Choose(toPlay); // battles of some kinds have an edited deck of their own
  Decks().ReturnTo(place);
  return true;
}
