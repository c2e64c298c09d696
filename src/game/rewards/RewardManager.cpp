/*
 * Collects rewards and shows them in dialogs. The list named rewards holds what is still to be
 * shown; ShowReward removes the shown entries when its dialog closes, and the TmpOut pair sets the
 * list aside and brings it back. Rewards of the last battle are kept apart in lists of their own
 * until Clear. Along the way, received rewards are checked for experience converted to money,
 * which sets a flag that ShowConvertExpMoney later turns into a message.
 */
#include "game/rewards/RewardManager.h"

#include "data/player/PlayerPrefsWrapper.h"
#include "data/player/ServerConstants.h"
#include "data/tables/TextTables.h"
#include "game/home/UserManager.h"
#include "net/social/SocialsvProtoGen.h"
#include "records/Results.h"
#include "records/methods/Competitions.h"
#include "records/methods/Rooms.h"
#include "records/player/ServerConst.h"
#include "records/player/User.h"
#include "ui/navigation/PageManager.h"

namespace {

template <class T>
void Append(std::vector<T>& to, const std::vector<T>& added) {
  to.insert(to.end(), added.begin(), added.end());
}

template <class T>
void MoveAll(std::vector<T>& from, std::vector<T>& to) {
  Append(to, from);
  from.clear();
}

} // namespace

void RewardManager::OnCreated() {
  ComponentSingleton::OnCreated();
  replies_ = SocialsvProtoGen::onCommonResultRecvCall.Connect(&RewardManager::OnCommonResultRecvCall);
}

void RewardManager::OnCommonResultRecvCall(const proto::CommonResultReceiveData* data) {
  // A reply without result_info leaves the flag as it was; otherwise the latest reply decides.
  if (!data || data->result_info.empty()) return;
  isSendPresentBox_ = !data->result_info.front().is_reward_present_box.empty();
}

// The rewards to be shown.

void RewardManager::SumReward() {
  for (size_t i = 0; i < rewards.size(); i++) {
    for (size_t j = i + 1; j < rewards.size();) {
      // Later duplicates are added to the first one, which keeps its position: A1, B2, A3 becomes
      // A4, B2. After an erase j stays put, because the next entry has moved into its place.
      if (!RewardCommonEx::IsSameReward(rewards[i], rewards[j])) {
        j++;
        continue;
      }
      rewards[i].num += rewards[j].num;
      rewards.erase(rewards.begin() + ptrdiff_t(j));
    }
  }
}

void RewardManager::ShowReward(const std::string& message, const Done& cb, const engine::Value& title,
                               const engine::Value& sub_title, bool isPlayerLvMaxWarn, bool isPombelWarn) {
  // With nothing to show, cb runs at once and no dialog opens.
  if (rewards.empty()) return cb();
  // What comes in the meantime stays for the next dialog.
  const Done closed(this, [this, cb, shown = rewards.size()] {
    // The list may have shrunk while the dialog was open, for instance through TmpOutRewards, so
    // the count is capped. With 2 shown and 3 now in the list, the third remains.
    rewards.erase(rewards.begin(), rewards.begin() + ptrdiff_t(std::min(shown, rewards.size())));
    cb();
  });
  const auto pages = PageManager::instance();
  const RewardDialogFlags flags{.isPlayerLvMaxWarn = isPlayerLvMaxWarn, .isPombelWarn = isPombelWarn};
  if (rewards.size() == 1) {
    pages->OpenSystemReward(message, rewards.front(), closed, title, sub_title, flags);
  } else {
    pages->OpenSystemRewards(message, rewards, {}, closed, title, sub_title, flags);
  }
}

void RewardManager::ShowReward(const Done& cb, const engine::Value& title, const engine::Value& sub_title,
                               bool isPlayerLvMaxWarn, bool isPombelWarn) {
  ShowReward(Words("item_get", 1), cb, title, sub_title, isPlayerLvMaxWarn, isPombelWarn);
}

// Adds to what is already set aside, so repeated calls lose nothing. Undoing puts the entries
// behind those that came in meanwhile.
void RewardManager::TmpOutRewards() {
  MoveAll(rewards, tmpOutRewards_);
}

void RewardManager::UndoTmpOutRewards() {
  MoveAll(tmpOutRewards_, rewards);
}

// The last battle.

