/*
 * Fills and refreshes the page on which gems buy stamina, arena plays, rune room or a ware.
 * ShowOffer clears offer_ and fills it step by step: price, daily counts, then the values before
 * and after; the texts and buttons that follow read those fields, so the order counts. News of the
 * player's data runs the same path again until something is being paid or has been bought.
 * ShowResult then draws the receipt from the old offer_ and the new balance, while OnFrame keeps
 * the countdown going. Draws branch off at the start of ShowOffer.
 */
#include "pages/shops/MoneyShortcut.h"

#include <algorithm>

#include "core/objects/Hear.h"
#include "data/Const.h"
#include "data/player/PlayerFinders.h"
#include "data/player/ServerConstants.h"
#include "data/player/UserAccount.h"
#include "data/tables/TextTables.h"
#include "data/time/SvTime.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/graphics/Text.h"
#include "game/arena/ArenaManager.h"
#include "game/items/RuneManager.h"
#include "game/quests/CoopManager.h"
#include "game/session/GameManager.h"
#include "game/shops/MoneyShortcutStart.h"
#include "records/player/ServerConst.h"
#include "records/player/User.h"
#include "shared/icons/Icon.h"
#include "ui/Widgets.h"
#include "ui/images/ImageEx.h"
#include "ui/navigation/PageManager.h"
#include "ui/text/ZunUIUtility.h"
#include "ui/widgets/ButtonEx.h"

COMPONENT_FIELDS(MoneyShortcut, txt_TitleText, txt_SubTitleText, go_Messages, go_Costs, go_PointLabels, txt_PointBefore,
                 txt_PointAfter, txt_MoneyBefore, txt_MoneyAfter, txt_MoneyCost, txt_HealedMoneyAfter, go_BottomWarning,
                 txt_HealCountText, txt_RuneMaxExtendMessage, go_Serif, txt_TimerLabel, txt_Timer, go_Buttons,
                 txt_Buttons, txt_PaypointCost, go_EndTimeMessage, txt_EndTimeMessage, go_BuyWarning, txt_BuyCount,
                 go_TermButton, img_MoneyIcons, go_SetItem, go_SetItemIcons, txt_SetItemLable)

using ZunUIUtility::Grouped;

namespace {

// It gets dearer with each time of a day.
int32_t StaminaCost(const proto::ServerConstInfo& of, int32_t number) {
  int32_t cost = of.stamina_heal_need_pay_point1;
  // The last threshold reached wins, so the counts must ascend. With thresholds 2, 4 and 6 a fifth
  // purchase passes the first two and costs stamina_heal_need_pay_point3.
  for (const auto& [first, dearer] : {std::pair{of.stamina_heal_count2, of.stamina_heal_need_pay_point2},
                                      {of.stamina_heal_count3, of.stamina_heal_need_pay_point3},
                                      {of.stamina_heal_count4, of.stamina_heal_need_pay_point4}}) {
    if (number >= first) cost = dearer;
  }
  return cost;
}

// How often a day still allows it, and how often it does at all.
std::pair<int32_t, int32_t> Daily(LimitedPointType type) {
  const auto point = UserAccount::instance()->GetLimitedPointInfo(type, 0);
  // Without a record both numbers are 0, and a maximum of 0 is read further on as no daily limit.
  return point ? std::pair{point->point, point->point_max} : std::pair{0, 0};
}

} // namespace

engine::Task<> MoneyShortcut::OnInitialize(PageEvent& ev) {
  target_ = ev.Take(MoneyShortcutStart{MoneyShortcutTarget(ev.GetInt(0))}).target; // a system dialog tells a number
  RecvSelectTarget(ev, target_);
  // Kept before ShowOffer can turn the text red; SetMoney puts it back once the gems suffice.
  moneyColor_ = txt_MoneyAfter->GetColor();
  if (go_Buttons.size() > BUYMONEY) ZunUIUtility::ShowButtonDisable(go_Buttons[BUYMONEY].Get(), GameManager::isCBT());
  userData_ = Hear(UserAccount::instance()->onUserData, {this, &MoneyShortcut::UpdateOffer});
  ShowOffer();
  // isSold is still false here when the constants, the ware or the selected draw are missing, or
  // the target has no case in SetMoneyCost.
  if (!offer_.isSold) PostEvent("[BACK]"); // what the player wanted to buy is gone
  return {};
}

void MoneyShortcut::RecvSelectTarget(PageEvent& ev, TARGET) {
  const MoneyShortcutStart start = ev.Take<MoneyShortcutStart>();
  lineupData_ = start.thing.GetShared<PurchaseShopManager::LineupData>();
  // The number of draws is the second entry. Without it gachaExecNum_ stays 0 and the way of
  // paying sets the count.
  if (start.numbers.size() > 1) gachaExecNum_ = start.numbers[1];
}

