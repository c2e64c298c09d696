/*
 * Builds the concrete lists: those taken from the card manager, those of a deck with an empty
 * place in front, and those of chosen cards. Lists from the manager fill themselves in their own
 * constructors, as the base constructor could not reach the derived DoCreateOriginalCards. A deck
 * list leaves sorting and filtering to an inner list and mirrors the result with UpdateCards, so
 * the two must change together.
 */
#include "cards/lists/CardLists.h"

#include <algorithm>

#include "cards/lists/CardListSettings.h"
#include "data/player/UserDeckInfoEx.h"

namespace {

using Kind = CardManager::CardListType;

// Lists of the player's own cards or characters are counted against all that there are.
int32_t CountAll(Kind kind) {
  CardManager& manager = *CardManager::instance();
  switch (kind) {
    case Kind::AllCharacter:
    case Kind::AllHaveCharacter:
      return static_cast<int32_t>(manager.CreateCardArray(Kind::AllCharacter).size());
    case Kind::Character:
    case Kind::HaveCharacter:
      return static_cast<int32_t>(manager.CreateCardArray(Kind::Character).size());
    case Kind::HaveBattle:
    case Kind::UnownedBattle:
      return manager.GetBattleCardsNum();
    case Kind::HaveAssist:
    case Kind::UnownedAssist:
      return manager.GetAssistCardsNum();
    default:
      // Kind::Have lands here, as it mixes both sorts of card.
      return manager.GetBattleCardsNum() + manager.GetAssistCardsNum();
  }
}

} // namespace

template <CardManager::CardListType kind>
ManagedCardList<kind>::ManagedCardList(const CardListSettings& settings, SpCardSortTypeFlags spSortTypeFlags)
    : CardList(settings, spSortTypeFlags) {
  ReCraete();
  maxNum = CountAll(kind);
}
// The constructor is defined in this place, so a further kind needs its own line here to link.
template class ManagedCardList<Kind::AllCharacter>;
template class ManagedCardList<Kind::AllHaveCharacter>;
template class ManagedCardList<Kind::Character>;
template class ManagedCardList<Kind::HaveCharacter>;
template class ManagedCardList<Kind::HaveBattle>;
template class ManagedCardList<Kind::HaveAssist>;
template class ManagedCardList<Kind::Have>;
template class ManagedCardList<Kind::UnownedBattle>;
template class ManagedCardList<Kind::UnownedAssist>;

// Owned cards also get the special order by rune slots; maxNum stays 0 for both kinds.
template <CardManager::CardListType kind>
OpenRuneSlotCardList<kind>::OpenRuneSlotCardList(const CardListSettings& settings)
    : CardList(settings, kind == Kind::HaveBattle ? SpCardSortTypeFlags::OpenRuneSlot : SpCardSortTypeFlags::None) {
  ReCraete();
}
template <CardManager::CardListType kind>
CardArray OpenRuneSlotCardList<kind>::DoCreateOriginalCards() const {
  CardArray cards = CardManager::instance()->CreateCardArray(kind);
  std::erase_if(cards, [](const auto& card) { return !card->HasOpenRuneSlotInfo(); });
  return cards;
}
template class OpenRuneSlotCardList<Kind::HaveBattle>;
template class OpenRuneSlotCardList<Kind::UnownedBattle>;

DeckCardList::DeckCardList(const CardListSettings& settings, std::shared_ptr<CardList> cardOnlyList)
    : CardList(settings), cardOnlyList_(std::move(cardOnlyList)) {
  UpdateCards();
}
// The inner list is cloned too, so changes to the copy leave the original alone. The words copied
// by the base give way to those of the inner clone, which both then share.
DeckCardList::DeckCardList(const DeckCardList& other) : CardList(other), cardOnlyList_(other.cardOnlyList_->Clone()) {
  filterWordList_ = cardOnlyList_->filterWordList();
}

void DeckCardList::UpdateCards() {
  // This shifts the others by one: card 0 of the inner list stands at 1.
  CardArray cards = {EmptyCardInfo::instance()};
  cards.insert(cards.end(), cardOnlyList_->cards().begin(), cardOnlyList_->cards().end());
  maxNum = cardOnlyList_->maxNum;
  sortType_ = cardOnlyList_->sortType();
  reverse_ = cardOnlyList_->reverse();
  filterTypeFlasg_ = cardOnlyList_->filterTypeFlasg();
  filterWordList_ = cardOnlyList_->filterWordList();
  // Not sorted again: the order is that of the inner list, and a sort could move the empty card
  // from the front.
  SetCards(std::move(cards), false);
}

