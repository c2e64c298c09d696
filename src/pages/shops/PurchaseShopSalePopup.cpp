/*
 * Runs the popup for a single sale offer, from showing it to buying it. OnInitialize takes the
 * offer from the home notices, draws it and prepares the store; without a usable offer the popup
 * goes back and lineupData_ stays empty. OnEvent sends the button events to their methods. Buying
 * and the history first pass through CheckAgeVerified, which either runs the waiting action or
 * parks it in cbAgeVerified_ until the AgeVerified event. OnFinalize gives back the hold on home
 * and ends the shop's setup.
 */
#include "pages/shops/PurchaseShopSalePopup.h"

#include <algorithm>

#include "data/tables/TextTables.h"
#include "engine/tasks/Answer.h"
#include "engine/ui/graphics/Text.h"
#include "game/home/HomeManager.h"
#include "game/session/GameManager.h"
#include "game/shops/IapManager.h"
#include "game/shops/SaleOffers.h"
#include "game/system/Websites.h"
#include "pages/shops/PurchaseShopMissionPassDetail.h"
#include "pages/shops/PurchaseWatch.h"
#include "settings/OutGameSettings.h"
#include "shared/icons/Icon.h"
#include "shared/icons/IconDetails.h"
#include "shared/icons/WidgetPictures.h"
#include "ui/Widgets.h"
#include "ui/images/ImageEx.h"
#include "ui/images/ImagePaths.h"
#include "ui/navigation/PageActions.h"
#include "ui/navigation/PageManager.h"
#include "ui/widgets/ScrollRectEx.h"
#include "ui/widgets/Switcher.h"

COMPONENT_FIELDS(PurchaseShopSaleListItem, cmp_Icon, go_PurchaseLabel, go_BonusLabel)
COMPONENT_FIELDS(PurchaseShopSalePopup, img_BaseImage, txt_Price, go_Schedule, txt_Schedule, swt_DisplaySetting,
                 go_LineupInfoBtn, go_MissionInfoTop, go_PassItemInfo, lst_LineupScroll, go_Arrows)

namespace {

// Up to this many items the list stands still; from 6 on it scrolls and the arrows appear.
constexpr int32_t lineupListItemLimitNum = 5; // so many have room

} // namespace

// Its life

engine::Task<> PurchaseShopSalePopup::OnPretreat(PageEvent&) {
  Shop().SendCheckQuietly(); // what the player may still spend this month
  return {};
}

engine::Task<> PurchaseShopSalePopup::OnInitialize(PageEvent&) {
  keepFromHome_ = GameManager::KeepFromHome();
  auto offer = HomeNotices::Pop(HomeManager::instance()->notices.saleLineupNotices);
  // Setup reads popup_info[0], so an offer without popup_info is treated like no offer.
  if (!offer || offer->popup_info.empty()) {
    PostEvent("[BACK]");
    co_return;
  }
  lineupData_ = std::make_shared<PurchaseLineup>(PurchaseLineup{.info = std::move(*offer)});
  lineupData_->UpdateBuyCount();
  Setup();
  co_await SetUpStore();
}

// For this offer alone. The shop may set it up for itself meanwhile.
engine::Task<> PurchaseShopSalePopup::SetUpStore() {
  const auto store = IapManager::instance();
  // Nothing to do if the store already sells this product. BuySaleLineup calls this method again
  // right before buying, because another setup may have taken its place since the popup opened.
  if (store && store->isSelling(lineupData_->GetProductId())) co_return;
  co_await Shop().Terminate();
  const engine::Answer<bool> isReady;
  Shop().Initialize({this, isReady.Closer()}, lineupData_->info);
  co_await isReady;
}

// The player knows what has come of it, and the offer isn't one any more.
engine::Task<> PurchaseShopSalePopup::OnReturn(PageEvent& ev) {
  if (ev.page == "PurchaseShopBuyPopup") PostEvent("[BACK]");
  return {};
}

engine::Task<> PurchaseShopSalePopup::OnFinalize(PageEvent&) {
  // The switch counts at closing time: turning it on and off again registers nothing. lineupData_
  // is empty if there was no offer.
  if (lineupData_ && swt_DisplaySetting->IsOn()) {
    PurchaseShopLineupOneInfoEx::RegistSaleInfomationShowTime(lineupData_->info);
  }
  keepFromHome_.GiveBack();
  co_await Shop().Terminate();
}

// What is seen

