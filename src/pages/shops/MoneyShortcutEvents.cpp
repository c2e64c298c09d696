// What the player does on the page that sells shortcuts for gems.
#include "data/tables/TextTables.h"
#include "data/utility/Utility.h"
#include "engine/ui/graphics/Text.h"
#include "game/arena/ArenaManager.h"
#include "game/gacha/GachaManager.h"
#include "game/quests/CoopManager.h"
#include "game/session/GameManager.h"
#include "game/shops/MoneyShortcutEnd.h"
#include "game/system/Websites.h"
#include "net/social/SocialsvProtoGen.h"
#include "pages/shops/MoneyShortcut.h"
#include "records/SvErr.h"
#include "records/methods/Account.h"
#include "records/methods/Cards.h"
#include "records/methods/Competitions.h"
#include "settings/OutGameSettings.h"
#include "ui/navigation/PageActions.h"
#include "ui/navigation/PageManager.h"
#include "ui/widgets/ButtonEx.h"

namespace {

// The day may have changed meanwhile, and with it the price; 0 when it was sold.
int32_t CancelReason(const auto* reply) {
  // Replies without such a field compile as well and count as sold, like those whose list is
  // empty. Only the first reason is looked at.
  if constexpr (requires { reply->cancel_reason; }) {
    if (!reply->cancel_reason.empty()) return int32_t(reply->cancel_reason.front());
  }
  return 0;
}

} // namespace

bool MoneyShortcut::OnEvent(PageEvent& ev) {
  static const PageActions<MoneyShortcut> actions{
      {"[YES]", &MoneyShortcut::Agree},      {"[BACK]", &MoneyShortcut::Leave},
      {"BLOCKER", &MoneyShortcut::Leave},    {"ToPayShop", &MoneyShortcut::ToPayShop},
      {"Info", &MoneyShortcut::OpenWebsite}, {"Commercial", &MoneyShortcut::OpenWebsite}};
  // An action that returns false passes the event on to Page::OnEvent, and so does a name that
  // isn't in the table.
  return actions.Run(*this, ev) || Page::OnEvent(ev);
}

bool MoneyShortcut::Agree(PageEvent&) {
  // The receipt can't buy a second time.
  if (isHealed_) return false;
  SendShortcut();
  return true;
}

bool MoneyShortcut::Leave(PageEvent& ev) {
  // Tells whoever opened the page whether it was bought, then returns false so that Page still
  // gets the event.
  ev.Give(MoneyShortcutEnd{.target = target_, .isSold = isHealed_});
  return false;
}

void MoneyShortcut::ToPayShop() {
  // Here the button is already shown as disabled by OnInitialize; a press only explains why.
  if (GameManager::isCBT()) {
    ShowBelt("money_shortcut_cbt_lock", 1);
  } else {
    OpenPurchaseShop();
  }
}

void MoneyShortcut::OpenWebsite(PageEvent& ev) {
  const OutGameSettings& settings = OutGameSettings::Current();
  Utility::ShowWebsite(ev.name == "Info" ? settings.payPointAttention : settings.law, BusyUntilCalled());
}

void MoneyShortcut::SendShortcut() {
  if (target_ == TARGET::GACHA) {
    DrawGacha();
  } else if (target_ == TARGET::STAMINA) {
    Send(proto::HealStaminaPayPointSendData(), "staminaheal_cancel_reason");
  } else if (target_ == TARGET::ARENA_COOLTIME) {
    SkipArenaCoolTime();
  } else if (target_ == TARGET::ARENA_PLAY) {
    HealArenaPlays();
  } else if (target_ == TARGET::COOP_PLAY) {
    // The hold from CoopManager goes into the reply's callback, so it lasts until the answer has
    // been dealt with.
    Send(proto::BuyCoopStaminaSendData(), "coopheal_cancel_reason", CoopManager::instance()->AddMoneyLimitedPoint());
  } else if (target_ == TARGET::RUNE_INV_EXTEND) {
    proto::ExtendRuneInventoryPayPointSendData request;
    request.count = 1;
    Send(request, "");
  } else if (target_ == TARGET::PAY_POINT_ITEM) {
    BuyWare();
  }
}

