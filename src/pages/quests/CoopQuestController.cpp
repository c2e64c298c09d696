#include "pages/quests/CoopQuestController.h"

#include <algorithm>

#include "game/quests/CoopManager.h"
#include "game/session/GameManager.h"
#include "game/story/StoryManager.h"
#include "net/social/SocialsvProtoGen.h"
#include "pages/quests/QuestMultiChapterListItem.h"
#include "pages/quests/QuestSelectTop.h"
#include "records/methods/Competitions.h"
#include "settings/OutGameSettings.h"
#include "sound/SoundManagerEx.h"
#include "sound/SoundSettings.h"
#include "ui/Widgets.h"
#include "ui/navigation/PageManager.h"
#include "ui/widgets/ButtonEx.h"
#include "ui/widgets/SwitcherGroup.h"

namespace {

enum Tab : int { Matching, Create };

} // namespace

engine::Task<> CoopQuestController::OnMakePage() {
  SoundManagerEx::instance()->ChangeBGM(SoundSettings::instance()->BGM.coopQuest);
  page.Fade(page.go_AcquiredStar, false);
  page.Fade(page.go_ToggleQuestLevelTop, false);
  CoopManager& coop = *CoopManager::instance();
  const bool isBack = page.prevPageName == "DeckQuestTop" || page.prevEventName == "[BACK]";
  SelectTab(isBack && coop.selectTab == CoopModeTab::Create);
  const auto chosen = coop.currentCoopInfo;
  co_await MakeMultiSelect();
  coop.currentCoopInfo = chosen;
  if (page.prevEventName == "ToSelectMultiRscueRoomList") page.PostEvent("ToRscueRoomList", 0);
}

engine::Task<> CoopQuestController::OnFinalize() {
  results_.clear();
  return {};
}

engine::Task<> CoopQuestController::OnReturn(PageEvent& ev) {
  if (ev.page != "QuestMultiResultRewards") return {};
  if (!results_.empty()) results_.erase(results_.begin());
  if (OpenResultPop()) return {};
  GameManager::instance()->isCanHomeReturn = true;
  GameManager::instance()->HomeReturnForFlag();
  return {};
}

void CoopQuestController::LoadBackGround() {
  const BackGroundSettings& settings = OutGameSettings::instance()->bgSettings;
  const bool isCreate = CoopManager::instance()->selectTab == CoopModeTab::Create;
  page.LoadBackGround(isCreate ? settings.bg_coop_create_base : settings.bg_coop_matching_base);
}

void CoopQuestController::SelectTab(bool isCreate) {
  CoopManager::instance()->selectTab = isCreate ? CoopModeTab::Create : CoopModeTab::Matching;
  const int tab = isCreate ? Tab::Create : Tab::Matching;
  if (page.swt_CoopMode) page.swt_CoopMode->SetActiveSwitcherIndex(tab);
  if (page.swt_Title) page.swt_Title->SetCurrentIndex(tab);
  LoadBackGround();
}

// The list

engine::Task<> CoopQuestController::MakeMultiSelect() {
  const engine::Hold busy = page.HoldBusy();
  CoopManager::instance()->ClearCache();
  StoryManager::instance()->workerType = WorkerType::Coop;
  Hide(page.btn_EventFloodCoopBanner);
  if (CoopManager::IsPlaying(WorkerType::Coop)) co_await EndUnfinished();
  co_await ReceiveList();
  co_await ReceiveRewards();
  MakeMultiSelectList();
  if (!OpenResultPop()) GameManager::instance()->isCanHomeReturn = true;
}

engine::Task<> CoopQuestController::EndUnfinished() {
  const auto isOver = std::make_shared<bool>(false);
  CoopManager::instance()->EndCoop(WorkerType::Coop, {this, [isOver] { *isOver = true; }},
                                   {this, [isOver](int64_t, const std::string&) { *isOver = true; }});
  co_await engine::Until([isOver] { return *isOver; });
}

engine::Task<> CoopQuestController::ReceiveList() {
  const auto isOver = std::make_shared<bool>(false);
  SocialsvProtoGen::Send(proto::GetCoopListSendData(),
                         {this,
                          [this, isOver](const auto& reply) {
                            *isOver = true;
                            CoopManager& coop = *CoopManager::instance();
                            coop.recvCoopInfoList = reply->coops;
                            coop.recvCoopHistoryInfo = reply->histories;
                            const auto& rescue = reply->exists_coop_rescue;
                            const bool isCalled = !rescue.empty() && rescue[0] == 1;
                            SetUsable(page.btn_Relief, isCalled);
                            Show(page.go_ReliefBadge, isCalled);
                          }},
                         {this, [isOver](int64_t, const std::string&) { *isOver = true; }});
  co_await engine::Until([isOver] { return *isOver; });
}