void PurchaseShopSalePopup::Setup() {
  const proto::PurchaseShopLineupOneInfo& info = lineupData_->info;
  Hide(img_BaseImage); // until it is there
  ShowPicture(img_BaseImage, LoadSupportUtility::GetPurchaseSaleBGAssetPath(info.popup_info[0].popup_imageid));
  const std::string price = engine::Format("{0:N0}", lineupData_->GetPrice());
  SetText(txt_Price, Words("purchase_shop_item", lineupData_->isPurchaseType() ? 10 : 18, price));
  const std::string end = lineupData_->BuyLimitTime();
  Show(go_Schedule, !end.empty());
  SetText(txt_Schedule, end);
  const bool isDailyPass = lineupData_->GetSeasonPassType() == SeasonPassType::DailyMission;
  Show(go_PassItemInfo, lineupData_->IsPassItem());
  Show(go_LineupInfoBtn, !isDailyPass && lineupData_->isInfo());
  Show(go_MissionInfoTop, isDailyPass);
  Hide(go_Arrows);
  // A product yields its paid amount first and then its free one, and AddItem skips amounts below
  // 1. One with 100 and 20 gives two items, one with 100 and 0 gives one.
  for (const proto::PurchaseProductInfo& product : info.purchase_product) {
    AddItem({.type = RewardType::PaypointFree, .num = product.product_type_num}, true);
    AddItem({.type = RewardType::PaypointFree, .num = product.free_product_type_num}, false);
  }
  for (const cache::RewardSimple& reward : lineupData_->Rewards()) AddItem(reward, false);
}

// The pass itself is in the picture.
void PurchaseShopSalePopup::AddItem(const cache::RewardSimple& reward, bool isPurchase) {
  const engine::SceneObject* original = GetTemplate("PurchaseShopSaleItemListItem");
  if (reward.num < 1 || reward.type == RewardType::PurchaseItem || !original) return;
  engine::SceneObject& item = engine::SceneObject::Clone(*original, &lst_LineupScroll->content->Object());
  auto* row = item.Get<PurchaseShopSaleListItem>();
  auto* place = item.Get<engine::RectTransform>();
  if (!row || !place) return;
  const float width = place->Size().x;
  // Both anchors go to the left edge, so that the x position counts from there. With a width of
  // 100 and a pivot of 0.5, the third item (listItemCount_ is 2) lands at 250 and covers 200 to
  // 300.
  place->SetAnchorMin({0, place->AnchorMin().y});
  place->SetAnchorMax({0, place->AnchorMax().y});
  place->SetAnchoredPosition({width * (float(listItemCount_) + place->Pivot().x), place->AnchoredPosition().y});
  row->Setup(reward, isPurchase);
  // Until here the count is the index of the new item; from here on it is the number of items,
  // which sets the content width: 6 items of 100 need 600.
  listItemCount_++;
  auto* content = lst_LineupScroll->content.Get();
  content->SetSizeDelta({width * float(listItemCount_), content->SizeDelta().y});
  lst_LineupScroll->horizontal = listItemCount_ > lineupListItemLimitNum;
  Show(go_Arrows, listItemCount_ > lineupListItemLimitNum);
}

void PurchaseShopSaleListItem::Setup(const cache::RewardSimple& reward, bool isPurchase) {
  cmp_Icon->SetRewardIcon(reward);
  IconDetails::SetTouch(*cmp_Icon, "OpenItemSimpleDetail", isPurchase, "OpenItemSimpleDetail");
  Show(go_PurchaseLabel, isPurchase);
  Hide(go_BonusLabel);
}

// What the player does

bool PurchaseShopSalePopup::OnEvent(PageEvent& ev) {
  static const PageActions<PurchaseShopSalePopup> actions{{"Buy", &PurchaseShopSalePopup::Buy},
                                                          {"History", &PurchaseShopSalePopup::ToHistory},
                                                          {"AgeVerified", &PurchaseShopSalePopup::GoOn},
                                                          {"Arrow", &PurchaseShopSalePopup::Scroll},
                                                          {"Notification", &PurchaseShopSalePopup::SwitchNotification},
                                                          {"ToInfo", &PurchaseShopSalePopup::ShowDetails},
                                                          {"ToAttention", &PurchaseShopSalePopup::ShowRules},
                                                          {"OnLawButton", &PurchaseShopSalePopup::ShowRules},
                                                          {"OnSettlement", &PurchaseShopSalePopup::ShowRules},
                                                          {"ToDailyMissionInfo", &PurchaseShopSalePopup::ShowMissions}};
  if (ev.name == "OpenItemSimpleDetail") {
    IconDetails::OpenSimple(ev, ev.id > 0);
    return true;
  }
  return actions.Run(*this, ev) || Page::OnEvent(ev);
}

