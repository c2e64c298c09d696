/*
 * Runs the shop page: its tabs, its shelf, its cart buttons and the renewal of its wares. The list
 * of shops is asked for in OnPretreat, and OnInitialize selects the first shop. Later a new
 * selection, a new list or a return from another page leads to UpdateDisplay, which makes the
 * lineup and redraws the page from it. The selected shop, the lineup and the cart live in the
 * ShopManager, which the tabs and rows read as well, so it must be up to date before they are
 * redrawn.
 */
#include "pages/shops/ShopTop.h"

#include <algorithm>

#include "assets/load/AssetLoader.h"
#include "data/player/ServerConstants.h"
#include "data/tables/TextTables.h"
#include "data/time/ScheduleSimpleEx.h"
#include "data/time/SvTime.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/graphics/Text.h"
#include "game/session/GameManager.h"
#include "game/session/MaintenanceManager.h"
#include "game/shops/ShopManager.h"
#include "game/shops/ShopUtility.h"
#include "game/tutorials/TutorialManager.h"
#include "pages/shops/ShopLineupItem.h"
#include "pages/shops/ShopTabListItem.h"
#include "pages/shops/ShopViews.h"
#include "pages/shops/ShopWay.h"
#include "records/player/Events.h"
#include "records/player/ServerConst.h"
#include "shared/items/ItemSortChoices.h"
#include "shared/menus/Header.h"
#include "ui/Widgets.h"
#include "ui/images/ImageEx.h"
#include "ui/lists/DynamicElements.h"
#include "ui/lists/DynamicListEx.h"
#include "ui/navigation/PageContextBaseEx.h"
#include "ui/navigation/PageManager.h"
#include "ui/text/ZunUIUtility.h"
#include "ui/widgets/ButtonEx.h"
#include "ui/widgets/Switcher.h"

COMPONENT_FIELDS(ShopTop, lst_Tabs, go_UpperCursor, go_LowerCursor, lst_Items, go_HasNone, go_NoneFits,
                 go_PurchaseShopLock, cmp_PayPointButtons, btn_GotoButton, txt_GotoLabel, keeperId, txt_Keeper,
                 go_UpdateTimeText, txt_UpdateTime, go_EventTab, cmp_EventTabs, cmp_LimitSort, txt_Sort, swt_SortDir,
                 swt_Filter, go_FilterNum, txt_FilterNum, btn_SaleButton, btn_AllCartButton, btn_AllClearButton,
                 btn_BuyCartButton, img_BuyCartButtonIcon, txt_BuyCartButton, btn_UpdateButton, img_UpdateIcon,
                 txt_UpdateLabel, btn_LimitedShopUpdateButton, go_LimitedShopUpdateGauge, txt_LimitedShopUpdateNum,
                 img_GaugeDrop, img_GaugeBody, go_LimitedShopChargeBalloon, txt_LimitedShopCharge)

using ZunUIUtility::Grouped;

