/*
 * Fills the view of one slot at work. SetUp shows what is known at once and then asks for the log,
 * which appears when the reply comes. UpdateLimitTime keeps the countdown and the cancel button in
 * step with limitEndTime_, so SetUp has to come before it.
 */
#include "pages/room/RoomOfficeWorkDispatchInfo.h"

#include "data/tables/TextTables.h"
#include "data/time/SvTime.h"
#include "engine/ui/graphics/Text.h"
#include "game/room/OfficeWorkUtility.h"
#include "pages/room/OfficeWorkSystemLog.h"
#include "records/methods/OfficeWork.h"
#include "ui/Widgets.h"
#include "ui/lists/DynamicList.h"
#include "ui/widgets/ButtonEx.h"
#include "ui/widgets/SwitcherGroup.h"

COMPONENT_FIELDS(RoomOfficeWorkDispatchInfo, summary, txt_Money, txt_Exp, txt_Cp, lst_RewardItemList, listFixedNum,
                 rate, editCharaIcons, go_LimitTime, txt_LimitTime, txt_LogTitle, cmp_OfficeWorkSystemLog,
                 btn_CancelButton, go_DisableCancelButton)

void RoomOfficeWorkDispatchInfo::SetUp(int32_t slot, const proto::OfficeWorkWorkerInfo& work,
                                       const Refused& onWarning) {
  const proto::OfficeWorkOrderInfo& info = work.order_info;
  summary.Show(info.order);
  SetNumber(txt_Money, info.money_reward.num);
  SetNumber(txt_Exp, info.card_exp_reward.num);
  SetNumber(txt_Cp, info.cp_reward.num);
  // Copied, as the boost rewards are joined on behind and `work` must stay unchanged.
  std::vector<cache::RewardSimple> rewards = info.rewards;
  rewards.insert(rewards.end(), work.boost_rewards.begin(), work.boost_rewards.end());
  OfficeParts::ShowRewards(lst_RewardItemList, rewards, listFixedNum);

  std::vector<int64_t> party;
  for (const auto& card : work.worker.assist_cards) party.push_back(card.assist_card_uniqid);
  OfficeParts::ShowParty(editCharaIcons, party);
  const auto& added = work.add_big_success_rate;
  // Without an added rate the party's own stands alone.
  rate.Show(OfficeWorkUtility::GetPartyRate(info.order, party) + (added.empty() ? 0 : added[0]));

  limitEndTime_ = OfficeWorkManager::EndOf(work);
  btn_CancelButton->clickEventID = slot;
  UpdateLimitTime();
  SetText(txt_LogTitle, Words("office_work_order_log_title", 1, info.order.name));
  // Set before the log is requested, because the reply is compared with it.
  slot_ = slot;
  startTime_ = work.worker.start_time;
  // The log of the slot seen before stays hidden until the new one is there.
  Hide(cmp_OfficeWorkSystemLog);
  const auto show = [this, slot](auto reply) {
    // If slot 1 is asked for and then slot 2, slot_ is 2 and the reply for 1 is dropped.
    if (slot != slot_) return; // another one is seen by now
    Show(cmp_OfficeWorkSystemLog);
    // Judged when the reply arrives, since the work may have ended while it was on its way.
    const bool isAtWork = SvTime::Available(limitEndTime_);
    cmp_OfficeWorkSystemLog->InitChatList(startTime_, reply->logs, isAtWork);
  };
  using Reply = proto::GetOfficeWorkProgressLogReceiveData;
  OfficeWorkManager::instance()->GetSystemLog(slot, OfficeWorkManager::Success<Reply>(this, show), onWarning);
}

void RoomOfficeWorkDispatchInfo::UpdateLimitTime() {
  engine::TimeSpan left{};
  const bool isAtWork = SvTime::RemainReal(limitEndTime_, left);
  Show(go_LimitTime, isAtWork);
  if (isAtWork) SetText(txt_LimitTime, OfficeParts::Countdown(left));
  // Once the time is up, the countdown disappears and nothing can be cancelled any more.
  SetUsable(btn_CancelButton, go_DisableCancelButton, isAtWork);
}

void RoomOfficeWorkDispatchInfo::DrawSystemLogBottom() {
  cmp_OfficeWorkSystemLog->FocusChatBottom();
}
