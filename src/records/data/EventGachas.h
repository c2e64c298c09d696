/*
 * Records for the event gachas (box, zentor, step-up and carnival) and for the flood co-op event
 * with its guilds, boosts, seasons and rankings. They differ in which reward type they embed: some
 * use RewardSimple, others RewardCommon with its rates, and one RewardMinimal. Similar structs
 * therefore cannot stand in for each other. Guild data is built up from a boost to a guild and on
 * to the event.
 */
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/describe/Description.h"
#include "records/data/Common.h"
#include "records/data/Rankings.h"
#include "records/enums/Events.h"

// Event gachas and the flood co-op event.

namespace cache {

struct GuildBoostCache {
  int32_t boostid = 0;
  int32_t value = 0;
  DESCRIBE(GuildBoostCache, boostid, value)
};

} // namespace cache

namespace proto {

struct EventGachaBoxReward {
  cache::RewardSimple reward;
  int8_t is_box_reset = 0;
  // Goes with box_stock below: 3 remaining of 10 means that 7 are gone.
  int32_t remain_box_stock = 0;
  int32_t box_stock = 0;
  DESCRIBE(EventGachaBoxReward, reward, is_box_reset, remain_box_stock, box_stock)
};

struct EventGachaBoxNowInfo {
  std::vector<EventGachaBoxReward> gacha_box_rewards;
  int32_t now_page = 0;
  int32_t now_reset_count = 0;
  DESCRIBE(EventGachaBoxNowInfo, gacha_box_rewards, now_page, now_reset_count)
};

// The rewards of a page alone. Unlike EventGachaBoxNowInfo it has no page number, so whoever keeps
// it must remember which page it was.
struct EventGachaBoxPageInfo {
  std::vector<EventGachaBoxReward> gacha_box_rewards;
  DESCRIBE(EventGachaBoxPageInfo, gacha_box_rewards)
};

struct EventGachaZentorRarityInfo {
  EventGachaZentorRarity rarity{};
  // This stock and the remaining one count for the rarity as a whole; the rewards below have no
  // stock of their own.
  int32_t stock_max = 0;
  int32_t stock_remain = 0;
  std::vector<cache::RewardSimple> rewards;
  DESCRIBE(EventGachaZentorRarityInfo, rarity, stock_max, stock_remain, rewards)
};

struct EventGachaZentorInfo {
  int32_t event_gacha_zentor_id = 0;
  std::string name;
  int32_t imageid = 0;
  int32_t point_iconid = 0;
  int32_t exec_num_max = 0;
  // Stands apart from main_schedule, so coins can have a starting time that differs from the
  // event's.
  int64_t coin_schedule_start_time = 0;
  cache::ScheduleSimple main_schedule;
  std::vector<EventGachaZentorRarityInfo> rarities;
  DESCRIBE(EventGachaZentorInfo, event_gacha_zentor_id, name, imageid, point_iconid, exec_num_max,
           coin_schedule_start_time, main_schedule, rarities)
};

// Holds RewardCommon, so rates come along, but has none of the stock numbers of
// EventGachaZentorRarityInfo.
struct EventGachaZentorReward {
  EventGachaZentorRarity rarity{};
  std::vector<cache::RewardCommon> rewards;
  DESCRIBE(EventGachaZentorReward, rarity, rewards)
};

struct EventStepupCountInfo {
  int32_t step = 0;
  int32_t count = 0;
  std::vector<cache::RewardCommon> rewards;
  int8_t is_clear = 0;
  DESCRIBE(EventStepupCountInfo, step, count, rewards, is_clear)
};

// Close to EventStepupCountInfo, but with RewardSimple and no is_clear, so it cannot tell whether
// the step is done.
struct EventStepupCountRewardInfo {
  int32_t step = 0;
  int32_t count = 0;
  std::vector<cache::RewardSimple> rewards;
  DESCRIBE(EventStepupCountRewardInfo, step, count, rewards)
};

struct EventCarnivalGachaInfo {
  int32_t imageid = 0;
  int32_t pay_num = 0;
  int32_t lot_max = 0;
  cache::RewardMinimal featured_reward;
  DESCRIBE(EventCarnivalGachaInfo, imageid, pay_num, lot_max, featured_reward)
};

struct EventFloodCoopGuildInfo {
  int64_t guild_point_guildid = 0;
  int64_t guild_point_score = 0;
  int64_t guild_score = 0;
  std::vector<cache::GuildBoostCache> boosts;
  DESCRIBE(EventFloodCoopGuildInfo, guild_point_guildid, guild_point_score, guild_score, boosts)
};

// Limits by boost and season. Set against the GuildBoostCache with the same boostid, a value of 30
// under a max_value of 50 leaves 20.
struct EventFloodCoopGuildBoostInfo {
  int32_t boostid = 0;
  int32_t season = 0;
  int32_t max_value = 0;
  DESCRIBE(EventFloodCoopGuildBoostInfo, boostid, season, max_value)
};

struct EventFloodCoopInfo {
  int32_t event_topid = 0;
  int64_t score = 0;
  // Held by value, so it exists even when nothing filled it in; its ids and scores are then 0 and
  // its boosts empty.
  EventFloodCoopGuildInfo event_coop_guild;
  std::vector<EventFloodCoopGuildBoostInfo> guild_boosts;
  DESCRIBE(EventFloodCoopInfo, event_topid, score, event_coop_guild, guild_boosts)
};

struct EventFloodCoopSeasonInfo {
  int32_t season = 0;
  int64_t high_score = 0;
  int64_t guild_high_score = 0;
  DESCRIBE(EventFloodCoopSeasonInfo, season, high_score, guild_high_score)
};

// Keeps two forms of ranking side by side, and either list can be empty without the other.
struct EventFloodCoopRankingRankInfo {
  std::vector<RankingRankPerInfo> ranking;
  std::vector<RankingRankPerRange> ranking_range;
  DESCRIBE(EventFloodCoopRankingRankInfo, ranking, ranking_range)
};

} // namespace proto