void RewardManager::AddBtlReward(const Simple& reward) {
  // Entries are merged by type and id alone, and a new one takes over only type, id and number;
  // the other fields of the reward are not kept.
  const auto same = std::ranges::find_if(
      battleRewards_, [&reward](const Common& other) { return other.type == reward.type && other.id == reward.id; });
  if (same != battleRewards_.end()) {
    same->num += reward.num;
  } else {
    battleRewards_.push_back({.type = reward.type, .id = reward.id, .num = reward.num});
  }
}

void RewardManager::AddRoomFinishReward(int32_t userRank, const proto::FinishActionsvRoomReceiveData& reply) {
  Append(battleRewards_, reply.rewards);
  Append(subGoalRewards_, reply.subgoal_rewards);
  Append(onceRewards_, reply.once_rewards);
  // Only the main rewards are checked for converted experience, not those for subgoals or
  // first-time clears.
  CheckConvertExpMoney(userRank, reply.rewards);
}

void RewardManager::AddRoomFinishReward(const proto::FinishActionsvRoomReceiveData& reply) {
  // Rank 0 stands in when no user status is loaded.
  const auto status = UserManager::isValid() ? UserManager::instance()->status : nullptr;
  AddRoomFinishReward(status ? status->rank : 0, reply);
}

void RewardManager::AddCompetitionFinishReward(const proto::EndBattleEventCompetitionReceiveData& reply) {
  // The reply holds simple records while onceRewards_ stores common ones, hence the conversion.
  for (const Simple& reward : reply.result.once_rewards) onceRewards_.push_back(ConvertCommon(reward));
}

void RewardManager::AddCompetitionFinishReward(const proto::EndBattleTrainingCompetitionReceiveData& reply) {
  for (const Simple& reward : reply.result.once_rewards) onceRewards_.push_back(ConvertCommon(reward));
}

// Empties the set-aside list too, so UndoTmpOutRewards brings nothing back afterwards. The rewards
// still to be shown and the converted experience flag stay.
void RewardManager::Clear() {
  for (auto* list : {&battleRewards_, &subGoalRewards_, &onceRewards_, &tmpOutRewards_}) list->clear();
}

// Experience that became money.

void RewardManager::NoteConvertedExp(int32_t userRank, const auto& received) {
  // The message was already shown at this rank, so it is not raised again until the rank changes.
  if (userRank == PlayerPrefsWrapper::GetNoticeExpConvertMoneyRank()) return;
  // The flag only gets set here, never reset, so a later batch without converted experience does
  // not cancel a pending message.
  for (const auto& reward : received) isConvertExpMoney_ |= reward.view_type == RewardViewType::UserExpConverted;
}

void RewardManager::CheckConvertExpMoney(int32_t userRank, const std::vector<Common>& received) {
  NoteConvertedExp(userRank, received);
}

void RewardManager::CheckConvertExpMoney(int32_t userRank, const std::vector<Simple>& received) {
  NoteConvertedExp(userRank, received);
}

void RewardManager::ShowConvertExpMoney(bool isGetMissionReward, const Done& onComplete) {
  if (!isConvertExpMoney_) return onComplete();
  // Needs a loaded user status whenever the flag is set. The rank is kept for the callback, so the
  // one stored is the one the message was opened for.
  const int32_t rank = UserManager::instance()->status->rank;
  const auto* rates = ServerConstants();
  const int32_t rate =
      isGetMissionReward ? rates->user_rank_over_exp_exchange_rate_by_mission : rates->user_rank_over_exp_exchange_rate;
  // Rates are in thousandths: 1500 is shown as 1.5.
  const std::string message = Words("reward_exp_convert_money", 1, rate * 0.001);
  PageManager::instance()->OpenSystemMessage(message, {this, [this, rank, onComplete] {
                                                         // The flag and the stored rank change only when the
                                                         // message is closed; until then it still counts as
                                                         // not shown.
                                                         isConvertExpMoney_ = false;
                                                         PlayerPrefsWrapper::SetNoticeExpConvertMoneyRank(rank);
                                                         onComplete();
                                                       }});
}

// The two kinds of records.

cache::RewardCommon RewardManager::ConvertCommon(const Simple& reward) {
  Common common = RewardSimpleEx::convertCommon(reward);
  // Set explicitly so that it does not depend on what the record conversion carries over;
  // NoteConvertedExp recognises converted experience by this field.
  common.view_type = reward.view_type;
  return common;
}

cache::RewardSimple RewardManager::ConvertSimple(const Common& reward) {
  Simple simple = RewardCommonEx::ConvertSimple(reward);
  simple.view_type = reward.view_type;
  return simple;
}
