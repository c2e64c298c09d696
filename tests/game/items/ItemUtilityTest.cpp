/*
 * Sorts small handmade lists with ItemUtility and compares the item keys that come out, so an
 * expected vector reads as the new order. The same list is often sorted again, which makes the
 * outcome of one call the input of the next. The last test checks how filter flags combine instead
 * of an order.
 */
#include <gtest/gtest.h>

#include "game/items/ItemUtility.h"
#include "records/player/Items.h"

namespace {

using enum ItemSort;
using enum ItemSortDir;

// Works for every kind of list entry here because they all reach their row through item, which
// must not be null.
template <class Data>
std::vector<int32_t> Keys(const std::vector<Data>& list) {
  std::vector<int32_t> keys;
  for (const Data& data : list) keys.push_back(data.item->key);
  return keys;
}

TEST(ItemUtilityTest, WhatRunsOutStandsFirstInEitherDirection) {
  const ItemRow ticket{.key = 1, .type = ItemType::GachaTicket}, subTicket{.key = 2, .type = ItemType::GachaSubTicket},
      box{.key = 3, .type = ItemType::ItemBox}, point{.key = 4, .type = ItemType::EventPoint};
  const auto lasting = std::make_shared<proto::UserItemInfo>();
  // The limit_time is what sets this record apart from the lasting one, and it keeps key 4 in
  // front in all three sorts below.
  const auto ending = std::make_shared<proto::UserItemInfo>(proto::UserItemInfo{.limit_time = {1'800'000'000}});
  std::vector<ItemData> list{{lasting, &ticket, 5}, {lasting, &box, 1}, {ending, &point, 1}, {lasting, &subTicket, 9}};
  ItemUtility::Sort(list, Common_ItemType, Up);
  // Keys 1 and 2 have different ticket types that rank as equal, so their ids decide: 1, 2 upwards
  // and 2, 1 downwards.
  EXPECT_EQ(Keys(list), (std::vector{4, 1, 2, 3})) << "tickets of both kinds count as one";
  ItemUtility::Sort(list, Common_ItemType, Down);
  EXPECT_EQ(Keys(list), (std::vector{4, 3, 2, 1}));
  ItemUtility::Sort(list, Common_Possession, Down);
  // The counts 9, 5 and 1 give keys 2, 1, 3. Key 4 also has a count of 1 and yet leads, because
  // its time limit goes before the chosen sort.
  EXPECT_EQ(Keys(list), (std::vector{4, 2, 1, 3}));
}

TEST(ItemUtilityTest, EqualMaterialsStandByTheirElements) {
  const ItemRow redOne{.key = 1, .material_lv = 1, .element = ElementType::Red},
      blueTwo{.key = 2, .material_lv = 2, .element = ElementType::Blue},
      redTwo{.key = 3, .material_lv = 2, .element = ElementType::Red};
  std::vector<StatusUpItemData> list;
  for (const ItemRow* item : {&redOne, &blueTwo, &redTwo}) list.emplace_back().item = item;
  ItemUtility::SortStatusUpItem(list, StatusUp_Lv, Down);
  // Keys 2 and 3 share level 2 and go before level 1; between them the red one stands before the
  // blue one.
  EXPECT_EQ(Keys(list), (std::vector{3, 2, 1}));
  ItemUtility::SortStatusUpItem(list, StatusUp_Element, Up);
  EXPECT_EQ(Keys(list), (std::vector{1, 3, 2}));
}

TEST(ItemUtilityTest, OfSeveralKeysTheFirstThatTellsTwoApartDecides) {
  const ItemRow items[] = {{.key = 1}, {.key = 2}, {.key = 3}, {.key = 4}};
  std::vector<AbilityItemData> list;
  // The entries point into items, so that array has to outlive the list. The counter i pairs the
  // four values with keys 1 to 4 in turn.
  for (size_t i = 0; const auto& [num, name] : {std::pair{2, "う"}, {1, "い"}, {2, "あ"}, {2, "あ"}}) {
    list.push_back({{.item = &items[i++], .num = num}, name});
  }
  ItemUtility::SortAbilityItem(list, {Common_Possession, Ability_Name}, {Down, Up});
  // Count 2 puts keys 1, 3 and 4 before key 2. The name then moves 3 and 4 ahead of 1, and as
  // those two are equal in both, the falling direction of the first sort key gives 4, 3.
  EXPECT_EQ(Keys(list), (std::vector{4, 3, 1, 2})) << "the id in the direction of the first key";
  ItemUtility::SortAbilityItem(list, Ability_Name, Up);
  EXPECT_EQ(Keys(list), (std::vector{3, 4, 2, 1}));
  ItemUtility::SortAbilityItem(list, {Common_Possession, Ability_Name}, {Down});
  // Two sort keys with one direction leave the list as the previous call left it; a sort by count
  // would have moved key 1 ahead of key 2.
  EXPECT_EQ(Keys(list), (std::vector{3, 4, 2, 1})) << "no direction for each key";

  std::vector<LimitBreakItemData> pieces(3);
  // Count and rarity are the same for all three, so neither sort key can decide. The last value
  // runs 3, 2, 1 against the item keys, which makes its effect visible.
  for (int32_t i = 0; i < 3; i++) pieces[size_t(i)] = {{.item = &items[i], .num = 1}, 3 - i};
  ItemUtility::SortLimitBreakItem(pieces, {Common_Possession, LimitBreak_Rarity}, {Down, Up});
  EXPECT_EQ(Keys(pieces), (std::vector{3, 2, 1})) << "then by their characters";
}

TEST(ItemUtilityTest, PiecesAreFilteredByRarityAndKind) {
  using namespace ItemUtility;
  struct Case {
    uint32_t flags;
    Rarity rarity;
    CardType type;
    bool passes;
  };
  // No flags let everything pass. Flags for rarity and for card type must both be met, so an
  // assist card of rarity N fails battle plus N. Having all the card type flags set still keeps an
  // enemy out, and a festival card passes as a battle card. FilterName by itself rejects nothing
  // here.
  for (const Case& piece : {Case{0, Rarity::Ur, CardType::BattleChara, true},
                            {FilterSr, Rarity::Sr, CardType::AssistChara, true},
                            {FilterSr, Rarity::Ssr, CardType::AssistChara, false},
                            {FilterBattle, Rarity::N, CardType::BattleFestivalChara, true},
                            {FilterBattle | FilterN, Rarity::N, CardType::AssistChara, false},
                            {FilterCardTypes, Rarity::Ur, CardType::BattleEnemy, false},
                            {FilterName, Rarity::Ur, CardType::AssistChara, true}}) {
    EXPECT_EQ(IsFilterLimitBreakItem(piece.flags, piece.rarity, piece.type), piece.passes) << piece.flags;
  }
  // Bits 1 and 3 of the first mask and bit 4 of the second end up together in one set of flags.
  EXPECT_EQ(GetFilterFlags(1 << 1 | 1 << 3, 1 << 4), FilterN | FilterSr | FilterAssist);
}

} // namespace
