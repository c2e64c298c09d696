/*
 * Fills the widgets that show what a growth takes: each material's icon, the amount the player has
 * and the amount needed. Both Show methods build on ShowIcon and HaveText and differ in whether
 * the two numbers share one text. A proposal's list goes through FillList, while a row with fixed
 * places picks its share of a longer list by an offset.
 */
#include "pages/characters/MaterialRows.h"

#include "cards/growth/IGrowCardStatus.h"
#include "core/objects/TemplateLinker.h"
#include "engine/text/Format.h"
#include "engine/ui/graphics/Text.h"
#include "shared/icons/IconDetails.h"
#include "shared/icons/ItemIcon.h"
#include "ui/Widgets.h"

COMPONENT_FIELDS(MaterialListItem, cmp_ItemIcon, txt_MaterialNum)
COMPONENT_FIELDS(CharacterDetailBreakLimitMaterial, lst_MaterialList)
COMPONENT_FIELDS(CharacterDetailBulkReinforceListRewardItem, cmp_ItemIcon, txt_MaterialHaveNum, txt_MaterialNeedNum)
COMPONENT_FIELDS(CharacterDetailBulkReleaseListItem, linkers)

namespace {

// Red while it isn't enough.
std::string HaveText(const IGrowCardRewardCondition& material) {
  // The colour tag wraps only the owned number, so in "2/3" the 2 turns red and the "/3" keeps the
  // text's own colour.
  return engine::Format(material.IsComplete() ? "{0}" : "<color=#FF0000>{0}</color>", material.HaveRewardNum());
}

void ShowIcon(const engine::Ref<ItemIcon>& icon, const std::shared_ptr<const IGrowCardRewardCondition>& material) {
  if (!icon) return;
  icon->LoadImage(material->NeedReward());
  icon->SetGrowCardRewardCondition(material);
  IconDetails::SetTouch(icon->icon(), "OpenItemDetail", 0);
}

} // namespace

void MaterialListItem::Show(const std::shared_ptr<const IGrowCardRewardCondition>& material) {
  ShowIcon(cmp_ItemIcon, material);
  SetText(txt_MaterialNum, engine::Format("{0}/{1}", HaveText(*material), material->NeedReward().num));
}

void CharacterDetailBreakLimitMaterial::Set(const IGrowCardStatus& growth) {
  // At the maximum an empty list is passed, and conditionInfo() isn't read at all.
  FillList(lst_MaterialList,
           growth.IsMax() ? GrowCardConditionInfo::Rewards() : growth.conditionInfo()->rewardConditions, this,
           &MaterialListItem::Show);
}

void CharacterDetailBulkReinforceListRewardItem::Show(const std::shared_ptr<const IGrowCardRewardCondition>& material) {
  ShowIcon(cmp_ItemIcon, material);
  SetText(txt_MaterialHaveNum, HaveText(*material));
  SetNumber(txt_MaterialNeedNum, material->NeedReward().num);
}

void CharacterDetailBulkReleaseListItem::SetIcon(const GrowCardConditionInfo::Rewards& materials, size_t first) const {
  for (size_t i = 0; i < linkers.size(); i++) {
    // With 4 linkers, 6 materials and first = 4, places 0 and 1 show materials 4 and 5, and places
    // 2 and 3 are hidden.
    const bool isThere = first + i < materials.size();
    Show(linkers[i], isThere);
    auto* icon = isThere ? ShowLinked<CharacterDetailBulkReinforceListRewardItem>(linkers[i]) : nullptr;
    if (icon) icon->Show(materials[first + i]);
  }
}