namespace {

// What the header's help and explanation are about.
struct Topics {
  ShopType shop;
  HeaderHelp help;
  HeaderSubTutorial explanation;
};
// Looked up by the type of shop in UpdateHeader. For a type without an entry the header keeps the
// help and explanation that it had.
constexpr Topics topics[] = {
    {ShopType::Normal, HeaderHelp::Shop_NormalShop, HeaderSubTutorial::Shop_Main},
    {ShopType::LimitBreak, HeaderHelp::Shop_CharacterShop, HeaderSubTutorial::Shop_LimitBreak},
    {ShopType::Limited, HeaderHelp::Shop_LimitedShop, HeaderSubTutorial::Shop_Limited},
    {ShopType::Arena, HeaderHelp::Shop_ArenaShop, HeaderSubTutorial::Shop_Arena},
    {ShopType::ArenaTrinity, HeaderHelp::Shop_ArenaTrinityShop, HeaderSubTutorial::Shop_Main},
    {ShopType::Guild, HeaderHelp::Shop_GuildShop, HeaderSubTutorial::Shop_JV},
    {ShopType::Competition, HeaderHelp::Shop_Competition, HeaderSubTutorial::Shop_Auction},
    {ShopType::Coop, HeaderHelp::Shop_Coop, HeaderSubTutorial::Shop_Coop},
    {ShopType::Event, HeaderHelp::Shop_EventCarnival, HeaderSubTutorial::Shop_EventCarnival},
    {ShopType::RecaptureBattle, HeaderHelp::Shop_Recapture, HeaderSubTutorial::Shop_Recapture},
    {ShopType::EventPoint, HeaderHelp::Shop_EventPoint, HeaderSubTutorial::Shop_Event},
};

int32_t NextHour() {
  const proto::ServerConstInfo& of = *ServerConstants();
  // Once the last hour of the day has passed, the first one of the next day holds, so it is where
  // the search starts.
  int32_t hour = of.shop_lineup_normal_update_time1;
  // Goes from the latest hour to the earliest, so the last match is the nearest one ahead; this
  // needs the three in rising order. With 5, 12 and 18 it gives 12 at 8 o'clock, 18 at 12 and 5 at
  // 20.
  for (const int32_t time :
       {of.shop_lineup_normal_update_time3, of.shop_lineup_normal_update_time2, of.shop_lineup_normal_update_time1}) {
    if (SvTime::NowLocal().Hour() < time) hour = time;
  }
  return hour;
}

// By the device's clock.
std::string TimeOf(int32_t hour) {
  constexpr int32_t day = 24 * 60;
  // The remainder of a negative number is negative in C++, hence the added day and the second
  // remainder. For 5 o'clock and a difference of -540 minutes, 300 - 540 = -240 becomes 1200,
  // which is 20:00.
  const int32_t minutes = ((hour * 60 + SvTime::GetLocalTimeDiff()) % day + day) % day;
  return Words("shop_update_time", 4, minutes / 60, minutes % 60);
}

// When other wares come, or until when these are there.
std::string TimesOf(const ShopRow& shop) {
  switch (shop.shopType) {
    case ShopType::Normal:
      return TimeOf(NextHour());
    case ShopType::ArenaTrinity:
      return TimeOf(SvTime::GetDateChangeHour());
    case ShopType::Arena:
    case ShopType::Coop:
      // These shops change on the first of the month, so the day is fixed here and not read from
      // the constants.
      return Words("shop_update_date", 1, 1);
    case ShopType::Competition:
      return Words("shop_update_date", 1, ServerConstants()->shop_competition_lineup_reset_day);
    default: {
      const auto event = ShopManager::FindEvent(shop);
      if (!event) return "";
      // The term starts with the event's main schedule but ends with its whole schedule, which may
      // be a different one.
      return ScheduleSimpleEx::GetTermString(
          {.start_time = event->main_schedule.start_time, .end_time = event->schedule.end_time}, true);
    }
  }
}

} // namespace

// Its life

// Without its list there is nothing to see.
engine::Task<> ShopTop::OnPretreat(PageEvent&) {
  stays_ = GameManager::KeepFromHome();
  // Nothing is done on success, as OnInitialize reads the list from the ShopManager. After a
  // refusal the page goes back.
  Shops().SendGetShopList({}, ShowRefusalWithMaintenanceToHome({this, [this] { PostEvent("[BACK]"); }}));
  return {};
}

engine::Task<> ShopTop::OnInitialize(PageEvent& ev) {
  Show(go_PurchaseShopLock, MaintenanceManager::instance()->IsSelectContentUnderMaintenance(ContentType::Purchase));
  Show(cmp_PayPointButtons, !GameManager::isCBT());
  // The keeper's words load on their own, so the Speak within SelectShop may find none yet. The
  // callback speaks again once they are there.
  if (keeperId > 0) keeper_.Load(Object().GetOrAdd<AssetLoader>(), keeperId, {this, [this](bool) { Speak(); }});
  // Selected before the tabs are built, as each tab compares itself with the selected shop when it
  // is drawn.
  if (const ShopRow* shop = FirstShop(ev)) SelectShop(*shop);
  ShowTabs();
  OfferWanted(ev);
  return {};
}

