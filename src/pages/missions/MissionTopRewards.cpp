// How the mission page receives rewards.

#include <algorithm>

#include "data/tables/TextTables.h"
#include "game/home/UserManager.h"
#include "game/rewards/RewardManager.h"
#include "game/session/MaintenanceManager.h"
#include "game/tutorials/TutorialManager.h"
#include "net/social/SocialsvProtoGen.h"
#include "pages/missions/MissionTop.h"
#include "records/methods/Home.h"
#include "records/player/User.h"
#include "stage/effect/EffectManagerEx.h"
#include "ui/navigation/PageManager.h"
#include "ui/root/UIManager.h"

using enum MissionCategory;

// True means the maintenance page has been opened and ev.name emptied, so a caller has to return
// at once and send nothing. Get and GetAll both ask this before anything else.
bool MissionTop::IsUnderMaintenance(PageEvent& ev) {
  if (!MaintenanceManager::instance()->IsSelectContentUnderMaintenance(ContentType::Mission)) return false;
  ev.name.clear();
  PageManager::instance()->OpenSystemTopMaintenanceContent({}, true);
  return true;
}

void MissionTop::Get(PageEvent& ev) {
  // Here ev.id is the id of a mission. In GetTotalPointItem and GetTotalPointPurchaseItem it is a
  // place in the row instead.
  if (!IsUnderMaintenance(ev)) ReceiveRewards({ev.id});
}

void MissionTop::GetAll(PageEvent& ev) {
  if (IsUnderMaintenance(ev)) return;
  using Expired = MissionManager::Expired;
  const auto shown = MissionManager::instance()->GetShowMissionInfos(TopId(), category_); // the list hides expired ones
  // One expired mission among those shown stops the whole request: the player gets a message and
  // is led home, and no id is sent. During the prologue this isn't checked.
  const bool isExpired =
      !TutorialManager::isPrologue() && MissionManager::CheckExistExpiredMission(shown, category_) != Expired::None;
  if (isExpired) {
    PageManager::instance()->OpenSystemMessageAndChangeHomeTop(Words("mission_reward", 2));
  } else {
    ReceiveRewards(AllIds());
  }
}

// The two rows of a track by turns, so that both come as far when there are many.
std::vector<int32_t> MissionTop::AllIds() const {
  const MissionManager& manager = *MissionManager::instance();
  // Only the track has two categories to mix; for the other kinds the ids of the chosen tab are
  // enough.
  if (KindOfDisplay() != Kind::PointTotal) return manager.GetGetRewardMissionIds(TopId(), category_);
  const std::vector<int32_t> free = manager.GetGetRewardMissionIds(TopId(), EventPointTotal);
  const std::vector<int32_t> paid = manager.GetGetRewardMissionIds(TopId(), EventPurchasePointTotal);
  std::vector<int32_t> ids;
  // It runs to the end of the longer row, and each row is tested against its own size. Free steps
  // 11, 12, 13 and a paid step 21 give 11, 21, 12, 13.
  for (size_t i = 0; i < std::max(free.size(), paid.size()); i++) {
    if (i < free.size()) ids.push_back(free[i]);
    if (i < paid.size()) ids.push_back(paid[i]);
  }
  return ids;
}

void MissionTop::GetTotalPointItem(PageEvent& ev) {
  // ev.id counts the steps of missions_, so it has to be turned into a mission id. An id outside
  // the row is ignored without a message.
  if (ev.id >= 0 && size_t(ev.id) < missions_.size()) ReceiveRewards({missions_[size_t(ev.id)]->missionid});
}

void MissionTop::GetTotalPointPurchaseItem(PageEvent& ev) {
  if (ev.id < 0 || size_t(ev.id) >= purchaseMissions_.size()) return;
  const proto::UserMissionInfo& step = *purchaseMissions_[size_t(ev.id)];
  // The paid row can hold steps whose slot isn't unlocked yet. For those nothing is sent.
  if (MissionManager::IsUnlockPurchaseSlot(step)) ReceiveRewards({step.missionid});
}

