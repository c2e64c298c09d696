/*
 * Gives the rows of a reward list what they ask for by index: the reward and the event that opens
 * its details. The functions are set on rows that exist and, through the list's callback, on those
 * created later.
 */
#include "pages/missions/MissionRewards.h"

#include "shared/dialogs/CommonListItem.h"
#include "shared/icons/RewardIconListItem.h"
#include "ui/lists/DynamicListEx.h"

namespace {

using Rewards = std::vector<cache::RewardSimple>;

// Tested before the cast, as a negative index would turn into a huge size_t.
bool IsIn(const Rewards& rewards, int index) {
  return index >= 0 && size_t(index) < rewards.size();
}

std::string DetailEvent(const Rewards& rewards, int index) {
  const bool isRune = IsIn(rewards, index) && rewards[size_t(index)].type == RewardType::Rune;
  return isRune ? "RuneDetail" : "OpenItemSimpleDetail";
}

// Lists have either kind of rows.
void Give(DynamicListItemBase& item, const Rewards& rewards) {
  // The functions hold their own copy of the rewards, because they are called after the caller's
  // vector may be gone.
  if (auto* row = item.As<CommonListRewardIconItem>()) {
    row->getRewardFunc = {row, [rewards](int index) {
                            return IsIn(rewards, index) ? std::make_shared<cache::RewardSimple>(rewards[size_t(index)])
                                                        : nullptr;
                          }};
    row->getLongButtonClickEventFunc = {row, [rewards](int index) { return DetailEvent(rewards, index); }};
  } else if (auto* icon = item.As<RewardIconListItem>()) {
    icon->getRewardFunc = {
        icon, [rewards](int index) { return IsIn(rewards, index) ? rewards[size_t(index)] : cache::RewardSimple(); }};
    icon->getButtonClickEventFunc = {icon, [](int) { return std::string("OpenItemSimpleDetail"); }};
  }
}

} // namespace

void ShowMissionRewards(DynamicList& list, const Rewards& rewards, size_t seen) {
  list.OnCreateItemCallback = {&list, [rewards](DynamicListItemBase& item, int, int, int) { Give(item, rewards); }};
  for (const auto& item : list.GetItemList()) {
    if (item) Give(*item, rewards);
  }
  // With seen at 2, two rewards stand still and a third makes the strip movable.
  list.horizontal = rewards.size() > seen;
  // Comes after the functions are set, so that rows made or drawn here already find their rewards.
  DynamicListEx::Initialize(list, int(rewards.size()));
  list.UpdateAllItem(true);
}
