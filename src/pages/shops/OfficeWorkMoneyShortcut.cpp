/*
 * Fills offer_ for one of two sales, told apart by target_, and sends the request once the player
 * agrees. RecvSelectTarget comes first, as Count(), and with it the price and gain of help, rests
 * on the list it stores. SetMoneyCost and SetHealCount put the price and the uses left into
 * offer_, and SetTargetUI and SetDecideButton add to what MoneyShortcut shows. SendShortcut parts
 * into ResetOrders and SupportGuild, which both come to ShowResult when the request succeeds; help
 * that reached nobody ends in TellTooLate instead.
 */
#include "pages/shops/OfficeWorkMoneyShortcut.h"

#include <algorithm>

#include "data/Const.h"
#include "data/player/ServerConstants.h"
#include "data/player/UserAccount.h"
#include "data/tables/TextTables.h"
#include "data/time/SvTime.h"
#include "engine/ui/graphics/Text.h"
#include "game/guild/GuildManager.h"
#include "game/room/OfficeWorkManager.h"
#include "game/shops/MoneyShortcutStart.h"
#include "pages/shops/ShopViews.h"
#include "records/SvErr.h"
#include "records/methods/GuildChat.h"
#include "records/methods/OfficeWork.h"
#include "records/player/ServerConst.h"
#include "ui/Widgets.h"
#include "ui/images/ImageEx.h"
#include "ui/navigation/PageManager.h"
#include "ui/text/ZunUIUtility.h"
#include "ui/widgets/ButtonEx.h"

COMPONENT_FIELDS(OfficeWorkMoneyShortcut, txt_BottomMessage, img_PointIcons)

namespace {

constexpr int32_t mostGuildCoins = 99'999'999;

const proto::OfficeWorkOrderResetInfo& OrderExchange() {
  return OfficeWorkManager::instance()->officeWorkOrderResetInfo;
}

void ShowMoneyIcons(const std::vector<engine::Ref<ImageEx>>& icons, RewardType type) {
  for (const auto& icon : icons) ShopViews::ShowMoney(icon, type);
}

} // namespace

void OfficeWorkMoneyShortcut::RecvSelectTarget(PageEvent& ev, TARGET) {
  supportInfo_ = ev.Take<MoneyShortcutStart>().thing.GetShared<Supports>();
  // Kept before SetDecideButton can turn the cost red, so that there is a usual colour to go back
  // to.
  costColor_ = txt_MoneyCost->GetColor();
}

// What is for sale

void OfficeWorkMoneyShortcut::SetMoneyIcon() {
  ShowMoneyIcons(img_MoneyIcons, RewardType::Money);
  ShowMoneyIcons(img_PointIcons, RewardType::MoneyGuild);
}

// Help has one price per order: at 50 coins and three orders offer_.cost is 150, and with no
// orders picked nothing is for sale. Without the constants, or with no price for a reset, offer_
// stays as it was.
void OfficeWorkMoneyShortcut::SetMoneyCost() {
  const auto* constants = ServerConstants();
  if (target_ == TARGET::JV_SUPPORT && constants) {
    offer_.isSold = Count() > 0;
    offer_.cost = constants->office_work_guild_support_need_money * Count();
  } else if (const auto& price = OrderExchange().need_money; target_ == TARGET::ORDER_RESET && !price.empty()) {
    offer_.isSold = true;
    offer_.cost = price[0];
  }
}

void OfficeWorkMoneyShortcut::SetHealCount() {
  const auto* constants = ServerConstants();
  if (target_ == TARGET::ORDER_RESET) {
    // A count below zero reads as none left.
    offer_.left = std::max(OrderExchange().reset_remain, 0);
    offer_.most = OrderExchange().reset_max;
  } else if (constants) {
    offer_.left = std::max(GuildManager::instance()->rewardReceiveRremain, 0);
    offer_.most = constants->office_work_guild_support_reward_daily_receive_max;
  }
}

void OfficeWorkMoneyShortcut::SetTargetUI(TARGET target) {
  const auto* constants = ServerConstants();
  Hide(txt_BottomMessage);
  if (target != TARGET::JV_SUPPORT || !constants) return MoneyShortcut::SetTargetUI(target);
  const auto held = int32_t(UserAccount::instance()->moneyGuild());
  const int32_t gain = constants->office_work_guild_support_reward_guild_coin * Count();
  // offer_.left has to be set by now. With 99,999,950 held and a gain of 100 the sum passes the
  // most that can be held, so the gain shown is 49 and text 92 appears. With no paid help left the
  // gain is 0 and text 93 appears, whatever is held.
  const bool isPaid = offer_.left > 0, isTooMuch = held + gain > mostGuildCoins;
  offer_.value = held;
  offer_.gain = isPaid ? std::min(gain, mostGuildCoins - held) : 0;
  MoneyShortcut::SetTargetUI(target);
  const std::string price = Text(11, offer_.cost);
  // For several orders their number goes first and the price second. For a single one the price
  // moves up, and the empty second text hides its line.
  Count() > 1 ? SetMessages(Text(10, Count()), price) : SetMessages(price, "");
  Show(txt_BottomMessage, !isPaid || isTooMuch);
  SetText(txt_BottomMessage, Text(isPaid ? 92 : 93));
}

void OfficeWorkMoneyShortcut::SetMessages(const std::string& first, const std::string& second) {
  const std::string* texts[] = {&first, &second};
  // Stops at the shorter of the two, so a dialog with a single message object shows just the first
  // text.
  for (size_t i = 0; i < std::min(go_Messages.size(), std::size(texts)); i++) {
    Show(go_Messages[i], !texts[i]->empty());
    SetText(go_Messages[i], *texts[i]);
  }
}

