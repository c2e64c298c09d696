/*
 * Plain records of a player's quests, dungeons, legions, spots and story progress, with no logic
 * of their own. Each one hands its name and its fields, in the order of declaration, to DESCRIBE,
 * so code that works from that description sees only what is listed there: a new field has to go
 * into both places. Fields are held by value, so copying a record copies its vectors and strings
 * as well. Namespace cache stands first because a record in proto holds a vector of its
 * StoryTowerClearCache.
 */
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/describe/Description.h"
#include "records/data/Battle.h"
#include "records/data/Common.h"
#include "records/data/Decks.h"
#include "records/enums/Battle.h"
#include "records/enums/Rewards.h"
#include "records/enums/Story.h"

// Quests, stories, dungeons and legions.

namespace cache {

// The deck is held by value and its power is a separate number, so changing the deck here does not
// bring deck_power up to date.
struct StoryTowerClearCache {
  int32_t clear_action_count = 0;
  int32_t deck_power = 0;
  CardDeckSimpleCache deck;
  // This is text, whereas clear_time in StoryTowerClearHighestUserInfo is a number. Assigning a
  // number to this string compiles, through the assignment from char, and leaves a single
  // character instead of digits, so format the number first.
  std::string clear_time;
  DESCRIBE(StoryTowerClearCache, clear_action_count, deck_power, deck, clear_time)
};

} // namespace cache

