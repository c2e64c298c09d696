/*
 * Reads results and boss names from quest records and gathers their rewards into flat lists. The
 * rewards of one quest are only joined, while those of several quests are first summed by AddUp.
 */
#include "game/quests/QuestRecords.h"

#include <algorithm>

#include "game/rewards/RewardRecords.h"

namespace {

using Rewards = std::vector<cache::RewardCommon>;

Rewards Join(Rewards first, const Rewards& second) {
  first.insert(first.end(), second.begin(), second.end());
  return first;
}

// Searches `sum` anew for each reward, so duplicates within `more` merge as well: 3 and then 2 of
// the same reward become one entry of 5.
void AddUp(Rewards& sum, const Rewards& more) {
  for (const cache::RewardCommon& reward : more) {
    const auto same = std::ranges::find_if(
        sum, [&reward](const cache::RewardCommon& one) { return RewardCommonEx::IsSameReward(one, reward); });
    same != sum.end() ? void(same->num += reward.num) : sum.push_back(RewardCommonEx::Clone(reward));
  }
}

} // namespace

bool QuestHistoryInfoEx::IsGetResult(const proto::QuestHistoryInfo& history) {
  return history.game_result != GameResult::None;
}

std::string QuestInfoEx::EnemyName(const proto::QuestInfo& quest) {
  // Searching from the back makes the last boss the first match.
  const auto boss =
      std::find_if(quest.enemies.rbegin(), quest.enemies.rend(), [](const auto& enemy) { return enemy.is_boss > 0; });
  return boss != quest.enemies.rend() ? boss->name : "";
}

Rewards QuestRewardInfoEx::GetRewards(const proto::QuestRewardInfo& quest) {
  return Join(quest.rewards, quest.battle_rewards);
}

Rewards ReceiveQuestRewardReceiveDataEx::GetRewards(const proto::ReceiveQuestRewardReceiveData& received) {
  return Join(received.rewards, received.battle_rewards);
}

Rewards ReceiveQuestRewardListReceiveDataEx::GetRewards(const proto::ReceiveQuestRewardListReceiveData& received) {
  // The two sums stay apart until the end, so a reward that was both given and won remains two
  // entries.
  Rewards given, won;
  for (const proto::QuestRewardInfo& quest : received.quest_rewards) {
    AddUp(given, quest.rewards);
    AddUp(won, quest.battle_rewards);
  }
  return Join(std::move(given), won);
}
