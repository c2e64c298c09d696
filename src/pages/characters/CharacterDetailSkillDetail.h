#pragma once

#include <vector>

#include "ui/navigation/Page.h"

class SkillDetail;

// One skill of a card in full. It is opened with the card, the skill's category and whether the card is shown fully
// grown.
class CharacterDetailSkillDetail : public Page {
 public:
  engine::Ref<SkillDetail> cmp_skillDetail;
  std::vector<engine::Ref<engine::SceneObject>> go_SkillDetailConditions;
  engine::Ref<engine::SceneObject> go_SkillDetailConditionsParent;

  engine::Task<> OnInitialize(PageEvent& ev) override;

  COMPONENT_CLASS(CharacterDetailSkillDetail, Page)
};
