#pragma once

#include <memory>
#include <vector>

#include "pages/characters/DetailPartsBase.h"
#include "pages/characters/SkillTexts.h"

class CharacterDetailTopSkillDetail;
class ExpMaterialIcon;
class SkillIcon;

// The tab on which a card's special skill grows.
class CharaDetailSkill : public DetailPartsBase {
 public:
  engine::Ref<SkillIcon> cmp_SkillIcon;
  engine::Ref<engine::Text> txt_SkillLabel;
  engine::Ref<engine::Text> txt_SkillLevelLabel;
  engine::Ref<engine::SceneObject> go_SkillMaxLabel;
  engine::Ref<engine::SceneObject> go_AfterLevel; // in its place, as long as there is a next one
  engine::Ref<engine::Text> txt_AfterLevel;
  engine::Ref<CharacterDetailTopSkillDetail> cmp_SkilInfo;
  SkillTexts texts;
  std::vector<engine::Ref<ExpMaterialIcon>> cmp_SkillMaterials;
  engine::Ref<engine::SceneObject> go_SkillButtons;
  engine::Ref<engine::SceneObject> go_SkillButtonDisable;
  std::vector<engine::Ref<engine::SceneObject>> go_SkillBadge;

  HeaderHelp help() const override { return HeaderHelp::CharacterGrowUp_SkillUp; }
  HeaderSubTutorial subTutorial() const override { return HeaderSubTutorial::Card_Skill; }
  bool HasNews() const override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(CharaDetailSkill, DetailPartsBase)

 protected:
  void Show() override;

 private:
  void ShowPanel();
  void ShowTexts();
  void SkillUp();

  bool isDrawTrigger_ = false;
};
