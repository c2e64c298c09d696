#include "pages/shops/MoneyShortcut.h"

#include <algorithm>

#include "data/Const.h"
#include "data/player/DiffResultDataManagerGen.h"
#include "data/player/PlayerFinders.h"
#include "data/player/UserAccount.h"
#include "data/tables/TextTables.h"
#include "data/time/SvTime.h"
#include "engine/objects/MakeTemplate.h"
#include "engine/ui/graphics/Text.h"
#include "game/items/RuneManager.h"
#include "game/quests/CoopManager.h"
#include "game/session/GameManager.h"
#include "game/shops/MoneyShortcutStart.h"
#include "game/shops/PurchaseShopManager.h"
#include "net/social/SocialsvProtoGen.h"
#include "records/methods/Account.h"
#include "records/methods/Cards.h"
#include "records/methods/Competitions.h"
#include "records/player/ServerConst.h"
#include "records/player/User.h"
#include "shared/icons/Icon.h"
#include "ui/Widgets.h"
#include "ui/images/ImageEx.h"
#include "ui/navigation/PageManager.h"
#include "ui/text/ZunUIUtility.h"
#include "ui/widgets/ButtonEx.h"

COMPONENT_FIELDS(MoneyShortcut, txt_TitleText, txt_SubTitleText, go_Messages, go_PointLabels, txt_PointBefore,
                 txt_PointAfter, txt_MoneyBefore, txt_MoneyAfter, txt_MoneyCost, txt_HealedMoneyAfter, go_BottomWarning,
                 txt_HealCountText, txt_RuneMaxExtendMessage, go_Serif, txt_TimerLabel, txt_Timer, go_Buttons,
                 txt_Buttons, txt_PaypointCost, img_MoneyIcons, go_EndTimeMessage, txt_EndTimeMessage, go_TermButton,
                 go_SetItem, go_SetItemIcons, txt_SetItemLable)

using ZunUIUtility::Grouped;

namespace {

// It gets dearer with each time of a day.
int32_t StaminaCost(const proto::ServerConstInfo& of, int32_t number) {
  int32_t cost = of.stamina_heal_need_pay_point1;
  for (const auto& [first, dearer] : {std::pair{of.stamina_heal_count2, of.stamina_heal_need_pay_point2},
                                      {of.stamina_heal_count3, of.stamina_heal_need_pay_point3},
                                      {of.stamina_heal_count4, of.stamina_heal_need_pay_point4}}) {
    if (number >= first) cost = dearer;
  }
  return cost;
}

// The day may have changed meanwhile, and with it the price; 0 when it was sold.
int32_t CancelReason(const auto* reply) {
  if constexpr (requires { reply->cancel_reason; }) {
    if (!reply->cancel_reason.empty()) return int32_t(reply->cancel_reason.front());
  }
  return 0;
}

} // namespace

void MoneyShortcut::Needs(engine::TemplateNeeds& needs) {
  needs.List(go_Messages, 3);
  needs.List(go_PointLabels, 2);
  needs.List(go_Buttons, sizeof_BUTTON_TYPE);
  needs.List(txt_Buttons, sizeof_BUTTON_TYPE);
}

engine::Task<> MoneyShortcut::OnInitialize(PageEvent& ev) {
  const MoneyShortcutStart start = MoneyShortcutStart::Of(ev);
  target_ = start.target;
  if (start.numbers.size() > 1) gachaExecNum_ = start.numbers[1];
  if (txt_MoneyAfter) moneyColor_ = txt_MoneyAfter->GetColor();
  // Gems that the player buys from here count at once.
  onUserData_ = EventReceiver<>::Create({this, [this] {
                                           if (!isHealed_) ShowOffer();
                                         }});
  UserAccount::instance()->onUserData += onUserData_;
  ShowOffer();
  if (!offer_.isSold) { // the feature that it belongs to isn't there yet
    PageManager::instance()->OpenComingSoon();
    PostEvent("[BACK]");
  }
  return Page::OnInitialize(ev);
}

void MoneyShortcut::OnTeardown() {
  if (onUserData_) {
    if (UserAccount::isValid()) UserAccount::instance()->onUserData -= onUserData_;
    EventReceiver<>::Release(onUserData_);
  }
  Page::OnTeardown();
}