namespace proto {

struct QuestInfo {
  int32_t questid = 0;
  int32_t enemy_deckid = 0;
  std::vector<EnemyInfo> enemies;
  // A sequence and not a single flag: an empty one differs from one that holds a 0, so check the
  // size before reading an element.
  std::vector<int8_t> is_new;
  // The three reward lists share one element type, so the compiler does not notice when two of
  // them are swapped.
  std::vector<cache::RewardSimple> rewards;
  std::vector<cache::RewardSimple> battle_rewards;
  std::vector<cache::RewardSimple> once_rewards;
  cache::ScheduleSimple schedule;
  DESCRIBE(QuestInfo, questid, enemy_deckid, enemies, is_new, rewards, battle_rewards, once_rewards, schedule)
};

struct QuestHistoryInfo {
  int32_t questid = 0;
  // The braces make this GameResult::None, value 0, so a record that was not filled in does not
  // read as a win (1) or a loss (2).
  GameResult game_result{};
  int32_t history_time = 0;
  int32_t scheduled_end_time = 0;
  std::string enemy_name;
  DESCRIBE(QuestHistoryInfo, questid, game_result, history_time, scheduled_end_time, enemy_name)
};

// Has the same three lists as QuestInfo, but of RewardCommon instead of RewardSimple and with
// once_rewards first instead of last. Copy between the two by field name and element by element,
// never by position.
struct QuestRewardInfo {
  std::vector<cache::RewardCommon> once_rewards;
  std::vector<cache::RewardCommon> rewards;
  std::vector<cache::RewardCommon> battle_rewards;
  DESCRIBE(QuestRewardInfo, once_rewards, rewards, battle_rewards)
};

struct UserDungeonInfo {
  int32_t dungeonid = 0;
  // The braces set the state to its zero value. Without them a default-made record would hold an
  // indeterminate one.
  DungeonState state{};
  DESCRIBE(UserDungeonInfo, dungeonid, state)
};

// Has no fields, so DESCRIBE gets the type's name alone and the macro has to accept an empty list.
// No UserDungeonInfo is stored in it.
struct UserDungeonInfoList {
  DESCRIBE(UserDungeonInfoList)
};

// The state of one legion, laid out flat: each slot of a pair is a field with its number in the
// name, not an element of an array. Pair 7, for example, is spread over
// legion_pair_battle_card_uniqid7, legion_pair_assist_card_uniqid7 and legion_pair_hp7. A slot
// cannot be reached by a computed index, so code that walks the pairs needs the description or its
// own table of members.
struct UserLegionInfo {
  LegionType legion_type{};
  int32_t param = 0;
  int8_t idx = 0;
  // Battle cards of the 25 pairs. The ids are 64 bits wide; in an int32_t, 4294967297 would turn
  // into 1 and point to another card.
  int64_t legion_pair_battle_card_uniqid1 = 0;
  int64_t legion_pair_battle_card_uniqid2 = 0;
  int64_t legion_pair_battle_card_uniqid3 = 0;
  int64_t legion_pair_battle_card_uniqid4 = 0;
  int64_t legion_pair_battle_card_uniqid5 = 0;
  int64_t legion_pair_battle_card_uniqid6 = 0;
  int64_t legion_pair_battle_card_uniqid7 = 0;
  int64_t legion_pair_battle_card_uniqid8 = 0;
  int64_t legion_pair_battle_card_uniqid9 = 0;
  int64_t legion_pair_battle_card_uniqid10 = 0;
  int64_t legion_pair_battle_card_uniqid11 = 0;
  int64_t legion_pair_battle_card_uniqid12 = 0;
  int64_t legion_pair_battle_card_uniqid13 = 0;
  int64_t legion_pair_battle_card_uniqid14 = 0;
  int64_t legion_pair_battle_card_uniqid15 = 0;
  int64_t legion_pair_battle_card_uniqid16 = 0;
  int64_t legion_pair_battle_card_uniqid17 = 0;
  int64_t legion_pair_battle_card_uniqid18 = 0;
  int64_t legion_pair_battle_card_uniqid19 = 0;
  int64_t legion_pair_battle_card_uniqid20 = 0;
  int64_t legion_pair_battle_card_uniqid21 = 0;
  int64_t legion_pair_battle_card_uniqid22 = 0;
  int64_t legion_pair_battle_card_uniqid23 = 0;
  int64_t legion_pair_battle_card_uniqid24 = 0;
  int64_t legion_pair_battle_card_uniqid25 = 0;
  // The assist card with number n belongs to the battle card with the same number, so moving a
  // pair to another slot means moving both ids and the hp together.
  int64_t legion_pair_assist_card_uniqid1 = 0;
  int64_t legion_pair_assist_card_uniqid2 = 0;
  int64_t legion_pair_assist_card_uniqid3 = 0;
  int64_t legion_pair_assist_card_uniqid4 = 0;
  int64_t legion_pair_assist_card_uniqid5 = 0;
  int64_t legion_pair_assist_card_uniqid6 = 0;
  int64_t legion_pair_assist_card_uniqid7 = 0;
  int64_t legion_pair_assist_card_uniqid8 = 0;
  int64_t legion_pair_assist_card_uniqid9 = 0;
  int64_t legion_pair_assist_card_uniqid10 = 0;
  int64_t legion_pair_assist_card_uniqid11 = 0;
  int64_t legion_pair_assist_card_uniqid12 = 0;
  int64_t legion_pair_assist_card_uniqid13 = 0;
  int64_t legion_pair_assist_card_uniqid14 = 0;
  int64_t legion_pair_assist_card_uniqid15 = 0;
  int64_t legion_pair_assist_card_uniqid16 = 0;
  int64_t legion_pair_assist_card_uniqid17 = 0;
  int64_t legion_pair_assist_card_uniqid18 = 0;
  int64_t legion_pair_assist_card_uniqid19 = 0;
  int64_t legion_pair_assist_card_uniqid20 = 0;
  int64_t legion_pair_assist_card_uniqid21 = 0;
  int64_t legion_pair_assist_card_uniqid22 = 0;
  int64_t legion_pair_assist_card_uniqid23 = 0;
  int64_t legion_pair_assist_card_uniqid24 = 0;
  int64_t legion_pair_assist_card_uniqid25 = 0;
  // Hp of each pair, in 32 bits while the ids have 64. The default of 0 is also what an unused
  // slot holds, so look at the pair's ids before taking 0 for a defeated pair.
  int32_t legion_pair_hp1 = 0;
  int32_t legion_pair_hp2 = 0;
  int32_t legion_pair_hp3 = 0;
  int32_t legion_pair_hp4 = 0;
  int32_t legion_pair_hp5 = 0;
  int32_t legion_pair_hp6 = 0;
  int32_t legion_pair_hp7 = 0;
  int32_t legion_pair_hp8 = 0;
  int32_t legion_pair_hp9 = 0;
  int32_t legion_pair_hp10 = 0;
  int32_t legion_pair_hp11 = 0;
  int32_t legion_pair_hp12 = 0;
  int32_t legion_pair_hp13 = 0;
  int32_t legion_pair_hp14 = 0;
  int32_t legion_pair_hp15 = 0;
  int32_t legion_pair_hp16 = 0;
  int32_t legion_pair_hp17 = 0;
  int32_t legion_pair_hp18 = 0;
  int32_t legion_pair_hp19 = 0;
  int32_t legion_pair_hp20 = 0;
  int32_t legion_pair_hp21 = 0;
  int32_t legion_pair_hp22 = 0;
  int32_t legion_pair_hp23 = 0;
  int32_t legion_pair_hp24 = 0;
  int32_t legion_pair_hp25 = 0;
  // One gauge for the whole legion, unlike the hp, which is kept for each pair.
  int32_t sp_gauge = 0;
  // The order has 30 slots against 25 pairs, so the number in these names is a place in the order
  // and not the number of a pair; the pair is told by the value. A loop over the order must
  // therefore not reuse the bound of 25.
  int8_t order_pair_idx1 = 0;
  int8_t order_pair_idx2 = 0;
  int8_t order_pair_idx3 = 0;
  int8_t order_pair_idx4 = 0;
  int8_t order_pair_idx5 = 0;
  int8_t order_pair_idx6 = 0;
  int8_t order_pair_idx7 = 0;
  int8_t order_pair_idx8 = 0;
  int8_t order_pair_idx9 = 0;
  int8_t order_pair_idx10 = 0;
  int8_t order_pair_idx11 = 0;
  int8_t order_pair_idx12 = 0;
  int8_t order_pair_idx13 = 0;
  int8_t order_pair_idx14 = 0;
  int8_t order_pair_idx15 = 0;
  int8_t order_pair_idx16 = 0;
  int8_t order_pair_idx17 = 0;
  int8_t order_pair_idx18 = 0;
  int8_t order_pair_idx19 = 0;
  int8_t order_pair_idx20 = 0;
  int8_t order_pair_idx21 = 0;
  int8_t order_pair_idx22 = 0;
  int8_t order_pair_idx23 = 0;
  int8_t order_pair_idx24 = 0;
  int8_t order_pair_idx25 = 0;
  int8_t order_pair_idx26 = 0;
  int8_t order_pair_idx27 = 0;
  int8_t order_pair_idx28 = 0;
  int8_t order_pair_idx29 = 0;
  int8_t order_pair_idx30 = 0;
  // Lists 25 battle ids, 25 assist ids, 25 hp values and 30 order slots besides the four single
  // fields, 109 in all. A number left out or written twice here is easy to miss, so compare the
  // list with the fields after each change.
  DESCRIBE(UserLegionInfo, legion_type, param, idx, legion_pair_battle_card_uniqid1, legion_pair_battle_card_uniqid2,
           legion_pair_battle_card_uniqid3, legion_pair_battle_card_uniqid4, legion_pair_battle_card_uniqid5,
           legion_pair_battle_card_uniqid6, legion_pair_battle_card_uniqid7, legion_pair_battle_card_uniqid8,
           legion_pair_battle_card_uniqid9, legion_pair_battle_card_uniqid10, legion_pair_battle_card_uniqid11,
           legion_pair_battle_card_uniqid12, legion_pair_battle_card_uniqid13, legion_pair_battle_card_uniqid14,
           legion_pair_battle_card_uniqid15, legion_pair_battle_card_uniqid16, legion_pair_battle_card_uniqid17,
           legion_pair_battle_card_uniqid18, legion_pair_battle_card_uniqid19, legion_pair_battle_card_uniqid20,
           legion_pair_battle_card_uniqid21, legion_pair_battle_card_uniqid22, legion_pair_battle_card_uniqid23,
           legion_pair_battle_card_uniqid24, legion_pair_battle_card_uniqid25, legion_pair_assist_card_uniqid1,
           legion_pair_assist_card_uniqid2, legion_pair_assist_card_uniqid3, legion_pair_assist_card_uniqid4,
           legion_pair_assist_card_uniqid5, legion_pair_assist_card_uniqid6, legion_pair_assist_card_uniqid7,
           legion_pair_assist_card_uniqid8, legion_pair_assist_card_uniqid9, legion_pair_assist_card_uniqid10,
           legion_pair_assist_card_uniqid11, legion_pair_assist_card_uniqid12, legion_pair_assist_card_uniqid13,
           legion_pair_assist_card_uniqid14, legion_pair_assist_card_uniqid15, legion_pair_assist_card_uniqid16,
           legion_pair_assist_card_uniqid17, legion_pair_assist_card_uniqid18, legion_pair_assist_card_uniqid19,
           legion_pair_assist_card_uniqid20, legion_pair_assist_card_uniqid21, legion_pair_assist_card_uniqid22,
           legion_pair_assist_card_uniqid23, legion_pair_assist_card_uniqid24, legion_pair_assist_card_uniqid25,
           legion_pair_hp1, legion_pair_hp2, legion_pair_hp3, legion_pair_hp4, legion_pair_hp5, legion_pair_hp6,
           legion_pair_hp7, legion_pair_hp8, legion_pair_hp9, legion_pair_hp10, legion_pair_hp11, legion_pair_hp12,
           legion_pair_hp13, legion_pair_hp14, legion_pair_hp15, legion_pair_hp16, legion_pair_hp17, legion_pair_hp18,
           legion_pair_hp19, legion_pair_hp20, legion_pair_hp21, legion_pair_hp22, legion_pair_hp23, legion_pair_hp24,
           legion_pair_hp25, sp_gauge, order_pair_idx1, order_pair_idx2, order_pair_idx3, order_pair_idx4,
           order_pair_idx5, order_pair_idx6, order_pair_idx7, order_pair_idx8, order_pair_idx9, order_pair_idx10,
           order_pair_idx11, order_pair_idx12, order_pair_idx13, order_pair_idx14, order_pair_idx15, order_pair_idx16,
           order_pair_idx17, order_pair_idx18, order_pair_idx19, order_pair_idx20, order_pair_idx21, order_pair_idx22,
           order_pair_idx23, order_pair_idx24, order_pair_idx25, order_pair_idx26, order_pair_idx27, order_pair_idx28,
           order_pair_idx29, order_pair_idx30)
};

// Empty like UserDungeonInfoList: it holds no UserLegionInfo, and code that needs the legions must
// get them from elsewhere.
struct UserLegionInfoList {
  DESCRIBE(UserLegionInfoList)
};

struct UserPlayDungeonInfo {
  int32_t dungeonid = 0;
  // Has the same width as UserLegionInfo::idx, so the two compare without loss. An int8_t goes to
  // a C++ stream as a character, so cast it to int before printing.
  int8_t now_legion_idx = 0;
  // Unsigned, so subtracting a larger number wraps around: 5 - 8 gives 4294967291, not -3.
  uint32_t stage_reward_rate_up = 0;
  DESCRIBE(UserPlayDungeonInfo, dungeonid, now_legion_idx, stage_reward_rate_up)
};

struct UserPlayQuestInfo {
  int32_t questid = 0;
  PlayQuestState state{};
  DESCRIBE(UserPlayQuestInfo, questid, state)
};

// One spot and the event that has spawned on it. The fields that begin with spawn_ describe that
// event, so they have to be replaced together when the event changes; otherwise the state of one
// event stands beside the rarity of another.
struct UserSpotInfo {
  int32_t spotid = 0;
  int32_t spawn_spot_eventid = 0;
  SpotEventState spawn_event_state{};
  // The rarity before the event; its counterpart spawn_after_rarity comes two fields later, so the
  // two are not neighbours in the description either.
  Rarity spawn_before_rarity{};
  SpotEventType spawn_event_type{};
  int8_t spawn_is_first_clear = 0;
  Rarity spawn_after_rarity{};
  // May hold no ids, one or several, so take none for granted when reading the first.
  std::vector<int32_t> spawn_charaids;
  int64_t spawn_limit_story_uniqid = 0;
  DESCRIBE(UserSpotInfo, spotid, spawn_spot_eventid, spawn_event_state, spawn_before_rarity, spawn_event_type,
           spawn_is_first_clear, spawn_after_rarity, spawn_charaids, spawn_limit_story_uniqid)
};

// Another record without fields; the spots themselves are not in it.
struct UserSpotInfoList {
  DESCRIBE(UserSpotInfoList)
};

struct StoryEventBossDetail {
  int32_t past_max_chr_bonus = 0;
  DESCRIBE(StoryEventBossDetail, past_max_chr_bonus)
};

// Holds exactly one reward by value, so a count that gives several rewards needs several records.
struct StoryBookSubgoalTotalRewardInfo {
  int32_t count = 0;
  StoryBookSubgoalTotalRewardState state{};
  cache::RewardSimple reward_simple;
  DESCRIBE(StoryBookSubgoalTotalRewardInfo, count, state, reward_simple)
};

// One user with one storyid and a list of clears, each with its own deck. The user's name and card
// are copies and do not follow later changes of the profile.
struct StoryTowerClearUserInfo {
  int32_t userid = 0;
  std::string user_name;
  int32_t profile_cardid = 0;
  int32_t storyid = 0;
  std::vector<cache::StoryTowerClearCache> story_tower_clear;
  DESCRIBE(StoryTowerClearUserInfo, userid, user_name, profile_cardid, storyid, story_tower_clear)
};

// Shares its first three fields with StoryTowerClearUserInfo but carries only the highest story
// and its time, without any decks.
struct StoryTowerClearHighestUserInfo {
  int32_t userid = 0;
  std::string user_name;
  int32_t profile_cardid = 0;
  int32_t clear_highest_storyid = 0;
  uint32_t clear_time = 0;
  DESCRIBE(StoryTowerClearHighestUserInfo, userid, user_name, profile_cardid, clear_highest_storyid, clear_time)
};

} // namespace proto
