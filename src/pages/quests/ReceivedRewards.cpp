/*
 * Sums up rewards for the pages of results: Add keeps running totals of experience and money and
 * sends the rest to AddRow, which joins equal rewards into one row.
 */
#include "pages/quests/ReceivedRewards.h"

#include <algorithm>

#include "game/rewards/RewardManager.h"
#include "shared/icons/Icon.h"

void ReceivedRewards::Add(const std::vector<cache::RewardCommon>& rewards) {
  for (const cache::RewardCommon& reward : rewards) {
    if (reward.type == RewardType::ExpUser) {
      exp += reward.num;
    } else if (reward.type == RewardType::Money) {
      money += reward.num;
    } else {
      AddRow(reward);
    }
  }
}

void ReceivedRewards::AddRow(const cache::RewardCommon& reward) {
  if (Icon::GetSetupIconType(reward.type) == IconType::None) return; // experience for the characters
  const QuestDropListItem::RewardItem item(RewardManager::ConvertSimple(reward));
  const auto same = std::ranges::find_if(items, [&item](const QuestDropListItem::RewardItem& other) {
    const cache::RewardSimple &a = item.reward, &b = other.reward;
    return a.type == b.type && a.id == b.id && a.param1 == b.param1 && a.view_type == b.view_type;
  });
  // The number isn't compared above, so 3 and then 5 of one item become a single row of 8.
  if (same != items.end()) {
    same->reward.num += reward.num;
  } else {
    items.push_back(item);
  }
}
