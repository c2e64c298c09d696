#pragma once

#include <string>

#include "records/data/Gacha.h"
#include "ui/navigation/Page.h"

class GachaExchangeItem;
class Icon;

// Whether the medals shall be spent on this ware: the event's id is its place in the line-up of the selected gacha. It
// closes with the id 1 when they were.
class GachaExchangeConfirm : public Page {
 public:
  engine::Ref<GachaExchangeItem> lnk_Lineup;
  engine::Ref<engine::Text> txt_Message;
  engine::Ref<engine::SceneObject> go_NumBase; // how many the player has, before and after
  engine::Ref<Icon> cmp_Item;
  engine::Ref<engine::Text> txt_NowNum;
  engine::Ref<engine::Text> txt_AfterNum;
  engine::Ref<ImageEx> img_ExchangPointIcon;
  engine::Ref<engine::Text> txt_NowMoney;
  engine::Ref<engine::Text> txt_AfterMoney;
  engine::Ref<engine::SceneObject> go_OverWarning;
  engine::Ref<engine::Text> txt_OverWarning;
  engine::Ref<ImageEx> img_EffectUIBG; // behind the effect with which somebody new comes
  std::string charaGetEffectName = "ef_ui_00000_001_001_14";

  engine::Task<> OnInitialize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(GachaExchangeConfirm, Page)

 private:
  void ShowWare(int32_t index);
  void ShowHeld(const cache::RewardSimple& reward);
  void Exchange();
  void RefuseExchange(int64_t code, const std::string& text);
  engine::Task<> DoGetCharacter();

  proto::GachaPointTradeLineupOneInfo lineup_; // without an id there is none
  int32_t newCard_ = 0;                        // that the player doesn't have yet
};
