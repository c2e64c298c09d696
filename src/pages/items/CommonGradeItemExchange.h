#pragma once

#include <vector>

#include "pages/items/GradeItemExchange.h"
#include "shared/dialogs/CountStepper.h"
#include "ui/navigation/Page.h"

// How many are made of a material.
class CommonGradeItemExchange : public Page {
 public:
  // One side of it: what is there before and after.
  struct ExchangeItemInfo {
    engine::Ref<Icon> icon;
    engine::Ref<engine::Text> name;
    engine::Ref<engine::Text> itemNum; // that go or come
    engine::Ref<engine::Text> prevHaveItemNum;
    engine::Ref<engine::Text> haveItemNum;
    DESCRIBED_IN_SOURCE(ExchangeItemInfo)
  };
  struct NumChangeButton {
    engine::Ref<ButtonEx> button;
    engine::Ref<engine::SceneObject> disable;
    DESCRIBED_IN_SOURCE(NumChangeButton)
  };

  std::vector<ExchangeItemInfo> cmp_exchangeItemInfos; // the material, the wanted one
  engine::Ref<engine::Text> txt_getNum;
  std::vector<NumChangeButton> cmp_numChangeButtons; // most, one, one more and less, ten more and less
  engine::Ref<ButtonEx> btn_SyntheticButton;
  engine::Ref<engine::SceneObject> go_disableSyntheticButton;

  engine::Task<> OnInitialize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(CommonGradeItemExchange, Page)

 private:
  void ShowSide(size_t side, int32_t itemId, int32_t before, int32_t change) const;
  void UpdateDisplay();

  GradeItemExchange exchange_;
  CountStepper count_;
};

// Asks before the exchange, and tells of it afterwards.
class CommonGradeItemExchangeConfirmation : public Page {
 public:
  engine::Ref<Icon> cmp_ItemIcon;
  engine::Ref<Icon> cmp_materialItemIcon;
  engine::Ref<engine::Text> txt_ItemName;
  engine::Ref<engine::Text> txt_PrevNum;
  engine::Ref<engine::Text> txt_HaveNum;
  engine::Ref<Switcher> swt_Title;
  engine::Ref<Switcher> swt_Message;
  engine::Ref<Switcher> swt_Buttons;

  engine::Task<> OnInitialize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(CommonGradeItemExchangeConfirmation, Page)

 private:
  static bool ToItemDetail();
  void Send();

  GradeItemExchange exchange_;
};
