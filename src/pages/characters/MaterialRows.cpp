#include "pages/characters/MaterialRows.h"

#include "cards/growth/IGrowCardStatus.h"
#include "core/objects/TemplateLinker.h"
#include "engine/text/Format.h"
#include "engine/ui/graphics/Text.h"
#include "shared/icons/Icon.h"
#include "shared/icons/ItemIcon.h"
#include "shared/icons/SmallIconParts.h"
#include "ui/Widgets.h"
#include "ui/lists/FilledList.h"
#include "ui/widgets/LongDownableButton.h"

COMPONENT_FIELDS(MaterialListItem, cmp_ItemIcon, txt_MaterialNum)
COMPONENT_FIELDS(CharacterDetailBreakLimitMaterial, lst_MaterialList)
COMPONENT_FIELDS(CharacterDetailBulkReinforceListRewardItem, txt_MaterialHaveNum, txt_MaterialNeedNum)
COMPONENT_FIELDS(CharacterDetailBulkReleaseListItem, linkers)

namespace {

// Red while it isn't enough.
std::string HaveText(const IGrowCardRewardCondition& material) {
  return engine::Format(material.IsComplete() ? "{0}" : "<color=#FF0000>{0}</color>", material.HaveRewardNum());
}

} // namespace

void MaterialListItem::UpdateItem(int index, int, int) {
  UpdateUI(index);
}

GrowthMaterials::Condition MaterialListItem::ShowMaterial(int32_t index) const {
  const GrowthMaterials::Condition material = listener_ ? listener_->GetItem(index) : nullptr;
  if (!material || !cmp_ItemIcon) return material;
  cmp_ItemIcon->LoadImage(material->NeedReward());
  cmp_ItemIcon->SetGrowCardRewardCondition(material);
  const Icon& icon = cmp_ItemIcon->icon();
  if (LongDownableButton* touch = icon.longDownButton ? icon.longDownButton->button() : nullptr) {
    touch->clickEventName = touch->longDownEventName = "OpenItemDetail";
  }
  return material;
}

void MaterialListItem::UpdateUI(int32_t index) {
  const GrowthMaterials::Condition material = ShowMaterial(index);
  if (material) SetText(txt_MaterialNum, engine::Format("{0}/{1}", HaveText(*material), material->NeedReward().num));
}

void CharacterDetailBreakLimitMaterial::Set(const IGrowCardStatus& growth) {
  materials_ = growth.IsMax() ? GrowCardConditionInfo::Rewards() : growth.conditionInfo()->rewardConditions;
  ShowRows<MaterialListItem>(lst_MaterialList, int(materials_.size()), this,
                             [this](MaterialListItem& row) { row.SetListener(this); });
}

GrowthMaterials::Condition CharacterDetailBreakLimitMaterial::GetItem(int32_t index) const {
  return size_t(index) < materials_.size() ? materials_[size_t(index)] : nullptr;
}

void CharacterDetailBulkReinforceListRewardItem::UpdateUI(int32_t index) {
  const GrowthMaterials::Condition material = ShowMaterial(index);
  if (!material) return;
  SetText(txt_MaterialHaveNum, HaveText(*material));
  SetText(txt_MaterialNeedNum, std::to_string(material->NeedReward().num));
}

void CharacterDetailBulkReleaseListItem::SetIcon(const GrowthMaterials& materials, int32_t first) const {
  for (size_t i = 0; i < linkers.size(); i++) {
    const int32_t index = first + int32_t(i);
    const bool isThere = materials.GetItem(index) != nullptr;
    Show(linkers[i], isThere);
    auto* icon = isThere ? ShowLinked<CharacterDetailBulkReinforceListRewardItem>(linkers[i]) : nullptr;
    if (!icon) continue;
    icon->SetListener(&materials);
    icon->UpdateUI(index);
  }
}
