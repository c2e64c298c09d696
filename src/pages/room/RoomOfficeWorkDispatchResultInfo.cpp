/*
 * Shows the results of finished office work, one at a time. SetUp keeps the reply, the earlier exp
 * and the next notice, and ChangeResult picks a result by index. SetupResultUI then fills the
 * whole view from it through ShowGains and ShowFriendship. results_, rewardIndex_ and
 * isPlayedEffectMulti_ are shared between them, so SetUp must come first.
 */
#include "pages/room/RoomOfficeWorkDispatchResultInfo.h"

#include <algorithm>

#include "battle/screen/InGameGaugeAnim.h"
#include "cards/CardManager.h"
#include "data/player/DiffResultDataManagerGen.h"
#include "data/player/PlayerFinders.h"
#include "data/player/ServerConstants.h"
#include "data/tables/CharaTables.h"
#include "data/tables/TextTables.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Text.h"
#include "game/room/OfficeWorkUtility.h"
#include "pages/room/OfficeWorkSystemLog.h"
#include "pages/room/RoomOfficeWorkDispatchResultCharaItem.h"
#include "records/methods/OfficeWork.h"
#include "records/player/ServerConst.h"
#include "ui/Widgets.h"
#include "ui/images/SplitAlphaImage.h"
#include "ui/lists/DynamicList.h"
#include "ui/navigation/PageManager.h"
#include "ui/widgets/ButtonEx.h"
#include "ui/widgets/SwitcherGroup.h"

COMPONENT_FIELDS(RoomOfficeWorkDispatchResultInfo, summary, img_OrderType, go_Success, go_BigSuccess, go_SuperSuccess,
                 txt_Money, txt_Exp, txt_Cp, lst_RewardItemList, listFixedNum, editCharaIcons, img_CpGauge, txt_CpLevel,
                 txt_AddCp, go_Favorability, txt_LogTitle, cmp_OfficeWorkSystemLog, btn_Close, swt_Pagenations,
                 pagenations, go_ListIndicator, go_Arrow)

std::string_view OfficeNotices::Next() const {
  // Only the first that applies is named: with a rare quest and a friendship reward both waiting,
  // the rare quest wins.
  return isRareQuest   ? "ToRareQuestNotice"
         : isCpReward  ? "ToCpRewardNotice"
         : isJVSupport ? "ToJVSupportUserList"
                       : "CloseResult";
}

void RoomOfficeWorkDispatchResultInfo::SetUp(std::shared_ptr<const proto::FinishOfficeWorkReceiveData> results,
                                             const OfficeExperience& before, const OfficeNotices& notices) {
  results_ = std::move(results);
  before_ = before;
  const size_t count = results_->result_infos.size();
  // One flag for each result, telling whether its message has been asked for. It has to be sized
  // before ChangeResult, which reads it by index.
  isPlayedEffectMulti_.assign(count, false);
  // Marks beyond the number of results are hidden.
  for (size_t i = 0; i < pagenations.size(); i++) Show(pagenations[i], i < count);
  Show(go_ListIndicator, count > 1);
  Show(go_Arrow, count > 1);
  btn_Close->clickEventName = notices.Next();
  ChangeResult(0);
}

void RoomOfficeWorkDispatchResultInfo::ChangeResult(int32_t index) {
  const int32_t count = results_ ? int32_t(results_->result_infos.size()) : 0;
  if (count == 0) return;
  // Goes round at both ends: of three results, index 3 leads to 0 and -1 to 2.
  rewardIndex_ = index < 0 ? count - 1 : index >= count ? 0 : index;
  swt_Pagenations->SetActiveSwitcherIndex(rewardIndex_);
  SetupResultUI();
}

