/*
 * Turns scores into ranking lists and pays out what a place gives. Rows are built first, for a
 * guild, a person, a guild member or the player, and carry a score but no place. RankingOf then
 * sorts them, works out the places and adds the rewards from the "rankings" table. PayPlace takes
 * such a finished ranking and sends the presents for the own place, so it has to come after
 * RankingOf. The table is read through the turn, and nothing is kept here between calls.
 */
#include "Rankings.h"

#include <algorithm>

#include "Goods.h"
#include "records/player/Battles.h"
#include "records/player/User.h"
#include "servers/battle/Parties.h"
#include "servers/rules/Days.h"
#include "servers/rules/Guilds.h"
#include "servers/rules/Opponents.h"

namespace servers {
namespace {

// The rows of a ranking have to stand in order of `last`, because PlacesOf derives where a range
// begins from the row before it.
struct RankingReward {
  // SampleScore reads this from the first row of a ranking; it is the score at skill 1000.
  int64_t best = 0;
  int32_t percent = 0; // 1 when the places are shares of all, in per cent
  // The last place, or per cent, that still gets this reward; 0 leaves the range open at its end.
  int32_t last = 0;
  RewardType type{};
  int32_t id = 0;
  int32_t num = 0;
  DESCRIBE(RankingReward, best, percent, last, type, id, num)
};
using RankingContainer = IntKeyContainerBase<GroupRow<RankingType, RankingReward>>;
const TableClass<RankingContainer> rankings("rankings");

// Gives a copy of the rows, and an empty list for a ranking that the table doesn't know, so
// callers must check before they look at the first row.
std::vector<RankingReward> RewardsOf(const SocialTurn& turn, RankingType type) {
  const auto group = turn.Table<RankingContainer>().Get(int32_t(type));
  return group ? group->container.items : std::vector<RankingReward>();
}

// A row for each last place; those that have the same one give their rewards together.
std::vector<proto::RankingRewardInfo> PlacesOf(const std::vector<RankingReward>& rewards) {
  std::vector<proto::RankingRewardInfo> places;
  for (const RankingReward& reward : rewards) {
    // With `last` at 1, 1 and 10, the first two rows share the range 1 to 1, and the third opens
    // the range 2 to 10.
    if (places.empty() || places.back().max_rank != reward.last) {
      places.push_back({places.empty() ? 1 : places.back().max_rank + 1, reward.last, {}});
    }
    places.back().rewards.push_back(servers::RewardOf(reward.type, reward.id, reward.num));
  }
  return places;
}

// Rounds up, so that place 3 of 8 is (300 + 7) / 8 = 38 per cent. The product is taken in 64 bits
// so that large places don't overflow, the divisor is at least 1 for an empty ranking, and the
// result stays within 1 and 100.
int32_t PercentOf(int32_t place, size_t all) {
  return std::clamp(int32_t((int64_t{place} * 100 + int64_t(all) - 1) / std::max<int64_t>(int64_t(all), 1)), 1, 100);
}

// Fills just one kind of detail, depending on the ranking. The season high score needs no deck and
// is done before Introduce is called; the others show the person as a guild member with their
// cards.
void ShowPerson(const SocialTurn& turn, RankingType type, const Opponent& person, GuildPostType post,
                proto::RankingUserInfo& row) {
  if (type == RankingType::EventFloodCoopRankingInfinitySeasonHighScore) {
    row.detail.ev_fcoop_season_ranking_user = {{person.userid, person.name, person.profile_cardid, person.titles, {}}};
    return;
  }
  cache::RankingGuildMemberCache member{.userid = person.userid,
                                        .name = person.name,
                                        .user_rank = person.rank,
                                        .battle_cardids = {},
                                        .battle_card_statuses = {},
                                        .guild_post_type = post,
                                        .select_user_titles = person.titles};
  // Power and cards come from the first deck of what Introduce gives, so it has to bring at least
  // one.
  const auto shown = Introduce(turn, person);
  for (const cache::BattleDeckCardCache& card : shown.buser.player.decks.at(0).cards) {
    member.deck_power += card.power;
    member.battle_cardids.push_back(card.battle_card.battle_cardid);
    member.battle_card_statuses.push_back(card.battle_card.card_grow);
  }
  row.detail.ranking_guild_member = {member};
}

} // namespace

// With a best score of 50000, a skill of 800 and half of the time gone, this gives 50000 * 800 /
// 1000 * 0.5 = 20000. The share is clamped, so the score stops growing once the time is over. A
// ranking without rows gives 0.
int64_t SampleScore(const SocialTurn& turn, RankingType type, int32_t skill, double share) {
  const std::vector<RankingReward> rewards = RewardsOf(turn, type);
  return rewards.empty() ? 0 : int64_t(double(rewards[0].best) * skill / 1000 * std::clamp(share, 0.0, 1.0));
}

proto::RankingUserInfo RankingRow(const SocialTurn& turn, const Guild& guild, int64_t score) {
  const proto::GuildInfo& info = guild.info;
  // The leader may not be found; the row then goes out with 0 as their card.
  const auto leader = FindNeighbour(turn, LeaderOf(guild).userid);
  const cache::RankingGuildCache shown{.guildid = info.guildid,
                                       .name = info.name,
                                       .rank = info.rank,
                                       .total_exp = info.total_exp,
                                       .comment = info.comment,
                                       .member_num = int32_t(guild.members.size()),
                                       .guild_title = info.guild_title,
                                       .leader_profile_cardid = leader ? leader->profile_cardid : 0,
                                       .league_result = {},
                                       .is_instant_guild = {}};
  proto::RankingUserInfo row{.name = info.name, .score_point = score, .detail = {}};
  row.detail.ranking_guild = {shown};
  // A first day other than 0 is what tells an instant guild from an ordinary one.
  const bool isInstant = guild.first_day != 0;
  if (isInstant) row.detail.ranking_guild[0].is_instant_guild = {1};
  return row;
}

proto::RankingUserInfo RankingRow(const SocialTurn& turn, RankingType type, const GuildMember& member, int64_t score) {
  proto::RankingUserInfo row{.score_point = score, .detail = {}};
  const auto who = FindOpponent(turn, member.userid, DeckType::Common);
  // Who can't be found keeps a row with the score but without name or details, and so still counts
  // when places are worked out.
  if (!who) return row;
  row.name = who->name;
  ShowPerson(turn, type, *who, member.post, row);
  return row;
}

// The key of a person is the negative of their user id, hence the sign changes. Who is in no guild
// is shown as a member with nothing but the id set. Where GuildOf finds a guild, the person must
// be among its members, since the result of FindMember is used unchecked.
proto::RankingUserInfo RankingRow(const SocialTurn& turn, RankingType type, const PersonRow& person, int64_t score) {
  Guild* guild = GuildOf(turn, -person.key);
  return RankingRow(turn, type, guild ? *FindMember(*guild, -person.key) : GuildMember{.userid = -person.key}, score);
}

// The player's post comes from their own guild record and not from the guild's member list.
proto::RankingUserInfo RankingRow(const SocialTurn& turn, RankingType type, int64_t score) {
  proto::RankingUserInfo row{.score_point = score, .detail = {}};
  const auto own = FindOpponent(turn, turn.player->userid, DeckType::Common);
  if (!own) return row;
  row.name = own->name;
  const auto guild = turn.Find<proto::UserGuildInfo>();
  ShowPerson(turn, type, *own, guild ? guild->post_type : GuildPostType::None, row);
  return row;
}

proto::RankingInfo RankingOf(const SocialTurn& turn, RankingType type, std::vector<proto::RankingUserInfo> others,
                             const proto::RankingUserInfo* own) {
  proto::RankingInfo ranking{.ranking_type = type,
                             .ranking_rank = {},
                             .ranking_rank_per = {},
                             .summary_time = {ClockTime(turn).ToText("MM/dd HH:mm")},
                             .league_result = {},
                             .ranking_users = std::move(others),
                             .ranking_rewards = {},
                             .ranking_per_rewards = {}};
  auto& rows = ranking.ranking_users;
  if (own) rows.insert(rows.begin(), *own); // before others with the same score
  // Stable, because the own row was put in front and must stay ahead of equal scores.
  std::ranges::stable_sort(rows, std::greater(), &proto::RankingUserInfo::score_point);
  // A place is one more than the number of better scores, so equal scores share it: 500, 300, 300
  // and 100 get the places 1, 2, 2 and 4. As it depends on the score alone, the own place is found
  // without looking for the own row.
  const auto placeOf = [&](int64_t score) {
    const auto isBetter = [=](const proto::RankingUserInfo& row) { return row.score_point > score; };
    return int32_t(std::ranges::count_if(rows, isBetter)) + 1;
  };
  for (proto::RankingUserInfo& row : rows) {
    row.ranking_rank = placeOf(row.score_point);
    row.ranking_rank_per = PercentOf(row.ranking_rank, rows.size());
  }
  // Without an own row these lists stay empty, which PayPlace takes as having no place.
  if (own) {
    ranking.score_point = own->score_point;
    ranking.ranking_rank = {placeOf(own->score_point)};
    ranking.ranking_rank_per = {PercentOf(ranking.ranking_rank[0], rows.size())};
  }
  const std::vector<RankingReward> rewards = RewardsOf(turn, type);
  // The first row decides for the whole ranking whether its ranges are places or per cents, and
  // the ranges go into the matching list only.
  const bool isShare = !rewards.empty() && rewards[0].percent != 0;
  (isShare ? ranking.ranking_per_rewards : ranking.ranking_rewards) = PlacesOf(rewards);
  return ranking;
}

std::vector<cache::RewardSimple> RankingRewards(const SocialTurn& turn, RankingType type, int32_t place, size_t all) {
  const std::vector<RankingReward> rewards = RewardsOf(turn, type);
  const bool isShare = !rewards.empty() && rewards[0].percent != 0;
  // Place 3 of 40 is (300 + 39) / 40 = 8 per cent, so it falls into a range from 6 to 10. In a
  // ranking by places, `all` has no effect.
  const int32_t reached = isShare ? PercentOf(place, all) : place;
  for (const proto::RankingRewardInfo& row : PlacesOf(rewards)) {
    // The first range that fits wins. A place beyond the last closed range gets an empty list.
    if (reached >= row.min_rank && (reached <= row.max_rank || row.max_rank == 0)) return row.rewards;
  }
  return {};
}

std::optional<proto::RankingResultInfo> PayPlace(SocialTurn& turn, const proto::RankingInfo& ranking) {
  if (ranking.ranking_rank.empty()) return std::nullopt;
  const int32_t place = ranking.ranking_rank[0];
  proto::RankingResultInfo result{
      .ranking_type = ranking.ranking_type, .rank = place, .score_point = ranking.score_point, .rewards = {}};
  // The own row is among the ranking's users, so their number is the size that the per cent has to
  // be taken from.
  for (cache::RewardSimple reward : RankingRewards(turn, ranking.ranking_type, place, ranking.ranking_users.size())) {
    if (reward.type == RewardType::UserTitleRanking) { // it tells the best place
      const auto title = turn.Find<proto::UserUserTitleInfo>(reward.id);
      // A lower number is better. Who holds the title for place 3 and now comes 5th gets neither
      // the present nor a line in the result; coming 2nd, they get it again with 2 in it.
      if (title && title->user_title_param <= place) continue;
      reward.param1 = place;
    }
    SendPresent(turn, reward, PresentBoxReason::Ranking);
    result.rewards.push_back({.type = reward.type, .id = reward.id, .num = reward.num, .param1 = reward.param1});
  }
  return result;
}

} // namespace servers
