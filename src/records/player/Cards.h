/*
 * Describes cards, characters and decks as rows that can be changed or removed one by one. Every
 * kind here is a MANY in Kinds.h, so each Diff has both modify and del, and the key of a row is
 * either one id or a deck type with a number. A modify entry has no mark for which of its fields
 * changed: a field left at its default looks the same as one set to zero.
 */
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/describe/Description.h"
#include "records/data/Battle.h"
#include "records/data/Decks.h"
#include "records/enums/Cards.h"

// The player's cards, characters and decks.

namespace proto {

struct UserBattleCardInfo {
  int64_t battle_card_uniqid = 0;
  int32_t battle_cardid = 0;
  int32_t card_grow_rank = 0;
  int32_t card_grow_exp = 0;
  // Counts kept in int8_t hold at most 127, and many stream and format functions print that type
  // as a character unless it is widened to int first.
  int8_t card_grow_limit_break_count = 0;
  int32_t card_grow_powerup_rank = 0;
  int32_t card_grow_skill_rank1 = 0;
  int8_t card_grow_open_rune_slot_count = 0;
  int32_t card_limit_break_buy_total = 0;
  std::vector<int32_t> equip_unique_skilltagids;
  cache::RunePresetList rune_presets;
  DESCRIBE(UserBattleCardInfo, battle_card_uniqid, battle_cardid, card_grow_rank, card_grow_exp,
           card_grow_limit_break_count, card_grow_powerup_rank, card_grow_skill_rank1, card_grow_open_rune_slot_count,
           card_limit_break_buy_total, equip_unique_skilltagids, rune_presets)
};

struct DiffUserBattleCard {
  std::vector<UserBattleCardInfo> modify;
  std::vector<int64_t> del;
  DESCRIBE(DiffUserBattleCard, modify, del)
};

// Has the growth fields of UserBattleCardInfo without the open rune slot count and the rune
// presets, so code shared by both can't touch those two.
struct UserAssistCardInfo {
  int64_t assist_card_uniqid = 0;
  int32_t assist_cardid = 0;
  int32_t card_grow_rank = 0;
  int32_t card_grow_exp = 0;
  int8_t card_grow_limit_break_count = 0;
  int32_t card_grow_powerup_rank = 0;
  int32_t card_grow_skill_rank1 = 0;
  int32_t card_limit_break_buy_total = 0;
  std::vector<int32_t> equip_unique_skilltagids;
  DESCRIBE(UserAssistCardInfo, assist_card_uniqid, assist_cardid, card_grow_rank, card_grow_exp,
           card_grow_limit_break_count, card_grow_powerup_rank, card_grow_skill_rank1, card_limit_break_buy_total,
           equip_unique_skilltagids)
};

struct DiffUserAssistCard {
  std::vector<UserAssistCardInfo> modify;
  std::vector<int64_t> del;
  DESCRIBE(DiffUserAssistCard, modify, del)
};

// The record is nothing but its key, so a modify entry can only say that the skill tag is there,
// and del that it is gone.
struct UserCardUniqueSkilltagInfo {
  int32_t unique_skilltagid = 0;
  DESCRIBE(UserCardUniqueSkilltagInfo, unique_skilltagid)
};

struct DiffUserCardUniqueSkilltag {
  std::vector<UserCardUniqueSkilltagInfo> modify;
  std::vector<int32_t> del;
  DESCRIBE(DiffUserCardUniqueSkilltag, modify, del)
};

struct UserCharaInfo {
  int32_t charaid = 0;
  int32_t chara_rank = 0;
  int32_t chara_exp = 0;
  DESCRIBE(UserCharaInfo, charaid, chara_rank, chara_exp)
};

struct DiffUserChara {
  std::vector<UserCharaInfo> modify;
  std::vector<int32_t> del;
  DESCRIBE(DiffUserChara, modify, del)
};

struct UserDeckInfo {
  DeckType deck_type{};
  // Not unique by itself: deck 3 of one deck type and deck 3 of another are separate rows, told
  // apart by the pair.
  int16_t deckid = 0;
  std::string name;
  std::vector<int8_t> select_deck_idx;
  std::vector<cache::BattleKeepPlayerDeckCache> keeps;
  std::vector<cache::CardDeckCache> decks;
  std::vector<cache::RentalDeckDetailCache> rental_decks;
  DESCRIBE(UserDeckInfo, deck_type, deckid, name, select_deck_idx, keeps, decks, rental_decks)
};

// Names a deck by both key fields, with the types they have in UserDeckInfo, so that the two give
// keys of the same tuple type.
struct UserDeckDelete {
  DeckType deck_type{};
  int16_t deckid = 0;
  DESCRIBE(UserDeckDelete, deck_type, deckid)
};

struct DiffUserDeck {
  std::vector<UserDeckInfo> modify;
  std::vector<UserDeckDelete> del;
  DESCRIBE(DiffUserDeck, modify, del)
};

struct UserDeckGroupInfo {
  DeckType deck_type{};
  int8_t group_idx = 0;
  std::string name;
  DESCRIBE(UserDeckGroupInfo, deck_type, group_idx, name)
};

struct UserDeckGroupDelete {
  DeckType deck_type{};
  int8_t group_idx = 0;
  DESCRIBE(UserDeckGroupDelete, deck_type, group_idx)
};

struct DiffUserDeckGroup {
  std::vector<UserDeckGroupInfo> modify;
  std::vector<UserDeckGroupDelete> del;
  DESCRIBE(DiffUserDeckGroup, modify, del)
};

struct UserDeckTypeInfo {
  DeckType deck_type{};
  // Has the width of UserDeckInfo::deckid; together with deck_type it forms the full key of a
  // deck.
  int16_t select_deckid = 0;
  DESCRIBE(UserDeckTypeInfo, deck_type, select_deckid)
};

struct DiffUserDeckType {
  std::vector<UserDeckTypeInfo> modify;
  std::vector<DeckType> del;
  DESCRIBE(DiffUserDeckType, modify, del)
};

} // namespace proto
