#pragma once

#include "ui/lists/FilledList.h"

class SkillTag;
struct SkillTagData;

// A skill tag in a list: those that there are, or those that a card wears.
class SkillTagListItem : public FilledListItem {
 public:
  engine::Ref<SkillTag> cmp_SkillTag;
  engine::Ref<ButtonEx> btn_SkillTag;
  engine::Ref<engine::SceneObject> go_EquipIcon; // the card wears it
  engine::Ref<engine::SceneObject> go_SelectIcon;

  // A tap sends the event with the row's index.
  void ShowTag(const SkillTagData* tag, bool isEquipped, const std::string& clickEvent);

  COMPONENT_CLASS(SkillTagListItem, FilledListItem)
};
