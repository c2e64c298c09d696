/*
 * Finds the neighbouring Icon, throwing if there is none, and reduces it to its empty layers.
 */
#include "shared/icons/RewardIconBase.h"

#include "shared/icons/Icon.h"
#include "shared/icons/SmallIconParts.h"

Icon& RewardIconBase::icon() const {
  Icon* icon = Get<Icon>();
  if (!icon) throw engine::NullReference("Icon");
  return *icon;
}

void RewardIconBase::ShowEmptyIcon() {
  // Read before the flags are set, since they decide afresh which layers remain.
  const bool isChosen = Icon::IsDraw(icon().selectFrame.Get());
  icon().SetEnableFlags(EmptyIconFlags | (isChosen ? FlagOf(IconPartsType::SelectFrame) : 0));
}
