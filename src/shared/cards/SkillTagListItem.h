#pragma once

#include <string>

#include "ui/lists/DynamicListItemBase.h"

class SkillTag;
struct SkillTagData;

// A skill tag in a list: those that there are, or those that a card wears. The page that owns the list gives each new
// row the functions by which it asks.
class SkillTagListItem : public DynamicListItemBase {
 public:
  enum class SkillTagItemType : int32_t { HaveList, EquipList };
  struct IListener {
    virtual ~IListener() = default;
    virtual const SkillTagData* GetSkillTagData(int32_t index, SkillTagItemType type) const = 0;
    virtual bool IsEquipSkillTag(int32_t index) const = 0;
  };

  engine::Ref<SkillTag> cmp_SkillTag;
  engine::Ref<ButtonEx> btn_SkillTag;
  engine::Ref<engine::SceneObject> go_EquipIcon; // the card wears it
  engine::Ref<engine::SceneObject> go_SelectIcon;

  engine::Ref<IListener> listener;
  SkillTagItemType type = SkillTagItemType::HaveList;
  std::string clickEvent;

  void UpdateItem(int index, int x, int y) override;

  COMPONENT_CLASS(SkillTagListItem, DynamicListItemBase)
};
