#pragma once

#include <memory>
#include <vector>

#include "engine/base/Signal.h"
#include "pages/characters/DetailPartsBase.h"
#include "pages/characters/GrowthWidgets.h"

class GrowLevelCardStatus;
class ItemIcon;

// One kind of experience items: how many there are, and how many of them the card gets.
class CharaDetailLevelItem : public engine::Component {
 public:
  engine::Ref<ItemIcon> cmp_LevelupItem;
  engine::Ref<engine::Text> txt_HaveLevelupItemNum;
  engine::Ref<engine::InputField> cmp_UseNumInput;
  engine::Ref<ButtonEx> btn_Minus;
  engine::Ref<ButtonEx> btn_Plus;
  engine::Ref<ButtonEx> btn_Max;
  engine::Ref<engine::SceneObject> go_MinusDisable;
  engine::Ref<engine::SceneObject> go_PlusDisable;
  engine::Ref<engine::SceneObject> go_MaxButtonDisable;

  int32_t itemId = 0;
  int32_t have = 0;
  int32_t use = 0;

  void Begin(int32_t row, int32_t id); // none of them is used
  void Show(bool canBeMore);

  COMPONENT_CLASS(CharaDetailLevelItem, Component)
};

// The tab on which a card's level rises, item by item.
class CharaDetailLevel : public DetailPartsBase {
 public:
  engine::Ref<engine::Text> txt_BeforeLevel;
  engine::Ref<engine::Text> txt_AfterLevel;
  engine::Ref<engine::Text> txt_LevelExp;
  engine::Ref<engine::Image> img_LevelParameterBar;     // what the card has,
  engine::Ref<engine::Image> img_AddLevelParameterBar;  // with what it gets,
  engine::Ref<engine::Image> img_OverLevelParameterBar; // and what goes beyond the next level
  std::vector<engine::Ref<CharaDetailLevelItem>> items;
  StatusGains gains;
  engine::Ref<engine::SceneObject> go_LvUpButtonDisable;
  engine::Ref<engine::SceneObject> go_LevelupDisable; // over the way to the panel
  engine::Ref<engine::SceneObject> go_MaxLvUpButtonBadge;

  HeaderHelp help() const override { return HeaderHelp::CharacterGrowUp_StatusUp; }
  HeaderSubTutorial subTutorial() const override { return HeaderSubTutorial::Card_Level; }
  bool HasNews() const override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(CharaDetailLevel, DetailPartsBase)

 protected:
  void Show() override;

 private:
  bool IsAtLimit() const;
  void SetUse(size_t row, int32_t count);
  void ShowProposal();
  void ShowGauge();
  void Levelup();

  std::shared_ptr<GrowLevelCardStatus> growStatus_;
  std::vector<engine::Connection> typed_;
};