// Of battles that are over. Those of one quest are shown together.
engine::Task<> CoopQuestController::ReceiveRewards() {
  proto::ReceiveCoopRewardListSendData request;
  for (const proto::CoopHistoryInfo& history : CoopManager::instance()->recvCoopHistoryInfo) {
    if (history.game_result != GameResult::None) request.history_times.push_back(history.history_time);
  }
  if (request.history_times.empty()) co_return;
  const auto isOver = std::make_shared<bool>(false);
  SocialsvProtoGen::Send(request,
                         {this,
                          [this, isOver](const auto& reply) {
                            *isOver = true;
                            CoopManager& coop = *CoopManager::instance();
                            const auto isSet = [](const auto& flag) { return !flag.empty() && flag[0] == 1; };
                            std::vector<std::shared_ptr<CoopResults>> results;
                            for (const proto::CoopReceiveHistoryInfo& received : reply->receive_histories) {
                              const auto history = std::ranges::find(coop.recvCoopHistoryInfo, received.history_time,
                                                                     &proto::CoopHistoryInfo::history_time);
                              if (history == coop.recvCoopHistoryInfo.end()) continue;
                              coop.CheckGetFirstReward(history->coopid, history->game_result);
                              auto quest = std::ranges::find(results, history->coopid,
                                                             [](const auto& one) { return one->coopid; });
                              if (quest == results.end()) {
                                results.push_back(std::make_shared<CoopResults>());
                                quest = results.end() - 1;
                                (*quest)->coopid = history->coopid;
                                (*quest)->isPresentBox = isSet(reply->is_present_box);
                                (*quest)->isRuneConverted = isSet(reply->is_rune_rankup_item_money_converted);
                              }
                              (*quest)->games.push_back({history->game_result, received});
                            }
                            results_.insert(results_.end(), results.begin(), results.end());
                          }},
                         {this, [isOver](int64_t, const std::string&) { *isOver = true; }});
  co_await engine::Until([isOver] { return *isOver; });
}

void CoopQuestController::MakeMultiSelectList() {
  const engine::Callback<void(QuestMultiChapterListItemView&, int)> fill(
      this, [](QuestMultiChapterListItemView& row, int index) {
        const CoopManager& coop = *CoopManager::instance();
        if (size_t(index) >= coop.recvCoopInfoList.size()) return;
        const proto::CoopInfo& info = coop.recvCoopInfoList[size_t(index)];
        row.SetCoop(info, coop.GetCoopHistoryInfo(info.coopid));
      });
  page.UpdateSelectStatus(QuestSelectTop::SelectStatus::Quest,
                          {this, [this, fill] {
                             page.UpdateChapterInfo();
                             page.UpdateQuestList(int(CoopManager::instance()->recvCoopInfoList.size()),
                                                  "ChapterListItem",
                                                  {this, [fill](DynamicListItemBase& item) {
                                                     if (auto* row = item.As<QuestMultiChapterListItem>())
                                                       row->cbUpdateItem = fill;
                                                   }});
                           }});
}

bool CoopQuestController::OpenResultPop() {
  if (results_.empty()) return false;
  const PageEvent::Var ev = PageEvent::Make();
  ev->objects.Add(results_.front());
  PageManager::instance()->mainContext->Change("QuestMultiResultRewards", ev.obj());
  return true;
}

// What the player does

bool CoopQuestController::OnEvent(PageEvent& ev) {
  if (ev.name == "ToQuestMultiDetail" || ev.name == "ToQuestMultiDetail_Guest") {
    ChooseCoop(ev, ev.name != "ToQuestMultiDetail");
  } else if (ev.name == "ToChallengeMulti") {
    StartTask(MakeMultiSelect());
  } else if (ev.name == "TabCoopMode") {
    SelectTab(ev.id != 0);
    return true;
  }
  return false;
}

// Into a friend's room with the quest that is played there.
void CoopQuestController::ChooseCoop(PageEvent& ev, bool isGuest) {
  CoopManager& coop = *CoopManager::instance();
  const auto* row = ev.sender ? ev.sender->GetAbove<QuestMultiChapterListItemView>() : nullptr;
  if (row && row->recvCoop()) coop.currentCoopInfo = std::make_shared<proto::CoopInfo>(*row->recvCoop());
  const bool isCreate = coop.selectTab == CoopModeTab::Create;
  coop.mode = isGuest ? BattleJoinType::Reserve : isCreate ? BattleJoinType::Create : BattleJoinType::Matching;
  ev.name = "ToQuestMultiDetail";
  ev.ints.Add(int32_t(WorkerType::Coop));
}
