#pragma once

#include <memory>
#include <vector>

#include "cards/growth/GrowCardConditions.h"
#include "ui/lists/DynamicListItemBase.h"

class IGrowCardStatus;
class ItemIcon;

// What a growth needs, in rows. Whoever shows them answers what stands in which.
class GrowthMaterials {
 public:
  using Condition = std::shared_ptr<const IGrowCardRewardCondition>;

  virtual ~GrowthMaterials() = default;
  virtual Condition GetItem(int32_t index) const = 0; // null where there is none
};

// A material, and how many of those that it takes the player has.
class MaterialListItem : public DynamicListItemBase {
 public:
  engine::Ref<ItemIcon> cmp_ItemIcon;
  engine::Ref<engine::Text> txt_MaterialNum; // "2/3"

  void SetListener(const GrowthMaterials* listener) { listener_ = listener; }
  void UpdateItem(int index, int x, int y) override;
  virtual void UpdateUI(int32_t index);

  COMPONENT_CLASS(MaterialListItem, DynamicListItemBase)

 protected:
  GrowthMaterials::Condition ShowMaterial(int32_t index) const;

 private:
  const GrowthMaterials* listener_ = nullptr; // shows this row
};

// The materials of one proposal as a list.
class CharacterDetailBreakLimitMaterial : public engine::Component, public GrowthMaterials {
 public:
  engine::Ref<DynamicList> lst_MaterialList;

  void Set(const IGrowCardStatus& growth);
  Condition GetItem(int32_t index) const override;

  COMPONENT_CLASS(CharacterDetailBreakLimitMaterial, Component)

 private:
  GrowCardConditionInfo::Rewards materials_;
};

// A material with both numbers apart.
class CharacterDetailBulkReinforceListRewardItem : public MaterialListItem {
 public:
  engine::Ref<engine::Text> txt_MaterialHaveNum;
  engine::Ref<engine::Text> txt_MaterialNeedNum;

  void UpdateUI(int32_t index) override;

  COMPONENT_CLASS(CharacterDetailBulkReinforceListRewardItem, MaterialListItem)
};

// Several of those side by side: the row of a longer list.
class CharacterDetailBulkReleaseListItem : public engine::Component {
 public:
  std::vector<engine::Ref<TemplateLinker>> linkers;

  size_t list_num() const { return linkers.size(); }
  // Those from that one on; places that are left over are hidden.
  void SetIcon(const GrowthMaterials& materials, int32_t first) const;

  COMPONENT_CLASS(CharacterDetailBulkReleaseListItem, Component)
};
