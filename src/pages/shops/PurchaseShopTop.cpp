/*
 * Runs the shop page with its tabs. GetLineup fetches the lineups into PurchaseShopManager,
 * UpdateLineups binds them to the lists and decides which tabs are seen, and ShowCategory draws
 * the current tab. The lineups live in the manager and Shelves points to them, so a purchase or a
 * reload reaches the page without copying. Once the page is open, OnFrame either reloads on
 * request or lets PassTime move the remaining times on.
 */
#include "pages/shops/PurchaseShopTop.h"

#include "data/tables/TextTables.h"
#include "engine/device/Clock.h"
#include "engine/tasks/Answer.h"
#include "game/home/HomeManager.h"
#include "game/session/GameManager.h"
#include "game/shops/IUpdatePassEvent.h"
#include "game/shops/IapManager.h"
#include "game/shops/PurchaseShopStart.h"
#include "pages/shops/PurchaseShopListItem.h"
#include "pages/shops/PurchaseShopNormalPassListItem.h"
#include "pages/shops/PurchaseShopQuorinCityPass.h"
#include "pages/shops/PurchaseWatch.h"
#include "ui/Widgets.h"
#include "ui/lists/DynamicListEx.h"
#include "ui/navigation/PageManager.h"
#include "ui/widgets/Switcher.h"
#include "ui/widgets/SwitcherGroup.h"

COMPONENT_FIELDS(PurchaseShopTop, swt_ShopCategoryTab, swt_ShopCategoryArea, lst_PurchaseItemList, lst_NormalPassList,
                 lst_LimitedPassItemList, lst_PaypointItemList, cmp_QuorinCitypass, go_NotItemText, go_PassItemInfo)

namespace {

constexpr int32_t categories = 6;

} // namespace

// The city pass has no shelf, as it is a single lineup rather than a list; ShowCategory and
// ChangeCategoryOnReturnBuyPopup treat it apart.
std::vector<PurchaseShopTop::Shelf> PurchaseShopTop::Shelves() const {
  PurchaseShopManager& shop = Shop();
  return {{Category::Purchase, lst_PurchaseItemList, &shop.purchaseItemList},
          {Category::NormalPass, lst_NormalPassList, &shop.normalPassItemList},
          {Category::LimitedPass, lst_LimitedPassItemList, &shop.limitedPassItemList},
          {Category::Paypoint, lst_PaypointItemList, &shop.paypointItemList}};
}

// Its life

engine::Task<> PurchaseShopTop::OnPretreat(PageEvent&) {
  below_ = PageManager::instance()->mainContext->TopPage();
  co_await GetLineup();
}

engine::Task<> PurchaseShopTop::OnInitialize(PageEvent& ev) {
  keepFromHome_ = GameManager::KeepFromHome();
  UpdateLineups();
  const int32_t asked = ev.Take<PurchaseShopStart>().category;
  // A tab from 0 to 5 is taken as asked; others, such as 6 or a negative one, open Purchase.
  ChangeCategory(asked >= 0 && asked < categories ? Category(asked) : Category::Purchase);
  // OnFrame does nothing before this is set.
  isOpened_ = true;
  return {};
}

// The shop's own setup ends the one before, of this page or of another.
engine::Task<> PurchaseShopTop::GetLineup() {
  const engine::Hold busy = HoldBusy();
  co_await Shop().Terminate();
  const engine::Hold watch = PurchaseWatch::Begin(*this);
  const engine::Answer<bool> told;
  Shop().SendGetLineup({this, told.Closer()}, {this, &PurchaseShopTop::Refused});
  co_await told;
  // Counting starts after the answer, so PassTime doesn't charge the wait for it to the fresh
  // lineup.
  startElapsedTime_ = engine::Clock::Current().RealTime();
}

// There is nothing to see without it.
void PurchaseShopTop::Refused(int64_t code, const std::string& text) {
  CommonWarningCallbackWithMaintenance(code, text, {this, [this] { PostEvent("[BACK]"); }});
}

engine::Task<> PurchaseShopTop::ResetLineups() {
  co_await GetLineup();
  UpdateLineups();
  // ChangeCategory ignores the tab that is already open, so if the tab stays, ShowCategory has to
  // redraw it.
  if (!ChangeCategoryOnReturnBuyPopup()) ShowCategory();
}

engine::Task<> PurchaseShopTop::OnReturn(PageEvent& ev) {
  if (ev.page == "PurchaseShopBuyPopup" && !ChangeCategoryOnReturnBuyPopup()) ShowCategory();
  return {};
}

engine::Task<> PurchaseShopTop::OnFinalize(PageEvent&) {
  keepFromHome_.GiveBack();
  co_await Shop().Terminate();
}

// What is seen

// Not with a copy of them: a purchase changes what lies there.
template <class Row>
void PurchaseShopTop::Fill(const Shelf& shelf) {
  FillList<Row>(shelf.list, int(shelf.lineups->size()), this, [lineups = shelf.lineups](Row& row, int index) {
    // The list may have shrunk since its length was handed over, so the index is checked against
    // the present size.
    if (size_t(index) < lineups->size()) row.ShowLineup((*lineups)[size_t(index)]);
  });
}