engine::Task<> ShopTop::OnReturn(PageEvent& ev) {
  // Wares that may be out of date are fetched anew. Otherwise redrawing is enough, and after a
  // purchase the limited shop is checked for being sold out.
  if (Shops().updateOnReturnFlag || Shops().IsUpdateTime()) {
    GetShopList();
  } else {
    UpdateDisplay();
    if (ev.page == "ShopBought" || ev.page == "ShopBuyConfirmCart") UpdateSoldOutShop();
  }
  return {};
}

engine::Task<> ShopTop::OnFinalize(PageEvent&) {
  Shops().SetupSelectShop(0); // from now on money looks as it does everywhere
  if (Header* header = Header::Instance()) header->SetMoneyType({RewardType::Money});
  return {};
}

void ShopTop::OnFrame() {
  if (!lst_Tabs->content) return;
  // A small margin, so that a cursor doesn't stay for the last bit of scrolling.
  constexpr float nearEnd = 2;
  const float place = lst_Tabs->elementViewPosition().y;
  // What still lies under the visible part: content of 1000 in a view of 600, scrolled by 100,
  // leaves 300, and both cursors show. Scrolled by 400 it leaves 0, and the lower one goes.
  const float below = lst_Tabs->content->Size().y - lst_Tabs->viewportSize().y - place;
  Show(go_UpperCursor, place > nearEnd);
  Show(go_LowerCursor, below > nearEnd);
}

// What is seen

void ShopTop::GetShopList() {
  Shops().SendGetShopList({this,
                           [this] {
                             // The cart is emptied before anything is drawn, since the rows and
                             // the buttons below them look different while something is in it.
                             Shops().ClearCart();
                             ShowTabs();
                             lst_Items->ResetScroll();
                             if (!IsOver()) ShowNewWares(3);
                           }},
                          ShowRefusalWithMaintenanceToHome());
}

// The tabs tell whether there are points for more. The words come in passing, once nothing else is going on.
void ShopTop::ShowNewWares(int32_t text) {
  // The tabs are refreshed apart from UpdateDisplay, which leaves them alone; their badge hangs on
  // the points for updates.
  lst_Tabs->RefreshAllInstance();
  UpdateDisplay();
  PageContextBaseEx::PlayInTurn(*hierarchyData->context, {this, [text] { ShowBelt("shop_update", text); }});
}

void ShopTop::ShowTabs() {
  engine::Vector2 total, place;
  lst_Tabs->ClearElements();
  const auto& shops = Shops().shopTypeList;
  for (size_t i = 0; i < shops.size(); i++) {
    // The element gets the place in the list of shops as its id. If the second of four shops has
    // no tab, the ids are 0, 2 and 3, and ShopTabListItem finds its shop by them. Both vectors are
    // handed to every call, so that the tabs line up below each other.
    if (ShopUtility::HasTab(*shops[i])) lst_Tabs->AddElementPositionMove(0, total, place, int(i), {}, 1);
  }
  lst_Tabs->ApplyElements(total);
}

void ShopTop::SelectShop(const ShopRow& shop) {
  // Comes first, as the tabs, the display and the keeper's words below all ask the ShopManager
  // which shop is selected.
  Shops().SetupSelectShop(shop.key);
  Visit<Left>().shopId = shop.key;
  lst_Items->ResetScroll();
  lst_Tabs->RefreshAllInstance();
  UpdateDisplay();
  Speak();
}

CharaReactionData::ReactionType ShopTop::GetReactionType() {
  using enum CharaReactionData::ReactionType;
  return Shops().selectShop() == ShopType::Limited ? SHOP_TOP_LIMIT : SHOP_TOP;
}

void ShopTop::Speak() const {
  const std::string text = keeper_.GetRandom(GetReactionType()).text;
  // Without a text the earlier words stay, rather than an empty balloon.
  if (!text.empty()) SetText(txt_Keeper, text);
}

