/*
 * Adds rarity stars to the icons of status items, and fills reward lists row by row.
 */
#include "shared/icons/RewardIcons.h"

#include "data/tables/ItemTables.h"
#include "shared/icons/Icon.h"
#include "shared/icons/IconPartsRarity.h"
#include "shared/icons/RewardIconListItem.h"

void ShowStarsOfStatusItem(const Icon& icon, const cache::RewardSimple& reward) {
  const auto item = reward.type == RewardType::Item ? ItemContainer::Find(reward.id) : nullptr;
  // A reward that isn't an item goes in as null and must be turned away here, before its rarity is
  // read.
  if (!icon.rarity || !ItemContainerEx::IsCharaStatusUp(item)) return;
  icon.rarity->SetRarity(item->rarity);
  // SetRarity shows its row even for None, so the whole part is hidden afterwards.
  icon.rarity->SetVisble(item->rarity != Rarity::None);
}

void ShowRewardIcons(const engine::Ref<DynamicList>& list, const std::vector<cache::RewardSimple>& rewards,
                     IconDetails::Touch touch) {
  if (!list) return;
  FillList<RewardIconListItem>(list, rewards, list.Get(),
                               [touch](auto& row, const auto& reward) { row.Show(reward, touch); });
  list->UpdateAllItem();
}