void PurchaseShopTop::UpdateLineups() {
  for (const Shelf& shelf : Shelves()) {
    const bool isOfPasses = shelf.category == Category::NormalPass || shelf.category == Category::LimitedPass;
    isOfPasses ? Fill<PurchaseShopNormalPassListItem>(shelf) : Fill<PurchaseShopListItem>(shelf);
  }
  // New passes aren't sold any more: their tabs are for those who still have one.
  const auto isHeld = [](SeasonPassType type) { return !HomeManager::IsExpiredSeasonPass(type); };
  // Indexed by tab number. Tab 0 stays hidden and tab 1 visible whatever the lineups are, which
  // leaves ChangeCategoryOnReturnBuyPopup a tab to go to.
  const bool isShown[categories] = {false,
                                    true,
                                    isHeld(SeasonPassType::QuorinCity),
                                    isHeld(SeasonPassType::DailyMission) || isHeld(SeasonPassType::CpUp),
                                    !Shop().limitedPassItemList.empty(),
                                    !Shop().paypointItemList.empty()};
  const auto& tabs = swt_ShopCategoryTab->switchers;
  for (size_t i = 0; i < std::min(tabs.size(), std::size(isShown)); i++) Show(tabs[i], isShown[i]);
}

void PurchaseShopTop::ChangeCategory(Category category) {
  if (category == nowCategory_) return;
  nowCategory_ = category;
  for (const Shelf& shelf : Shelves()) shelf.list->ResetScroll();
  swt_ShopCategoryTab->SetActiveSwitcherIndex(int(category));
  swt_ShopCategoryArea->SetCurrentIndex(int(category));
  // This goes by the order of Category: it appears for QuorinCityPass and whatever comes after it.
  Show(go_PassItemInfo, category >= Category::QuorinCityPass);
  ShowCategory();
}

void PurchaseShopTop::ShowCategory() {
  bool isEmpty = false;
  for (const Shelf& shelf : Shelves()) {
    if (shelf.category != nowCategory_) continue;
    isEmpty = shelf.lineups->empty();
    DynamicListEx::Update(*shelf.list, int(shelf.lineups->size()));
  }
  if (nowCategory_ == Category::QuorinCityPass) {
    isEmpty = !Shop().quorinCityPassData;
    Show(cmp_QuorinCitypass, !isEmpty);
    if (!isEmpty) cmp_QuorinCitypass->SetupElementParam();
  }
  Show(go_NotItemText, isEmpty);
}

// Leaves a tab of which nothing is left, but for that of gems.
bool PurchaseShopTop::ChangeCategoryOnReturnBuyPopup() {
  bool isLeft = nowCategory_ == Category::QuorinCityPass && !Shop().quorinCityPassData;
  for (const Shelf& shelf : Shelves()) {
    isLeft |= shelf.category == nowCategory_ && shelf.category != Category::Purchase && shelf.lineups->empty();
  }
  if (!isLeft) return false;
  const auto& tabs = swt_ShopCategoryTab->switchers;
  // Hidden first, so that the search below can't find the emptied tab again; it takes the
  // lowest-numbered tab that is still active. Returning true tells the caller that no ShowCategory
  // is needed.
  if (size_t(nowCategory_) < tabs.size()) Hide(tabs[size_t(nowCategory_)]);
  for (size_t i = 0; i < tabs.size(); i++) {
    if (!tabs[i] || !tabs[i]->Object().IsActive()) continue;
    ChangeCategory(Category(i));
    break;
  }
  return true;
}

// Each frame

void PurchaseShopTop::OnFrame() {
  const PageManager& pages = *PageManager::instance();
  const auto store = IapManager::instance();
  // While another page is on top or something is busy, startElapsedTime_ stays as it is, so
  // PassTime later gets the whole time at once. The busy check also keeps a second ResetLineups
  // from starting while GetLineup waits.
  if (!isOpened_ || pages.GetTopPage(true) != this || isBusy() || pages.headerContext->isBusyTotal() ||
      (store && store->isBusy()))
    return;
  if (Shop().isRequestUpdateLineup) {
    StartTask(ResetLineups());
  } else {
    PassTime();
  }
}

void PurchaseShopTop::PassTime() {
  constexpr double interval = 2;
  const double now = engine::Clock::Current().RealTime(), passed = now - startElapsedTime_;
  // The real time passed is handed on, not the interval: a call 2.3 seconds after the last update
  // passes 2.3, and one after 0.5 returns here.
  if (passed < interval) return;
  startElapsedTime_ = now;
  // On true the rows aren't touched: the player is told, and the message's callback reloads the
  // lineups.
  if (Shop().UpdateRemainTime(passed)) {
    const std::vector<std::string> lines{Words("purchase_shop_lineup_update", 1), Words("common", 5)};
    return PageManager::instance()->OpenSystemMessage(lines, {this, [this] { StartTask(ResetLineups()); }});
  }
  for (const Shelf& shelf : Shelves()) {
    // Rows of the other tabs can wait, as ShowCategory updates a list when its tab opens.
    if (shelf.category != nowCategory_) continue;
    for (const auto& item : shelf.list->GetItemList()) {
      if (!item) continue;
      if (auto* row = item->As<PurchaseShopListItem>()) row->UpdateLineupRemainTime();
      if (auto* pass = item->As<PurchaseShopNormalPassListItem>()) pass->UpdateLineupRemainTime();
    }
  }
}