// cancelText is kept as a view until the reply comes, so callers must pass text that lives that
// long, as the literals in SendShortcut do.
template <class Request>
void MoneyShortcut::Send(Request request, std::string_view cancelText, const engine::Hold& held) {
  // The price the player agreed to goes along, not one worked out anew.
  request.pay_point = offer_.cost;
  // The callback below keeps a copy; this one alone would end with the function, and the offer
  // could change before the reply.
  const engine::Hold paying = HoldOffer();
  SocialsvProtoGen::Send(
      request,
      {this,
       [this, cancelText, paying, held](const std::shared_ptr<typename Request::Reply>& reply) {
         const int32_t reason = CancelReason(reply.get());
         if (reason == 0) return ShowResult();
         // isHealed_ stays false on this path, so Leave reports that nothing was sold.
         PageManager::instance()->OpenSystemMessage(Words(cancelText, reason), {this, [this] { PostEvent("[BACK]"); }});
       }},
      ShowRefusal());
}

void MoneyShortcut::SkipArenaCoolTime() {
  const engine::Hold paying = HoldOffer();
  ArenaManager::instance()->ShortcutArenaPlayInterval({this, [this, paying] { ShowResult(); }},
                                                      {this, &MoneyShortcut::TellArenaRefusal});
}

void MoneyShortcut::HealArenaPlays() {
  const engine::Hold paying = HoldOffer();
  ArenaManager::instance()->HealArenaPlayCount2({this,
                                                 [this, paying](HealArenaPlayCountCancelReason reason) {
                                                   // A reply can arrive and still carry a reason; then
                                                   // the page closes without a receipt.
                                                   if (reason == HealArenaPlayCountCancelReason::None) {
                                                     ShowResult();
                                                   } else {
                                                     PostEvent("[BACK]");
                                                   }
                                                 }},
                                                {this, &MoneyShortcut::TellArenaRefusal});
}

// There may be nothing to wait for any more.
void MoneyShortcut::TellArenaRefusal(int64_t code, const std::string& text) {
  const engine::Callback<void()> leave{this, [this] { PostEvent("[BACK]"); }};
  // The first three codes close the page after their message, as the offer no longer fits. The
  // first has its own words, the next two use the text that came with the code, and other codes
  // get no leave callback.
  switch (SvErr(code)) {
    case SvErr::ArenaTargetMatchingTimeout:
      return CommonWarningCallback(code, Words("arena_battle_check", 20), leave);
    case SvErr::ArenaNotStartCooltimeWarn:
    case SvErr::ArenaExistPlayCountWarn:
      return CommonWarningCallback(code, text, leave);
    default:
      CommonWarningCallbackWithMaintenanceToHome(code, text);
  }
}

// The shop below sells it, and tells what comes of it.
void MoneyShortcut::BuyWare() {
  // Nothing is sent from here, so no HoldOffer is taken and isHealed_ stays false: the caller
  // hears isSold = false even if the shop goes on to sell the ware. If PurchaseShopTop isn't
  // found, only the closing happens.
  PostEvent("[BACK]");
  PageBase* shop = PageManager::instance()->headerContext->FindPage("PurchaseShopTop");
  if (shop) shop->PostEvent("EnterBuyPayPoint", lineupData_->info.id);
}

void MoneyShortcut::OpenPurchaseShop() {
  const GachaManager::Gacha& gacha = Gachas().selectGachaInfo;
  // When the popup about the end of the draw opens, the gem shop stays shut.
  if (target_ == TARGET::GACHA && gacha && GachaManager::OpenEndTimePopup(*gacha)) return; // nobody pays for it now
  PurchaseShopManager::instance()->OpenPurchaseShop(
      {}, {this, [this](int64_t code) {
             // Other codes are not handled here and leave the page as it is.
             if (code == MaintenanceCode) {
               PageManager::instance()->OpenSystemTopMaintenanceContent({this, [this] { PostEvent("[BACK]"); }});
             }
           }});
}
