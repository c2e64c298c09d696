// What the pages of quests ask for besides the battle: skips, rewards for stars, and how the guild does in the towers.
#include "data/tables/BattleTables.h"
#include "data/tables/StoryId.h"
#include "data/tables/StoryTables.h"
#include "records/methods/Story.h"
#include "records/player/ServerConst.h"
#include "records/player/Story.h"
#include "records/player/User.h"
#include "servers/rules/Days.h"
#include "servers/rules/Missions.h"
#include "servers/rules/Previews.h"
#include "servers/rules/Stars.h"
#include "servers/rules/Stories.h"
#include "servers/rules/Teams.h"
#include "servers/rules/Victories.h"

namespace servers {
namespace {

using proto::GetStoryTowerClearGuildMemberReceiveData;
using proto::GetStoryTowerClearGuildMemberSendData;
using proto::GetStoryTowerClearHighestGuildMemberReceiveData;
using proto::GetStoryTowerClearHighestGuildMemberSendData;
using proto::ReceiveStoryBookSubgoalTotalRewardAllReceiveData;
using proto::ReceiveStoryBookSubgoalTotalRewardAllSendData;
using proto::ReceiveStoryBookSubgoalTotalRewardReceiveData;
using proto::ReceiveStoryBookSubgoalTotalRewardSendData;
using proto::ReceiveStorySeriesSubgoalTotalRewardAllReceiveData;
using proto::ReceiveStorySeriesSubgoalTotalRewardAllSendData;
using proto::ReceiveStorySeriesSubgoalTotalRewardReceiveData;
using proto::ReceiveStorySeriesSubgoalTotalRewardSendData;

proto::SkipStoryReceiveData SkipStory(SocialTurn& turn, const proto::SkipStorySendData& request) {
  const auto story = turn.Find<proto::UserStoryInfo>(request.storyid);
  const auto row = turn.Table<StoryContainer>().Get(request.storyid);
  const bool isAllowed =
      row && story && HasAllSubgoals(*story) && !StoryId::IsTower(row->key) && row->bossType != BossType::VeryHard;
  if (!isAllowed) Refuse(SvErr::Generic, "このステージは、まだスキップできません。");
  if (request.use_num < 1 || request.use_num > turn.Constants().story_skip_use_max) {
    Refuse(SvErr::Generic, "一度にスキップできる回数をこえています。");
  }
  RefuseAfterEvent(turn, request.storyid);
  PayForStory(turn, request.storyid, request.use_num);
  CountPlays(turn, request.storyid, request.use_num);
  proto::SkipStoryReceiveData reply;
  for (int32_t i = 0; i < request.use_num; i++) {
    reply.reward_lists.push_back({RewardSkip(turn, request.storyid)});
    Count(turn, RecordCountType::StorySkip);
  }
  if (turn.common.chance.Happens(request.use_num, 20)) reply.bonus_rewards = RewardSkipBonus(turn, request.storyid);
  return reply;
}

ReceiveStoryBookSubgoalTotalRewardReceiveData ReceiveStoryBookSubgoalTotalReward(
    SocialTurn& turn, const ReceiveStoryBookSubgoalTotalRewardSendData& request) {
  auto rewards = ReceiveBookStars(turn, request.story_bookid, request.is_hard, request.subgoal_clear_count);
  if (rewards.empty()) Refuse(SvErr::Generic, "受け取れるごほうびがありません。");
  return {std::move(rewards)};
}

ReceiveStoryBookSubgoalTotalRewardAllReceiveData ReceiveStoryBookSubgoalTotalRewardAll(
    SocialTurn& turn, const ReceiveStoryBookSubgoalTotalRewardAllSendData& request) {
  auto rewards = ReceiveBookStars(turn, request.story_bookid, false, 0);
  const auto hard = ReceiveBookStars(turn, request.story_bookid, true, 0);
  rewards.insert(rewards.end(), hard.begin(), hard.end());
  if (rewards.empty()) Refuse(SvErr::Generic, "受け取れるごほうびがありません。");
  return {std::move(rewards)};
}

ReceiveStorySeriesSubgoalTotalRewardReceiveData ReceiveStorySeriesSubgoalTotalReward(
    SocialTurn& turn, const ReceiveStorySeriesSubgoalTotalRewardSendData& request) {
  return {ReceiveSeriesStars(turn, request.story_seriesid, request.subgoal_clear_count)};
}

ReceiveStorySeriesSubgoalTotalRewardAllReceiveData ReceiveStorySeriesSubgoalTotalRewardAll(
    SocialTurn& turn, const ReceiveStorySeriesSubgoalTotalRewardAllSendData& request) {
  return {ReceiveSeriesStars(turn, request.story_seriesid, 0)};
}

// A floor is as hard as its level says.
int32_t LevelOf(const SocialTurn& turn, int32_t storyid) {
  const auto battle = BattleContentContainerEx::Get(&turn.Table<BattleContentContainer>(), BattleType::Story, storyid);
  return battle ? battle->lv : 0;
}

// Everybody was there when they were last at home, the higher floors later.
int64_t ClearTime(const SocialTurn& turn, const PersonRow& person, int32_t storyid) {
  return turn.Now() - person.hours * hour - (person.rank - LevelOf(turn, storyid)) * day / 4;
}

GetStoryTowerClearGuildMemberReceiveData GetStoryTowerClearGuildMember(
    SocialTurn& turn, const GetStoryTowerClearGuildMemberSendData& request) {
  constexpr int32_t fewestActions = 9, mostSkill = 1000;
  GetStoryTowerClearGuildMemberReceiveData reply;
  const int32_t power = PreviewOf(turn, BattleType::Story, request.storyid).need_power;
  for (const PersonRow* person : GuildMates(turn)) {
    if (person->rank < LevelOf(turn, request.storyid)) continue;
    const int64_t time = ClearTime(turn, *person, request.storyid) + gameZone;
    reply.story_tower_clear_user_infos.push_back(
        {.userid = -person->key,
         .user_name = person->name,
         .profile_cardid = person->profile_cardid,
         .storyid = request.storyid,
         .story_tower_clear = {{.clear_action_count = fewestActions + (mostSkill - person->skill) / 40,
                                .deck_power = power + power * person->skill / mostSkill,
                                .deck = DeckOf(turn, *person),
                                .clear_time = engine::DateTime::FromUnixSeconds(time).ToText("yyyy-MM-dd HH:mm:ss")}}});
  }
  return reply;
}

GetStoryTowerClearHighestGuildMemberReceiveData GetStoryTowerClearHighestGuildMember(
    SocialTurn& turn, const GetStoryTowerClearHighestGuildMemberSendData& request) {
  GetStoryTowerClearHighestGuildMemberReceiveData reply;
  for (const PersonRow* person : GuildMates(turn)) {
    int32_t highest = 0;
    for (const StoryRow& row : turn.Table<StoryContainer>().items) {
      const bool isOfTower = row.key / StoryId::LargeNum == request.story_seriesid;
      if (isOfTower && person->rank >= LevelOf(turn, row.key)) highest = std::max(highest, row.key);
    }
    reply.story_tower_clear_highest_user_infos.push_back(
        {.userid = -person->key,
         .user_name = person->name,
         .profile_cardid = person->profile_cardid,
         .clear_highest_storyid = highest,
         .clear_time = highest == 0 ? 0 : uint32_t(ClearTime(turn, *person, highest))});
  }
  std::ranges::stable_sort(reply.story_tower_clear_highest_user_infos, std::greater(),
                           &proto::StoryTowerClearHighestUserInfo::clear_highest_storyid);
  return reply;
}

const SocialMethods quests{answers<GetStoryTowerClearGuildMember>,
                           answers<GetStoryTowerClearHighestGuildMember>,
                           answers<SkipStory>,
                           answers<ReceiveStoryBookSubgoalTotalReward>,
                           answers<ReceiveStoryBookSubgoalTotalRewardAll>,
                           answers<ReceiveStorySeriesSubgoalTotalReward>,
                           answers<ReceiveStorySeriesSubgoalTotalRewardAll>};

} // namespace
} // namespace servers
