/*
 * Describes the calls that change cards, runes, home characters and decks. Each request names what
 * it acts on, often by a 64-bit uniqid, and lists the items it uses. Almost all replies are empty:
 * they confirm the call but bring no changed card or rune, so the new state can't be read from
 * them. Only PowerupCard and DisassembleRune answer with fields. The call numbers have gaps, for
 * example from 50 to 53 and from 54 to 76, so they can't be derived from the position of a struct.
 */
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/describe/Description.h"
#include "records/data/Common.h"
#include "records/data/Decks.h"
#include "records/enums/Cards.h"
#include "records/player/Cards.h"

// Cards, characters, runes and decks.

namespace proto {

struct RankupCardSendData {
  static constexpr int Method = 42;
  using Reply = struct RankupCardReceiveData;
  // 64 bits wide, unlike the 32-bit cardid in ExchangeFirstCard. Assigning a uniqid to such a
  // field cuts it silently: 4294967297 would become 1.
  int64_t uniqid = 0;
  // Goes along with uniqid in the four card-raising requests. Left unset it sends 0, so a caller
  // acting on an assist card must set it each time.
  int8_t is_assist = 0;
  std::vector<cache::ItemSimpleCommon> items;
  DESCRIBE(RankupCardSendData, uniqid, is_assist, items)
};

struct RankupCardReceiveData {
  DESCRIBE(RankupCardReceiveData)
};

struct PowerupCardSendData {
  static constexpr int Method = 43;
  using Reply = struct PowerupCardReceiveData;
  int64_t uniqid = 0;
  int8_t is_assist = 0;
  // Count, money and items are separate fields, and the struct doesn't check that they agree.
  // Whoever changes count has to work out the other two again.
  int32_t count = 0;
  int32_t use_money = 0;
  std::vector<cache::ItemSimpleCommon> items;
  DESCRIBE(PowerupCardSendData, uniqid, is_assist, count, use_money, items)
};

struct PowerupCardReceiveData {
  // The one card-raising call that brings something back, which is why it needs a reply reader and
  // its neighbours don't.
  std::vector<cache::RewardCommon> rewards;
  DESCRIBE(PowerupCardReceiveData, rewards)
};

struct LimitBreakCardSendData {
  static constexpr int Method = 44;
  using Reply = struct LimitBreakCardReceiveData;
  int64_t uniqid = 0;
  int8_t is_assist = 0;
  // A number only: unlike the rank-up request, this one has no item list to say what is used.
  int32_t need_num = 0;
  DESCRIBE(LimitBreakCardSendData, uniqid, is_assist, need_num)
};

struct LimitBreakCardReceiveData {
  DESCRIBE(LimitBreakCardReceiveData)
};

struct SkillRankupCardSendData {
  static constexpr int Method = 45;
  using Reply = struct SkillRankupCardReceiveData;
  int64_t uniqid = 0;
  int8_t is_assist = 0;
  // No skill ids go with the ranks, so which skill an entry belongs to can be told only by its
  // position. Keep the order when filling the list.
  std::vector<int32_t> skill_up_ranks;
  DESCRIBE(SkillRankupCardSendData, uniqid, is_assist, skill_up_ranks)
};

struct SkillRankupCardReceiveData {
  DESCRIBE(SkillRankupCardReceiveData)
};

struct ExchangeFirstCardSendData {
  static constexpr int Method = 46;
  using Reply = struct ExchangeFirstCardReceiveData;
  // A cardid, not a uniqid, and there is no is_assist beside it.
  int32_t cardid = 0;
  int32_t price = 0;
  DESCRIBE(ExchangeFirstCardSendData, cardid, price)
};

struct ExchangeFirstCardReceiveData {
  DESCRIBE(ExchangeFirstCardReceiveData)
};

struct CardEquipRuneSendData {
  static constexpr int Method = 47;
  using Reply = struct CardEquipRuneReceiveData;
  // A list, so changes to several cards' runes can go out in one request instead of one call each.
  std::vector<CardRuneInfo> rune_infos;
  DESCRIBE(CardEquipRuneSendData, rune_infos)
};

struct CardEquipRuneReceiveData {
  DESCRIBE(CardEquipRuneReceiveData)
};

struct OpenRuneSlotCardSendData {
  static constexpr int Method = 48;
  using Reply = struct OpenRuneSlotCardReceiveData;
  int64_t battle_card_uniqid = 0;
  // An int8_t holds at most 127; a larger int assigned to it would be narrowed.
  int8_t open_rune_slot_count = 0;
  std::vector<cache::ItemSimpleCommon> items;
  DESCRIBE(OpenRuneSlotCardSendData, battle_card_uniqid, open_rune_slot_count, items)
};

struct OpenRuneSlotCardReceiveData {
  DESCRIBE(OpenRuneSlotCardReceiveData)
};

struct SetRunePresetSendData {
  static constexpr int Method = 49;
  using Reply = struct SetRunePresetReceiveData;
  int64_t battle_card_uniqid = 0;
  // Sent as a whole list for one battle card, so begin with the presets it already has when only
  // one of them changes.
  cache::RunePresetList rune_presets;
  DESCRIBE(SetRunePresetSendData, battle_card_uniqid, rune_presets)
};

struct SetRunePresetReceiveData {
  DESCRIBE(SetRunePresetReceiveData)
};

struct EquipCardSkillTagSendData {
  static constexpr int Method = 50;
  using Reply = struct EquipCardSkillTagReceiveData;
  std::vector<EquipCardSkillTagInfo> equip_infos;
  DESCRIBE(EquipCardSkillTagSendData, equip_infos)
};

struct EquipCardSkillTagReceiveData {
  DESCRIBE(EquipCardSkillTagReceiveData)
};

struct ChangeHomeCharaSendData {
  static constexpr int Method = 53;
  using Reply = struct ChangeHomeCharaReceiveData;
  // Both lists go out in every such request. If only one of them changes, fill in the other too,
  // or it is sent empty.
  std::vector<cache::HomeCharaCache> home_charas;
  std::vector<HomeUiTabCharaInfo> home_uitab_charas;
  DESCRIBE(ChangeHomeCharaSendData, home_charas, home_uitab_charas)
};

struct ChangeHomeCharaReceiveData {
  DESCRIBE(ChangeHomeCharaReceiveData)
};

struct UseCharaPresentItemSendData {
  static constexpr int Method = 54;
  using Reply = struct UseCharaPresentItemReceiveData;
  int32_t cardid = 0;
  int32_t use_itemid = 0;
  int32_t use_item_num = 0;
  DESCRIBE(UseCharaPresentItemSendData, cardid, use_itemid, use_item_num)
};

struct UseCharaPresentItemReceiveData {
  DESCRIBE(UseCharaPresentItemReceiveData)
};

struct UpdateDeckSendData {
  static constexpr int Method = 76;
  using Reply = struct UpdateDeckReceiveData;
  // The braces start the enum at 0. Deck requests carry the type beside the id, so both are needed
  // to say which deck is meant.
  DeckType deck_type{};
  // A 16-bit id, while the battle start requests use int32_t for the same name; values above 32767
  // don't fit here.
  int16_t select_deckid = 0;
  std::vector<UserDeckInfo> user_deck_info_list;
  DESCRIBE(UpdateDeckSendData, deck_type, select_deckid, user_deck_info_list)
};

struct UpdateDeckReceiveData {
  DESCRIBE(UpdateDeckReceiveData)
};

struct RenameDeckGroupSendData {
  static constexpr int Method = 77;
  using Reply = struct RenameDeckGroupReceiveData;
  DeckType deck_type{};
  // The group is picked by index within its deck type. The default 0 looks just like a chosen
  // first index, so a forgotten assignment goes unnoticed.
  int8_t group_idx = 0;
  std::string name;
  DESCRIBE(RenameDeckGroupSendData, deck_type, group_idx, name)
};

struct RenameDeckGroupReceiveData {
  DESCRIBE(RenameDeckGroupReceiveData)
};

struct SetRentalDeckSendData {
  static constexpr int Method = 78;
  using Reply = struct SetRentalDeckReceiveData;
  DeckType deck_type{};
  int16_t deckid = 0;
  // Wider than deckid just above. The two ids aren't interchangeable: a large rental id put into
  // the 16-bit field would be cut.
  int32_t rental_deckid = 0;
  DESCRIBE(SetRentalDeckSendData, deck_type, deckid, rental_deckid)
};

struct SetRentalDeckReceiveData {
  DESCRIBE(SetRentalDeckReceiveData)
};

struct RankupRuneSendData {
  static constexpr int Method = 243;
  using Reply = struct RankupRuneReceiveData;
  int64_t uniqid = 0;
  int32_t count = 0;
  std::vector<cache::ItemSimpleCommon> items;
  DESCRIBE(RankupRuneSendData, uniqid, count, items)
};

struct RankupRuneReceiveData {
  DESCRIBE(RankupRuneReceiveData)
};

// First step of a refinement. Its reply is empty, so the outcomes to choose from don't come with
// it. DetermineRefineRune or CancelRefineRune follows, with the same uniqid.
struct RefineRuneSendData {
  static constexpr int Method = 244;
  using Reply = struct RefineRuneReceiveData;
  int64_t uniqid = 0;
  int32_t count = 0;
  std::vector<cache::ItemSimpleCommon> items;
  DESCRIBE(RefineRuneSendData, uniqid, count, items)
};

struct RefineRuneReceiveData {
  DESCRIBE(RefineRuneReceiveData)
};

struct DetermineRefineRuneSendData {
  static constexpr int Method = 245;
  using Reply = struct DetermineRefineRuneReceiveData;
  int64_t uniqid = 0;
  // Picks one outcome by index. An unset field sends 0, which can't be told from a real choice of
  // index 0, so set it explicitly.
  int32_t lot_idx = 0;
  DESCRIBE(DetermineRefineRuneSendData, uniqid, lot_idx)
};

struct DetermineRefineRuneReceiveData {
  DESCRIBE(DetermineRefineRuneReceiveData)
};

struct CancelRefineRuneSendData {
  static constexpr int Method = 246;
  using Reply = struct CancelRefineRuneReceiveData;
  int64_t uniqid = 0;
  DESCRIBE(CancelRefineRuneSendData, uniqid)
};

struct CancelRefineRuneReceiveData {
  DESCRIBE(CancelRefineRuneReceiveData)
};

struct DisassembleRuneSendData {
  static constexpr int Method = 247;
  using Reply = struct DisassembleRuneReceiveData;
  // Several runes go in one call. Nothing in the struct ties the lengths of the three lists
  // together, so code that walks them in step must check the sizes itself.
  std::vector<int64_t> uniqids;
  std::vector<cache::ItemSimpleCommon> items;
  std::vector<int32_t> convert_money;
  DESCRIBE(DisassembleRuneSendData, uniqids, items, convert_money)
};

struct DisassembleRuneReceiveData {
  // A list of flags despite its singular name: look at the elements, not just at whether it is
  // empty. Bytes are used instead of vector<bool>, whose elements aren't real objects that can be
  // referred to.
  std::vector<int8_t> is_rune_rankup_item_money_converted;
  DESCRIBE(DisassembleRuneReceiveData, is_rune_rankup_item_money_converted)
};

struct LockRuneSendData {
  static constexpr int Method = 248;
  using Reply = struct LockRuneReceiveData;
  // A list of lock entries, so several runes can be handled by one request.
  std::vector<RuneLockInfo> lock_infos;
  DESCRIBE(LockRuneSendData, lock_infos)
};

struct LockRuneReceiveData {
  DESCRIBE(LockRuneReceiveData)
};

struct ExtendRuneInventoryPayPointSendData {
  static constexpr int Method = 249;
  using Reply = struct ExtendRuneInventoryPayPointReceiveData;
  // Count and price are sent side by side and must match. The empty reply has no cancel reasons,
  // unlike the one for healing stamina.
  int32_t count = 0;
  int32_t pay_point = 0;
  DESCRIBE(ExtendRuneInventoryPayPointSendData, count, pay_point)
};

struct ExtendRuneInventoryPayPointReceiveData {
  DESCRIBE(ExtendRuneInventoryPayPointReceiveData)
};

struct SetRuneAutoDisassembleSendData {
  static constexpr int Method = 250;
  using Reply = struct SetRuneAutoDisassembleReceiveData;
  // One 16-bit number replaces the setting as a whole; there is no separate field for a single
  // part of it.
  int16_t flag = 0;
  DESCRIBE(SetRuneAutoDisassembleSendData, flag)
};

struct SetRuneAutoDisassembleReceiveData {
  DESCRIBE(SetRuneAutoDisassembleReceiveData)
};

} // namespace proto
