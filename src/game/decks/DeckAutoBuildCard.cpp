/*
 * Fills the wished places of a deck in up to three steps that work on the deck itself. Battle
 * cards come first, because the assist cards are then matched to their elements, and the cost
 * limit comes last and takes chosen cards out again. The members that FillBattle returns tell the
 * later steps whom they may touch. Places that aren't targets keep their cards, and those cards
 * are withheld from the candidates.
 */
#include "game/decks/DeckAutoBuildCard.h"

#include <algorithm>

#include "cards/CardManager.h"
#include "cards/CardUtility.h"
#include "cards/lists/CardListSettings.h"
#include "cards/lists/CardLists.h"
#include "game/decks/DeckUtility.h"
#include "game/decks/UserDeckCards.h"
#include "records/player/Cards.h"

using namespace UserDeckInfoEx;

namespace {

// The card in such a place of a deck, by its member and its number there.
int32_t AssistPlace(size_t member, size_t assist) {
  // The first assist cards of all members come before the second ones: with four members, the
  // second card (1) of member 2 is at 2 + 1 * 4 = 6.
  return int32_t(member + assist * memberCount);
}

bool IsPreferred(const ICardInfo& card, CardFilterTypeFlags elements) {
  static constexpr std::array order = {ElementType::Red,   ElementType::Green, ElementType::Blue,
                                       ElementType::White, ElementType::Gray,  ElementType::Black}; // of the filters
  // The position in the array is also the number of the filter bit: Blue is at 2 and is tested
  // with 1 << 2 = 4. An element that isn't in the array gets place 6, which is out of range, and
  // is never preferred.
  const auto place = std::ranges::find(order, card.data()->element) - order.begin();
  return place < std::ssize(order) && (int32_t(elements) & (1 << place)) != 0;
}

} // namespace

void DeckAutoBuildCard::Fill(proto::UserDeckInfo& deck) const {
  // If battle cards aren't to be filled, all four members are open to the later steps.
  const Members members = wishes_.isBattle ? FillBattle(deck) : Members{0, 1, 2, 3};
  if (wishes_.isAssist) FillAssist(deck, members);
  if (wishes_.costMax > 0) KeepToCost(deck, members);
}

CardArray DeckAutoBuildCard::Candidates(bool isBattle, const std::vector<int64_t>& kept) const {
  const auto kind = isBattle ? CardManager::CardListType::HaveBattle : CardManager::CardListType::HaveAssist;
  CardListSettings settings;
  settings.SetSort(wishes_.priority, true);
  std::shared_ptr<CardList> sorted;
  if (kind == CardManager::CardListType::HaveBattle) {
    sorted = std::make_shared<HaveBattleCardList>(settings);
  } else {
    sorted = std::make_shared<HaveAssistCardList>(settings);
  }
  CardArray cards = sorted->cards();
  std::erase_if(cards, [&](const auto& card) {
    // A card that stays in its place must not be chosen a second time for another.
    return std::ranges::count(kept, card->uniqueId()) > 0 ||
           !DeckUtility::IsCanSelectRecaptureBattle(isBattle, card->uniqueId());
  });
  return cards;
}

// Those of the wished elements come before all others. No card fights beside its like.
DeckAutoBuildCard::Members DeckAutoBuildCard::FillBattle(proto::UserDeckInfo& deck) const {
  Members members;
  std::vector<int64_t> kept;
  std::vector<int32_t> used;
  for (size_t i = 0; i < memberCount; i++) {
    // Only cards that stay are collected here, so one in a target place may be chosen again. Its
    // unique id keeps that very card out of the candidates, its card id also rules out other
    // copies of it.
    const auto card = wishes_.IsTarget(i, 0) ? nullptr : GetBattleCard(deck, int32_t(i));
    if (!card) continue;
    kept.push_back(card->uniqueId());
    used.push_back(card->cardId());
  }
  CardArray cards = Candidates(true, kept);
  std::erase_if(cards, [](const auto& card) {
    return card->data()->element == ElementType::None || card->data()->element == ElementType::Colorless;
  });
  // The partition has to be stable, so that both groups keep the order from best to worst.
  std::ranges::stable_partition(cards, [&](const auto& card) { return IsPreferred(*card, wishes_.elements); });
  auto next = cards.begin();
  for (int32_t i = 0; i < memberCount; i++) {
    if (wishes_.IsTarget(size_t(i), 0)) {
      // The search never has to go back: it passes over a card only when its card id is already
      // used, and ids are never taken off that list.
      next = std::find_if(next, cards.end(),
                          [&](const auto& card) { return std::ranges::count(used, card->cardId()) == 0; });
      // When no candidate is left, the member is missing from the result, so FillAssist and
      // KeepToCost pass it over.
      if (next == cards.end()) continue;
      used.push_back((*next)->cardId());
      SetCard(deck, i, (*next)->uniqueId());
    }
    members.push_back(i);
  }
  return members;
}