MoneyShortcut::Offer MoneyShortcut::FindOffer() const {
  const auto* player = DiffResultDataManagerGen::Current();
  const auto constants = player ? player->server_const() : nullptr;
  if (!constants) return {};
  const auto daily = [&](LimitedPointType type) {
    const auto point = UserAccount::instance()->GetLimitedPointInfo(type, 0);
    return point ? std::pair{point->point, point->point_max} : std::pair{0, 0};
  };
  constexpr int32_t healed = 120;
  switch (target_) {
    case TARGET::STAMINA: {
      const auto [left, most] = daily(LimitedPointType::StaminaHeal);
      return {
          StaminaCost(*constants, most - left + 1), left, most, UserAccount::instance()->stamina(), healed, 0, true};
    }
    case TARGET::COOP_PLAY: {
      const auto [left, most] = daily(LimitedPointType::CoopStaminaBuyCount);
      return {CoopManager::StaminaPrice(),   left, most, CoopManager::coopStaminaTotal(), 1,
              CoopManager::coopStaminaMax(), true};
    }
    case TARGET::RUNE_INV_EXTEND:
      return {constants->rune_inventory_extend_price, 0, 0,   RuneManager::nowStorageMax(),
              constants->rune_inventory_extend_step,  0, true};
    default:
      return {};
  }
}

// What is seen

std::string MoneyShortcut::Text(int32_t id, auto... arguments) const {
  return Words("money_shortcut", int32_t(target_) * 100 + id, arguments...);
}

void MoneyShortcut::ShowOffer() {
  if (target_ == TARGET::GACHA) return ShowGacha();
  offer_ = FindOffer();
  SetText(txt_TitleText, Text(0));
  SetText(txt_SubTitleText, Text(1));
  const std::string messages[] = {Text(10, offer_.cost, offer_.gain), Text(11)};
  for (size_t i = 0; i < go_Messages.size(); i++) {
    Show(go_Messages[i], i < std::size(messages));
    if (i < std::size(messages)) SetText(go_Messages[i], messages[i]);
  }
  const bool isRunes = target_ == TARGET::RUNE_INV_EXTEND;
  Show(txt_RuneMaxExtendMessage, isRunes);
  SetText(txt_RuneMaxExtendMessage, Text(91));
  Show(go_BottomWarning, offer_.most > 0);
  SetText(txt_HealCountText, offer_.left > 0 ? Text(91, offer_.left, offer_.most) : Text(94));
  Show(go_Serif, target_ == TARGET::COOP_PLAY);
  SetText(txt_TimerLabel, Words("freequest_point_buy", 8));
  ShowPoints();
  ShowMoney();
  ShowButtons();
}

void MoneyShortcut::ShowPoints() {
  const int32_t after = offer_.value + offer_.gain;
  for (size_t i = 0; i < go_PointLabels.size(); i++) {
    Show(go_PointLabels[i], (i == 1) == isHealed_);
    SetText(go_PointLabels[i], Text(20 + int32_t(i)));
  }
  if (offer_.full > 0) {
    SetText(txt_PointBefore, engine::Format("{0}/{1}", offer_.value, offer_.full));
    SetText(txt_PointAfter, engine::Format("{0}/{1}", after, offer_.full));
  } else {
    SetText(txt_PointBefore, Grouped(offer_.value));
    SetText(txt_PointAfter, isHealed_ ? Grouped(after) : Words("money_shortcut", 1, after, offer_.gain));
  }
}

void MoneyShortcut::ShowMoney() {
  const int64_t held = UserAccount::instance()->paypoint();
  Show(txt_MoneyAfter, !isHealed_);
  Show(txt_MoneyCost, !isHealed_);
  Show(txt_HealedMoneyAfter, isHealed_);
  SetText(txt_MoneyBefore, Grouped(isHealed_ ? held + offer_.cost : held));
  SetText(txt_MoneyAfter, Grouped(std::max<int64_t>(held - offer_.cost, 0)));
  SetText(txt_MoneyCost, Words("money_shortcut", 2, offer_.cost));
  SetText(txt_HealedMoneyAfter, Grouped(held));
  if (txt_MoneyAfter) txt_MoneyAfter->SetColor(held < offer_.cost ? Const::UIColor::Red : moneyColor_);
}

