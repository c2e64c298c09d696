#pragma once

#include <string>
#include <vector>

#include "game/shops/PurchaseShopManager.h"
#include "ui/lists/FilledList.h"

class ItemIcon;

// A row of the shop for real money: what it is, what it costs, how long and how often it can be bought. A purchase is
// of the line-up that the row shows, whatever has become of the list.
class PurchaseShopListItem : public FilledListItem {
 public:
  PurchaseShopManager::Lineup lineupData; // null for none

  engine::Ref<engine::Text> txt_Name;
  engine::Ref<engine::Text> txt_Description;
  engine::Ref<ItemIcon> cmp_ItemIcon;
  engine::Ref<engine::SceneObject> go_RemainNumTop;
  engine::Ref<engine::Text> txt_RemainNum;
  engine::Ref<engine::SceneObject> go_BuyCount;
  engine::Ref<engine::Text> txt_BuyCount;
  engine::Ref<engine::Text> txt_Price;
  engine::Ref<engine::Text> txt_PriceLabel;
  engine::Ref<engine::SceneObject> go_PriceLabel;       // for money
  engine::Ref<engine::SceneObject> go_PayPointLabel;    // for gems
  engine::Ref<engine::SceneObject> go_PayPointPurchase; // only for those that were paid for
  engine::Ref<ButtonEx> btn_BuyButton;
  engine::Ref<ImageEx> img_BuyButton;
  engine::Ref<ButtonEx> btn_Contents;
  engine::Ref<engine::SceneObject> go_InfoButton;
  engine::Ref<engine::SceneObject> go_SaleLabel;
  engine::Ref<ImageEx> img_SaleIcon;
  std::vector<engine::Ref<engine::Sprite>> saleIconArray; // one for each kind of bargain
  engine::Ref<engine::SceneObject> go_DeadLineTop;
  engine::Ref<engine::Text> txt_DeadLineText;

  void ShowLineup(const PurchaseShopManager::Lineup& lineup);
  void UpdateLineupRemainTime(); // the time has gone on

  COMPONENT_CLASS(PurchaseShopListItem, FilledListItem)

 private:
  void Setup();
  void SetupBuyLabel();
  void ShowBargain();
  void ShowLimits();
};