void DeckAutoBuildCard::FillAssist(proto::UserDeckInfo& deck, const Members& members) const {
  struct Place {
    int32_t index;
    ElementType element;
    std::shared_ptr<ICardInfo> card;
  };
  std::vector<Place> places;
  std::vector<int64_t> kept;
  for (size_t i = 0; i < memberCount; i++) {
    const auto battle = GetBattleCard(deck, int32_t(i));
    for (size_t k = 0; k < assistCount; k++) {
      const int32_t index = AssistPlace(i, k);
      // An assist place is filled only beside a battle card of a member in the list. In all other
      // cases its present card counts as kept.
      const bool isBuilt = battle && std::ranges::count(members, int32_t(i)) > 0;
      if (isBuilt && wishes_.IsTarget(i, DeckBuildWishes::assistPlaces + k)) {
        places.push_back({index, battle->data()->element, nullptr});
      } else {
        kept.push_back(GetAssistCardUniqID(deck, index));
      }
    }
  }

  CardArray cards = Candidates(false, kept);
  const auto give = [&](Place& place, auto&& fits) {
    // A place that already has a card gets no other, so the second pass below fills only the gaps
    // of the first. A card that is given leaves the candidates.
    const auto card = place.card ? cards.end() : std::ranges::find_if(cards, fits);
    if (card == cards.end()) return;
    place.card = *card;
    cards.erase(card);
  };
  // All places look for a matching element before any place takes just the best card. In a single
  // pass, an early place could use up a card that matches a later one.
  if (wishes_.isPairBonus) {
    for (Place& place : places) {
      give(place, [&](const auto& card) { return CardUtility::IsElementMatch(place.element, card->data()->element); });
    }
  }
  for (Place& place : places) give(place, [](const auto&) { return true; });

  // All these places are emptied before the first is set, because a chosen card may still stand in
  // another of them. Those for which no card was found stay empty.
  for (const Place& place : places) SetAssistCardUniqID(deck, place.index, 0);
  for (const Place& place : places) {
    if (place.card) SetAssistCardUniqID(deck, place.index, place.card->uniqueId());
  }
}

// What the player keeps is paid first, and stays. From the first card on that costs too much, none of those that were
// chosen is left in its place.
void DeckAutoBuildCard::KeepToCost(proto::UserDeckInfo& deck, const Members& members) const {
  // With a limit of 100 and 70 for what is kept, a new battle card of 20 leaves 10. An assist card
  // of 15 then brings this to -5 and is taken out. Its cost isn't given back, so all chosen cards
  // after it go too, even cheap ones. A rest of exactly 0 is still allowed.
  int32_t left = wishes_.costMax;
  const auto pay = [&](const std::shared_ptr<ICardInfo>& card) { left -= card ? card->data()->cost : 0; };
  const auto isNew = [&](int32_t i) { return wishes_.isBattle && wishes_.IsTarget(size_t(i), 0); };
  const auto isNewAssist = [&](int32_t i, size_t k) {
    return wishes_.isAssist && wishes_.IsTarget(size_t(i), DeckBuildWishes::assistPlaces + k);
  };
  const auto payMember = [&](int32_t i) { // with the assist cards that they had
    pay(GetBattleCard(deck, i));
    for (size_t k = 0; k < assistCount; k++) {
      if (!isNewAssist(i, k)) pay(GetAssistCard(deck, AssistPlace(size_t(i), k)));
    }
  };
  for (const int32_t i : members) {
    // Members who keep their battle card are paid in a round of their own, so that their place in
    // the deck doesn't matter.
    if (!isNew(i)) payMember(i);
  }
  for (const int32_t i : members) {
    // The cost has to be read before the card is taken out. Assist cards that the member keeps are
    // paid here as well, so they can also cost the new battle card its place.
    if (isNew(i)) payMember(i);
    if (isNew(i) && left < 0) SetBattleCardUniqID(deck, i, 0);
    for (size_t k = 0; k < assistCount; k++) {
      if (!isNewAssist(i, k)) continue;
      const int32_t place = AssistPlace(size_t(i), k);
      pay(GetAssistCard(deck, place));
      if (left < 0) SetAssistCardUniqID(deck, place, 0);
    }
  }
}
