/*
 * Describes decks in two parallel families. CardDeckSlot, CardDeckCache and CardDeckCacheList
 * refer to cards by 64-bit uniqids, while the Simple and Rental types refer to them by 32-bit
 * cardids. Both grow in the same way, from slot to deck to list of decks. The remaining records
 * cover runes, home characters and card settings.
 */
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/describe/Description.h"
#include "records/data/Common.h"
#include "records/enums/Cards.h"

// Decks, runes, home characters and card settings.

namespace cache {

struct UserDeckRecentlyUsed {
  int32_t userid = 0;
  DeckType deck_type{};
  int8_t deck_idx = 0;
  std::string used_time;
  // Text, not a CardDeckCacheList, so the decks in it cannot be reached as fields.
  std::string decks;
  DESCRIBE(UserDeckRecentlyUsed, userid, deck_type, deck_idx, used_time, decks)
};

// A battle card with its assist cards and runes. The battle card's id starts at 0, while the other
// two start as empty lists.
struct CardDeckSlot {
  int64_t battle_card_uniqid = 0;
  std::vector<int64_t> assist_card_uniqids;
  std::vector<int64_t> rune_uniqids;
  DESCRIBE(CardDeckSlot, battle_card_uniqid, assist_card_uniqids, rune_uniqids)
};

struct CardDeckCache {
  std::vector<CardDeckSlot> slots;
  DESCRIBE(CardDeckCache, slots)
};

struct CardDeckCacheList {
  std::vector<CardDeckCache> decks;
  DESCRIBE(CardDeckCacheList, decks)
};

// Counterpart of CardDeckSlot by cardid, without runes. The ids of the two do not compare, and a
// uniqid put in here could lose its upper 32 bits.
struct CardDeckSimpleSlot {
  int32_t battle_cardid = 0;
  std::vector<int32_t> assist_cardids;
  DESCRIBE(CardDeckSimpleSlot, battle_cardid, assist_cardids)
};

struct CardDeckSimpleCache {
  std::vector<CardDeckSimpleSlot> slots;
  DESCRIBE(CardDeckSimpleCache, slots)
};

struct CardTrinityDeckSimpleCache {
  std::vector<CardDeckSimpleCache> decks;
  DESCRIBE(CardTrinityDeckSimpleCache, decks)
};

struct RentalDeckCache {
  std::vector<CardDeckSimpleSlot> slots;
  // One set of growth values for the whole deck, not one for each slot.
  CardNpcGrowCommon npc_grow;
  DESCRIBE(RentalDeckCache, slots, npc_grow)
};

struct RentalDeckCacheList {
  std::vector<RentalDeckCache> rental_decks;
  DESCRIBE(RentalDeckCacheList, rental_decks)
};

struct RentalDeckDetailCache {
  int32_t rental_deckid = 0;
  std::string name;
  std::vector<RentalDeckCache> rental_decks;
  DESCRIBE(RentalDeckDetailCache, rental_deckid, name, rental_decks)
};

struct RuneSubEffects {
  std::vector<int32_t> subids;
  DESCRIBE(RuneSubEffects, subids)
};

struct RuneSubLotDetail {
  int64_t rune_uniqid = 0;
  // A list of lists: results[1].subids[0] is the first sub effect of the second result.
  std::vector<RuneSubEffects> results;
  DESCRIBE(RuneSubLotDetail, rune_uniqid, results)
};

struct RunePreset {
  std::vector<int64_t> rune_uniqids;
  DESCRIBE(RunePreset, rune_uniqids)
};

struct RunePresetList {
  std::vector<RunePreset> rune_presets;
  DESCRIBE(RunePresetList, rune_presets)
};

struct HomeCharaCache {
  int32_t cardid = 0;
  int8_t is_card_effect_on = 0;
  DESCRIBE(HomeCharaCache, cardid, is_card_effect_on)
};

struct HomeCharaCacheList {
  std::vector<HomeCharaCache> home_charas;
  DESCRIBE(HomeCharaCacheList, home_charas)
};

} // namespace cache

namespace proto {

struct StatusupInfo {
  // The two arrays have independent sizes, so an index into node_idxs need not be valid in rankup.
  std::vector<int32_t> node_idxs;
  std::vector<int8_t> rankup;
  DESCRIBE(StatusupInfo, node_idxs, rankup)
};

struct CardRuneInfo {
  int64_t battle_card_uniqid = 0;
  std::vector<int64_t> rune_uniqids;
  DESCRIBE(CardRuneInfo, battle_card_uniqid, rune_uniqids)
};

struct EquipCardSkillTagInfo {
  // Goes with card_uniqid, telling whether that card is an assist card, so the two should be set
  // together.
  int8_t is_assist = 0;
  int64_t card_uniqid = 0;
  std::vector<int32_t> unique_skilltagids;
  DESCRIBE(EquipCardSkillTagInfo, is_assist, card_uniqid, unique_skilltagids)
};

struct HomeUiTabCharaInfo {
  HomeUitabType home_uitab_type{};
  int32_t cardid = 0;
  DESCRIBE(HomeUiTabCharaInfo, home_uitab_type, cardid)
};

struct RuneLockInfo {
  int64_t uniqid = 0;
  int8_t is_lock = 0;
  DESCRIBE(RuneLockInfo, uniqid, is_lock)
};

} // namespace proto
