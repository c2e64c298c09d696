/*
 * Sorts cards by numbers that are worked out once per card and kept in a Place, so that comparing
 * need not ask the cards again. A table turns the sort type into the function for its number;
 * readings depend on the whole array and are numbered beforehand by OrderOfReadings. Once the
 * places are in order, the cards are gathered by the index that each place carries.
 */
#include "cards/lists/CardSort.h"

#include <algorithm>
#include <array>
#include <map>

#include "cards/CardUses.h"
#include "cards/info/CardInfos.h"
#include "engine/math/StableSort.h"
#include "engine/text/Collator.h"

namespace {

// Each key is a number; the lower one stands first in ascending order.
int64_t CardSort_Level(const ICardInfo& card) {
  return card.status()->level();
}
int64_t CardSort_PowerLv(const ICardInfo& card) {
  return card.status()->powerLv();
}
int64_t CardSort_LimitBreak(const ICardInfo& card) {
  return card.status()->limitBreak();
}
int64_t CardSort_Rarity(const ICardInfo& card) {
  return static_cast<int64_t>(card.data()->rarity);
}
int64_t CardSort_Element(const ICardInfo& card) {
  return static_cast<int64_t>(card.data()->element);
}
int64_t CardSort_EntryNumber(const ICardInfo& card) {
  return card.entryNumber();
}
int64_t CardSort_TotalPower(const ICardInfo& card) {
  return card.status()->totalPower();
}
int64_t CardSort_Hp(const ICardInfo& card) {
  return card.status()->hp();
}
int64_t CardSort_Atk(const ICardInfo& card) {
  return card.status()->atk();
}
int64_t CardSort_Support(const ICardInfo& card) {
  return card.status()->support();
}
int64_t CardSort_Def(const ICardInfo& card) {
  return card.status()->def();
}
int64_t CardSort_Agi(const ICardInfo& card) {
  return card.status()->agi();
}
int64_t CardSort_CP(const ICardInfo& card) {
  return card.GetCP();
}
int64_t CardSort_Cost(const ICardInfo& card) {
  return card.data()->cost;
}

// This and the bonus depend on CardUses::Current() as it stands when Run is called.
int64_t CardSort_InDeck(const ICardInfo& card) {
  return CardUses::Current().OrderInDeck(card);
}
int64_t CardSort_Bonus(const ICardInfo& card) {
  return CardUses::Current().OrderByBonus(card);
}

// Entries must stand in the order of CardSortType. ABC has no function, as the number of a reading
// depends on the other cards.
constexpr std::array<int64_t (*)(const ICardInfo&), static_cast<size_t>(CardSortType::Sizeof)> func = {
    CardSort_Level,       CardSort_PowerLv, CardSort_LimitBreak, CardSort_Rarity, CardSort_Element, nullptr, // ABC
    CardSort_EntryNumber, CardSort_InDeck,  CardSort_TotalPower, CardSort_Hp,     CardSort_Atk,     CardSort_Support,
    CardSort_Def,         CardSort_Agi,     CardSort_Bonus,      CardSort_CP,     CardSort_Cost,
};

// What is compared, worked out once for each card.
struct Place {
  int64_t value = 0;
  int32_t power = 0; // decides between equal values of the status
  int32_t charaid = 0;
  int32_t cardId = 0;
  int16_t special = 0; // the lower one stands first in either direction
  // The card's position before sorting.
  uint32_t index = 0;
};

// The weights 4, 2 and 1 rank the conditions when both flags are set: an available card that fails
// the slot condition and has all five slots gets 0 + 2 + 1 = 3, still ahead of an unavailable one
// with at least 4.
int16_t SpecialPlace(const ICardInfo& card, SpCardSortTypeFlags flags) {
  int16_t place = 0;
  if (Has(flags, SpCardSortTypeFlags::Available)) place += card.Available() ? 0 : 4;
  if (Has(flags, SpCardSortTypeFlags::OpenRuneSlot)) {
    constexpr int32_t allSlots = 5;
    place += card.grow().openRuneSlot.condition().IsSuccess() ? 0 : 2;
    place += card.GetTotalRuneSlotNum() == allSlots ? 1 : 0;
  }
  return place;
}

// Readings as numbers, in the order of the language. Comparing texts takes long, and many cards have the same.
std::map<std::string_view, int64_t> OrderOfReadings(const CardArray& cards) {
  // The keys are views into the cards' data, so that data must stay alive while the map is used.
  std::map<std::string_view, int64_t> order;
  for (const auto& card : cards) order.try_emplace(card->data()->kana);
  std::vector<std::string_view> readings;
  for (const auto& [kana, number] : order) readings.push_back(kana);
  const engine::Collator& japanese = engine::Collator::Japanese();
  engine::StableSort(readings, [&](std::string_view a, std::string_view b) { return japanese.Compare(a, b); });
  for (size_t i = 1; i < readings.size(); i++) {
    // Adds 1 where a reading differs from the one before: if the first two of three compare equal,
    // the numbers are 0, 0, 1, and later keys decide between the equal ones.
    order[readings[i]] = order[readings[i - 1]] + (japanese.Compare(readings[i - 1], readings[i]) != 0);
  }
  return order;
}

} // namespace

void CardSortEx::Run(CardArray& cardInfos, CardSortType sortType, bool reverse,
                     SpCardSortTypeFlags spCardSortTypeFlags) {
  // A type outside the range would reach beyond the table.
  if (sortType < CardSortType::Level || sortType >= CardSortType::Sizeof) sortType = CardSortType::TotalPower;
  const bool isByReading = sortType == CardSortType::ABC;
  const bool isByValue = sortType >= CardSortType::Hp && sortType <= CardSortType::Agi;
  // Elsewhere characters always stand in ascending order.
  const bool charactersFollow = sortType == CardSortType::Bonus;

  const auto readings = isByReading ? OrderOfReadings(cardInfos) : std::map<std::string_view, int64_t>();
  std::vector<Place> places(cardInfos.size());
  for (size_t i = 0; i < places.size(); i++) {
    const ICardInfo& card = *cardInfos[i];
    // Fields that play no part are 0 for all cards, so the comparison passes on to the next one.
    // By reading, this leaves cardId to decide between equal values.
    places[i] = {.value = isByReading ? readings.at(card.data()->kana) : func[static_cast<size_t>(sortType)](card),
                 .power = isByValue ? card.status()->totalPower() : 0,
                 .charaid = isByReading ? 0 : card.data()->charaid,
                 .cardId = card.cardId(),
                 .special = SpecialPlace(card, spCardSortTypeFlags),
                 .index = static_cast<uint32_t>(i)};
  }
  engine::StableSort(places, [&](const Place& a, const Place& b) {
    if (a.special != b.special) return a.special < b.special;
    // Descending swaps the two: for a = 900 and b = 700, x is 700 and y is 900, so a goes first.
    // Except for Bonus, charaid is compared unswapped, while cardId follows the direction.
    const Place& x = reverse ? b : a;
    const Place& y = reverse ? a : b;
    if (x.value != y.value) return x.value < y.value;
    if (x.power != y.power) return x.power < y.power;
    if (x.charaid != y.charaid) return charactersFollow ? x.charaid < y.charaid : a.charaid < b.charaid;
    return x.cardId < y.cardId;
  });

  CardArray sorted(cardInfos.size());
  // Each index occurs once, so no card is moved from twice.
  for (size_t i = 0; i < places.size(); i++) sorted[i] = std::move(cardInfos[places[i].index]);
  cardInfos = std::move(sorted);
}
