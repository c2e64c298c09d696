#include "game/decks/DeckUtility.h"

#include <algorithm>

#include "data/player/DiffResultDataManagerGen.h"
#include "game/decks/DeckManager.h"

namespace DeckUtility {

std::shared_ptr<proto::UserDeckInfo> GetDeckInfo(DeckType deck_type, int32_t deck_id) {
  const auto* player = DiffResultDataManagerGen::Current();
  if (!player) return nullptr;
  const auto& decks = player->user_deck();
  const auto deck = std::ranges::find_if(
      decks, [&](const auto& stored) { return stored->deck_type == deck_type && stored->deckid == deck_id; });
  return deck != decks.end() ? *deck : nullptr;
}

std::shared_ptr<proto::UserDeckInfo> GetDeckInfo() {
  if (!DeckManager::isValid()) return nullptr;
  const DeckManager& decks = *DeckManager::instance();
  return GetDeckInfo(decks.deckType == DeckType::None ? DeckType::Common : decks.deckType, decks.selectDeckID);
}

int32_t GetDeckTypeSelectDeckID(DeckType deck_type) {
  const auto* player = DiffResultDataManagerGen::Current();
  const auto type = player ? player->user_deck_type().Find(deck_type) : nullptr;
  return type ? type->select_deckid : -1;
}

} // namespace DeckUtility
