#pragma once

#include "game/shops/PurchaseShopManager.h"
#include "ui/navigation/Page.h"

class Icon;
struct WebViewSetting;

// One thing of an offer.
class PurchaseShopSaleListItem : public engine::Component {
 public:
  engine::Ref<Icon> cmp_Icon;
  engine::Ref<engine::SceneObject> go_PurchaseLabel; // was paid for
  engine::Ref<engine::SceneObject> go_BonusLabel;

  void Setup(const cache::RewardSimple& reward, bool isPurchase);

  COMPONENT_CLASS(PurchaseShopSaleListItem, Component)
};

// An offer that home shows by itself. It can be bought at once, and the player may have enough of it for the day.
class PurchaseShopSalePopup : public Page {
 public:
  engine::Ref<ImageEx> img_BaseImage;
  engine::Ref<engine::Text> txt_Price;
  engine::Ref<engine::SceneObject> go_Schedule;
  engine::Ref<engine::Text> txt_Schedule;
  engine::Ref<Switcher> swt_DisplaySetting; // on: not again today
  engine::Ref<engine::SceneObject> go_LineupInfoBtn;
  engine::Ref<engine::SceneObject> go_MissionInfoTop;
  engine::Ref<engine::SceneObject> go_PassItemInfo;
  engine::Ref<ScrollRectEx> lst_LineupScroll;
  engine::Ref<engine::SceneObject> go_Arrows;

  engine::Task<> OnPretreat(PageEvent& ev) override;
  engine::Task<> OnInitialize(PageEvent& ev) override;
  engine::Task<> OnReturn(PageEvent& ev) override;
  engine::Task<> OnFinalize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(PurchaseShopSalePopup, Page)

 private:
  static PurchaseShopManager& Shop() { return *PurchaseShopManager::instance(); }
  void Setup();
  void AddItem(const cache::RewardSimple& reward, bool isPurchase);

  void Buy();
  void ToHistory();
  void GoOn();
  void Scroll(PageEvent& ev);
  void SwitchNotification();
  void ShowDetails();
  void ShowRules(PageEvent& ev);
  bool ShowMissions(PageEvent& ev);
  void CheckAgeVerified(const engine::Callback<void()>& cb_callback);
  engine::Task<> SetUpStore();
  engine::Task<> BuySaleLineup();
  void OpenWebsite(const WebViewSetting& page);

  PurchaseShopManager::Lineup lineupData_;
  int32_t listItemCount_ = 0;
  engine::Callback<void()> cbAgeVerified_; // what the player wanted to do before they had to tell their age
  engine::Hold keepFromHome_;
};