// Members are glad of help also when it brings the player nothing more.
void OfficeWorkMoneyShortcut::SetDecideButton() {
  // For help, offer_.most reads 0 while MoneyShortcut sets the buttons, so that the daily count
  // doesn't decide there. The scoped value puts the real number back when the method ends.
  const engine::ScopedValue counted(offer_.most, target_ == TARGET::JV_SUPPORT ? 0 : offer_.most);
  MoneyShortcut::SetDecideButton();
  // After the purchase the coins are already spent, so what is left says nothing about the price
  // and must not turn it red.
  const bool isShort = !isHealed_ && Held() < offer_.cost;
  txt_MoneyCost->SetColor(isShort ? Const::UIColor::Red : costColor_);
  if (!isShort || go_Buttons.size() <= BUYMONEY) return;
  Show(go_Buttons[DECIDE]); // a touch tells why it looks shut
  Hide(go_Buttons[BUYMONEY]);
  ZunUIUtility::ShowButtonDisable(go_Buttons[DECIDE].Get(), true);
}

int64_t OfficeWorkMoneyShortcut::Held() const {
  return UserAccount::instance()->money();
}

// The player agrees

void OfficeWorkMoneyShortcut::SendShortcut() {
  // The button that looks shut can still be touched, so a lack of coins has to be caught here,
  // before a request goes out.
  if (Held() < offer_.cost) return ShowBelt("money_shortcut_shortage", 1);
  target_ == TARGET::JV_SUPPORT ? SupportGuild() : ResetOrders();
}

void OfficeWorkMoneyShortcut::ResetOrders() {
  using Reply = proto::ResetOfficeWorkOrderReceiveData;
  // The success callback carries a copy, so the hold lasts beyond this method, until the answer
  // has been dealt with.
  const engine::Hold paying = HoldOffer();
  OfficeWorkManager::instance()->ResetOfficeWorkOrder(
      OfficeWorkManager::Success<Reply>(this, [this, paying](std::shared_ptr<Reply>) { ShowResult(); }), ShowRefusal());
}

// Looks up the picked orders in the guild's present requests, by member and order id together; an
// order that is no longer listed counts as finished. One still running is enough, as the reply
// tells how many were really helped. supportInfo_ must be set.
bool OfficeWorkMoneyShortcut::IsAnyStillAtWork() const {
  for (const auto& request : GuildManager::instance()->officeWorkSupportEequestList) {
    for (const auto& order : request->orders) {
      const bool isMeant = std::ranges::any_of(*supportInfo_, [&](const proto::GuildOfficeWorkSupportInfo& support) {
        return support.userid == request->userid && support.office_work_orderid == order.office_work_orderid;
      });
      if (isMeant && SvTime::Available(order.complete_time)) return true;
    }
  }
  return false;
}

void OfficeWorkMoneyShortcut::SupportGuild() {
  if (!IsAnyStillAtWork()) return TellTooLate();
  // Both callbacks copy these holds, so they outlast this method whichever answer comes.
  const engine::Hold paying = HoldOffer(), busy = HoldBusy();
  using Reply = proto::SupportGuildOfficeWorkReceiveData;
  const auto onHelped = [this, paying, busy](const std::shared_ptr<const Reply>& reply) {
    if (reply->result_count == 0) return TellTooLate();
    // With a cost of 300 for three orders of which two were helped, 300 / 3 * 2 leaves 200.
    // Dividing first gives the price of one order, a whole number as long as support_count is the
    // count that the cost was made from.
    offer_.cost = offer_.cost / reply->support_count * reply->result_count; // the others were back already
    offer_.gain = 0;
    // What the reply brings takes the place of the gain that SetTargetUI worked out beforehand.
    for (const cache::RewardCommon& reward : reply->rewards) offer_.gain += reward.num;
    ShowResult();
    if (reply->support_count == 1) return;
    SetMessages(Text(13, reply->result_count), reply->result_count < reply->support_count ? Text(14) : "");
  };
  const auto onRefused = [paying, busy](int64_t code, const std::string& text) {
    const auto reason = SvErr(int32_t(code));
    // These two refusals are shown with the text that came with them; the others go through the
    // guild's common handling.
    const bool isAboutThis = reason == SvErr::GuildScoutingInvalidWarn || reason == SvErr::GuildJoinWarn;
    isAboutThis ? PageManager::instance()->OpenSystemMessage(text) : GuildManager::WarningCallback(code, text);
  };
  GuildManager::instance()->SendSupportGuildOfficeWork(*supportInfo_, {this, onHelped}, {this, onRefused});
}

void OfficeWorkMoneyShortcut::TellTooLate() {
  constexpr std::string_view group = "guild_jv_support";
  const auto leave = [this] {
    // ShowResult has not run on this way out, so OnEvent can't be left to set this by isHealed_.
    GuildManager::instance()->isCompletSendSupportList = true;
    PostEvent("[BACK]");
  };
  PageManager::instance()->OpenSystemMessage(Words(group, 3), {this, leave}, Words(group, 2));
}

bool OfficeWorkMoneyShortcut::OnEvent(PageEvent& ev) {
  const bool isClosing = ev.name == "[BACK]" || ev.name == "BLOCKER";
  // Closing without having helped leaves the flag alone.
  const bool hasHelped = isHealed_ && target_ == TARGET::JV_SUPPORT;
  if (isClosing && hasHelped) GuildManager::instance()->isCompletSendSupportList = true;
  return MoneyShortcut::OnEvent(ev);
}
