#pragma once

#include <vector>

#include "pages/characters/GrowthPage.h"
#include "pages/characters/GrowthWidgets.h"
#include "pages/characters/SkillTexts.h"

class ExpMaterialIcon;
class GrowSkill1CardStatus;

// The level of a card's special skill, for items, as far as the card's limit breaks allow.
class CharacterDetailSkillReinforce : public GrowthPage {
 public:
  engine::Ref<GrowthStepper> cmp_Level;
  engine::Ref<engine::Text> txt_BeforeLevel;
  engine::Ref<engine::Text> txt_AfterLevel;
  std::vector<engine::Ref<ExpMaterialIcon>> items;
  std::vector<engine::Ref<engine::Text>> txt_SkillLabel;      // now, then
  std::vector<engine::Ref<engine::Text>> txt_SkillLevelLabel; // the same
  engine::Ref<engine::Text> txt_SkillLevelupTitle;
  std::vector<engine::Color> skillLevelLabelColor; // as it is, risen
  SkillTexts texts;
  engine::Ref<engine::Text> txt_Annotation; // broken limits let it rise further
  engine::Ref<ButtonEx> btn_ToBreakLimit;

  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(CharacterDetailSkillReinforce, GrowthPage)

 protected:
  void Propose() override;
  void ShowProposal() override;
  bool Change(Step step) override;
  bool Refuses() const override;
  void Send(const Done& onComplete, const Done& onFailed) const override;

 private:
  void ShowSkill();
  std::string Missing() const;

  std::shared_ptr<GrowSkill1CardStatus> growStatus_;
  bool isDrawTrigger_ = false;
};
