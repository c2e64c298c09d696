#pragma once

#include <string>
#include <vector>

#include "records/methods/Story.h"

// Questions about the records of quests that were played.

namespace QuestHistoryInfoEx {

bool IsGetResult(const proto::QuestHistoryInfo& history);

} // namespace QuestHistoryInfoEx

namespace QuestInfoEx {

std::string EnemyName(const proto::QuestInfo& quest); // of its last boss; empty without one

} // namespace QuestInfoEx

namespace QuestRewardInfoEx {

// What the quest gives, then what its battle has given.
std::vector<cache::RewardCommon> GetRewards(const proto::QuestRewardInfo& quest);

} // namespace QuestRewardInfoEx

namespace ReceiveQuestRewardReceiveDataEx {

std::vector<cache::RewardCommon> GetRewards(const proto::ReceiveQuestRewardReceiveData& received);

} // namespace ReceiveQuestRewardReceiveDataEx

namespace ReceiveQuestRewardListReceiveDataEx {

// Of all quests together; what is the same is added up.
std::vector<cache::RewardCommon> GetRewards(const proto::ReceiveQuestRewardListReceiveData& received);

} // namespace ReceiveQuestRewardListReceiveDataEx
