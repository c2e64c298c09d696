/*
 * Runs the cooperative part of the quest page. OnMakePage picks the tab, looks for a flood event
 * and awaits MakeMultiSelect, which ends an unfinished battle, receives the quest list, collects
 * the rewards of past battles and fills the rows. Rewards wait in results_ and are shown one at a
 * time: OpenResultPop opens the first, OnReturn drops it and opens the next. The hold in stays_
 * spans that time, and flood_ blocks the list and the help button.
 */
#include "pages/quests/CoopQuestController.h"

#include <algorithm>
#include <optional>

#include "engine/tasks/Answer.h"
#include "game/events/EventFloodCoopManager.h"
#include "game/items/RuneManager.h"
#include "game/quests/AutoManager.h"
#include "game/quests/CoopManager.h"
#include "game/quests/QuestDetail.h"
#include "game/session/GameManager.h"
#include "game/story/StoryManager.h"
#include "game/tutorials/TutorialManager.h"
#include "net/social/SocialsvProtoGen.h"
#include "pages/quests/QuestSelectTop.h"
#include "records/methods/Competitions.h"
#include "records/player/Events.h"
#include "records/player/Items.h"
#include "settings/OutGameSettings.h"
#include "shared/icons/WidgetPictures.h"
#include "shared/quests/CoopResultGroups.h"
#include "shared/quests/QuestMultiChapterListItem.h"
#include "ui/Widgets.h"
#include "ui/images/ImageEx.h"
#include "ui/images/ImagePaths.h"
#include "ui/navigation/PageManager.h"
#include "ui/widgets/ButtonEx.h"
#include "ui/widgets/SwitcherGroup.h"

namespace {

// Places in both switchers. The id of a TabCoopMode event follows them: 0 is Matching, anything
// else Create.
enum Tab : int { Matching, Create };

} // namespace

engine::Task<> CoopQuestController::OnMakePage() {
  page.Fade(page.go_AcquiredStar, false);
  page.Fade(page.go_ToggleQuestLevelTop, false);
  CoopManager& coop = *CoopManager::instance();
  // Create is kept only for a player who comes back; any other visit starts on Matching.
  const bool isBack = page.prevPageName == "DeckQuestTop" || page.prevEventName == "[BACK]";
  SelectTab(isBack && coop.selectTab == CoopModeTab::Create);
  // Must be set before the steps below, since the banner, the buttons and the number of rows all
  // depend on it.
  flood_ = EventFloodCoopManager::GetOpenEventFloodCoopEventTopCache();
  ShowFlood();
  // Awaited because IsFocusDetail needs the fresh quest list and the results that were collected.
  co_await MakeMultiSelect();
  TellFullStorage();
  if (page.prevEventName == "ToSelectMultiRscueRoomList") {
    page.PostEvent("ToRscueRoomList");
  } else if (IsFocusDetail()) {
    page.PostEvent("ToQuestMultiDetail");
  }
}

// No quest can be played then: better told before one is chosen.
void CoopQuestController::TellFullStorage() {
  const auto* runes = RuneManager::userRuneInfos();
  // Exactly full is still allowed: with room for 100, 100 runes pass and 101 bring the caution.
  if (!runes || int32_t(runes->Count()) <= RuneManager::nowStorageMax()) return;
  ShowBelt("rune_storage_max_caution", 4);
}

// Back from the team with which the quest was to be played.
bool CoopQuestController::IsFocusDetail() const {
  // The chosen quest must still be in the list just received. Results to be shown or a flood come
  // before a return to the detail.
  const auto& list = CoopManager::instance()->recvCoopInfoList;
  return results_.empty() && !flood_ && page.prevPageName == "DeckQuestTop" &&
         std::ranges::count(list, CoopManager::chosen().coopid, &proto::CoopInfo::coopid) > 0;
}

// While a flood rages, its banner is all that there is.
void CoopQuestController::ShowFlood() {
  Show(page.btn_EventFloodCoopBanner, bool(flood_));
  if (!flood_ || !page.btn_EventFloodCoopBanner) return;
  page.btn_EventFloodCoopBanner->clickEventID = flood_->event_topid;
  Show(page.img_EventFloodCoopBannerDisable, TutorialManager::IsContentLock(TutorialType::Event));
  if (!page.img_EventFloodCoopBanner) return;
  // An event without an icon id of its own, meaning below 1, uses its event_topid for the picture.
  const int32_t imageId = flood_->home_iconid < 1 ? flood_->event_topid : flood_->home_iconid;
  ShowPicture(page.img_EventFloodCoopBanner, LoadSupportUtility::GetEventTopBigBannerAssetPath(imageId));
}