void RoomOfficeWorkDispatchResultInfo::SetupResultUI() {
  const proto::OfficeWorkWorkerResultInfo& result = results_->result_infos[size_t(rewardIndex_)];
  const cache::OfficeWorkOrderCache& order = result.worker_info.order_info.order;
  summary.Show(order);
  OfficeParts::ShowOrderType(img_OrderType, order.order_base.order_type);
  Show(go_Success, result.result == OfficeWorkResult::Success);
  Show(go_BigSuccess, result.result == OfficeWorkResult::BigSuccess);
  Show(go_SuperSuccess, result.result == OfficeWorkResult::SuperSuccess);
  ShowGains(result);
  ShowFriendship(result);
  SetText(txt_LogTitle, Words("office_work_order_log_title", 1, order.name));
  // The work is over, so the log is shown as that of a slot no longer at work.
  cmp_OfficeWorkSystemLog->InitChatList(result.worker_info.worker.start_time, result.logs, false);
  // The message comes once for each result, when it is first seen; paging back doesn't bring it
  // again. The flag is also set for a single result, which gets no message from here.
  const bool isFirstTime = !isPlayedEffectMulti_[size_t(rewardIndex_)];
  isPlayedEffectMulti_[size_t(rewardIndex_)] = true;
  PageBase* page = PageManager::instance()->mainContext->TopPage();
  const bool isOneOfMany = results_->result_infos.size() > 1;
  if (isOneOfMany && isFirstTime && page) page->PostEvent("ToDispatchResultMessage", int32_t(result.result));
}

void RoomOfficeWorkDispatchResultInfo::ShowGains(const proto::OfficeWorkWorkerResultInfo& result) {
  const auto& workers = result.worker_info.worker.assist_cards;
  std::vector<cache::RewardSimple> rest;
  int32_t money = 0, shownExp = 0;
  // Ordinary and additional rewards are taken together: 100 money in one and 50 in the other show
  // as 150.
  for (const auto* rewards : {&result.rewards, &result.add_rewards}) {
    for (const cache::RewardSimple& reward : *rewards) {
      if (reward.type == RewardType::Money) {
        money += reward.num;
      } else if (reward.type == RewardType::ExpCardUnique) {
        // Replaced and not added up, so the last entry is the number shown.
        shownExp = reward.num;
      } else if (reward.type != RewardType::ExpCharaUnique) {
        rest.push_back(reward);
      }
    }
  }
  SetNumber(txt_Money, money);
  SetNumber(txt_Exp, shownExp);
  OfficeParts::ShowRewards(lst_RewardItemList, rest, listFixedNum);
  // The exp gauges move only for a single result. With several, each shows its final state at
  // once.
  const bool isSingle = results_->result_infos.size() == 1;
  for (size_t i = 0; i < editCharaIcons.size(); i++) {
    if (!editCharaIcons[i]) continue;
    // Places beyond the workers get 0, which stands for an empty one. The exp before the work
    // comes from the snapshot given to SetUp.
    editCharaIcons[i]->SetUp(i < workers.size() ? workers[i].assist_card_uniqid : 0, before_.cards, isSingle);
  }
}

void RoomOfficeWorkDispatchResultInfo::ShowFriendship(const proto::OfficeWorkWorkerResultInfo& result) {
  const int32_t client = OfficeWorkUtility::GetOrderCharaId(result.worker_info.order_info.order);
  const auto chara = UserCharaInfoEx::GetCharaInfo(client);
  // If the player has no record of the client's character, 0 points are written and the friendship
  // part is hidden below.
  const std::string points = std::to_string(chara ? OfficeWorkUtility::GetCpRewardTotal(result) : 0);
  SetText(txt_Cp, points);
  Show(go_Favorability, chara != nullptr);
  if (!chara) return;
  SetNumber(txt_CpLevel, chara->chara_rank);
  SetText(txt_AddCp, "+" + points);
  const auto expOf = [](int32_t rank) {
    const auto row = CharaRankContainer::Find(rank);
    // -1 tells RateOf that the table has no such rank.
    return row ? row->totalExp : -1;
  };
  const int32_t highest = ServerConstants()->chara_rank_max;
  // The gauge is drawn from the character's present rank and exp, not from those before the work.
  InGameGaugeImage::SetRate(*img_CpGauge, ExpSteps::RateOf({chara->chara_rank, chara->chara_exp}, highest, expOf));
}

void RoomOfficeWorkDispatchResultInfo::DrawSystemLogBottom() {
  cmp_OfficeWorkSystemLog->FocusChatBottom();
}
