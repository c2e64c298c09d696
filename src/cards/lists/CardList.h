#pragma once

#include <memory>
#include <string>
#include <unordered_map>

#include "cards/info/ICardInfo.h"
#include "cards/lists/CardFilter.h"
#include "records/enums/CardLists.h"

struct CardListSettings;

// The cards that a screen scrolls through: filtered, sorted, and found by their ids. Each kind of list knows where its
// cards come from; CardLists.h has them.
class CardList : public engine::Polymorphic {
 public:
  CardList(const CardList& other);
  CardList& operator=(const CardList&) = delete;

  // What counters show beside the number of cards.
  int32_t maxNum = 0;
  int32_t num() const { return static_cast<int32_t>(cards_.size()); }
  virtual int32_t cardNum() const { return num(); } // without the empty place that decks offer
  int32_t prevNum() const { return prevNum_; }      // before the latest change
  const CardArray& cards() const { return cards_; }
  CardSortType sortType() const { return sortType_; }
  bool reverse() const { return reverse_; } // descending
  CardFilterTypeFlags filterTypeFlasg() const { return filterTypeFlasg_; }
  const std::shared_ptr<CardFilterWords>& filterWordList() const { return filterWordList_; }

  // False and null beyond the end; the key by which it is sorted in any case.
  bool GetItem(int32_t index, std::shared_ptr<ICardInfo>& card, CardSortType& sortType) const;
  // Its rows show what the rune slots need.
  virtual bool IsOpenRuneSlotList() const { return false; }
  // False and -1 when the card isn't there.
  bool GetCardIndex(int32_t cardId, int32_t& index) const;

  // These do nothing when nothing would change.
  virtual void SortFilter(CardFilterTypeFlags filterTypeFlasg, CardSortType sortType, bool reverse);
  void SortFilterLike(const CardList& other);
  virtual void Sort(CardSortType sortType, bool reverse);
  void SortSwitch() { Sort(sortType_, !reverse_); }
  virtual void Filter(CardFilterTypeFlags filterTypeFlasg);
  void FilterOn(CardFilterTypeFlags flags) { Filter(filterTypeFlasg_ | flags); }
  void FilterOff(CardFilterTypeFlags flags) { Filter(filterTypeFlasg_ & ~flags); }

  // A new word takes effect with the next Filter.
  virtual void SetFilterWord(CardFilterType type, const std::string& tagName);
  void FilterWordOn(CardFilterType type, CardFilterTypeFlags flags, const std::string& tagName);
  void FilterWordOff(CardFilterType type, CardFilterTypeFlags flags, const std::string& tagName);
  void FilterWordUpdate(CardFilterType type, const std::string& tagName);

  // After the player's cards have changed.
  virtual void ReCraete();
  virtual std::shared_ptr<CardList> Clone() const = 0;
  // Shows what its changed clone shows.
  virtual void Copy(const CardList& clone);

  void SetCards(CardArray cards, bool isSort);

 protected:
  // A kind fills itself at the end of its constructor, by ReCraete.
  explicit CardList(const CardListSettings& settings, SpCardSortTypeFlags spSortTypeFlags = SpCardSortTypeFlags::None);

  virtual CardArray DoCreateOriginalCards() const = 0;

  CardSortType sortType_;
  bool reverse_;
  CardFilterTypeFlags filterTypeFlasg_;
  std::shared_ptr<CardFilterWords> filterWordList_;
  bool isChangeFilterWord_ = false;

 private:
  SpCardSortTypeFlags spSortTypeFlags_;
  CardArray cards_;
  int32_t prevNum_ = 0;
  std::unordered_map<int32_t, int32_t> cardIdxs_;
};
