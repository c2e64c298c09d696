#pragma once

#include <string>

#include "records/enums/CardLists.h"

class ICardInfo;
class ICardStatus;

// What lists and decks write on a card: the value by which they are sorted. Keys that are no value show the level.
struct CardValue {
  std::string text;
  CardSortType type{}; // of what it shows

  CardValue(const ICardInfo& card, const ICardStatus& status, CardSortType sortType);
};
