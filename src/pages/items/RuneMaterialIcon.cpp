/*
 * Shows how much of an item is held and needed, and sets its icon with the icon's own number
 * hidden.
 */
#include "pages/items/RuneMaterialIcon.h"

#include "engine/ui/graphics/Text.h"
#include "game/items/ItemManager.h"
#include "shared/icons/Icon.h"
#include "shared/icons/IconDetails.h"
#include "shared/icons/IconPartsNum.h"
#include "shared/icons/ItemIcon.h"
#include "ui/Widgets.h"

COMPONENT_FIELDS(RuneMaterialIcon, itemIcon, txt_MaterialHaveNum, txt_MaterialUseNum, materialNumColor)

void RuneMaterialIcon::Show(int32_t itemId, int64_t need) {
  const int32_t held = ItemManager::GetHaveNum(itemId, 0);
  SetNumber(txt_MaterialHaveNum, held);
  SetNumber(txt_MaterialUseNum, need);
  // The comparison is the color's index: holding 5 of 5 gives 0, holding 4 of 5 gives 1. Without a
  // color at that index the text keeps its present one.
  const size_t color = held < need;
  if (color < materialNumColor.size()) txt_MaterialUseNum->SetColor(materialNumColor[color]);
  if (!itemIcon) return;
  itemIcon->SetRewardIcon(cache::RewardSimple{.type = RewardType::Item, .id = itemId}, {});
  const Icon& icon = itemIcon->icon();
  if (icon.num) icon.num->SetVisble(false);
  IconDetails::SetTouch(icon, "", 0);
}