void ShopTop::UpdateDisplay() {
  ShopManager& shops = Shops();
  if (!shops.selectShopData) return;
  const ShopRow& shop = *shops.selectShopData;
  // Must come before the rows and buttons, which read lineupDataList. The methods called below
  // also count on a selected shop, which the return above makes sure of.
  shops.CreateLineup();
  UpdateHeader();
  const std::string times = TimesOf(shop);
  Show(go_UpdateTimeText, !times.empty());
  SetText(txt_UpdateTime, times);
  ShowEventStalls();
  ShowLimitBreakChoice();

  const auto way = ShopWay::Of(shop);
  Show(btn_GotoButton, way.has_value());
  SetText(txt_GotoLabel, ShopWay::NameOf(shop));
  // A way that is shut keeps its button and just looks disabled; only a shop without a way has
  // none.
  ZunUIUtility::ShowButtonDisable(btn_GotoButton.Get(), way && !way->shut.empty());

  const auto count = int(shops.lineupDataList.size());
  const bool isEmpty = count == 0;
  // An empty shelf has two reasons, and this tells them apart: the shop has nothing, or the
  // player's filters let nothing through. Filters count only in a shop that offers them.
  const bool isFiltered = shops.HasLimitBreakChoice() && shops.limitBreakChoice().CountFilters() > 0;
  Show(go_HasNone, isEmpty && !isFiltered);
  Show(go_NoneFits, isEmpty && isFiltered);
  // Compared before the list gets its new count. If the number of wares is the same, as after a
  // purchase that removes none, the player keeps their place.
  if (count != lst_Items->settings.itemCount) lst_Items->ResetScroll();
  DynamicListEx::Update(*lst_Items, count);
  ShowUpdateButtons();
  TutorialManager::instance()->CheckSubTutorial(hierarchyData->name, int32_t(ShopUtility::ConvShopType2SHOPTYPE(shop)));
}

void ShopTop::UpdateHeader() const {
  Header* header = Header::Instance();
  if (!header) return;
  const ShopManager& shops = Shops();
  const auto topic = std::ranges::find(topics, shops.selectShop(), &Topics::shop);
  if (topic != std::end(topics)) {
    header->SetHelp(topic->help);
    header->SetSubTutorial(topic->explanation);
  }
  header->SetTitle(header->headerTitle);
  using enum RewardType;
  // The pieces are paid with four kinds of money, so the header shows all of them; elsewhere the
  // selected shop names its one kind.
  if (shops.selectShop() == ShopType::LimitBreak) {
    header->SetMoneyType({MoneyLimitBreakPieceBattle, MoneyLimitBreakPieceAssist, MoneyLimitBreakPieceBattleFestival,
                          MoneyLimitBreakPieceAssistFestival});
  } else {
    header->SetMoneyType({shops.selectShopMoneyType()}, {shops.selectShopMoneyParam()});
  }
}

// An event may have a second stall, for those who have bought an invitation.
void ShopTop::ShowEventStalls() const {
  const ShopRow* selected = Shops().selectShopData;
  std::vector<const ShopRow*> stalls;
  for (const ShopRow* shop : Shops().shopTypeList) {
    // The stalls of one event are paid with the same points, so the parameter of the money brings
    // them together.
    if (shop->shopType == ShopType::EventPoint && shop->needRewardTypeParam == selected->needRewardTypeParam) {
      stalls.push_back(shop);
    }
  }
  // A single stall needs no tabs of its own. The list may also be filled for a shop of another
  // type, hence the test of the type.
  Show(go_EventTab, selected->shopType == ShopType::EventPoint && stalls.size() > 1);
  // Bounded by both sides, as there may be fewer tabs than stalls or the reverse.
  for (size_t i = 0; i < std::min(cmp_EventTabs.size(), stalls.size()); i++) {
    ButtonEx& tab = *cmp_EventTabs[i];
    tab.clickEventID = ShopUtility::GetShopTabButtonEventID(*stalls[i]);
    if (auto* name = tab.Object().GetBelow<engine::Text>()) name->SetText(stalls[i]->shopName);
    if (auto* look = tab.Get<Switcher>()) look->SetOn(stalls[i] == selected);
  }
}