void PurchaseShopSalePopup::Buy() {
  if (lineupData_) CheckAgeVerified({this, [this] { StartTask(BuySaleLineup()); }});
}

void PurchaseShopSalePopup::ToHistory() {
  // ToHistory isn't among the actions of OnEvent, so the posted event goes on to Page::OnEvent
  // instead of starting this check again.
  CheckAgeVerified({this, [this] { PostEvent("ToHistory"); }});
}

// Back from where the player has told their age.
void PurchaseShopSalePopup::GoOn() {
  // The member is emptied before the call, so the action runs once and may itself start a new
  // check that fills the member again.
  const auto goOn = std::exchange(cbAgeVerified_, {});
  goOn();
}

void PurchaseShopSalePopup::CheckAgeVerified(const engine::Callback<void()>& cb_callback) {
  cbAgeVerified_ = {};
  const engine::Hold busy = HoldBusy();
  // The answer comes later, so the action is captured by value, and busy with it to keep the page
  // held meanwhile. With a verified age the action runs at once; otherwise it waits in
  // cbAgeVerified_ for GoOn.
  Shop().SendCheck({this,
                    [this, cb_callback, busy] {
                      if (Shop().isAgeVerified()) return cb_callback();
                      cbAgeVerified_ = cb_callback;
                      PostEvent("ToAgeVerification");
                    }},
                   ShowRefusalWithMaintenance());
}

// The limit counts for who has told their age only now, too.
engine::Task<> PurchaseShopSalePopup::BuySaleLineup() {
  // CheckBuy answers with the name of an event to post, or with an empty text if the purchase may
  // go on.
  if (const std::string error = Shop().CheckBuy(lineupData_.get()); !error.empty()) {
    PostEvent(error);
    co_return;
  }
  const engine::Hold busy = HoldBusy();
  engine::Hold watch = PurchaseWatch::Begin(*this);
  co_await SetUpStore();
  if (!lineupData_->isPurchaseType()) watch.GiveBack(); // gems go by a request alone
  // Both callbacks carry copies of the holds, which thereby outlive this task.
  Shop().SendBuy(lineupData_,
                 {this, [busy, watch](const std::string& item_name,
                                      bool is_deferred) { Shop().CommonBuySuccessCallback(item_name, is_deferred); }},
                 {this, [this, busy, watch](PurchaseError err) { Shop().CommonBuyWarningCallback(this, err); }});
}

void PurchaseShopSalePopup::Scroll(PageEvent& ev) {
  // The normalized position runs from 0 to 1 over the hidden items. With 8 items 3 are hidden, so
  // an id of 1 moves by 1/3, which is one item, and -1 goes back as far. The early return also
  // avoids dividing by zero at 5 items.
  const int32_t hidden = listItemCount_ - lineupListItemLimitNum;
  if (hidden < 1) return;
  const float place = lst_LineupScroll->NormalizedPosition().x + float(ev.id) / float(hidden);
  lst_LineupScroll->SetNormalizedPosition(engine::AxisX, std::clamp(place, 0.0f, 1.0f));
}

// This just flips the switch; its state takes effect in OnFinalize.
void PurchaseShopSalePopup::SwitchNotification() {
  swt_DisplaySetting->Switch();
}

void PurchaseShopSalePopup::ShowDetails() {
  if (!lineupData_ || !lineupData_->isInfo()) return;
  if (lineupData_->IsPassItem()) {
    Utility::ShowWebsiteForPassDetail(lineupData_->info.id, BusyUntilCalled());
  } else {
    Utility::ShowWebsiteForShopDetail(lineupData_->info.id, BusyUntilCalled());
  }
}

void PurchaseShopSalePopup::ShowRules(PageEvent& ev) {
  const OutGameSettings& settings = OutGameSettings::Current();
  // OnLawButton and OnSettlement win over the kind of pass. ToAttention gets the city pass rules
  // for a city pass and the general pass rules otherwise, also without a lineup.
  const bool isCityPass = lineupData_ && PurchaseShopManager::IsQuorinCityPassData(*lineupData_);
  OpenWebsite(ev.name == "OnLawButton"    ? settings.law
              : ev.name == "OnSettlement" ? settings.settlement
              : isCityPass                ? settings.quorinCityPassAttention
                                          : settings.passItemAttention);
}

void PurchaseShopSalePopup::OpenWebsite(const WebViewSetting& page) {
  Utility::ShowWebsite(page, BusyUntilCalled());
}

// False leaves the event unhandled, so that it can go on to Page::OnEvent with the pass attached.
bool PurchaseShopSalePopup::ShowMissions(PageEvent& ev) {
  ev.Give(MissionPassDetail{.pass = lineupData_});
  return false;
}
