#include "shared/icons/RewardIcons.h"

#include "shared/icons/RewardIconListItem.h"
#include "ui/lists/DynamicListEx.h"

void ShowRewardIcons(const engine::Ref<DynamicList>& list, const std::vector<cache::RewardSimple>& rewards) {
  if (!list) return;
  const auto rewardAt = [rewards](int index) {
    return size_t(index) < rewards.size() ? rewards[size_t(index)] : cache::RewardSimple();
  };
  const auto setUp = [owner = list.Get(), rewardAt](DynamicListItemBase& item, int, int, int) {
    auto* row = item.As<RewardIconListItem>();
    if (!row) return;
    row->getRewardFunc = {owner, rewardAt};
    row->getButtonClickEventFunc = [](int) { return std::string("OpenItemSimpleDetail"); };
    row->getLongButtonClickEventFunc = row->getButtonClickEventFunc;
  };
  for (const auto& item : list->GetItemList()) {
    if (item) setUp(*item, 0, 0, 0); // those that are there show others from now on
  }
  list->OnCreateItemCallback = {list.Get(), setUp};
  DynamicListEx::Initialize(*list, int(rewards.size()));
  list->UpdateAllItem();
}
