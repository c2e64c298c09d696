#include "pages/decks/DeckLineUp.h"

#include <span>

#include "cards/info/CardInfos.h"
#include "game/decks/DeckUtility.h"
#include "game/decks/UserDeckCards.h"
#include "shared/icons/CharacterCardIcon.h"

COMPONENT_FIELDS(DeckLineUp, icon_BattleSlots, icon_Assist01Slots, icon_Assist02Slots)

namespace {

void ShowCards(const auto& icons, const auto& cards, int32_t recaptureDeck) {
  for (size_t i = 0; i < std::min(icons.size(), cards.size()); i++) {
    cards[i] ? icons[i]->SetCard(cards[i], true) : icons[i]->SetEmpty();
    icons[i]->ShowFaceOnly();
    const bool isTaken = recaptureDeck >= 0 && cards[i] &&
                         DeckUtility::GetUsedTeamIndexRecaptureBattle(cards[i].get(), recaptureDeck) >= 0;
    icons[i]->ShowNoSelect(isTaken);
  }
}

} // namespace

void DeckLineUp::ShowDeck(const proto::UserDeckInfo& deck, int32_t recaptureDeck) const {
  ShowCards(icon_BattleSlots, UserDeckInfoEx::GetBattleCards(deck), recaptureDeck);
  const auto assists = UserDeckInfoEx::GetAssistCards(deck);
  const size_t first = std::min(assists.size(), size_t(UserDeckInfoEx::memberCount));
  ShowCards(icon_Assist01Slots, std::span(assists).first(first), recaptureDeck);
  ShowCards(icon_Assist02Slots, std::span(assists).subspan(first), recaptureDeck);
}
