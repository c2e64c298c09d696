#include "shared/icons/RewardIconListItem.h"

#include "game/rewards/RewardRecords.h"
#include "shared/icons/Icon.h"
#include "shared/icons/IconPartsNum.h"
#include "shared/icons/SmallIconParts.h"
#include "ui/widgets/LongDownableButton.h"

COMPONENT_FIELDS(RewardIconListItem, cmp_Icon)

void RewardIconListItem::UpdateItem(int index, int, int) {
  SetButtonEvents(index);
  if (!getRewardFunc) return cmp_Icon->SetEmpty();
  const cache::RewardSimple reward = getRewardFunc(index);
  cmp_Icon->SetRewardIcon(reward);
  if (cmp_Icon->num && RewardSimpleEx::IsTitleReward(reward)) {
    cmp_Icon->num->SetVisble(false);
    cmp_Icon->num->SetVisbleLevel(false);
  }
}

void RewardIconListItem::SetButtonEvents(int index) {
  auto* button = cmp_Icon->longDownButton ? cmp_Icon->longDownButton->button() : nullptr;
  if (!button) return;
  if (getButtonClickEventFunc) {
    button->clickEventID = index;
    button->clickEventName = getButtonClickEventFunc(index);
    button->longDownEventID = index;
  }
  if (getLongButtonClickEventFunc) button->longDownEventName = getLongButtonClickEventFunc(index);
}
