// What the player does in the shop for real money.
#include "data/player/ServerConstants.h"
#include "data/tables/TextTables.h"
#include "data/time/SvTime.h"
#include "game/shops/IUpdatePassEvent.h"
#include "game/shops/MoneyShortcutStart.h"
#include "game/system/Websites.h"
#include "pages/shops/PurchaseShopListItem.h"
#include "pages/shops/PurchaseShopMissionPassDetail.h"
#include "pages/shops/PurchaseShopNormalPassListItem.h"
#include "pages/shops/PurchaseShopTop.h"
#include "pages/shops/PurchaseWatch.h"
#include "records/player/ServerConst.h"
#include "settings/OutGameSettings.h"
#include "ui/navigation/PageActions.h"
#include "ui/navigation/PageManager.h"

namespace {

// Of a pass for daily missions that is bought shortly before the day changes: the minutes left of that day, at most.
int32_t MissionPassBuyWarnMinutes(const PurchaseLineup& lineup) {
  // Zero tells BuyPass to send the purchase without asking. It comes out for a ware without a
  // daily mission part, and also while the constants aren't there.
  if (!ServerConstants() || !lineup.GetSelectPassData(SeasonPassType::DailyMission)) return 0;
  const int32_t warnHour = ServerConstants()->purchase_shop_lineup_daily_missionpass_buy_warn_hour;
  const int32_t changeHour = SvTime::GetDateChangeHour(), hour = SvTime::NowLocal().Hour();
  // The whole window is counted, not the time from now. With a warning hour of 2 and a change at
  // 5, 3:40 gives (5 - 2) * 60 = 180, while 1:59 and 5:00 give 0. If the warning hour isn't below
  // the change hour, no hour fits and the answer is 0.
  return warnHour <= hour && hour < changeHour ? (changeHour - warnHour) * 60 : 0;
}

} // namespace

bool PurchaseShopTop::OnEvent(PageEvent& ev) {
  // The table is built once and shared by all pages of this class, so it holds member pointers and
  // no objects. Page::OnEvent runs only when Run gives false, and it gets the same event: a name
  // or data that a handler has put into it is what Page then sees.
  static const PageActions<PurchaseShopTop> actions{{"ShopType", &PurchaseShopTop::ChangeTab},
                                                    {"OnBuyButton", &PurchaseShopTop::Buy},
                                                    {"OnBuyPayPointItem", &PurchaseShopTop::BuyForGems},
                                                    {"EnterBuyPayPoint", &PurchaseShopTop::BuyConfirmed},
                                                    {"OnBuyQuorinCityButton", &PurchaseShopTop::BuyPass},
                                                    {"OnBuyNormalPassButton", &PurchaseShopTop::BuyPass},
                                                    {"PeriodNormalPassButton", &PurchaseShopTop::ShowClosed},
                                                    {"DisableBuyQuorinCityButton", &PurchaseShopTop::ShowClosed},
                                                    {"SaleClosedButton", &PurchaseShopTop::ShowClosed},
                                                    {"ToDailyMissionInfo", &PurchaseShopTop::ShowMissions},
                                                    {"DetailWebsite", &PurchaseShopTop::ShowDetails},
                                                    {"OnLawButton", &PurchaseShopTop::ShowRules},
                                                    {"OnSettlement", &PurchaseShopTop::ShowRules},
                                                    {"QuorinCityPassInfo", &PurchaseShopTop::ShowRules},
                                                    {"ToAttention", &PurchaseShopTop::ShowRules}};
  return actions.Run(*this, ev) || Page::OnEvent(ev);
}

void PurchaseShopTop::ChangeTab(PageEvent& ev) {
  // The id of a tab is the number of its Category: 0 is PickUp, 2 is QuorinCityPass.
  ChangeCategory(Category(ev.id));
}

// That of the row in which the player touched something; without one it is the pass of the town.
PurchaseShopTop::Lineup PurchaseShopTop::LineupOf(const PageEvent& ev) const {
  // Null means that the event belongs to no ware. The handlers that call this test for it before
  // they read anything.
  if (!ev.sender) return nullptr;
  if (const auto* row = ev.sender->GetAbove<PurchaseShopListItem>()) return row->lineupData;
  if (const auto* pass = ev.sender->GetAbove<PurchaseShopNormalPassListItem>()) return pass->lineupData;
  // The pass of the town has no row, so the open tab decides. On any other tab a touch outside the
  // rows yields null.
  return nowCategory_ == Category::QuorinCityPass ? Shop().quorinCityPassData : nullptr;
}

// True ends the event, which happens when there is no ware or when the purchase was sent. With an
// objection it goes on under the name that CheckBuy gave.
bool PurchaseShopTop::Buy(PageEvent& ev) {
  const Lineup lineup = LineupOf(ev);
  if (!lineup) return true;
  ev.name = Shop().CheckBuy(lineup.get()); // leads to what speaks against it
  // An empty answer from CheckBuy means that nothing stands against the purchase.
  if (ev.name.empty()) DoSendBuy(lineup);
  return ev.name.empty();
}

// The page of shortcuts asks whether the player wants to pay.
bool PurchaseShopTop::BuyForGems(PageEvent& ev) {
  const Lineup lineup = LineupOf(ev);
  if (!lineup) return true;
  const std::string error = Shop().CheckBuy(lineup.get());
  if (!error.empty()) {
    ev.name = error;
  } else {
    // The name stays as it was and the ware travels along in the event. Nothing is sent yet: that
    // waits for BuyConfirmed.
    ev.Give(MoneyShortcutStart{.target = MoneyShortcutTarget::PAY_POINT_ITEM, .thing = lineup});
  }
  // False in both cases, since the objection as well as the question is handled further on.
  return false;
}

