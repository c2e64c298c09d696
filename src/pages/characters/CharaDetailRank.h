#pragma once

#include <memory>
#include <vector>

#include "pages/characters/DetailPartsBase.h"
#include "pages/characters/GrowthWidgets.h"

class ExpMaterialIcon;
class GrowPowerCardStatus;

// The tab on which a card's rank rises, for money and material.
class CharaDetailRank : public DetailPartsBase {
 public:
  engine::Ref<engine::Text> txt_Rank;
  engine::Ref<engine::Text> txt_MaxRank;
  engine::Ref<engine::Text> txt_AfterLevel; // the next rank
  engine::Ref<engine::Text> txt_RankLevel;  // the level that it takes
  engine::Ref<engine::SceneObject> txt_RankMaxLabel;
  engine::Ref<engine::SceneObject> go_RankMoney;
  engine::Ref<engine::Text> txt_BeforeRankMoney;
  engine::Ref<engine::Text> txt_AfterRankMoney;
  std::vector<engine::Color> afterRankMoneyColor; // enough, too little
  std::vector<engine::Ref<ExpMaterialIcon>> cmp_Materials;
  StatusGains gains;
  engine::Ref<engine::SceneObject> go_RankReleaseButto; // the buttons
  engine::Ref<engine::SceneObject> go_Disable;
  engine::Ref<engine::SceneObject> go_RankLvUpBadge;
  engine::Ref<engine::SceneObject> go_RankMaxLvUpBadge;

  HeaderHelp help() const override { return HeaderHelp::CharacterGrowUp_RankUp; }
  HeaderSubTutorial subTutorial() const override { return HeaderSubTutorial::Card_Grade; }
  bool HasNews() const override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(CharaDetailRank, DetailPartsBase)

 protected:
  void Show() override;

 private:
  void ShowNeeds();
  void RankUp();

  std::shared_ptr<GrowPowerCardStatus> growStatus_;
};
