/*
 * Holds the filtered and sorted cards with the settings that produced them. A change of filter
 * rebuilds the list from its source through ReCraete, while a change of order sorts what is there;
 * both end in SetCards, which also renews the index by card id. A new word sets a mark that lets
 * the next Filter through even when the flags are equal.
 */
#include "cards/lists/CardList.h"

#include "cards/lists/CardListSettings.h"
#include "cards/lists/CardSort.h"

// The words are copied, so typing in this list leaves the page's settings alone.
CardList::CardList(const CardListSettings& settings, SpCardSortTypeFlags spSortTypeFlags)
    : sortType_(settings.sortType),
      reverse_(settings.reverse),
      filterTypeFlasg_(settings.filterTypeFlasg),
      filterWordList_(std::make_shared<CardFilterWords>(*settings.filterWordList)),
      spSortTypeFlags_(spSortTypeFlags) {}

// The copy gets its own words but shares the card objects.
CardList::CardList(const CardList& other)
    : maxNum(other.maxNum),
      sortType_(other.sortType_),
      reverse_(other.reverse_),
      filterTypeFlasg_(other.filterTypeFlasg_),
      filterWordList_(std::make_shared<CardFilterWords>(*other.filterWordList_)),
      spSortTypeFlags_(other.spSortTypeFlags_),
      cards_(other.cards_),
      prevNum_(other.prevNum_),
      cardIdxs_(other.cardIdxs_) {}

bool CardList::GetItem(int32_t index, std::shared_ptr<ICardInfo>& card, CardSortType& sortType) const {
  // A negative index becomes a huge unsigned number, -1 for instance 4294967295, and so fails the
  // same test.
  const bool isThere = static_cast<uint32_t>(index) < cards_.size();
  card = isThere ? cards_[index] : nullptr;
  sortType = sortType_;
  return isThere;
}

bool CardList::GetCardIndex(int32_t cardId, int32_t& index) const {
  const auto found = cardIdxs_.find(cardId);
  index = found == cardIdxs_.end() ? -1 : found->second;
  return index >= 0;
}

void CardList::SortFilter(CardFilterTypeFlags filterTypeFlasg, CardSortType sortType, bool reverse) {
  if (filterTypeFlasg == filterTypeFlasg_) return Sort(sortType, reverse);
  // Set before Filter, whose rebuild sorts by them; this way the cards are sorted once.
  sortType_ = sortType;
  reverse_ = reverse;
  Filter(filterTypeFlasg);
}

void CardList::SortFilterLike(const CardList& other) {
  constexpr auto word = CardFilterType::SkillTag_Word; // the only filter with one
  const std::string& typed = other.filterWordList()->at(size_t(word));
  SortFilter(other.filterTypeFlasg(), other.sortType(), other.reverse());
  if (filterWordList()->at(size_t(word)) != typed) FilterWordUpdate(word, typed);
}

void CardList::Sort(CardSortType sortType, bool reverse) {
  if (sortType == sortType_ && reverse == reverse_) return;
  sortType_ = sortType;
  reverse_ = reverse;
  SetCards(cards_, true);
}

void CardList::Filter(CardFilterTypeFlags filterTypeFlasg) {
  if (filterTypeFlasg == filterTypeFlasg_ && !isChangeFilterWord_) return;
  filterTypeFlasg_ = filterTypeFlasg;
  isChangeFilterWord_ = false;
  ReCraete();
}

void CardList::SetFilterWord(CardFilterType type, const std::string& tagName) {
  filterWordList_->at(static_cast<size_t>(type)) = tagName;
  isChangeFilterWord_ = true;
}
void CardList::FilterWordOn(CardFilterType type, CardFilterTypeFlags flags, const std::string& tagName) {
  SetFilterWord(type, tagName);
  FilterOn(flags);
}
void CardList::FilterWordOff(CardFilterType type, CardFilterTypeFlags flags, const std::string& tagName) {
  SetFilterWord(type, tagName);
  FilterOff(flags);
}
void CardList::FilterWordUpdate(CardFilterType type, const std::string& tagName) {
  SetFilterWord(type, tagName);
  Filter(filterTypeFlasg_);
}

void CardList::ReCraete() {
  // Starts from the source again, since cards_ lacks what an earlier filter removed.
  SetCards(CardFilterEx::Run(DoCreateOriginalCards(), filterTypeFlasg_, *filterWordList_), true);
}

// The words are written into the present object, so whoever shares it sees them. The order comes
// from the clone, hence no sort.
void CardList::Copy(const CardList& clone) {
  maxNum = clone.maxNum;
  sortType_ = clone.sortType_;
  reverse_ = clone.reverse_;
  filterTypeFlasg_ = clone.filterTypeFlasg_;
  *filterWordList_ = *clone.filterWordList_;
  SetCards(clone.cards_, false);
}

void CardList::SetCards(CardArray cards, bool isSort) {
  prevNum_ = num();
  cards_ = std::move(cards);
  if (isSort) CardSortEx::Run(cards_, sortType_, reverse_, spSortTypeFlags_);
  cardIdxs_.clear();
  // With duplicate ids the first place wins: ids 7, 9, 7 give 7 the index 0.
  for (int32_t i = 0; i < num(); i++) cardIdxs_.try_emplace(cards_[i]->cardId(), i);
}