void PurchaseShopTop::BuyConfirmed(PageEvent& ev) {
  // This event brings only an id, so the ware is looked up anew. An id without a ware, or one of
  // another type, is dropped without a word.
  const Lineup lineup = Shop().GetLineupData(ev.id);
  if (lineup && lineup->isPaypointType()) DoSendBuy(lineup);
}

// Serves the pass of the town and the normal passes alike, as LineupOf finds out which one is
// meant. It differs from Buy in the question that may come before sending.
bool PurchaseShopTop::BuyPass(PageEvent& ev) {
  const Lineup lineup = LineupOf(ev);
  if (!lineup) return true;
  ev.name = Shop().CheckBuy(lineup.get());
  if (!ev.name.empty()) return false;
  const int32_t minutes = MissionPassBuyWarnMinutes(*lineup);
  if (minutes == 0) {
    DoSendBuy(lineup);
  } else {
    // The answer comes later, so the callback keeps its own Lineup and doesn't look at the event
    // again. A "no" sends nothing.
    PageManager::instance()->OpenSystemYesNo(
        Words("purchase_shop_missionpass_confirm_warning", 1, minutes, lineup->info.name),
        {this,
         [this, lineup](bool isYes) {
           if (isYes) DoSendBuy(lineup);
         }},
        Words("purchase_shop_missionpass_confirm_warning", 2));
  }
  return true;
}

// Whatever comes of it, one of the two is called, and the page is free again.
void PurchaseShopTop::DoSendBuy(const Lineup& lineupData) {
  // Both callbacks capture busy and watch, so these outlast this function and hold until the
  // callbacks are gone. Without the captures the page would be free before the answer is there.
  const engine::Hold busy = HoldBusy();
  // Only wares of the purchase type are watched for a timeout. The others get an empty hold, so
  // that the callbacks can capture the same things either way.
  const engine::Hold watch = lineupData->isPurchaseType() ? PurchaseWatch::Begin(*this) : engine::Hold();
  // Read before sending, because the success callback is told only the item's name and whether it
  // is deferred.
  const SeasonPassType pass = lineupData->GetSeasonPassType();
  Shop().SendBuy(lineupData,
                 {this,
                  [this, pass, busy, watch](const std::string& item_name, bool is_deferred) {
                    // Told after every success, be it a pass or not, deferred or not. The cast
                    // yields null when there is no page below or when it doesn't implement
                    // IUpdatePassEvent.
                    if (auto* page = dynamic_cast<IUpdatePassEvent*>(below_.Get())) page->UpdatePassEvent();
                    // Only a pass that is already granted gets the message made for its type. A
                    // deferred one takes the common way, which is handed is_deferred.
                    if (pass == SeasonPassType::None || is_deferred) {
                      return Shop().CommonBuySuccessCallback(item_name, is_deferred);
                    }
                    Shop().CommonBuySuccessPopupCallback(Words("purchase_season_pass_buy_message", pass, item_name));
                  }},
                 {this, [this, busy, watch](PurchaseError err) { Shop().CommonBuyWarningCallback(this, err); }});
}

void PurchaseShopTop::ShowClosed(PageEvent& ev) {
  const std::string text = ev.name == "PeriodNormalPassButton"       ? Words("purchase_shop_item", 21)
                           : ev.name == "DisableBuyQuorinCityButton" ? Words("purchase_quorincitypass_limit", 0)
                                                                     : Words("purchase_shop_item", 26);
  // The fixed text, that new sales have ended, stands in when the table has no words.
  PageManager::instance()->OpenSystemMessageBelt(text.empty() ? "新規販売は終了しました" : text);
}

bool PurchaseShopTop::ShowMissions(PageEvent& ev) {
  const Lineup lineup = LineupOf(ev);
  // Without daily missions the event ends here. Otherwise it goes on and carries the pass for the
  // detail page.
  if (!lineup || !lineup->GetSelectPassData(SeasonPassType::DailyMission)) return true;
  ev.Give(MissionPassDetail{.pass = lineup});
  return false;
}

void PurchaseShopTop::ShowDetails(PageEvent& ev) {
  const Lineup lineup = LineupOf(ev);
  if (!lineup || !lineup->isInfo()) return;
  // Passes and other goods have separate detail sites, though both are found by the same kind of
  // id.
  if (lineup->IsPassItem()) {
    Utility::ShowWebsiteForPassDetail(lineup->info.id, BusyUntilCalled());
  } else {
    Utility::ShowWebsiteForShopDetail(lineup->info.id, BusyUntilCalled());
  }
}

void PurchaseShopTop::ShowRules(PageEvent& ev) {
  const OutGameSettings& settings = OutGameSettings::Current();
  if (ev.name == "OnLawButton") {
    OpenWebsite(settings.law);
  } else if (ev.name == "OnSettlement") {
    OpenWebsite(settings.settlement);
  } else if (ev.name == "QuorinCityPassInfo") {
    // The three buttons above lead to the same site on every tab. What is left is "ToAttention",
    // whose site depends on the tab.
    OpenWebsite(settings.quorinCityPassInfo);
  } else if (nowCategory_ == Category::QuorinCityPass) {
    OpenWebsite(settings.quorinCityPassAttention);
  } else {
    // Both kinds of pass share one site. PickUp, Purchase and Paypoint all get payPointAttention.
    const bool isPass = nowCategory_ == Category::NormalPass || nowCategory_ == Category::LimitedPass;
    OpenWebsite(isPass ? settings.passItemAttention : settings.payPointAttention);
  }
}

void PurchaseShopTop::OpenWebsite(const WebViewSetting& page) {
  Utility::ShowWebsite(page, BusyUntilCalled());
}
