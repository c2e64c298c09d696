#pragma once

#include <vector>

#include "game/shops/PurchaseShopManager.h"
#include "ui/navigation/Page.h"

class PurchaseShopQuorinCityPass;
struct IUpdatePassEvent;
struct WebViewSetting;

// The shop for real money, a tab for each kind of goods. While it is open nobody is led home. It fetches what is sold
// anew as soon as something of it has run out.
class PurchaseShopTop : public Page {
 public:
  enum class Category : int32_t { None = -1, PickUp, Purchase, QuorinCityPass, NormalPass, LimitedPass, Paypoint };

  engine::Ref<SwitcherGroup> swt_ShopCategoryTab; // these two by Category
  engine::Ref<Switcher> swt_ShopCategoryArea;
  engine::Ref<DynamicList> lst_PurchaseItemList;
  engine::Ref<DynamicList> lst_NormalPassList;
  engine::Ref<DynamicList> lst_LimitedPassItemList;
  engine::Ref<DynamicList> lst_PaypointItemList;
  engine::Ref<PurchaseShopQuorinCityPass> cmp_QuorinCitypass;
  engine::Ref<engine::SceneObject> go_NotItemText;
  engine::Ref<engine::SceneObject> go_PassItemInfo;

  engine::Task<> OnPretreat(PageEvent& ev) override;
  engine::Task<> OnInitialize(PageEvent& ev) override;
  engine::Task<> OnReturn(PageEvent& ev) override;
  engine::Task<> OnFinalize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;
  void OnFrame() override;

  COMPONENT_CLASS(PurchaseShopTop, Page)

 private:
  using Lineup = PurchaseShopManager::Lineup;

  static PurchaseShopManager& Shop() { return *PurchaseShopManager::instance(); }

  // One of the four lists, and what it shows.
  struct Shelf {
    Category category;
    engine::Ref<DynamicList> list;
    std::vector<Lineup>* lineups;
  };
  std::vector<Shelf> Shelves() const;
  template <class Row>
  void Fill(const Shelf& shelf);

  engine::Task<> GetLineup();
  engine::Task<> ResetLineups();
  void Refused(int64_t code, const std::string& text);
  void UpdateLineups();
  void ChangeCategory(Category category);
  void ShowCategory();
  bool ChangeCategoryOnReturnBuyPopup();
  void PassTime();

  void ChangeTab(PageEvent& ev);
  bool Buy(PageEvent& ev);
  bool BuyForGems(PageEvent& ev);
  void BuyConfirmed(PageEvent& ev);
  bool BuyPass(PageEvent& ev);
  void ShowClosed(PageEvent& ev);
  bool ShowMissions(PageEvent& ev);
  void ShowDetails(PageEvent& ev);
  void ShowRules(PageEvent& ev);
  Lineup LineupOf(const PageEvent& ev) const;
  void DoSendBuy(const Lineup& lineupData);
  void OpenWebsite(const WebViewSetting& page);

  Category nowCategory_ = Category::None;
  double startElapsedTime_ = 0; // when the remaining times were told last
  bool isOpened_ = false;
  engine::Ref<PageBase> below_; // may want to know of a new pass
  engine::Hold keepFromHome_;
};