void ShopTop::ShowLimitBreakChoice() const {
  ShopManager& shops = Shops();
  const LimitBreakChoice& choice = shops.limitBreakChoice();
  Show(cmp_LimitSort, shops.HasLimitBreakChoice());
  Show(btn_SaleButton, shops.selectShop() == ShopType::LimitBreak);
  const ItemSortChoices& sorts = ItemSortChoices::Of(ItemListType::LimitBreak);
  // The words of the group are numbered like the choices, so the place of the sort picks its name.
  SetText(txt_Sort, Words(sorts.textGroup, sorts.PlaceOf(choice.sort)));
  swt_SortDir->SetOn(choice.dir == ItemSortDir::Up);
  const int32_t filters = choice.CountFilters();
  swt_Filter->SetOn(filters > 0);
  Show(go_FilterNum, filters > 0);
  SetNumber(txt_FilterNum, filters);
}

// The rows, and what can be done with all of them.
void ShopTop::UpdateItemList() {
  // Lighter than UpdateDisplay: the lineup is not made anew, so the places that the rows send stay
  // valid. It suits changes of the cart.
  lst_Items->UpdateAllItem();
  ShowUpdateButtons();
}

void ShopTop::ShowUpdateButtons() const {
  const ShopManager& shops = Shops();
  const bool hasCart = !shops.isNotDrawCart(), isEmpty = shops.cartLineupDataList.empty();
  const bool isLimited = shops.selectShop() == ShopType::Limited;
  const int32_t updates = ShopManager::limitedShopUpdateCount();
  const auto cost = shops.updateCost();
  // An empty cart offers to take everything, a filled one to clear or buy it. The buttons for new
  // wares show only while the cart is empty.
  Show(btn_AllCartButton, hasCart && isEmpty);
  const auto canBuy = [&](const auto& ware) { return ware->CanBuy(shops.GetNowMoney()); };
  // One ware that can be bought with all the money is enough; the button doesn't promise that the
  // whole shelf can be paid.
  SetUsable(btn_AllCartButton, std::ranges::any_of(shops.lineupDataList, canBuy));
  Show(btn_AllClearButton, hasCart && !isEmpty);
  Show(btn_BuyCartButton, hasCart && !isEmpty);
  ShopViews::ShowMoney(img_BuyCartButtonIcon, shops.selectShopMoneyType());
  SetText(txt_BuyCartButton, Words("shop_buy", 10, Grouped(shops.cartInMoney())));

  Show(btn_UpdateButton, isEmpty && cost && !isLimited);
  // Without a cost the button is hidden, and the 0 merely gives the comparison and the label a
  // number.
  SetUsable(btn_UpdateButton, shops.GetNowMoney() >= cost.value_or(0));
  ShopViews::ShowMoney(img_UpdateIcon, shops.selectShopMoneyType());
  SetText(txt_UpdateLabel, Words("shop_update", 1, Grouped(cost.value_or(0))));

  Show(btn_LimitedShopUpdateButton, isEmpty && cost && isLimited);
  // The limited shop goes by its remaining updates here, while other shops compare the player's
  // money with the cost.
  SetUsable(btn_LimitedShopUpdateButton, updates > 0);
  Show(go_LimitedShopUpdateGauge, isLimited);
  ShopViews::ShowPoints(img_GaugeDrop, img_GaugeBody, 0);
  SetText(txt_LimitedShopUpdateNum, Words("shop_limited_shop", 22, updates, ShopManager::limitedShopUpdateCountMax()));
  const int32_t remain = ShopManager::limitedShopUpdateRemain();
  Show(go_LimitedShopChargeBalloon, remain > 0);
  SetText(txt_LimitedShopCharge, Words("shop_limited_shop", 21, remain));
}

// Whoever has bought all that the limited shop had gets other wares, as long as there are points for them.
void ShopTop::UpdateSoldOutShop() {
  ShopManager& shops = Shops();
  // Read and cleared in one go, before the other tests, so that a purchase is looked at once even
  // if nothing comes of it.
  const bool isBought = std::exchange(shops.buyLimitedShopFlag, false);
  const auto cost = shops.updateCost();
  // All of these must hold: something was bought in the limited shop, an update has a cost,
  // nothing is left, and the points suffice. With a cost of 10, 9 points change nothing and 10
  // fetch new wares.
  if (!isBought || !cost || !shops.isAllSoldOut() || ShopManager::limitedShopUpdatePoint() < *cost) return;
  shops.SendUpdateShop({this, [this] { ShowNewWares(7); }}, ShowRefusalWithMaintenanceToHome());
}
