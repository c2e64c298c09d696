/*
 * Takes scores and rewards out of the raid replies without changing them. The top reply and the
 * daily list both carry points by day, so they share two helpers: the last entry for today, the
 * sum for the raid score. Rankings are searched by type, and their score and rewards build on that
 * search.
 */
#include "game/events/RaidRecordsEx.h"

#include <algorithm>
#include <numeric>

#include "records/methods/PvpAndRaids.h"

namespace {

int64_t Today(const std::vector<int64_t>& days) {
  return days.empty() ? 0 : days.back();
}

int64_t Sum(const std::vector<int64_t>& days) {
  // The int64_t start makes the sum run in 64 bits; a plain 0 would add in int and cut large
  // totals.
  return std::accumulate(days.begin(), days.end(), int64_t{0});
}

} // namespace

int64_t GetEventRaidTopReceiveDataEx::GetDailyHighScore(const proto::GetEventRaidTopReceiveData& top_data) {
  return Today(top_data.daily_high_score_points);
}

int64_t GetEventRaidTopReceiveDataEx::GetRaidScore(const proto::GetEventRaidTopReceiveData& top_data) {
  return Sum(top_data.daily_high_score_points);
}

int64_t GetEventRaidDailyHighScoreListReceiveDataEx::GetDailyHighScore(
    const proto::GetEventRaidDailyHighScoreListReceiveData& daily_high_score_data) {
  return Today(daily_high_score_data.daily_high_score_points);
}

int64_t GetEventRaidDailyHighScoreListReceiveDataEx::GetRaidScore(
    const proto::GetEventRaidDailyHighScoreListReceiveData& daily_high_score_data) {
  return Sum(daily_high_score_data.daily_high_score_points);
}

namespace GetEventRaidRankingReceiveDataEx {

// The result points into ranking_data, so it holds only as long as that does.
const proto::RankingInfo* GetRankingInfo(const RankingData& ranking_data, RankingType ranking_type) {
  const auto& rankings = ranking_data.ranking_infos;
  const auto found = std::ranges::find(rankings, ranking_type, &proto::RankingInfo::ranking_type);
  return found != rankings.end() ? &*found : nullptr;
}

int64_t GetRankingScore(const RankingData& ranking_data, RankingType ranking_type) {
  const auto* ranking = GetRankingInfo(ranking_data, ranking_type);
  // -1 keeps an absent or empty ranking apart from a true score of 0.
  return ranking && !ranking->ranking_users.empty() ? ranking->score_point : -1;
}

std::vector<proto::RankingRewardInfo> GetRankingReward(const RankingData& ranking_data, RankingType ranking_type) {
  const auto* ranking = GetRankingInfo(ranking_data, ranking_type);
  return ranking ? ranking->ranking_rewards : std::vector<proto::RankingRewardInfo>();
}

} // namespace GetEventRaidRankingReceiveDataEx
