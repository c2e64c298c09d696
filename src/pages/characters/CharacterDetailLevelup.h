#pragma once

#include <vector>

#include "pages/characters/ExpItemListItem.h"
#include "pages/characters/GrowthPage.h"
#include "pages/characters/GrowthWidgets.h"

class ExpMaterialIcon;
class GrowLevelCardStatus;

// A card's level: the player says how far it is to rise, and the items for that are counted by themselves. Rows of
// items may say the same.
class CharacterDetailLevelup : public GrowthPage, public ExpItemListItem::IListener {
 public:
  engine::Ref<engine::Image> img_Bar;
  engine::Ref<engine::Text> txt_PresentValue;
  engine::Ref<engine::Text> txt_NextValue;
  engine::Ref<engine::Text> txt_NextExpValue;
  engine::Ref<GrowthStepper> cmp_Level;
  std::vector<engine::Ref<ExpMaterialIcon>> items;
  engine::Ref<engine::SceneObject> go_LevelUpButtonDisable;
  engine::Ref<engine::SceneObject> go_Annotation; // the player's items reach no further
  StatusGains gains;

  bool OnEvent(PageEvent& ev) override;
  bool IsAddExpItem(const ExpItemListItem& row) const override;
  void OnAddExpItem(ExpItemListItem& row) override;
  void OnRemoveExpItem(ExpItemListItem& row) override;

  COMPONENT_CLASS(CharacterDetailLevelup, GrowthPage)

 protected:
  void Propose() override;
  void ShowProposal() override;
  bool Change(Step step) override;
  bool Refuses() const override;
  void Send(const Done& onComplete, const Done& onFailed) const override;

 private:
  bool HasExp() const;
  void ShowItems();

  std::shared_ptr<GrowLevelCardStatus> growStatus_;
};
