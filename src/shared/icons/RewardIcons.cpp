#include "shared/icons/RewardIcons.h"

#include "data/tables/ItemTables.h"
#include "shared/icons/Icon.h"
#include "shared/icons/IconPartsRarity.h"
#include "shared/icons/RewardIconListItem.h"
#include "ui/lists/FilledList.h"

void ShowStarsOfStatusItem(const Icon& icon, const cache::RewardSimple& reward) {
  const auto item = reward.type == RewardType::Item ? ItemContainer::Find(reward.id) : nullptr;
  if (!icon.rarity || !ItemContainerEx::IsCharaStatusUp(item)) return;
  icon.rarity->SetRarity(item->rarity);
  icon.rarity->SetVisble(item->rarity != Rarity::None);
}

void ShowRewardIcons(const engine::Ref<DynamicList>& list, const std::vector<cache::RewardSimple>& rewards) {
  if (!list) return;
  const auto rewardAt = [rewards](int index) {
    return size_t(index) < rewards.size() ? rewards[size_t(index)] : cache::RewardSimple();
  };
  const DynamicList* owner = list.Get();
  ShowRows<RewardIconListItem>(list, int(rewards.size()), owner, [owner, rewardAt](RewardIconListItem& row) {
    row.getRewardFunc = {owner, rewardAt};
    row.getButtonClickEventFunc = [](int) { return std::string("OpenItemSimpleDetail"); };
    row.getLongButtonClickEventFunc = row.getButtonClickEventFunc;
  });
  list->UpdateAllItem();
}