void CoopQuestController::OnUpdate() {
  // When automatic play has something to tell, the results follow through this callback;
  // MakeMultiSelect leaves them alone for as long as autoData is set.
  AutoManager::instance()->CheckConditionAndResultMessage({this, [this] { OpenResultPop(); }});
}

engine::Task<> CoopQuestController::OnFinalize() {
  results_.clear();
  stays_.GiveBack();
  return {};
}

engine::Task<> CoopQuestController::OnReturn(PageEvent& ev) {
  if (ev.page != "QuestMultiResultRewards") return {};
  // The page that closed has shown the first result. With two waiting, the second opens now; after
  // that one, OpenResultPop finds none and gives the hold back.
  if (!results_.empty()) results_.erase(results_.begin());
  OpenResultPop();
  return {};
}

void CoopQuestController::LoadBackGround() {
  page.LoadBackGround(OutGameSettings::Current().bgSettings.bg_coop_base);
}

void CoopQuestController::SelectTab(bool isCreate) {
  CoopManager::instance()->selectTab = isCreate ? CoopModeTab::Create : CoopModeTab::Matching;
  const int tab = isCreate ? Tab::Create : Tab::Matching;
  if (page.swt_CoopMode) page.swt_CoopMode->SetActiveSwitcherIndex(tab);
  if (page.swt_Title) page.swt_Title->SetCurrentIndex(tab);
}

// The list

engine::Task<> CoopQuestController::MakeMultiSelect() {
  const engine::Hold busy = page.HoldBusy();
  // Taken before any request, so that the player isn't led home between the answer and the
  // results. OpenResultPop gives it back when nothing is left to show, OnFinalize when the page
  // goes.
  stays_ = GameManager::KeepFromHome();
  CoopManager::instance()->recvCoopInfoList.clear();
  StoryManager::instance()->ChooseBattle(WorkerType::Coop);
  if (CoopManager::IsPlaying(WorkerType::Coop)) co_await EndUnfinished();
  // Rewards are asked for only if the list wasn't refused, but the rows are built in both cases.
  if (co_await ReceiveList()) co_await ReceiveRewards();
  MakeMultiSelectList();
  if (!AutoManager::instance()->autoData) OpenResultPop(); // its end shows them
}

engine::Task<> CoopQuestController::EndUnfinished() {
  // Success and refusal both complete this answer, so a battle that can't be ended doesn't keep
  // the list from loading.
  const engine::Answer<bool> ended;
  CoopManager::instance()->EndCoop(WorkerType::Coop, {this, ended.Closer()},
                                   {this, [end = ended.Closer()](int64_t, const std::string&) { end(); }});
  co_await ended;
}

engine::Task<bool> CoopQuestController::ReceiveList() {
  const engine::Answer<std::optional<bool>> received; // whether somebody calls for help
  CoopManager::instance()->ReceiveCoopList(
      {this,
       [take = received.Taker()](const proto::GetCoopListReceiveData& list) {
         // The flag arrives as a list, and an empty one counts as no call for help.
         take(!list.exists_coop_rescue.empty() && list.exists_coop_rescue[0] == 1);
       }},
      {this, [this, end = received.Closer()](int64_t code, const std::string& text) {
         page.CommonWarningCallbackWithMaintenance(code, text);
         end();
       }});
  // True or false tells whether help is wanted; no value means the request was refused, which is
  // also what the caller learns from the result.
  const std::optional<bool> isCalled = co_await received;
  // After a refusal without a flood the help button stays as it was, since nothing is known.
  // During a flood it is disabled whatever the answer.
  if (isCalled || flood_) {
    const bool canHelp = isCalled.value_or(false) && !flood_;
    SetUsable(page.btn_Relief, canHelp);
    Show(page.go_ReliefBadge, canHelp);
  }
  SetUsable(page.btn_RoomNum, !flood_);
  co_return isCalled.has_value();
}

