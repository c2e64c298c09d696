/*
 * Holds the records for playing and skipping stories, collecting the rewards of stories, books and
 * series, and seeing which guild members cleared a tower, ids 258 to 270. Starting or cancelling a
 * story and opening a main series have replies without fields, so what follows from them has to be
 * learned elsewhere. The subgoal totals of books and of series each have two requests, one for a
 * given count and one, ending in All, without it. Four quest replies stand at the end with no
 * SendData, and so with no id or Reply that leads to them.
 */
#pragma once

#include <cstdint>
#include <vector>

#include "engine/describe/Description.h"
#include "records/data/Battle.h"
#include "records/data/Common.h"
#include "records/data/Story.h"
#include "records/enums/Story.h"

// Stories and quests.

namespace proto {

struct StartStorySendData {
  static constexpr int Method = 258;
  using Reply = struct StartStoryReceiveData;
  int32_t storyid = 0;
  int32_t select_deckid = 0;
  int8_t has_battle_cl = 0;
  DESCRIBE(StartStorySendData, storyid, select_deckid, has_battle_cl)
};

struct StartStoryReceiveData {
  DESCRIBE(StartStoryReceiveData)
};

struct StartLimitStorySendData {
  static constexpr int Method = 259;
  using Reply = struct StartLimitStoryReceiveData;
  // A 64-bit uniqid, not the storyid that StartStory takes. An int32_t storyid would convert to it
  // without an error, so the compiler won't catch a mix-up.
  int64_t limit_story_uniqid = 0;
  int32_t select_deckid = 0;
  int32_t guest_userid = 0;
  DESCRIBE(StartLimitStorySendData, limit_story_uniqid, select_deckid, guest_userid)
};

struct StartLimitStoryReceiveData {
  DESCRIBE(StartLimitStoryReceiveData)
};

// Names no story, so the caller can't choose through this record which one is cancelled.
struct CancelStorySendData {
  static constexpr int Method = 260;
  using Reply = struct CancelStoryReceiveData;
  DESCRIBE(CancelStorySendData)
};

struct CancelStoryReceiveData {
  DESCRIBE(CancelStoryReceiveData)
};

struct ReceiveStoryOnceRewardSendData {
  static constexpr int Method = 261;
  using Reply = struct ReceiveStoryOnceRewardReceiveData;
  DESCRIBE(ReceiveStoryOnceRewardSendData)
};

struct ReceiveStoryOnceRewardReceiveData {
  std::vector<cache::RewardCommon> once_rewards;
  DESCRIBE(ReceiveStoryOnceRewardReceiveData, once_rewards)
};

struct GetStoryDetailSendData {
  static constexpr int Method = 262;
  using Reply = struct GetStoryDetailReceiveData;
  int32_t storyid = 0;
  DESCRIBE(GetStoryDetailSendData, storyid)
};

struct GetStoryDetailReceiveData {
  int32_t recommend_power = 0;
  int8_t is_skip = 0;
  // RewardSimple, as this reply describes a story; the rewards that SkipStory returns are
  // RewardCommon and can't go through the same code unchanged.
  std::vector<cache::RewardSimple> drop_rewards;
  std::vector<cache::RewardSimple> subgoal_rewards;
  std::vector<EnemyInfo> enemies;
  std::vector<StoryEventBossDetail> event_boss_detail;
  // Held by value, so it exists in every reply, while event_boss_detail can be empty. Whether
  // there is an offer has to be read from its own fields, not from a size.
  StoryOfferDetail offer_detail;
  DESCRIBE(GetStoryDetailReceiveData, recommend_power, is_skip, drop_rewards, subgoal_rewards, enemies,
           event_boss_detail, offer_detail)
};

struct SkipStorySendData {
  static constexpr int Method = 263;
  using Reply = struct SkipStoryReceiveData;
  int32_t storyid = 0;
  int32_t use_num = 0;
  // Separate from use_num, with no rule here that ties the two; one that the caller forgets goes
  // out as 0.
  int32_t use_ticket_num = 0;
  DESCRIBE(SkipStorySendData, storyid, use_num, use_ticket_num)
};

struct SkipStoryReceiveData {
  // Each entry is itself a RewardCommonList, while bonus_rewards is flat, so showing everything
  // means going through the inner lists first and the bonus after them.
  std::vector<cache::RewardCommonList> reward_lists;
  std::vector<cache::RewardCommon> bonus_rewards;
  DESCRIBE(SkipStoryReceiveData, reward_lists, bonus_rewards)
};

struct OpenStoryMainSeriesSendData {
  static constexpr int Method = 264;
  using Reply = struct OpenStoryMainSeriesReceiveData;
  // The braces give the zero value, which goes out if the caller sets nothing, so choose the
  // series before sending.
  StoryMainSeriesType series_type{};
  DESCRIBE(OpenStoryMainSeriesSendData, series_type)
};

struct OpenStoryMainSeriesReceiveData {
  DESCRIBE(OpenStoryMainSeriesReceiveData)
};

struct ReceiveStoryBookSubgoalTotalRewardSendData {
  static constexpr int Method = 265;
  using Reply = struct ReceiveStoryBookSubgoalTotalRewardReceiveData;
  int32_t story_bookid = 0;
  // Part of the key along with the book and the count: book 4 with is_hard 1 and count 30 is
  // another request than the same book and count with is_hard left at 0.
  int8_t is_hard = 0;
  int32_t subgoal_clear_count = 0;
  DESCRIBE(ReceiveStoryBookSubgoalTotalRewardSendData, story_bookid, is_hard, subgoal_clear_count)
};

struct ReceiveStoryBookSubgoalTotalRewardReceiveData {
  std::vector<cache::RewardCommon> subgoal_total_rewards;
  DESCRIBE(ReceiveStoryBookSubgoalTotalRewardReceiveData, subgoal_total_rewards)
};

// Has neither is_hard nor a count, so it can't be held to one difficulty or one step; use the
// request above for that.
struct ReceiveStoryBookSubgoalTotalRewardAllSendData {
  static constexpr int Method = 266;
  using Reply = struct ReceiveStoryBookSubgoalTotalRewardAllReceiveData;
  int32_t story_bookid = 0;
  DESCRIBE(ReceiveStoryBookSubgoalTotalRewardAllSendData, story_bookid)
};

struct ReceiveStoryBookSubgoalTotalRewardAllReceiveData {
  // One flat list; the reply adds no field to say which count or difficulty a reward came from.
  std::vector<cache::RewardCommon> subgoal_total_rewards;
  DESCRIBE(ReceiveStoryBookSubgoalTotalRewardAllReceiveData, subgoal_total_rewards)
};

struct GetStoryTowerClearGuildMemberSendData {
  static constexpr int Method = 267;
  using Reply = struct GetStoryTowerClearGuildMemberReceiveData;
  int32_t storyid = 0;
  DESCRIBE(GetStoryTowerClearGuildMemberSendData, storyid)
};

struct GetStoryTowerClearGuildMemberReceiveData {
  std::vector<StoryTowerClearUserInfo> story_tower_clear_user_infos;
  DESCRIBE(GetStoryTowerClearGuildMemberReceiveData, story_tower_clear_user_infos)
};

struct GetStoryTowerClearHighestGuildMemberSendData {
  static constexpr int Method = 268;
  using Reply = struct GetStoryTowerClearHighestGuildMemberReceiveData;
  // Asks by series, while GetStoryTowerClearGuildMember asks by storyid. Both are int32_t, so
  // passing the wrong one compiles.
  int32_t story_seriesid = 0;
  DESCRIBE(GetStoryTowerClearHighestGuildMemberSendData, story_seriesid)
};

struct GetStoryTowerClearHighestGuildMemberReceiveData {
  std::vector<StoryTowerClearHighestUserInfo> story_tower_clear_highest_user_infos;
  DESCRIBE(GetStoryTowerClearHighestGuildMemberReceiveData, story_tower_clear_highest_user_infos)
};

// Works like the request for a book but has no is_hard, so the series and the count are the whole
// key.
struct ReceiveStorySeriesSubgoalTotalRewardSendData {
  static constexpr int Method = 269;
  using Reply = struct ReceiveStorySeriesSubgoalTotalRewardReceiveData;
  int32_t story_seriesid = 0;
  int32_t subgoal_clear_count = 0;
  DESCRIBE(ReceiveStorySeriesSubgoalTotalRewardSendData, story_seriesid, subgoal_clear_count)
};

struct ReceiveStorySeriesSubgoalTotalRewardReceiveData {
  std::vector<cache::RewardCommon> subgoal_total_rewards;
  DESCRIBE(ReceiveStorySeriesSubgoalTotalRewardReceiveData, subgoal_total_rewards)
};

// Drops the count, as the All request for books does, and answers with the same kind of flat list.
struct ReceiveStorySeriesSubgoalTotalRewardAllSendData {
  static constexpr int Method = 270;
  using Reply = struct ReceiveStorySeriesSubgoalTotalRewardAllReceiveData;
  int32_t story_seriesid = 0;
  DESCRIBE(ReceiveStorySeriesSubgoalTotalRewardAllSendData, story_seriesid)
};

struct ReceiveStorySeriesSubgoalTotalRewardAllReceiveData {
  std::vector<cache::RewardCommon> subgoal_total_rewards;
  DESCRIBE(ReceiveStorySeriesSubgoalTotalRewardAllReceiveData, subgoal_total_rewards)
};

// Replies about quests; no method gives them.
struct GetQuestListReceiveData {
  std::vector<QuestInfo> quests;
  std::vector<QuestHistoryInfo> histories;
  DESCRIBE(GetQuestListReceiveData, quests, histories)
};

struct GetQuestLookUpListReceiveData {
  std::vector<QuestInfo> quests;
  DESCRIBE(GetQuestLookUpListReceiveData, quests)
};

struct ReceiveQuestRewardReceiveData {
  // The three lists have the same element type and any of them may be empty, so a client that
  // shows what was received has to look at each.
  std::vector<cache::RewardCommon> once_rewards;
  std::vector<cache::RewardCommon> rewards;
  std::vector<cache::RewardCommon> battle_rewards;
  DESCRIBE(ReceiveQuestRewardReceiveData, once_rewards, rewards, battle_rewards)
};

struct ReceiveQuestRewardListReceiveData {
  // Entries are QuestRewardInfo rather than three lists of RewardCommon, so this isn't simply the
  // reply above repeated for several quests.
  std::vector<QuestRewardInfo> quest_rewards;
  DESCRIBE(ReceiveQuestRewardListReceiveData, quest_rewards)
};

} // namespace proto
