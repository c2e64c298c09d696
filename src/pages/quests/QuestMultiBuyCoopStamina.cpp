/*
 * Shows what stamina and gems would be after buying one more, and sends the purchase on [YES].
 * LeftToday and GemsAfter decide both how the button looks at first and whether a press gets
 * through, so they are read again at each press. After a sale, the yes and no buttons give way to
 * the close button.
 */
#include "pages/quests/QuestMultiBuyCoopStamina.h"

#include "data/tables/TextTables.h"
#include "engine/ui/graphics/Text.h"
#include "game/home/UserManager.h"
#include "game/quests/CoopManager.h"
#include "net/social/SocialsvProtoGen.h"
#include "records/methods/Competitions.h"
#include "records/player/User.h"
#include "ui/Widgets.h"
#include "ui/navigation/PageManager.h"
#include "ui/text/ZunUIUtility.h"

COMPONENT_FIELDS(QuestMultiBuyCoopStamina, txt_BeforeStamina, txt_AfterStamina, txt_BeforeGem, txt_AfterGem,
                 txt_BuyCount, txt_Message, txt_Yes, go_BtnYes, go_BtnNo, go_BtnClose)

namespace {

const std::string group = "freequest_point_buy";

int32_t LeftToday() {
  const auto left = CoopManager::coopStaminaBuyCountInfo();
  // No info counts as none left.
  return left ? left->point : 0;
}

// What isn't sold any more today costs nothing.
int64_t GemsAfter() {
  // With 30 gems and a price of 50 this gives -20, which the callers take as not payable. With
  // none left today it gives 30.
  return UserManager::instance()->paypoint() - (LeftToday() < 1 ? 0 : CoopManager::StaminaPrice());
}

} // namespace

engine::Task<> QuestMultiBuyCoopStamina::OnInitialize(PageEvent&) {
  const int32_t now = CoopManager::coopStaminaTotal(), max = CoopManager::coopStaminaMax();
  SetText(txt_BeforeStamina, engine::Format("{0}/{1}", now, max));
  // The count isn't capped at the maximum: 5/5 becomes 6/5.
  SetText(txt_AfterStamina, engine::Format("{0}/{1}", now + 1, max));
  SetNumber(txt_BeforeGem, UserManager::instance()->paypoint());
  SetNumber(txt_AfterGem, GemsAfter());
  const bool isPayable = GemsAfter() >= 0;
  SetText(txt_Yes, Words(group, isPayable ? 5 : 4));
  ZunUIUtility::ShowButtonDisable(go_BtnYes.Get(), !isPayable || LeftToday() < 1);
  Hide(go_BtnClose);
  Hide(txt_Message);
  ShowLeft();
  return {};
}

void QuestMultiBuyCoopStamina::ShowLeft() {
  const auto left = CoopManager::coopStaminaBuyCountInfo();
  SetText(txt_BuyCount, left ? Words(group, 1, left->point, left->point_max) : "");
}

bool QuestMultiBuyCoopStamina::OnEvent(PageEvent& ev) {
  if (ev.name != "[YES]") return Page::OnEvent(ev);
  // Sold out has to be checked first: GemsAfter leaves out the price then, and the purchase would
  // get through.
  if (LeftToday() < 1) {
    ShowBelt(group, 3);
  } else if (GemsAfter() >= 0 && !isAsked_) {
    Buy();
  }
  return true;
}

void QuestMultiBuyCoopStamina::Buy() {
  isAsked_ = true;
  // Both replies hold a copy of this callback, and with it what AddMoneyLimitedPoint returned.
  // Until one of them runs it, isAsked_ keeps further presses from sending.
  const engine::Callback<void()> answered(
      this, [this, bought = CoopManager::instance()->AddMoneyLimitedPoint()] { isAsked_ = false; });
  SocialsvProtoGen::Send(proto::BuyCoopStaminaSendData{CoopManager::StaminaPrice()},
                         {this,
                          [this, answered](const auto& reply) {
                            answered();
                            if (reply->cancel_reason.empty()) return ShowSold();
                            // The first element of the reason, as a number, is the index of the
                            // text.
                            CommonWarningCallback(0, Words("coopheal_cancel_reason", int32_t(reply->cancel_reason[0])));
                          }},
                         {this, [this, answered](int64_t code, const std::string& text) {
                            answered();
                            CommonWarningCallback(code, text);
                          }});
}

void QuestMultiBuyCoopStamina::ShowSold() {
  Hide(go_BtnYes);
  Hide(go_BtnNo);
  Show(go_BtnClose);
  Show(txt_Message);
  SetText(txt_Message, Words(group, 6));
  ShowLeft();
}
