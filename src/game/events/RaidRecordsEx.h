#pragma once

#include <cstdint>
#include <vector>

#include "records/data/Rankings.h"

namespace proto {
struct GetEventRaidDailyHighScoreListReceiveData;
struct GetEventRaidRankingReceiveData;
struct GetEventRaidTopReceiveData;
} // namespace proto

// What the replies about raids say of scores. The last day is today.

namespace GetEventRaidTopReceiveDataEx {

int64_t GetDailyHighScore(const proto::GetEventRaidTopReceiveData& top_data);
int64_t GetRaidScore(const proto::GetEventRaidTopReceiveData& top_data); // of all days

} // namespace GetEventRaidTopReceiveDataEx

namespace GetEventRaidDailyHighScoreListReceiveDataEx {

int64_t GetDailyHighScore(const proto::GetEventRaidDailyHighScoreListReceiveData& daily_high_score_data);
int64_t GetRaidScore(const proto::GetEventRaidDailyHighScoreListReceiveData& daily_high_score_data);

} // namespace GetEventRaidDailyHighScoreListReceiveDataEx

namespace GetEventRaidRankingReceiveDataEx {

using RankingData = proto::GetEventRaidRankingReceiveData;

const proto::RankingInfo* GetRankingInfo(const RankingData& ranking_data, RankingType ranking_type); // null for none
int64_t GetRankingScore(const RankingData& ranking_data, RankingType ranking_type); // -1 while nobody is in it
std::vector<proto::RankingRewardInfo> GetRankingReward(const RankingData& ranking_data, RankingType ranking_type);

} // namespace GetEventRaidRankingReceiveDataEx
