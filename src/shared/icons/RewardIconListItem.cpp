/*
 * Fills one list row: first the touch with the row's index, then the icon.
 */
#include "shared/icons/RewardIconListItem.h"

#include "game/rewards/RewardRecords.h"
#include "shared/icons/Icon.h"
#include "shared/icons/IconPartsNum.h"

COMPONENT_FIELDS(RewardIconListItem, cmp_Icon)

void RewardIconListItem::Show(const cache::RewardSimple& reward, IconDetails::Touch touch) {
  IconDetails::SetTouch(*cmp_Icon, touch, "OpenItemSimpleDetail", nowIndex);
  cmp_Icon->SetRewardIcon(reward);
  // Comes after SetRewardIcon, because setting up the reward could show the number again.
  if (cmp_Icon->num && RewardSimpleEx::IsTitleReward(reward)) {
    cmp_Icon->num->SetVisble(false);
    cmp_Icon->num->SetVisbleLevel(false);
  }
}
