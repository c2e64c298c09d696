#pragma once

#include <vector>

#include "pages/characters/GrowthPage.h"
#include "pages/characters/GrowthWidgets.h"

class GrowPowerCardStatus;

// A card's rank, for money and material. It needs a level, which the player can raise on the way.
class CharacterDetailRelease : public GrowthPage {
 public:
  engine::Ref<GrowthStepper> cmp_Level;
  engine::Ref<engine::Text> txt_BeforeLevel;
  engine::Ref<engine::Text> txt_AfterLevel;
  engine::Ref<engine::Text> txt_NeedLevelTitle;
  engine::Ref<engine::Text> txt_NeedLevel;
  std::vector<engine::Color> needLevelColor; // reached, not reached
  engine::Ref<engine::Text> txt_BeforeMoneyNum;
  engine::Ref<engine::Text> txt_AfterMoneyNum;
  std::vector<engine::Color> afterRankMoneyColor; // enough, too little
  engine::Ref<DynamicElements> lst_ItemList;
  engine::Ref<ButtonEx> btn_Powerup;
  StatusGains gains;

  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(CharacterDetailRelease, GrowthPage)

 protected:
  void Propose() override;
  bool KeepsChoice() const override { return true; }
  void ShowProposal() override;
  bool Change(Step step) override;
  bool Refuses() const override;
  void Send(const Done& onComplete, const Done& onFailed) const override;

 private:
  void ShowLevel();
  void ShowMaterial();
  std::string Missing() const;
  bool IsLevelupSuccessMax();

  std::shared_ptr<GrowPowerCardStatus> growStatus_;
};
