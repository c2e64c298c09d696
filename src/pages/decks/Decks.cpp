/*
 * Remembers the edited deck's place, the battle to play and the bonus event, and puts them back on
 * request.
 */
#include "pages/decks/Decks.h"

#include "game/events/CharacterBonusManager.h"
#include "game/story/StoryManager.h"

ShownDecks ShownDecks::Now() {
  return {Decks().place(), StoryManager::instance()->toPlay(), CharacterBonusManager::instance()->eventTopID};
}

bool ShownDecks::Restore() const {
  if (place.type == DeckType::None) return false;
  StoryManager::instance()->Choose(toPlay); // battles of some kinds have an edited deck of their own
  Decks().ReturnTo(place);
  CharacterBonusManager& bonuses = *CharacterBonusManager::instance();
  // When the event is still the same, the bonuses are left as they are.
  if (bonuses.eventTopID != bonusEvent) bonuses.UpdateBonus(bonusEvent);
  return true;
}
