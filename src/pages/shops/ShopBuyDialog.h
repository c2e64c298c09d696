#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "game/shops/ShopLineupData.h"
#include "shared/dialogs/CountStepper.h"
#include "ui/navigation/Page.h"

// How many of the ware that the player has touched they buy. Its pages differ in what they tell about it.
class ShopBuyDialog : public Page {
 public:
  engine::Ref<engine::Text> txt_NowNum; // what they have
  engine::Ref<engine::Text> txt_MoneyName;
  engine::Ref<engine::InputField> cmp_UseNumInput;
  engine::Ref<ButtonEx> btn_Minus;
  engine::Ref<ButtonEx> btn_Plus;
  engine::Ref<ButtonEx> btn_Reset;
  engine::Ref<ButtonEx> btn_Max;
  engine::Ref<ButtonEx> btn_Button1; // buys
  engine::Ref<engine::SceneObject> go_MinusDisable;
  engine::Ref<engine::SceneObject> go_PlusDisable;
  engine::Ref<engine::SceneObject> go_ResetDisable;
  engine::Ref<engine::SceneObject> go_MaxDisable;
  engine::Ref<engine::SceneObject> go_DisableBuyButton;

  engine::Task<> OnInitialize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(ShopBuyDialog, Page)

 protected:
  virtual void ShowWare() = 0;  // once
  virtual void ShowCount() = 0; // after each change of the count

  const ShopLineupData& ware() const { return *ware_; }
  int32_t count() const { return count_.possible(); }
  int64_t price() const { return int64_t{ware_->info.need_price} * count(); }
  int64_t gain() const { return int64_t{ware_->info.reward.num} * count(); }

 private:
  void Take(const std::string& typed);
  void ShowStepper();
  void Buy();
  void TellRefusal(int64_t code, const std::string& text);

  std::shared_ptr<ShopLineupData> ware_;
  CountStepper count_;
  engine::Connection typing_, typed_;
};
