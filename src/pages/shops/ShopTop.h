#pragma once

#include <optional>
#include <vector>

#include "engine/base/Hold.h"
#include "game/home/CharaReactionData.h"
#include "game/shops/IUpdatePassEvent.h"
#include "ui/navigation/Page.h"

struct ShopLineupData;
struct ShopRow;

// The shops for the game's own moneys: a tab for each, its wares, and what can be done with all of them at once.
// ShopManager knows what is sold; dialogs above the page sell it.
class ShopTop : public Page, public IUpdatePassEvent {
 public:
  engine::Ref<DynamicElements> lst_Tabs;
  engine::Ref<engine::SceneObject> go_UpperCursor; // there are more tabs
  engine::Ref<engine::SceneObject> go_LowerCursor;
  engine::Ref<DynamicList> lst_Items;
  engine::Ref<engine::SceneObject> go_HasNone;  // where there is nothing to list,
  engine::Ref<engine::SceneObject> go_NoneFits; // or nothing that the player's filter lets through
  engine::Ref<engine::SceneObject> go_PurchaseShopLock;
  engine::Ref<ButtonEx> cmp_PayPointButtons;
  engine::Ref<ButtonEx> btn_GotoButton;
  engine::Ref<engine::Text> txt_GotoLabel;
  int32_t keeperId = 0; // the character behind the counter
  engine::Ref<engine::Text> txt_Keeper;
  // When other wares come, or until when these are there
  engine::Ref<engine::SceneObject> go_UpdateTimeText;
  engine::Ref<engine::Text> txt_UpdateTime;
  // The stalls of an event
  engine::Ref<engine::SceneObject> go_EventTab;
  std::vector<engine::Ref<ButtonEx>> cmp_EventTabs;
  // Pieces that break limits
  engine::Ref<engine::SceneObject> cmp_LimitSort;
  engine::Ref<engine::Text> txt_Sort;
  engine::Ref<Switcher> swt_SortDir;
  engine::Ref<Switcher> swt_Filter;
  engine::Ref<engine::SceneObject> go_FilterNum;
  engine::Ref<engine::Text> txt_FilterNum;
  engine::Ref<ButtonEx> btn_SaleButton;
  // The cart
  engine::Ref<ButtonEx> btn_AllCartButton;
  engine::Ref<ButtonEx> btn_AllClearButton;
  engine::Ref<ButtonEx> btn_BuyCartButton;
  engine::Ref<ImageEx> img_BuyCartButtonIcon;
  engine::Ref<engine::Text> txt_BuyCartButton;
  // Other wares
  engine::Ref<ButtonEx> btn_UpdateButton;
  engine::Ref<ImageEx> img_UpdateIcon;
  engine::Ref<engine::Text> txt_UpdateLabel;
  engine::Ref<ButtonEx> btn_LimitedShopUpdateButton;
  engine::Ref<engine::SceneObject> go_LimitedShopUpdateGauge;
  engine::Ref<engine::Text> txt_LimitedShopUpdateNum;
  engine::Ref<engine::RectTransform> img_GaugeDrop;
  engine::Ref<engine::RectTransform> img_GaugeBody;
  engine::Ref<engine::SceneObject> go_LimitedShopChargeBalloon;
  engine::Ref<engine::Text> txt_LimitedShopCharge;

  void UpdatePassEvent() override { UpdateDisplay(); }

  engine::Task<> OnPretreat(PageEvent& ev) override;
  engine::Task<> OnInitialize(PageEvent& ev) override;
  engine::Task<> OnReturn(PageEvent& ev) override;
  engine::Task<> OnFinalize(PageEvent& ev) override;
  void OnFrame() override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(ShopTop, Page)

 private:
  // Which shop it begins with, by where the player comes from; on the way back the one that they left.
  const ShopRow* FirstShop(const PageEvent& ev);
  void OfferWanted(const PageEvent& ev);
  engine::Task<> AskToBuy(int32_t place);
  void SelectShop(const ShopRow& shop);
  static CharaReactionData::ReactionType GetReactionType();
  void Speak() const;

  void GetShopList();
  void ShowTabs();
  void UpdateDisplay();
  void UpdateHeader() const;
  void ShowEventStalls() const;
  void ShowLimitBreakChoice() const;
  void UpdateItemList();
  void ShowUpdateButtons() const;
  void UpdateSoldOutShop();
  void ShowNewWares(int32_t text);

  bool IsOver() const;
  bool IsOutdated();
  void Tab(PageEvent& ev);
  bool Buy(PageEvent& ev);
  void TellLackOfMoney(PageEvent& ev);
  void SelectCart(PageEvent& ev);
  void AllCart();
  bool Goto(PageEvent& ev);
  bool ToSale(PageEvent& ev);
  void ReverseOrder();
  void ToPayPointShop();
  void TakeUpdate();

  struct Left {
    int32_t shopId = 0;
  };
  CharaReactionData keeper_; // what they say
  engine::Hold stays_;       // nobody is led home from here
};
