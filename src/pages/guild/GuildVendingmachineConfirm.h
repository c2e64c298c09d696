#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "ui/navigation/Page.h"

// Out of the machine comes a cup.
class GuildVendingmachineCutin : public engine::Component {
 public:
  engine::Ref<SplitAlphaRawImage> img_Vendingmachine;
  std::vector<int32_t> tbl_VendingmachineImgTable;              // pictures by rank
  std::vector<engine::Ref<engine::SceneObject>> twn_Animations; // each with motions of its own
  std::vector<std::string> juiceEffectNames;                    // by the machine's rank
  engine::Ref<engine::SceneObject> juiceEffectTransform;
  std::string playSEName = "se_60400001";

  void LoadAhead() const; // what it will show
  engine::Task<> Play();  // ends with its last motion

  COMPONENT_CLASS(GuildVendingmachineCutin, Component)

 private:
  std::vector<engine::Ref<TweenGroup>> Motions() const;
};

// Whether to buy, and the purchase. The event's id says how it is paid.
class GuildVendingmachineConfirm : public Page {
 public:
  engine::Ref<engine::Text> txt_Message;
  engine::Ref<engine::Text> txt_StaminaBefore;
  engine::Ref<engine::Text> txt_StaminaAfter;
  engine::Ref<engine::Text> txt_StaminaAdd;
  engine::Ref<engine::Text> txt_MoneyBefore;
  engine::Ref<engine::Text> txt_MoneyAfter;
  engine::Ref<engine::Text> txt_MoneyAdd;
  engine::Ref<ButtonEx> btn_Trade;
  engine::Ref<SplitAlphaImage> img_ItemIcon;

  engine::Task<> OnInitialize(PageEvent& ev) override;
  engine::Task<> OnReturn(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(GuildVendingmachineConfirm, Page)

 private:
  void ShowPrice();
  void Buy();
  engine::Task<> ShowBought(int32_t staminaBefore, int32_t gain);

  engine::Ref<GuildVendingmachineCutin> cutin_;
  int32_t selectItemIndex_ = 0;
};

// What came of it.
class GuildGoodSend : public Page {
 public:
  struct Start {
    std::string message, title, subTitle;
    int32_t staminaBefore = 0;
    int32_t gain = 0;
    bool isInPresentBox = false; // some of it
  };

  engine::Ref<engine::Text> txt_Title;
  engine::Ref<engine::Text> txt_SubTitle;
  engine::Ref<engine::Text> txt_Message;
  engine::Ref<engine::Text> txt_Before;
  engine::Ref<engine::Text> txt_After;
  engine::Ref<engine::Text> txt_Add;
  engine::Ref<engine::SceneObject> go_PresentBoxWarning;

  engine::Task<> OnInitialize(PageEvent& ev) override;

  COMPONENT_CLASS(GuildGoodSend, Page)
};
