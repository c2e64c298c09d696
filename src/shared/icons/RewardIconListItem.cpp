#include "shared/icons/RewardIconListItem.h"

#include "game/rewards/RewardRecords.h"
#include "shared/icons/Icon.h"
#include "shared/icons/IconDetails.h"
#include "shared/icons/IconPartsNum.h"

COMPONENT_FIELDS(RewardIconListItem, cmp_Icon)

void RewardIconListItem::Show(const cache::RewardSimple& reward) {
  IconDetails::SetTouch(*cmp_Icon, "OpenItemSimpleDetail", nowIndex, "OpenItemSimpleDetail");
  cmp_Icon->SetRewardIcon(reward);
  if (cmp_Icon->num && RewardSimpleEx::IsTitleReward(reward)) {
    cmp_Icon->num->SetVisble(false);
    cmp_Icon->num->SetVisbleLevel(false);
  }
}