void MissionTop::TellWhyNot(PageEvent& ev) {
  // The last number has no test of its own: whatever other event name arrives here gets text 12.
  const int32_t reason = ev.name == "NotGetMission"         ? 13
                         : ev.name == "GuildNotJoinWarning" ? 6
                         : ev.name == "StackOver"           ? 11
                                                            : 12;
  ShowBelt("mission_reward", reason);
}

// Every way of receiving ends here: one mission, all of them, a step of a track, or the completion
// of a panel. The receipt is shared because the question and the server's reply outlive this call,
// and the reply is later matched against the same receipt.
void MissionTop::ReceiveRewards(const std::vector<int32_t>& ids) {
  const auto receipt = std::make_shared<const MissionReceipt>(ids, category_);
  PageManager& pages = *PageManager::instance();
  // Asked before the test for no ids, so that a receipt which is over is always told to the
  // player, even if nothing is left in it to send.
  if (receipt->isOver()) return pages.OpenSystemMessageAndChangeHomeTop(Words("event_deadline_caution", 3));
  if (receipt->ids().empty()) return; // the button of a panel can always be touched
  const int64_t lost = receipt->LostMoney();
  if (lost == 0) return SendReceipt(receipt);
  // The amount that would be lost stands in the question. A "no" sends nothing and leaves the page
  // as it is.
  pages.OpenSystemYesNo(Words("mission_reward", 4, lost), {this, [this, receipt](bool isYes) {
                                                             if (isYes) SendReceipt(receipt);
                                                           }});
}

void MissionTop::SendReceipt(std::shared_ptr<const MissionReceipt> receipt) {
  using Reply = proto::ReceiveMissionRewardReceiveData;
  SocialsvProtoGen::Send(
      proto::ReceiveMissionRewardSendData{receipt->ids()},
      {this, [this, receipt](std::shared_ptr<Reply> reply) { OnReceived(*receipt, *reply); }},
      ShowRefusalWithMaintenanceToHome({this, [this] { UpdateDisplay(true); }})); // a new day may have brought others
}

// Gathers the rewards of all missions in the reply into one list and shows them in a single
// dialog. What follows hangs on its closing: first the conversion, then the next panel if this one
// was completed, then the redraw.
void MissionTop::OnReceived(const MissionReceipt& receipt, const proto::ReceiveMissionRewardReceiveData& reply) {
  const UserManager& user = *UserManager::instance();
  RewardManager& manager = *RewardManager::instance();
  std::vector<cache::RewardCommon> rewards;
  std::vector<std::string> captions;
  bool isPanelComplete = false;
  for (const proto::ReceivedMissionRewardInfo& info : reply.received_mission_reward_infos) {
    const proto::UserMissionInfo* mission = receipt.Find(info.missionid);
    // Without the mission from the receipt there is neither a completion test nor a substitute for
    // missing rewards, so an unknown id is passed over.
    if (!mission) continue;
    manager.CheckConvertExpMoney(user.status->rank, info.rewards);
    // Noted before the dialog opens, since the redraw after its closing hands these ids to the
    // board.
    if (MissionManagerEx::IsPanelMission(category_)) clearedPanels_.insert(info.missionid);
    isPanelComplete |= PanelMissionBoard::IsCompletion(*mission);
    // What the server says was given comes first. Only where it lists nothing do the mission's own
    // rewards stand in.
    for (const cache::RewardSimple& reward : info.rewards.empty() ? mission->rewards : info.rewards) {
      rewards.push_back(RewardSimpleEx::convertCommon(reward));
      // One caption for each reward keeps both lists equally long.
      captions.push_back(Words("mission_reward", 10));
    }
  }
  // This tests the rewards, not the infos: a reply with only unknown missions, or with missions
  // that give nothing, also ends up there.
  if (rewards.empty()) return OnNothingReceived(reply.received_error_codes);

  int64_t exp = 0;
  for (const cache::RewardCommon& reward : rewards) exp += reward.type == RewardType::ExpUser ? reward.num : 0;
  // A maximum of 0 counts as no maximum, so such a player is never at it.
  const bool isAtMax = user.rankMaxInfo.user_rank_max > 0 && user.status->rank >= user.rankMaxInfo.user_rank_max;
  // Compares what arrived with what the receipt promised. 300 of 500 gives the warning; at the
  // highest rank the arrived amount counts as 0, so any promised amount warns. With none promised
  // there is no warning.
  const bool losesExp = (isAtMax ? 0 : exp) < receipt.expUser();
  const bool hasPoints = RewardManager::FindReward(rewards, RewardType::PaypointFree) != nullptr;
  // Runs long after this method has returned, hence the copy of isPanelComplete. The tab is chosen
  // before the redraw, and category_ is read only then.
  const engine::Callback<void()> closed(this, [this, &manager, isPanelComplete] {
    manager.ShowConvertExpMoney(true, {this, [this, isPanelComplete] {
                                         if (isPanelComplete)
                                           ChooseTab(MissionManagerEx::GetNextPanelMission(category_));
                                         UpdateDisplay(true);
                                       }});
  });
  PageManager& pages = *PageManager::instance();
  const std::string& title = Words("mission_reward", 1);
  const RewardDialogFlags flags{.isPlayerLvMaxWarn = losesExp,
                                .isPombelWarn = hasPoints,
                                .isCorrectItem = false,
                                .isGetOver = receipt.isGetOver()};
  if (rewards.size() == 1) {
    pages.OpenSystemReward(title, rewards[0], closed, {}, {}, flags);
  } else {
    pages.OpenSystemRewards(title, rewards, captions, closed, {}, {}, flags);
  }
  // A reply can hold rewards and errors together. The dialog then shows what came, and the belt
  // tells that something didn't.
  if (receipt.state() == MissionManager::StackOverState::Over || !reply.received_error_codes.empty()) {
    ShowBelt("mission_reward", 3);
  }
}

