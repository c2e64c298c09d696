#pragma once

#include <cstdint>
#include <vector>

#include "records/data/Common.h"
#include "shared/quests/QuestDropListItem.h"

// What a page of results shows of what was received: experience and money as numbers, all else as rows, those of one
// kind together.
struct ReceivedRewards {
  int64_t exp = 0;
  int64_t money = 0;
  std::vector<QuestDropListItem::RewardItem> items;

  void Add(const std::vector<cache::RewardCommon>& rewards);
  // As a row, even experience and money.
  void AddRow(const cache::RewardCommon& reward);
};
