/*
 * Models office work in layers. An order's core data sits in OfficeWorkOrderBaseCache, which both
 * the order record and the worker record embed; the proto structs then add rewards to the order,
 * join order and worker, and finally wrap that pair for a slot or for a result. Nesting is by
 * value, except for the progress log, which is held through a shared_ptr. Since embedded types
 * must be complete, the declarations have to stay in this bottom-up order.
 */
#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "engine/describe/Description.h"
#include "records/data/Common.h"
#include "records/enums/OfficeWork.h"

// The office room and office work.

namespace cache {

struct OfficeRoomFurnitureCache {
  OfficeRoomFurnitureType type{};
  std::vector<int64_t> uniqids;
  DESCRIBE(OfficeRoomFurnitureCache, type, uniqids)
};

// Nothing stops two entries from having the same type, so a lookup by type has to decide what to
// do with a second match.
struct OfficeRoomFurnitureDeckCache {
  std::vector<OfficeRoomFurnitureCache> furnitures;
  DESCRIBE(OfficeRoomFurnitureDeckCache, furnitures)
};

// Copied by value into both OfficeWorkOrderCache and OfficeWorkWorkerCache. Editing one copy later
// leaves the other as it was.
struct OfficeWorkOrderBaseCache {
  OfficeWorkOrderType order_type{};
  OfficeWorkType work_type{};
  // Counted in minutes, so scale it before combining it with a time in seconds: 90 becomes 90 * 60
  // = 5400.
  int32_t work_minute = 0;
  int32_t groupid = 0;
  int32_t battle_cardid = 0;
  DESCRIBE(OfficeWorkOrderBaseCache, order_type, work_type, work_minute, groupid, battle_cardid)
};

struct OfficeWorkOrderCache {
  int64_t office_work_orderid = 0;
  OfficeWorkOrderBaseCache order_base;
  std::string name;
  std::string description;
  std::vector<std::string> skilltags;
  int32_t limit_time = 0;
  std::vector<int32_t> period_time;
  // Uses int32_t elements, unlike the int8_t flag lists such as is_lock, so shared helper code has
  // to accept both element types.
  std::vector<int32_t> is_new;
  DESCRIBE(OfficeWorkOrderCache, office_work_orderid, order_base, name, description, skilltags, limit_time, period_time,
           is_new)
};

// Carries a 64-bit uniqid beside the 32-bit card id. Two entries may share assist_cardid and still
// differ in rank or power, so use assist_card_uniqid to tell them apart.
struct OfficeWorkAssistCardCache {
  int64_t assist_card_uniqid = 0;
  int32_t assist_cardid = 0;
  int32_t rank = 0;
  int32_t limit_break_count = 0;
  std::vector<std::string> skilltags;
  int32_t power = 0;
  int32_t chara_rank = 0;
  DESCRIBE(OfficeWorkAssistCardCache, assist_card_uniqid, assist_cardid, rank, limit_break_count, skilltags, power,
           chara_rank)
};

struct OfficeWorkWorkerCache {
  int32_t slot_no = 0;
  int64_t office_work_orderid = 0;
  OfficeWorkOrderBaseCache order_base;
  int32_t start_time = 0;
  std::vector<OfficeWorkAssistCardCache> assist_cards;
  DESCRIBE(OfficeWorkWorkerCache, slot_no, office_work_orderid, order_base, start_time, assist_cards)
};

struct OfficeWorkProgressLogCache {
  int32_t minute = 0;
  int32_t progress_eventid = 0;
  std::vector<int32_t> cardid;
  std::vector<int32_t> skillid;
  DESCRIBE(OfficeWorkProgressLogCache, minute, progress_eventid, cardid, skillid)
};

} // namespace cache

namespace proto {

struct OfficeRoomPlacementFurnitureInfo {
  int64_t furniteure_uniqid = 0;
  int8_t placement = 0;
  DESCRIBE(OfficeRoomPlacementFurnitureInfo, furniteure_uniqid, placement)
};

// The three named rewards are members by value, so they exist even when nothing was filled in;
// only the two lists can show absence by being empty.
struct OfficeWorkOrderInfo {
  cache::OfficeWorkOrderCache order;
  cache::RewardSimple cp_reward;
  cache::RewardSimple money_reward;
  cache::RewardSimple card_exp_reward;
  std::vector<cache::RewardSimple> rewards;
  std::vector<cache::RewardSimple> add_rewards;
  DESCRIBE(OfficeWorkOrderInfo, order, cp_reward, money_reward, card_exp_reward, rewards, add_rewards)
};

struct OfficeWorkOrderResetInfo {
  int32_t reset_remain = 0;
  int32_t reset_max = 0;
  std::vector<int32_t> need_money;
  DESCRIBE(OfficeWorkOrderResetInfo, reset_remain, reset_max, need_money)
};

// The order id and the order base are reachable twice, through order_info.order and through
// worker. No code here keeps the two in step, so whoever fills or changes this record must set
// both.
struct OfficeWorkWorkerInfo {
  OfficeWorkOrderInfo order_info;
  cache::OfficeWorkWorkerCache worker;
  std::vector<int32_t> add_big_success_rate;
  std::vector<cache::RewardSimple> boost_rewards;
  // Copying the enclosing record copies only the pointer: both copies then refer to one log, and a
  // change made through either shows in the other. Allocate a new log when the copies must be
  // independent.
  std::shared_ptr<cache::OfficeWorkProgressLogCache> log; // may be null
  DESCRIBE(OfficeWorkWorkerInfo, order_info, worker, add_big_success_rate, boost_rewards, log)
};

// An empty worker_info is a valid state of this type, so check it before taking the first worker.
// The lock flag is stored separately and isn't derived from it.
struct OfficeWorkWorkerSlotInfo {
  std::vector<OfficeWorkWorkerInfo> worker_info;
  std::vector<int8_t> is_lock;
  std::vector<int32_t> expired_time;
  DESCRIBE(OfficeWorkWorkerSlotInfo, worker_info, is_lock, expired_time)
};

struct OfficeWorkWorkerSupportInfo {
  std::string name;
  int32_t profile_cardid = 0;
  DESCRIBE(OfficeWorkWorkerSupportInfo, name, profile_cardid)
};

// Embeds the whole worker record, so similar names occur at two depths: add_rewards here is a
// different list from worker_info.order_info.add_rewards, and logs is separate from
// worker_info.log. Pick the level deliberately when totalling or displaying.
struct OfficeWorkWorkerResultInfo {
  OfficeWorkWorkerInfo worker_info;
  OfficeWorkResult result{};
  std::vector<cache::RewardSimple> rewards;
  std::vector<cache::RewardSimple> add_rewards;
  std::vector<cache::OfficeWorkProgressLogCache> logs;
  std::vector<OfficeWorkWorkerSupportInfo> supports;
  std::vector<int8_t> cannable_guild_thanks;
  DESCRIBE(OfficeWorkWorkerResultInfo, worker_info, result, rewards, add_rewards, logs, supports, cannable_guild_thanks)
};

} // namespace proto