// What is for sale

// Gems that the player buys from here count at once.
void MoneyShortcut::UpdateOffer() {
  // After the purchase offer_ must keep the old price and value, because the receipt is worked out
  // from them.
  if (!isPaying_ && !isHealed_) ShowOffer();
}

engine::Hold MoneyShortcut::HoldOffer() {
  isPaying_ = true;
  // Runs when the hold is let go, whether the payment went through or not. The flag has to fall
  // before UpdateOffer, which would otherwise return at once; after a success isHealed_ still
  // keeps the receipt from being overwritten.
  return engine::Hold([page = engine::Ref<MoneyShortcut>(this), stays = GameManager::KeepFromHome()] {
    if (!page || !UserAccount::isValid()) return; // the game starts anew
    page->isPaying_ = false;
    page->UpdateOffer(); // it may have been refused for what has changed
  });
}

void MoneyShortcut::ShowOffer() {
  // SetHealCount and SetTargetUI write their fields for some targets only, so without this reset
  // the others would keep numbers from the last showing.
  offer_ = {};
  if (target_ == TARGET::GACHA) return ShowGacha();
  SetMoneyIcon();
  SetMoneyCost();
  SetHealCount();
  SetTargetUI(target_);
  SetPoint(false);
  SetMoney(false);
  SetDecideButton();
}

void MoneyShortcut::SetMoneyCost() {
  const auto* constants = ServerConstants();
  if (!constants) return;
  offer_.isSold = true;
  switch (target_) {
    case TARGET::STAMINA: {
      const auto [left, most] = Daily(LimitedPointType::StaminaHeal);
      // The price is that of the next purchase: with 7 of 10 left, 3 were made, and 10 - 7 + 1
      // asks for the price of the fourth.
      offer_.cost = StaminaCost(*constants, most - left + 1);
      break;
    }
    case TARGET::ARENA_COOLTIME:
      offer_.cost = ArenaManager::needPayCountShortcutArenaPlayInterval();
      break;
    case TARGET::ARENA_PLAY:
      offer_.cost = ArenaManager::needPayCountHealPlayCount();
      break;
    case TARGET::COOP_PLAY:
      offer_.cost = CoopManager::StaminaPrice();
      break;
    case TARGET::RUNE_INV_EXTEND:
      offer_.cost = constants->rune_inventory_extend_price;
      break;
    case TARGET::PAY_POINT_ITEM:
      offer_.cost = lineupData_ ? lineupData_->GetPrice() : 0;
      offer_.isSold = lineupData_ != nullptr;
      break;
    default:
      offer_.isSold = false;
  }
}

void MoneyShortcut::SetHealCount() {
  // Other targets leave both at 0, which hides the count and lifts the daily limit in
  // SetDecideButton.
  if (target_ == TARGET::STAMINA) std::tie(offer_.left, offer_.most) = Daily(LimitedPointType::StaminaHeal);
  if (target_ == TARGET::COOP_PLAY) std::tie(offer_.left, offer_.most) = Daily(LimitedPointType::CoopStaminaBuyCount);
}

// What is seen

void MoneyShortcut::SetTargetUI(TARGET target) {
  // Only told to the player: Send puts nothing but the price into the stamina request.
  constexpr int32_t healed = 120;
  if (target == TARGET::STAMINA) {
    offer_.value = UserAccount::instance()->stamina();
    offer_.gain = healed;
  } else if (target == TARGET::ARENA_PLAY) {
    offer_.value = ArenaManager::playCount();
    offer_.gain = ArenaManager::playCountMax();
  } else if (target == TARGET::COOP_PLAY) {
    offer_.value = CoopManager::coopStaminaTotal();
    offer_.gain = 1;
    // Makes SetPoint write the value as a fraction: 2 of 5 becomes "2/5" before and "3/5" after.
    offer_.full = CoopManager::coopStaminaMax();
  } else if (target == TARGET::RUNE_INV_EXTEND) {
    offer_.value = RuneManager::nowStorageMax();
    offer_.gain = ServerConstants() ? ServerConstants()->rune_inventory_extend_step : 0;
  }
  SetText(txt_TitleText, Text(0));
  SetText(txt_SubTitleText, Text(1));
  // Needs the cost and gain set above. For a ware, ShowWare at the end replaces both messages.
  const std::string messages[] = {Text(10, offer_.cost, offer_.gain), Text(11)};
  for (size_t i = 0; i < go_Messages.size(); i++) {
    Show(go_Messages[i], i < std::size(messages));
    if (i < std::size(messages)) SetText(go_Messages[i], messages[i]);
  }
  Show(txt_RuneMaxExtendMessage, target == TARGET::RUNE_INV_EXTEND);
  SetText(txt_RuneMaxExtendMessage, Text(91));
  const bool isArena = target == TARGET::ARENA_COOLTIME || target == TARGET::ARENA_PLAY;
  // Showing this also starts the countdown, as OnFrame does nothing while it is hidden. For
  // COOP_PLAY it appears once at least one of the day's purchases is used, so SetHealCount must
  // have run before.
  Show(go_Serif, isArena || (target == TARGET::COOP_PLAY && offer_.left < offer_.most));
  SetText(txt_TimerLabel, isArena ? Text(90) : Words("freequest_point_buy", 8));
  // Time and wares have no number before and after.
  if (!go_Costs.empty()) Show(go_Costs[0], offer_.gain > 0);
  ShowHealCount();
  ShowWare();
}