void MissionTop::OnNothingReceived(const std::vector<int32_t>& errorCodes) {
  std::string reasons;
  for (const int32_t code : errorCodes) {
    const std::string& reason = Words("mission_rec_failed", code);
    // Codes without a text are skipped, and a text already in the message isn't added again. Codes
    // 5, 5, 8 with different texts for 5 and 8 give two lines. If no text remains, the general
    // message is used.
    if (!reason.empty() && reasons.find(reason) == std::string::npos) reasons += (reasons.empty() ? "" : "\n") + reason;
  }
  PageManager::instance()->OpenSystemMessage(reasons.empty() ? Words("mission_reward", 2) : reasons,
                                             {this, [this] { UpdateDisplay(true); }});
}

// Panels

// Once for each panel and visit: the server may refuse the last reward.
void MissionTop::CheckPanelMissionComplete() {
  if (KindOfDisplay() != Kind::Panel) return;
  const auto missions = MissionManager::instance()->GetShowMissionInfos(TopId(), category_);
  const int32_t completion = PanelMissionBoard::FindCompletion(missions);
  // The order matters: the panel is noted only once its completion can be received, so earlier
  // calls don't use up the one try. emplace gives false for a panel noted before. The event is
  // part of the key, as events share the categories.
  const bool isNew = completion != 0 && completedPanels_.emplace(TopId(), category_).second;
  if (isNew) StartTask(DoPanelMissionComplete(completion));
}

engine::Task<> MissionTop::DoPanelMissionComplete(int32_t missionid) {
  static const std::string effect = "ef_ui_00000_001_001_16";
  engine::Hold busy = HoldBusy();
  // The effect is only decoration: without its manager the reward is asked for right away.
  if (EffectManagerEx::isValid()) {
    EffectManagerEx& effects = *EffectManagerEx::instance();
    effects.LoadAhead(effect);
    co_await engine::Until([&effects] { return !effects.isLoading(); });
    const engine::Vector3 place = panels.go_PanelMissionTop->Position();
    const auto playing = effects.PlayOneShot2D(place, effect, UIManager::instance()->frontEffectCanvas);
    // An effect that never started, or is already gone, counts as finished; otherwise the reward
    // would never be requested.
    co_await engine::Until([&playing] { return !playing || !playing->isPlaying(); });
  }
  // Given back before the request, which may open a dialog that the player has to answer.
  busy.GiveBack();
  ReceiveRewards({missionid});
}
