#pragma once

#include <memory>
#include <vector>

#include "ui/lists/FilledList.h"
#include "ui/navigation/Page.h"

class Icon;
struct ShopLineupData;

// A ware in the cart.
class ShopCartLineupItem : public FilledListItem {
 public:
  engine::Ref<engine::Text> txt_Name;
  engine::Ref<engine::Text> txt_Price;
  engine::Ref<Icon> cmp_ItemIcon;
  engine::Ref<ImageEx> img_MoneyIcon;
  engine::Ref<engine::SceneObject> go_SelectOverlay;
  engine::Ref<ButtonEx> btn_CartBtn;
  std::vector<engine::Ref<engine::SceneObject>> go_CartBtnImgs; // chosen, and not
  engine::Ref<engine::SceneObject> go_HaveBG;
  engine::Ref<engine::Text> txt_HaveNum;
  engine::Ref<engine::SceneObject> go_LimitBadge; // of stamps, in its place
  engine::Ref<engine::Text> txt_LimitText;

  // What the player can still choose is marked when they have.
  void ShowWare(const ShopLineupData& ware, bool isBought);

  COMPONENT_CLASS(ShopCartLineupItem, FilledListItem)
};

// All that lies in the cart. What the player still chooses is bought at once; the others stay in the cart until then.
// Afterwards the dialog tells what they have got.
class ShopBuyConfirmCart : public Page {
 public:
  engine::Ref<engine::Text> txt_Title;
  engine::Ref<engine::Text> txt_SubTitle;
  engine::Ref<engine::Text> txt_Message;
  engine::Ref<DynamicList> lst_Items;
  engine::Ref<ImageEx> img_MoneyIcon;
  engine::Ref<engine::Text> txt_NowMoney;
  engine::Ref<engine::Text> txt_AfterMoney;
  engine::Ref<engine::SceneObject> go_OverWarning;
  engine::Ref<engine::Text> txt_OverWarning;
  engine::Ref<ButtonEx> btn_Button1; // buys
  engine::Ref<ButtonEx> btn_Button2; // leaves
  engine::Ref<ButtonEx> btn_Button3; // closes the receipt

  engine::Task<> OnInitialize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(ShopBuyConfirmCart, Page)

 private:
  using Wares = std::vector<std::shared_ptr<ShopLineupData>>;

  Wares Chosen() const;
  void ShowWares();
  void ShowAll();
  void Select(PageEvent& ev);
  void Buy();

  Wares wares_;
  bool isAfter_ = false; // they were bought
};