void MoneyShortcut::ShowHealCount() {
  Show(go_BottomWarning, offer_.most > 0);
  SetText(txt_HealCountText, HealCountText());
}

std::string MoneyShortcut::HealCountText() const {
  return offer_.left > 0 ? Text(91, offer_.left, offer_.most) : Text(94);
}

void MoneyShortcut::ShowWare() {
  Show(go_TermButton, lineupData_ != nullptr);
  const std::string deadline = lineupData_ && !lineupData_->isHideDeadLine() ? lineupData_->Deadline() : "";
  Show(go_EndTimeMessage, !deadline.empty());
  SetText(txt_EndTimeMessage, deadline);
  const int32_t most = lineupData_ ? lineupData_->GetBuyMax() : 0;
  Show(go_BuyWarning, most > 0);
  if (!lineupData_) return;
  // A missing number counts as none left.
  const int32_t left = lineupData_->info.remain_num.empty() ? 0 : lineupData_->info.remain_num[0];
  SetText(txt_BuyCount, Text(22, left, most));
  if (go_Messages.size() < 2) return;
  // Two pairs of texts, each a question and the line after it; that second line is shown only
  // where free gems are accepted.
  const int32_t words = IsForFreeGems() ? 20 : 10;
  SetText(go_Messages[0], Text(words, lineupData_->info.name, 1));
  SetText(go_Messages[1], Text(words + 1));
  Show(go_Messages[1], IsForFreeGems());
}

void MoneyShortcut::SetPoint(bool healed) {
  // Also right on the receipt, since ShowResult doesn't read the value anew.
  const int32_t after = offer_.value + offer_.gain;
  for (size_t i = 0; i < go_PointLabels.size(); i++) {
    // Label 1 belongs to the receipt, label 0 to the offer.
    Show(go_PointLabels[i], (i == 1) == healed);
    SetText(go_PointLabels[i], Text(20 + int32_t(i)));
  }
  if (offer_.full > 0) {
    SetText(txt_PointBefore, engine::Format("{0}/{1}", offer_.value, offer_.full));
    SetText(txt_PointAfter, engine::Format("{0}/{1}", after, offer_.full));
  } else {
    SetText(txt_PointBefore, Grouped(offer_.value));
    // The offer tells the gain too: 30 stamina and a gain of 120 give 150 together with the 120.
    // The receipt shows 150 alone.
    SetText(txt_PointAfter, healed ? Grouped(after) : Words("money_shortcut", 1, after, offer_.gain));
  }
}

bool MoneyShortcut::IsForFreeGems() const {
  // Whatever isn't a ware, or has no product entry, may be paid with any gems.
  if (!lineupData_ || lineupData_->info.paypoint_product.empty()) return true;
  return lineupData_->info.paypoint_product[0].is_permit_free != 0;
}

// Some wares are only for gems that were paid for.
int64_t MoneyShortcut::Held() const {
  const UserAccount& user = *UserAccount::instance();
  return IsForFreeGems() ? user.paypoint() : user.chargesPaypoint();
}

void MoneyShortcut::SetMoney(bool healed) {
  const int64_t held = Held();
  Show(txt_MoneyAfter, !healed);
  Show(txt_MoneyCost, !healed);
  Show(txt_HealedMoneyAfter, healed);
  // On the receipt the price is already gone from the balance, so it is added back: 450 held after
  // paying 50 shows 500 before.
  SetText(txt_MoneyBefore, Grouped(healed ? held + offer_.cost : held));
  // Stops at 0: with 30 gems and a price of 50 the player sees a red 0, not -20.
  SetText(txt_MoneyAfter, Grouped(std::max<int64_t>(held - offer_.cost, 0)));
  SetText(txt_MoneyCost, Words("money_shortcut", 2, offer_.cost));
  SetText(txt_HealedMoneyAfter, Grouped(held));
  txt_MoneyAfter->SetColor(held < offer_.cost ? Const::UIColor::Red : moneyColor_);
}

