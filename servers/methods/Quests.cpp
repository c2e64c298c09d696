// What the pages of quests ask for besides the battle: skips, rewards for stars, and how the guild does in the towers.
#include "data/tables/StoryId.h"
#include "data/tables/StoryTables.h"
#include "records/methods/Story.h"
#include "records/player/ServerConst.h"
#include "records/player/Story.h"
#include "records/player/User.h"
#include "servers/rules/Days.h"
#include "servers/rules/Guilds.h"
#include "servers/rules/Missions.h"
#include "servers/rules/Stars.h"
#include "servers/rules/Stories.h"
#include "servers/rules/Towers.h"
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

// Answers requests about stories outside their battles. Skipping checks the story and the number
// of skips, takes the payment, and then draws rewards once for each skip. The four requests for
// star rewards differ only in whether they mean a book or a series, and one step or all of them.
// The two tower requests go through the members of the player's guild and look up their victories,
// either at one story or the highest in a series.
proto::SkipStoryReceiveData SkipStory(SocialTurn& turn, const proto::SkipStorySendData& request) {
  const auto story = turn.Find<proto::UserStoryInfo>(request.storyid);
  const auto row = turn.Table<StoryContainer>().Get(request.storyid);
  // Row and story are tested first, because the later conditions read through them. Towers and
  // stories with a VeryHard boss stay closed to skipping even with all subgoals reached.
  const bool isAllowed =
      row && story && HasAllSubgoals(*story) && !StoryId::IsTower(row->key) && row->bossType != BossType::VeryHard;
  if (!isAllowed) Refuse(SvErr::Generic, "このステージは、まだスキップできません。");
  // Both ends of the range are allowed, 1 as well as story_skip_use_max. Without the lower bound,
  // a zero or negative number would go on to the payment and the counts.
  if (request.use_num < 1 || request.use_num > turn.Constants().story_skip_use_max) {
    Refuse(SvErr::Generic, "一度にスキップできる回数をこえています。");
  }
  RefuseAfterEvent(turn, request.storyid);
  // Payment comes after the checks above and before the first reward, so a request that they
  // refuse has cost nothing.
  PayForStory(turn, request.storyid, request.use_num);
  CountPlays(turn, request.storyid, request.use_num);
  proto::SkipStoryReceiveData reply;
  // Each skip has its own list of rewards and its own StorySkip count, while the payment and the
  // plays above take the whole number at once. With use_num 3, the reply has three lists.
  for (int32_t i = 0; i < request.use_num; i++) {
    reply.reward_lists.push_back({RewardSkip(turn, request.storyid)});
    Count(turn, RecordCountType::StorySkip);
  }
  // One draw is made for the whole request, with the number of skips as part of it, not one draw
  // for each skip. If it fails, bonus_rewards stays empty and the loop below does nothing.
  if (turn.common.chance.Happens(request.use_num, 20)) reply.bonus_rewards = RewardSkipBonus(turn, request.storyid);
  for (cache::RewardCommon& reward : reply.bonus_rewards) {
    // Only Normal is changed to Bonus; a reward with another view type keeps it.
    if (reward.view_type == RewardViewType::Normal) reward.view_type = RewardViewType::Bonus;
  }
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
  // Where the request for a single step passes its number of stars, this passes 0, and the series
  // request below does the same. Normal and hard are both received before the test for emptiness,
  // so it is refused only if neither brings anything.
  auto rewards = ReceiveBookStars(turn, request.story_bookid, false, 0);
  const auto hard = ReceiveBookStars(turn, request.story_bookid, true, 0);
  rewards.insert(rewards.end(), hard.begin(), hard.end());
  if (rewards.empty()) Refuse(SvErr::Generic, "受け取れるごほうびがありません。");
  return {std::move(rewards)};
}

ReceiveStorySeriesSubgoalTotalRewardReceiveData ReceiveStorySeriesSubgoalTotalReward(
    SocialTurn& turn, const ReceiveStorySeriesSubgoalTotalRewardSendData& request) {
  // Unlike for books, an empty result is not refused here: the client gets an empty list.
  return {ReceiveSeriesStars(turn, request.story_seriesid, request.subgoal_clear_count)};
}

ReceiveStorySeriesSubgoalTotalRewardAllReceiveData ReceiveStorySeriesSubgoalTotalRewardAll(
    SocialTurn& turn, const ReceiveStorySeriesSubgoalTotalRewardAllSendData& request) {
  return {ReceiveSeriesStars(turn, request.story_seriesid, 0)};
}

GetStoryTowerClearGuildMemberReceiveData GetStoryTowerClearGuildMember(
    SocialTurn& turn, const GetStoryTowerClearGuildMemberSendData& request) {
  GetStoryTowerClearGuildMemberReceiveData reply;
  const Guild* guild = GuildOf(turn, turn.player->userid);
  // Having no guild is no error; the list is just empty.
  if (!guild) return reply;
  for (const GuildMember& member : guild->members) {
    const auto who = FindNeighbour(turn, member.userid);
    const auto victory = FindTowerVictory(turn, member.userid, request.storyid);
    // Members who can't be found, or who have no victory at this story, are left out.
    if (!who || !victory) continue;
    // The zone's offset is added to the seconds before they become text, so the text shows the
    // game's own clock. The other tower request sends plain seconds instead.
    const auto time = engine::DateTime::FromUnixSeconds(victory->time + gameZone);
    reply.story_tower_clear_user_infos.push_back(
        {.userid = member.userid,
         .user_name = who->name,
         .profile_cardid = who->profile_cardid,
         .storyid = request.storyid,
         .story_tower_clear = {{.clear_action_count = victory->action_count,
                                .deck_power = victory->deck_power,
                                .deck = victory->deck,
                                .clear_time = time.ToText("yyyy-MM-dd HH:mm:ss")}}});
  }
  return reply;
}

GetStoryTowerClearHighestGuildMemberReceiveData GetStoryTowerClearHighestGuildMember(
    SocialTurn& turn, const GetStoryTowerClearHighestGuildMemberSendData& request) {
  GetStoryTowerClearHighestGuildMemberReceiveData reply;
  const Guild* guild = GuildOf(turn, turn.player->userid);
  if (!guild) return reply;
  for (const GuildMember& member : guild->members) {
    const auto who = FindNeighbour(turn, member.userid);
    if (!who) continue;
    // Stays at its defaults when no victory is found, and the member is listed all the same,
    // unlike in the request for one story.
    TowerVictory highest;
    for (const StoryRow& row : turn.Table<StoryContainer>().items) {
      // The quotient of the key is the series. Keys below the best victory so far are passed over
      // without a lookup, so the result doesn't depend on the order of the table.
      if (row.key / StoryId::LargeNum != request.story_seriesid || row.key < highest.storyid) continue;
      if (auto victory = FindTowerVictory(turn, member.userid, row.key)) highest = std::move(*victory);
    }
    reply.story_tower_clear_highest_user_infos.push_back({.userid = member.userid,
                                                          .user_name = who->name,
                                                          .profile_cardid = who->profile_cardid,
                                                          .clear_highest_storyid = highest.storyid,
                                                          .clear_time = uint32_t(highest.time)});
  }
  // The highest story comes first, and members with the same one keep the order they have in the
  // guild.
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
