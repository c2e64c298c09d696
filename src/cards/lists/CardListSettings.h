#pragma once

#include <memory>
#include <string>

#include "cards/lists/CardFilter.h"
#include "records/enums/CardLists.h"

class CardList;

// How a page last showed its cards.
struct CardListSettings {
  CardSortType sortType = CardSortType::TotalPower;
  bool reverse = false; // descending
  CardFilterTypeFlags filterTypeFlasg = CardFilterTypeFlags::None;
  std::shared_ptr<CardList> cards; // kept by the latest page only
  int32_t selectCardId = -1;
  std::shared_ptr<CardFilterWords> filterWordList = std::make_shared<CardFilterWords>();
  std::string chachePageName;

  void SetCard(std::shared_ptr<CardList> cardList, int32_t cardId) {
    cards = std::move(cardList);
    selectCardId = cardId;
  }
  void SetCard(int32_t cardId) { selectCardId = cardId; }
  void SetSort(CardSortType type, bool isReverse) {
    sortType = type;
    reverse = isReverse;
  }
  // The words stay those of the list that they come from.
  void SetFilter(CardFilterTypeFlags flags, std::shared_ptr<CardFilterWords> words) {
    filterTypeFlasg = flags;
    filterWordList = std::move(words);
  }

  void ResetSort() { SetSort(CardSortType::TotalPower, false); }
  // The words stay in both.
  void ResetFilter() { filterTypeFlasg = CardFilterTypeFlags::None; }
  void ResetCard() { SetCard(nullptr, -1); }
  void Reset() {
    ResetCard();
    ResetSort();
    ResetFilter();
  }
};
