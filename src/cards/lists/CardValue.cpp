/*
 * Picks the text for a card by its sort key: the name, the cost, or a number read from the status
 * through a table of getters. The cost and the name come from the card's data, the rest from the
 * status that the caller passes in.
 */
#include "cards/lists/CardValue.h"

#include <algorithm>

#include "cards/info/ICardInfo.h"

CardValue::CardValue(const ICardInfo& card, const ICardStatus& status, CardSortType sortType) : type(sortType) {
  using Number = int32_t (ICardStatus::*)() const;
  // Level has to stay first, as it is the fallback below.
  static constexpr std::pair<CardSortType, Number> numbers[] = {
      {CardSortType::Level, &ICardStatus::level}, {CardSortType::PowerLv, &ICardStatus::powerLv},
      {CardSortType::Hp, &ICardStatus::hp},       {CardSortType::TotalPower, &ICardStatus::totalPower},
      {CardSortType::Atk, &ICardStatus::atk},     {CardSortType::Support, &ICardStatus::support},
      {CardSortType::Def, &ICardStatus::def},     {CardSortType::Agi, &ICardStatus::agi}};
  if (type == CardSortType::ABC) {
    text = card.data()->name;
  } else if (type == CardSortType::Cost) {
    text = std::to_string(card.data()->cost);
  } else {
    const auto* number = std::ranges::find(numbers, type, &std::pair<CardSortType, Number>::first);
    if (number == std::end(numbers)) number = numbers;
    // After a fallback this changes the key to Level, so that type agrees with the text.
    type = number->first;
    text = std::to_string((status.*number->second)());
  }
}
