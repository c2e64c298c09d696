/*
 * Models possessions, office work, purchases and shops as keyed rows. Single pieces such as items,
 * runes and furniture are keyed by a 64-bit uniqid, while stamps, purchase items and shops use the
 * 32-bit id of what they are. Office work is the exception: the client holds one record, so its
 * Diff has no del.
 */
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/describe/Description.h"
#include "records/data/Decks.h"
#include "records/data/OfficeWork.h"
#include "records/enums/Shops.h"

// What the player owns besides cards, and the shops that sell it.

namespace proto {

// The key is uniqid, so several rows may share an itemid; to find all of an item, go through the
// rows and compare itemid.
struct UserItemInfo {
  int64_t uniqid = 0;
  int32_t itemid = 0;
  int32_t param = 0;
  int32_t num = 0;
  int32_t total = 0;
  // May be empty, so test it before reading a time; a plain zero is not how absence shows here.
  std::vector<uint32_t> limit_time;
  DESCRIBE(UserItemInfo, uniqid, itemid, param, num, total, limit_time)
};

struct DiffUserItem {
  std::vector<UserItemInfo> modify;
  std::vector<int64_t> del;
  DESCRIBE(DiffUserItem, modify, del)
};

struct UserRuneInfo {
  int64_t uniqid = 0;
  int32_t runeid = 0;
  // Has the same type as uniqid but is not the key; del in DiffUserRune refers to uniqid.
  int64_t origin_uniqid = 0;
  int32_t num = 0;
  // Together with slot_idx this points from the rune to a card. The link is kept as plain values,
  // so nothing in these types stops it from naming a card that isn't in the list.
  int64_t battle_card_uniqid = 0;
  int8_t slot_idx = 0;
  int8_t lv = 0;
  int32_t subid1 = 0;
  int32_t subid2 = 0;
  int32_t subid3 = 0;
  int8_t is_lock = 0;
  DESCRIBE(UserRuneInfo, uniqid, runeid, origin_uniqid, num, battle_card_uniqid, slot_idx, lv, subid1, subid2, subid3,
           is_lock)
};

struct DiffUserRune {
  std::vector<UserRuneInfo> modify;
  std::vector<int64_t> del;
  DESCRIBE(DiffUserRune, modify, del)
};

// Keyed by the rune's id, so a rune has at most one row here.
struct UserRuneSubLotInfo {
  int64_t rune_uniqid = 0;
  cache::RuneSubLotDetail detail;
  DESCRIBE(UserRuneSubLotInfo, rune_uniqid, detail)
};

struct DiffUserRuneSubLot {
  std::vector<UserRuneSubLotInfo> modify;
  std::vector<int64_t> del;
  DESCRIBE(DiffUserRuneSubLot, modify, del)
};

struct UserStampInfo {
  int32_t stampid = 0;
  DESCRIBE(UserStampInfo, stampid)
};

struct DiffUserStamp {
  std::vector<UserStampInfo> modify;
  std::vector<int32_t> del;
  DESCRIBE(DiffUserStamp, modify, del)
};

struct UserOfficeFurnitureInfo {
  int64_t uniqid = 0;
  int32_t furnitureid = 0;
  int8_t placement = 0;
  DESCRIBE(UserOfficeFurnitureInfo, uniqid, furnitureid, placement)
};

struct DiffUserOfficeFurniture {
  std::vector<UserOfficeFurnitureInfo> modify;
  std::vector<int64_t> del;
  DESCRIBE(DiffUserOfficeFurniture, modify, del)
};

// The slots form a list inside the single record and have no keyed removal of their own.
struct UserOfficeWorkInfo {
  std::vector<OfficeWorkWorkerSlotInfo> worker_slots;
  DESCRIBE(UserOfficeWorkInfo, worker_slots)
};

struct DiffUserOfficeWork {
  std::vector<UserOfficeWorkInfo> modify;
  DESCRIBE(DiffUserOfficeWork, modify)
};

struct UserPurchaseItemInfo {
  int32_t purchase_itemid = 0;
  uint32_t enable_time = 0;
  std::vector<uint32_t> limit_time;
  DESCRIBE(UserPurchaseItemInfo, purchase_itemid, enable_time, limit_time)
};

struct DiffUserPurchaseItem {
  std::vector<UserPurchaseItemInfo> modify;
  std::vector<int32_t> del;
  DESCRIBE(DiffUserPurchaseItem, modify, del)
};

// Shares its key field, purchase_itemid, with UserPurchaseItemInfo, though the two are separate
// kinds with separate Diffs.
struct MissionPassCacheInfo {
  int32_t purchase_itemid = 0;
  int32_t popup_imageid = 0;
  std::string pass_name;
  DESCRIBE(MissionPassCacheInfo, purchase_itemid, popup_imageid, pass_name)
};

struct DiffMissionPassCache {
  std::vector<MissionPassCacheInfo> modify;
  std::vector<int32_t> del;
  DESCRIBE(DiffMissionPassCache, modify, del)
};

struct UserShopInfo {
  int32_t shopid = 0;
  ShopState state{};
  DESCRIBE(UserShopInfo, shopid, state)
};

struct DiffUserShop {
  std::vector<UserShopInfo> modify;
  std::vector<int32_t> del;
  DESCRIBE(DiffUserShop, modify, del)
};

// Keyed by shopid like UserShopInfo, so both rows of a shop can be found with one number.
struct UserShopNormalLineupsInfo {
  int32_t shopid = 0;
  int32_t update_count = 0;
  uint32_t update_time = 0;
  DESCRIBE(UserShopNormalLineupsInfo, shopid, update_count, update_time)
};

struct DiffUserShopNormalLineups {
  std::vector<UserShopNormalLineupsInfo> modify;
  std::vector<int32_t> del;
  DESCRIBE(DiffUserShopNormalLineups, modify, del)
};

} // namespace proto