// Of battles that are over.
engine::Task<> CoopQuestController::ReceiveRewards() {
  proto::ReceiveCoopRewardListSendData request;
  for (const proto::CoopHistoryInfo& history : CoopManager::instance()->recvCoopHistoryInfo) {
    // Battles without a result are left out: of three histories with one still at None, two times
    // are sent.
    if (history.game_result != GameResult::None) request.history_times.push_back(history.history_time);
  }
  // With nothing to claim, no request is made.
  if (request.history_times.empty()) co_return;
  const engine::Answer<bool> received;
  SocialsvProtoGen::Send(request,
                         {this,
                          [this, end = received.Closer()](const auto& reply) {
                            AddResults(*reply);
                            // The wait ends only after the results are stored, because
                            // MakeMultiSelect opens them right after it.
                            end();
                          }},
                         {this, [end = received.Closer()](int64_t, const std::string&) { end(); }});
  co_await received;
}

// Battles of one quest are shown together.
void CoopQuestController::AddResults(const proto::ReceiveCoopRewardListReceiveData& reply) {
  CoopManager& coop = *CoopManager::instance();
  const auto isSet = [](const auto& flag) { return !flag.empty() && flag[0] == 1; };
  for (const std::shared_ptr<CoopResults>& quest : GroupByQuest(coop.recvCoopHistoryInfo, reply.receive_histories)) {
    // Both flags belong to the whole reply, so every group gets the same values.
    quest->isPresentBox = isSet(reply.is_present_box);
    quest->isRuneConverted = isSet(reply.is_rune_rankup_item_money_converted);
    for (const CoopResults::Game& game : quest->games) coop.CheckGetFirstReward(quest->coopid, game.result);
    results_.push_back(quest);
  }
}

void CoopQuestController::MakeMultiSelectList() {
  const auto fill = [](QuestMultiChapterListItem& row, int index) {
    const CoopManager& coop = *CoopManager::instance();
    if (size_t(index) >= coop.recvCoopInfoList.size()) return; // it is asked for anew
    const proto::CoopInfo& info = coop.recvCoopInfoList[size_t(index)];
    row.SetCoop(info, coop.GetCoopHistoryInfo(info.coopid));
  };
  page.UpdateSelectStatus(QuestSelectTop::SelectStatus::Quest,
                          {this, [this, fill] {
                             // The rows are filled in this callback, when the page has changed its
                             // status, and so read the manager's list as it is then.
                             page.UpdateChapterInfo();
                             page.ShowCampaigns({{ContentType::Coop}});
                             // A flood leaves no rows, however many quests were received.
                             const size_t count = flood_ ? 0 : CoopManager::instance()->recvCoopInfoList.size();
                             page.UpdateQuestList<QuestMultiChapterListItem>(int(count), "ChapterListItem", this, fill);
                             if (flood_) page.SetupListNoticeLabel(false);
                           }});
}

bool CoopQuestController::OpenResultPop() {
  if (results_.empty()) {
    stays_.GiveBack();
    return false;
  }
  // The result stays at the front of results_ while its page is open; OnReturn is what removes it.
  const PageEvent::Var ev = PageEvent::Make();
  ev->Give(results_.front());
  PageManager::instance()->mainContext->Change("QuestMultiResultRewards", ev.obj());
  return true;
}

// What the player does

bool CoopQuestController::OnEvent(PageEvent& ev) {
  if (ev.name == "ToQuestMultiDetail" || ev.name == "ToQuestMultiDetail_Guest") {
    ChooseCoop(ev);
  } else if (ev.name == "ToChallengeMulti") {
    StartTask(MakeMultiSelect());
  } else if (ev.name == "TabCoopMode") {
    SelectTab(ev.id != 0);
    return true;
  }
  // Also false for events acted on above: ChooseCoop only renames and fills its event, so it must
  // not count as finished here. Only the change of tab is.
  return false;
}

// The quest of a row, or that of the room which the event has brought; the player may be back from its team.
void CoopQuestController::ChooseCoop(PageEvent& ev) {
  const auto* row = ev.sender ? ev.sender->GetAbove<QuestMultiChapterListItemView>() : nullptr;
  // Without a row the event keeps the quest it may have brought, such as that of a room.
  if (row && row->recvCoop()) {
    // The quest is copied, so the event doesn't depend on a list that is cleared at the next
    // reload.
    ev.Give(ToPlay{.battle = WorkerType::Coop, .coop = std::make_shared<proto::CoopInfo>(*row->recvCoop())});
  }
  // The guest variant goes on under the same name from here.
  ev.name = "ToQuestMultiDetail";
  ev.Give(QuestDetail{.workerType = WorkerType::Coop});
}