void MoneyShortcut::SetDecideButton() {
  const bool isPayable = Held() >= offer_.cost;
  // A price of 0 has its own button. Someone with 30 gems facing a price of 50 gets BUYMONEY
  // instead of either, and the receipt leaves only CANCEL.
  const size_t decide = offer_.cost < 1 ? DECIDE2 : DECIDE;
  for (size_t i = 0; i < go_Buttons.size(); i++) {
    Show(go_Buttons[i], i == CANCEL || (!isHealed_ && i == (isPayable ? decide : size_t(BUYMONEY))));
  }
  // With the day's purchases used up the button stays but can't be used, and the price is hidden.
  // Hiding txt_MoneyCost must come after SetMoney, which shows it.
  const bool isLeft = offer_.most < 1 || offer_.left > 0;
  if (decide < go_Buttons.size()) SetUsable(go_Buttons[decide], isLeft);
  Show(txt_PaypointCost, isLeft);
  SetNumber(txt_PaypointCost, offer_.cost);
  if (!isLeft) Hide(txt_MoneyCost);
  if (txt_Buttons.size() < sizeof_BUTTON_TYPE) return;
  SetText(txt_Buttons[DECIDE], Text(30));
  SetText(txt_Buttons[DECIDE2], Text(30));
  SetText(txt_Buttons[CANCEL], Words("common", isHealed_ ? 5 : 4));
  if (!isHealed_ || go_Buttons.size() <= CANCEL || !go_Buttons[CANCEL]) return;
  engine::RectTransform& place = go_Buttons[CANCEL]->Rectangle(); // the only one now: in the middle
  place.SetAnchors({0.5f, place.AnchorMin().y}, {0.5f, place.AnchorMax().y});
  place.SetAnchoredPosition({0, place.AnchoredPosition().y});
}

// The numbers from before are still known: the mirror has the new ones.
void MoneyShortcut::ShowResult() {
  // Set first, because SetDecideButton reads it to pick the buttons of the receipt.
  isHealed_ = true;
  for (size_t i = 0; i < go_Messages.size(); i++) Show(go_Messages[i], i == 0);
  if (!go_Messages.empty()) SetText(go_Messages[0], Text(12));
  Hide(go_Serif);
  // Only the daily counts are read anew. Calling SetMoneyCost here could put the dearer price of
  // the next stamina purchase on the receipt.
  SetHealCount();
  ShowHealCount();
  SetPoint(true);
  SetMoney(true);
  SetDecideButton();
}

// What was counted begins anew, and with it the price.
void MoneyShortcut::TellNewDay() {
  // OnFrame returns early once this is hidden, so the new day is told once and not with every
  // frame.
  Hide(go_Serif);
  GameManager& game = *GameManager::instance();
  if (game.homeReturnFlag() == IsHomeReturnType::DateChange) { // it would be told twice
    game.ResetDateChangeReturn();
    game.SetHomeReturnFlag(IsHomeReturnType::None);
  } else if (game.IsSetNoticeFlag()) {
    return game.HomeReturn(); // it tells why
  }
  PageManager::instance()->OpenSystemMessage(Words("money_shortcut", 413), {&game, &GameManager::HomeReturn});
}

void MoneyShortcut::OnFrame() {
  // Whether this is visible is the only mark that a countdown runs.
  if (!go_Serif->IsActive()) return;
  const bool isOver = (target_ == TARGET::ARENA_COOLTIME && ArenaManager::coolTime() == 0) ||
                      (target_ == TARGET::ARENA_PLAY && ArenaManager::GetPlayCountIntervalText().empty());
  if (isOver) return Hide(go_Serif);
  if (target_ == TARGET::ARENA_COOLTIME) {
    SetText(txt_Timer, ArenaManager::GetCoolTimeText());
  } else if (target_ == TARGET::ARENA_PLAY) {
    SetText(txt_Timer, ArenaManager::GetPlayCountIntervalText());
  } else if (UserAccount::instance()->IsChangeDate()) {
    TellNewDay();
  } else {
    int32_t h = 0, m = 0, s = 0;
    SvTime::GetRemainDateChangeTime(h, m, s);
    // Two digits each: 3 hours, 5 minutes and 9 seconds read 03:05:09.
    SetText(txt_Timer, engine::Format("{0:D2}:{1:D2}:{2:D2}", h, m, s));
  }
}