void MoneyShortcut::ShowButtons() {
  const bool isPayable = UserAccount::instance()->paypoint() >= offer_.cost;
  const size_t decide = offer_.cost < 1 ? DECIDE2 : DECIDE;
  for (size_t i = 0; i < go_Buttons.size(); i++) {
    Show(go_Buttons[i], i == CANCEL || (!isHealed_ && i == (isPayable ? decide : size_t(BUYMONEY))));
  }
  const bool isLeft = offer_.most < 1 || offer_.left > 0;
  if (decide < go_Buttons.size()) SetUsable(go_Buttons[decide], isLeft);
  Show(txt_PaypointCost, isLeft);
  SetText(txt_PaypointCost, std::to_string(offer_.cost));
  if (txt_Buttons.size() < sizeof_BUTTON_TYPE) return;
  SetText(txt_Buttons[DECIDE], Text(30));
  SetText(txt_Buttons[DECIDE2], Text(30));
  SetText(txt_Buttons[CANCEL], Words("common", isHealed_ ? 5 : 4));
}

// The numbers from before are still known: the mirror has the new ones.
void MoneyShortcut::ShowResult() {
  isHealed_ = true;
  for (size_t i = 0; i < go_Messages.size(); i++) Show(go_Messages[i], i == 0);
  if (!go_Messages.empty()) SetText(go_Messages[0], Text(12));
  Hide(go_Serif);
  Hide(txt_RuneMaxExtendMessage);
  const Offer now = FindOffer();
  SetText(txt_HealCountText, now.left > 0 ? Text(91, now.left, now.most) : Text(94));
  ShowPoints();
  ShowMoney();
  ShowButtons();
}

void MoneyShortcut::OnFrame() {
  if (!go_Serif || !go_Serif->IsActive()) return;
  int32_t h = 0, m = 0, s = 0;
  SvTime::GetRemainDateChangeTime(h, m, s);
  SetText(txt_Timer, engine::Format("{0:D2}:{1:D2}:{2:D2}", h, m, s));
}

// What the player does

bool MoneyShortcut::OnEvent(PageEvent& ev) {
  if (ev.name == "[YES]" && !isHealed_) {
    Buy();
    return true;
  }
  if (ev.name == "ToPayShop") {
    if (GameManager::isCBT()) {
      PageManager::instance()->OpenSystemMessageBelt(Words("money_shortcut_cbt_lock", 1));
    } else {
      OpenPurchaseShop();
    }
    return true;
  }
  return Page::OnEvent(ev);
}

void MoneyShortcut::Buy() {
  if (target_ == TARGET::GACHA) return DrawGacha();
  if (target_ == TARGET::STAMINA) {
    Send(proto::HealStaminaPayPointSendData(), "staminaheal_cancel_reason");
  } else if (target_ == TARGET::COOP_PLAY) {
    CoopManager::instance()->isAddMoneyLimitedPoint = true;
    Send(proto::BuyCoopStaminaSendData(), "coopheal_cancel_reason");
  } else if (target_ == TARGET::RUNE_INV_EXTEND) {
    proto::ExtendRuneInventoryPayPointSendData request;
    request.count = 1;
    Send(request, "");
  }
}

template <class Request>
void MoneyShortcut::Send(Request request, std::string_view cancelText) {
  request.pay_point = offer_.cost;
  SocialsvProtoGen::Send(
      request,
      {this,
       [this, cancelText, stays = GameManager::KeepFromHome()](const std::shared_ptr<typename Request::Reply>& reply) {
         CoopManager::instance()->isAddMoneyLimitedPoint = false;
         const int32_t reason = CancelReason(reply.get());
         if (reason == 0) return ShowResult();
         PageManager::instance()->OpenSystemMessage(Words(cancelText, reason), {this, [this] { PostEvent("[BACK]"); }});
       }},
      {this, [this](int64_t code, const std::string& text) {
         CoopManager::instance()->isAddMoneyLimitedPoint = false;
         CommonWarningCallback(code, text);
       }});
}

void MoneyShortcut::OpenPurchaseShop() {
  PurchaseShopManager::instance()->OpenPurchaseShop(
      {}, {this, [this](int64_t code) {
             if (code == MaintenanceCode) {
               PageManager::instance()->OpenSystemTopMaintenanceContent({this, [this] { PostEvent("[BACK]"); }});
             }
           }});
}
