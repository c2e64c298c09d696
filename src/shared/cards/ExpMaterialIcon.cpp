/*
 * Shows materials with the number held and the number needed: one by one, in a fixed set of icons,
 * or in lines within a view. Each way ends in ExpMaterialIcon::Set, which takes the item first and
 * the need second, because UpdateNeedNum compares with the held number that SetItemId stored.
 */
#include "shared/cards/ExpMaterialIcon.h"

#include "cards/growth/GrowCardConditions.h"
#include "engine/ui/graphics/Text.h"
#include "shared/icons/Icon.h"
#include "shared/icons/IconPartsItem.h"
#include "shared/icons/ItemIcon.h"
#include "shared/icons/SmallIconParts.h"
#include "ui/Widgets.h"
#include "ui/lists/DynamicElements.h"
#include "ui/widgets/LongDownableButton.h"

COMPONENT_FIELDS(ExpMaterialIcon, itemIcon, txt_MaterialNum, txt_UseNum, materialNumColor)

void ExpMaterialIcon::SetItemId(int32_t itemId, std::shared_ptr<const IGrowCardRewardCondition> condition,
                                bool isSetClickEvent) {
  if (!itemIcon) return;
  const Icon& icon = itemIcon->icon();
  // Set both ways, since an earlier id of 0 may have hidden the picture.
  if (icon.item) icon.item->SetVisble(itemId != 0);
  if (itemId == 0) return;
  materialHaveNum_ = HeldItemNum(itemId);
  itemIcon->LoadImage(itemId);
  itemIcon->SetGrowCardRewardCondition(std::move(condition));
  if (LongDownableButton* touch = icon.longDownButton ? icon.longDownButton->button() : nullptr) {
    // A long press opens the item's details in either case; without isSetClickEvent the click
    // keeps the event it had.
    if (isSetClickEvent) touch->clickEventName = "OpenMaterialItemDetail";
    touch->longDownEventName = "OpenMaterialItemDetail";
  }
}

void ExpMaterialIcon::UpdateNeedNum(int32_t num) {
  materialNeedNum_ = num;
  SetNumber(txt_MaterialNum, materialHaveNum_);
  SetNumber(txt_UseNum, num);
  // The comparison picks the colour: holding 5 where 5 are needed still counts as enough.
  SetColor(txt_MaterialNum, materialNumColor, materialHaveNum_ < num);
}

void ExpMaterialIcon::Set(const std::shared_ptr<const IGrowCardRewardCondition>& condition) {
  const cache::RewardSimple& need = condition->NeedReward();
  SetItemId(need.id, condition, true);
  UpdateNeedNum(need.num);
}

void ExpMaterialIconListItem::Refresh(DynamicElements&, int, DynamicElement& element) {
  if (const auto need = element.obj.GetShared<NeedMaterialData>()) Set(need->grow);
}

namespace ExpMaterialIconEx {

void Set(const std::vector<engine::Ref<ExpMaterialIcon>>& icons, const Conditions& conditions) {
  // Goes by the icons, so conditions beyond their number aren't shown.
  for (size_t i = 0; i < icons.size(); i++) {
    Show(icons[i], i < conditions.size());
    if (icons[i] && i < conditions.size()) icons[i]->Set(conditions[i]);
  }
}

int32_t Lines::Show(DynamicElements& view, const Conditions& conditions) const {
  const engine::Vector2 size = view.GetModelElementSize(0);
  engine::Vector2 total{0};
  view.ClearElements();
  for (int32_t i = 0; i < static_cast<int32_t>(conditions.size()); i++) {
    const engine::Vector2 place{static_cast<float>(i % newLineCount) * (size.x + baseElementSpaceX) + initPosX,
                                static_cast<float>(i / newLineCount) * (size.y + baseElementSpaceY)};
    view.AddElement(0, total, place, i, std::make_shared<ExpMaterialIconListItem::NeedMaterialData>(conditions[i]));
  }
  view.ApplyElements(total);
  // Rounds up: 9 conditions give (9 + 3) / 4 = 3 lines, and none give 0.
  return (static_cast<int32_t>(conditions.size()) + newLineCount - 1) / newLineCount;
}

} // namespace ExpMaterialIconEx
