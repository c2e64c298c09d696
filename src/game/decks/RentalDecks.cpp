/*
 * Notices when a recapture battle lends other decks than last time. The ids on offer are joined to
 * one string, and the one kept in the device's preferences is compared with it until it is stored
 * anew.
 */
#include "game/decks/RentalDecks.h"

#include <string>

#include "data/player/PlayerPrefsWrapper.h"
#include "game/decks/DeckManager.h"
#include "game/recapture/RecaptureBattleManager.h"
#include "records/player/Events.h"

namespace {

std::string LineUp() {
  std::string ids;
  const auto* offered = RentalDecks::Offered();
  for (size_t i = 0; offered && i < offered->rental_deck_infos.size(); i++) {
    ids += std::to_string(offered->rental_deck_infos[i].rental_deckid);
  }
  return ids;
}

} // namespace

// Only the first entry of the event's rental decks counts. The pointer leads into the manager's
// cache, so don't keep it beyond the call.
const cache::EventRentalDeckCache* RentalDecks::Offered() {
  if (!RecaptureBattleManager::isValid()) return nullptr;
  const auto& event = RecaptureBattleManager::instance()->recaptureBattleCache;
  return event && !event->rental_decks.empty() ? &event->rental_decks[0] : nullptr;
}

bool RentalDecks::IsNew() {
  return Offered() && LineUp() != PlayerPrefsWrapper::GetString(DeckManager::RENTAL_LINEUP_KEY);
}

void RentalDecks::SetSeen() {
  PlayerPrefsWrapper::SetString(DeckManager::RENTAL_LINEUP_KEY, LineUp());
}
