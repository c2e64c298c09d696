/*
 * Draws one row of an exchange from the request that its rows are given.
 */
#include "pages/items/ItemLimitBreakListItem.h"

#include "records/methods/Home.h"
#include "shared/icons/Icon.h"

COMPONENT_FIELDS(ItemLimitBreakListItem, cmp_ItemIcon)

void ItemLimitBreakListItem::UpdateItem(int index, int x, int y) {
  BaseUpdate(index, x, y);
  // Without a request or a matching place the icon keeps its old content. Only total_nums is
  // checked, so limit_break_params must be as long.
  if (!sale || index < 0 || size_t(index) >= sale->total_nums.size()) return;
  cmp_ItemIcon->SetRewardIcon(cache::RewardSimple{.type = RewardType::Item,
                                                  .id = sale->itemid,
                                                  .num = sale->total_nums[index],
                                                  .param1 = sale->limit_break_params[index]});
}
