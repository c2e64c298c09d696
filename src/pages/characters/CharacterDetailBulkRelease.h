#pragma once

#include <vector>

#include "pages/characters/GrowthPage.h"
#include "pages/characters/GrowthWidgets.h"

class GrowBulkCardStatus;

// Level, rank and skill at once, each as far as the player's things reach. The player chooses which of them take part,
// and whether the rarest item may be spent for the skill.
class CharacterDetailBulkRelease : public GrowthPage {
 public:
  engine::Ref<Switcher> swt_CheckLevel;
  engine::Ref<Switcher> swt_CheckRank;
  engine::Ref<Switcher> swt_CheckSkill;
  engine::Ref<Switcher> swt_UseRareItem;
  engine::Ref<ButtonEx> btn_SwitchUseRareSkillItem;
  engine::Ref<engine::SceneObject> go_OverlaySwitchGradeMax; // over that
  engine::Ref<engine::SceneObject> go_Money;
  engine::Ref<engine::Text> txt_HaveMoneyNum;
  engine::Ref<engine::Text> txt_MoneyNum;
  std::vector<engine::Color> afterRankMoneyColor; // enough, too little
  engine::Ref<DynamicElements> lst_ItemList;
  int32_t newLineCount = 5;
  engine::Ref<engine::SceneObject> go_CautionText;
  engine::Ref<engine::SceneObject> go_LevelUpBtnDisable;
  engine::Ref<ButtonEx> btn_LevelUp;

  engine::Task<> OnInitialize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(CharacterDetailBulkRelease, GrowthPage)

 protected:
  void Propose() override;
  void ShowProposal() override;
  bool KeepsChoice() const override { return true; }
  bool Refuses() const override;
  void Send(const Done& onComplete, const Done& onFailed) const override;

 private:
  void CheckLevelUp(Switcher& way);
  void ShowMoneyNeed();

  std::shared_ptr<GrowBulkCardStatus> growStatus_;
};