void DeckCardList::SortFilter(CardFilterTypeFlags filterTypeFlasg, CardSortType sortType, bool reverse) {
  if (filterTypeFlasg == filterTypeFlasg_ && sortType == sortType_ && reverse == reverse_) return;
  cardOnlyList_->SortFilter(filterTypeFlasg, sortType, reverse);
  UpdateCards();
}
void DeckCardList::Sort(CardSortType sortType, bool reverse) {
  SortFilter(filterTypeFlasg_, sortType, reverse);
}
void DeckCardList::Filter(CardFilterTypeFlags filterTypeFlasg) {
  if (filterTypeFlasg == filterTypeFlasg_ && !isChangeFilterWord_) return;
  // The inner list has its own mark for a changed word, set by SetFilterWord, so its Filter runs
  // as well when the flags are equal.
  isChangeFilterWord_ = false;
  cardOnlyList_->Filter(filterTypeFlasg);
  UpdateCards();
}
void DeckCardList::SetFilterWord(CardFilterType type, const std::string& tagName) {
  cardOnlyList_->SetFilterWord(type, tagName);
  isChangeFilterWord_ = true;
}
void DeckCardList::ReCraete() {
  cardOnlyList_->ReCraete();
  UpdateCards();
}
void DeckCardList::Copy(const CardList& clone) {
  // The cast throws std::bad_cast if the clone is not a deck list.
  cardOnlyList_->Copy(dynamic_cast<const DeckCardList&>(clone).cardOnlyList());
  UpdateCards();
}

FreedomCardList::FreedomCardList(const std::vector<int32_t>& cardIds) : CardList(CardListSettings()) {
  for (const int32_t cardId : cardIds) {
    std::shared_ptr<ICardInfo> card;
    // Ids that are not found are left out.
    if (CardManager::instance()->GetCard(cardId, card)) Add(std::move(card), false);
  }
  Show();
}

FreedomCardList::FreedomCardList(const proto::UserDeckInfo& deck, int32_t cardIndex) : CardList(CardListSettings()) {
  if (cardIndex < 4) {
    const auto uniqueIds = UserDeckInfoEx::GetBattleCardUniqIDs(deck);
    for (size_t i = 0; i < uniqueIds.size(); i++) {
      std::shared_ptr<BattleCardInfo> card;
      if (CardManager::instance()->GetCard(uniqueIds[i], card)) Add(card, static_cast<int32_t>(i) == cardIndex);
    }
  } else {
    const auto uniqueIds = UserDeckInfoEx::GetAssistCardUniqIDs(deck);
    // Takes the first and second assist card of one member after another. With cardIndex 9 the
    // chosen place is 9 - 4 = 5, fourth in this order, so selectCardIdx is 3 if no card is
    // missing.
    for (const int32_t place : {0, 4, 1, 5, 2, 6, 3, 7}) {
      std::shared_ptr<AssistCardInfo> card;
      const bool isThere = static_cast<size_t>(place) < uniqueIds.size();
      if (isThere && CardManager::instance()->GetCard(uniqueIds[place], card)) Add(card, place == cardIndex - 4);
    }
  }
  Show();
}

FreedomCardList::FreedomCardList(const cache::RentalDeckCache& deck, int32_t cardIndex) : CardList(CardListSettings()) {
  for (int32_t slot = 0; slot < static_cast<int32_t>(deck.slots.size()); slot++) {
    const cache::CardDeckSimpleSlot& member = deck.slots[slot];
    if (cardIndex < 4) {
      const auto row = BattleCardContainer::Find(member.battle_cardid);
      if (row) Add(std::make_shared<BattleCardInfo>(*row, deck.npc_grow), slot == cardIndex);
      continue;
    }
    for (int32_t place = 0; place < std::min<int32_t>(member.assist_cardids.size(), 2); place++) {
      const auto row = AssistCardContainer::Find(member.assist_cardids[place]);
      // The same numbering as for the player's decks: slot 1 with its second assist card gives 4 +
      // 1 * 4 + 1 = 9.
      if (row) Add(std::make_shared<AssistCardInfo>(*row, deck.npc_grow), 4 + place * 4 + slot == cardIndex);
    }
  }
  Show();
}

void FreedomCardList::Add(std::shared_ptr<ICardInfo> card, bool isSelected) {
  if (isSelected) {
    selectCardId = card->cardId();
    // Taken before the push, so it is the place among the cards found, not the place in the deck.
    selectCardIdx = static_cast<int32_t>(originalCards_.size());
  }
  originalCards_.push_back(std::move(card));
}

void FreedomCardList::Show() {
  maxNum = static_cast<int32_t>(originalCards_.size());
  // Keeps the chosen order. A later change of filter goes through ReCraete, which starts from
  // originalCards_ and sorts.
  SetCards(originalCards_, false);
}
