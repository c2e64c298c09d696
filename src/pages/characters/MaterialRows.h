#pragma once

#include <vector>

#include "cards/growth/GrowCardConditions.h"
#include "ui/lists/FilledList.h"

class IGrowCardStatus;
class ItemIcon;

// A material of a growth, and how many of those that it takes the player has.
class MaterialListItem : public FilledListItem {
 public:
  engine::Ref<ItemIcon> cmp_ItemIcon;
  engine::Ref<engine::Text> txt_MaterialNum; // "2/3"

  void Show(const std::shared_ptr<const IGrowCardRewardCondition>& material);

  COMPONENT_CLASS(MaterialListItem, FilledListItem)
};

// The materials of one proposal as a list.
class CharacterDetailBreakLimitMaterial : public engine::Component {
 public:
  engine::Ref<DynamicList> lst_MaterialList;

  void Set(const IGrowCardStatus& growth);

  COMPONENT_CLASS(CharacterDetailBreakLimitMaterial, Component)
};

// A material with both numbers apart.
class CharacterDetailBulkReinforceListRewardItem : public FilledListItem {
 public:
  engine::Ref<ItemIcon> cmp_ItemIcon;
  engine::Ref<engine::Text> txt_MaterialHaveNum;
  engine::Ref<engine::Text> txt_MaterialNeedNum;

  void Show(const std::shared_ptr<const IGrowCardRewardCondition>& material);

  COMPONENT_CLASS(CharacterDetailBulkReinforceListRewardItem, FilledListItem)
};

// Several of those side by side: the row of a longer list.
class CharacterDetailBulkReleaseListItem : public engine::Component {
 public:
  std::vector<engine::Ref<TemplateLinker>> linkers;

  size_t list_num() const { return linkers.size(); }
  // Those from that one on; places that are left over are hidden.
  void SetIcon(const GrowCardConditionInfo::Rewards& materials, size_t first) const;

  COMPONENT_CLASS(CharacterDetailBulkReleaseListItem, Component)
};
