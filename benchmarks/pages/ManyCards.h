/*
 * Makes a player who owns far more cards and runes than usual. ManyCards waits for the first
 * request that is sent and then enlarges both card tables; OwnEverything later hands the player
 * one of each battle card in the table and a chosen number of runes. So a ManyCards object has to
 * exist before the game starts, and OwnEverything comes after the tables are there.
 */
#pragma once

#include <utility>
#include <vector>

#include "benchmarks/pages/PlayerData.h"
#include "data/tables/CardTables.h"
#include "data/tables/RuneTables.h"

// The game's own cards again and again, as other cards of the same people.
template <class Table>
void Multiply(size_t count) {
  // Static, because the game goes on reading this table after the function has returned; each type
  // of table has its own.
  static Table table;
  std::vector<typename Table::Row> rows = Table::instance()->items;
  const size_t own = rows.size();
  // Each round copies only the table's own rows, with keys moved by 1000 times the round: 101
  // becomes 1101, then 2101. Keys stay unique as long as the own ones don't lie whole thousands
  // apart. A table that has enough rows already gets no copies.
  for (int32_t copy = 1; rows.size() < count; copy++) {
    for (size_t i = 0; i < own && rows.size() < count; i++) {
      rows.push_back(rows[i]);
      rows.back().key += copy * 1000;
    }
  }
  Use(table, std::move(rows));
}

// They are there when the player's data comes, from which the card manager makes its cards.
class ManyCards : public engine::Tracked {
 public:
  static constexpr size_t Count = 2000;
  explicit ManyCards(size_t count = Count) : count_(count) {}

 private:
  size_t count_;
  bool isDone_ = false;
  engine::Connection sending_ =
      SocialsvProtoGen::onSendCall.Connect({this, [this](const std::string&, int, const RecvFunc&) {
                                              // The exchange gives back the old value, so only the
                                              // first request enlarges the tables.
                                              if (!std::exchange(isDone_, true)) {
                                                Multiply<BattleCardContainer>(count_);
                                                Multiply<AssistCardContainer>(count_);
                                              }
                                              return 0;
                                            }});
};

// The player owns all battle cards, and so many runes. The server doesn't know of it.
inline void OwnEverything(int32_t runes) {
  proto::DiffUserBattleCard cards;
  for (const BattleCardRow& row : BattleCardContainer::instance()->items) {
    // The unique id is the key above five billion, and ranks run from 1 to 60: key 1101 gives
    // 5000001101 and rank 1101 % 60 + 1 = 22.
    cards.modify.push_back({.battle_card_uniqid = 5'000'000'000 + row.key,
                            .battle_cardid = row.key,
                            .card_grow_rank = row.key % 60 + 1,
                            .card_grow_limit_break_count = 1,
                            .card_grow_powerup_rank = 1,
                            .card_grow_skill_rank1 = 1,
                            .equip_unique_skilltagids = {},
                            .rune_presets = {}});
  }
  proto::DiffUserRune owned;
  const auto& kinds = ItemRuneContainer::instance()->items;
  for (int32_t i = 0; i < runes; i++) {
    // Kinds repeat when there are more runes than kinds, and levels run from 1 to 15: rune 31 gets
    // level 31 % 15 + 1 = 2.
    owned.modify.push_back({.uniqid = 6'000'000'000 + i,
                            .runeid = kinds[size_t(i) % kinds.size()].key,
                            .num = 1,
                            .lv = int8_t(i % 15 + 1),
                            .subid1 = 1});
  }
  proto::DiffResultReceiveData diff;
  diff.user_battle_card = {cards};
  diff.user_rune = {owned};
  TakePlayerData(diff);
}
