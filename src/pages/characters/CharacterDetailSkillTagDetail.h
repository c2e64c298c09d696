#pragma once

#include "ui/lists/FilledList.h"
#include "ui/navigation/Page.h"

class SkillTag;
struct SkillTagData;

// The skill tags of a card: what each does, and which limit break opens it. It is opened with the card and whether that
// is shown fully grown.
class CharacterDetailSkillTagDetail : public Page {
 public:
  engine::Ref<DynamicList> lst_CharacterSkillTagDetail;

  engine::Task<> OnInitialize(PageEvent& ev) override;

  COMPONENT_CLASS(CharacterDetailSkillTagDetail, Page)
};

class CharacterSkillTagDetailGroupListItem : public FilledListItem {
 public:
  engine::Ref<SkillTag> cmp_SkillTag;
  engine::Ref<engine::Text> txt_SkillTagStatus;
  engine::Ref<engine::SceneObject> go_LockInfoText;
  engine::Ref<engine::SceneObject> go_UnlockConditions;
  engine::Ref<engine::Text> txt_UnlockConditions;
  float baseElementSizeX = 30;
  float elementFontSize = 18;

  void Show(const SkillTagData& tag, bool isLocked);

  COMPONENT_CLASS(CharacterSkillTagDetailGroupListItem, FilledListItem)
};
