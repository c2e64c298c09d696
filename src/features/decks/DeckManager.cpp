/*
 * Tells whether a card is in one of the player's stored decks or in the deck being edited.
 */
#include "features/decks/DeckManager.h"

#include <algorithm>

#include "data/player/DiffResultDataManagerGen.h"
#include "features/decks/UserDeckInfoEx.h"

bool DeckManager::IsUseDeck(bool is_battle, int64_t uniq_id) const {
  const auto* player = DiffResultDataManagerGen::Current();
  return player && std::ranges::any_of(player->user_deck(), [&](const auto& deck) {
           // A result below 0 means that the card isn't in that deck.
           return (deckType == DeckType::None || deck->deck_type == deckType) &&
                  UserDeckInfoEx::FindCard(*deck, is_battle, uniq_id) >= 0;
         });
}

bool DeckManager::IsEditUseDeck(bool is_battle, int64_t uniq_id) const {
  return tempEditDeck && UserDeckInfoEx::FindCard(*tempEditDeck, is_battle, uniq_id) >= 0;
}
