/*
 * Prepares the map page and routes its events. OnPretreat hides the panels and waits for the
 * refresh, OnInitialize places the map unless that refresh failed, and OnPageStart begins to tell
 * the news. That telling runs as a task kept in telling_, which also bars a second one from
 * starting beside it. Events are looked up by name in a table of methods, and one that returns
 * false lets Page::OnEvent go on with the event. mode_ tells the view of the whole event from that
 * of one place, and UpdateUI has to follow each change to it.
 */
#include "pages/recapture/RecaptureBattleTop.h"

#include "core/objects/TemplateLinker.h"
#include "data/tables/TextTables.h"
#include "game/decks/DeckUtility.h"
#include "game/decks/UserDeckCards.h"
#include "game/events/CharacterBonusManager.h"
#include "game/missions/MissionManager.h"
#include "game/quests/ToPlay.h"
#include "game/recapture/RecaptureBattleManager.h"
#include "game/story/StoryManager.h"
#include "game/tutorials/TutorialManager.h"
#include "pages/recapture/RecaptureBattleBG.h"
#include "pages/recapture/RecaptureBattleBossAppearance.h"
#include "pages/recapture/RecaptureBattleStageInfo.h"
#include "pages/recapture/RecaptureBattleTopUI.h"
#include "records/SvErr.h"
#include "records/player/Events.h"
#include "shared/dialogs/DungeonStageClear.h"
#include "shared/dialogs/EventScreens.h"
#include "shared/menus/MenuBars.h"
#include "ui/Widgets.h"
#include "ui/images/RawImageEx.h"
#include "ui/navigation/PageActions.h"
#include "ui/navigation/PageManager.h"
#include "ui/root/UISystemManager.h"
#include "ui/widgets/ButtonEx.h"

COMPONENT_FIELDS(RecaptureBattleTop, img_BG, zoomScaleLimitMax, zoomScaleLimitMin, focusOffset, go_Layers, topUI,
                 stageInfo, lnk_StageClear, go_EndlessLabel, go_arrow, btn_StageRight, btn_StageLeft, recaptureBattleBG,
                 lastBossCutin, autoFocusDuration, go_InfoTween, img_Movie, movieName)

namespace {

// After a battle the way back leads home, not to its pages.
void ForgetBattle(PageHistory& history) {
  // Dropped first, so that a history holding nothing but the title counts as empty in the check
  // below.
  history.Forget("TitleTop");
  // The history is left alone only if it has pages and none of them is a battle result. An empty
  // one is filled as well, so there is a way back.
  if (history.count() > 0 && !history.Has("RecaptureBattleResult") && !history.Has("InGameBattleResult")) return;
  history.Replace({"HomeTop", std::string(RecaptureBattleManager::RecaptureBattleTopPage)});
}

bool AreAllDecksUsed() {
  for (int32_t i = 0; i < DeckUtility::GetDeckLength(); i++) {
    const auto deck = DeckUtility::GetDeckInfoFromIndex(i);
    // A deck that can't be found counts as not used, so one gap is enough to make the answer
    // false.
    if (!deck || !UserDeckInfoEx::IsUsed(*deck)) return false;
  }
  return true;
}

} // namespace

engine::Task<> RecaptureBattleTop::OnPretreat(PageEvent& ev) {
  ForgetBattle(PageManager::mainHistory());
  StoryManager::instance()->ChooseBattle(WorkerType::RecaptureBattle);
  Hide(stageInfo);
  Hide(topUI);
  // Coming back from the deck page opens the panel of the chosen place again; any other way in
  // starts with the whole event.
  mode_ = ev.page == "DeckQuestTop" ? MODE::STAGE_INFO : MODE::TOP;
  DungeonStageClear::Preload();
  SetupInput();
  co_await Refresh(true);
}

engine::Task<> RecaptureBattleTop::OnInitialize(PageEvent& ev) {
  if (!isError_) {
    const bool isAfterBattle = ev.page == "RecaptureBattleResult";
    // After a battle or from the deck page the earlier choice of stage is kept.
    if (!isAfterBattle && ev.page != "DeckQuestTop") InitSelectStage();
    // Needs the stage to be chosen already, and the background below then reads its layer from
    // view_.
    Focus(true);
    if (recaptureBattleBG) recaptureBattleBG->SetAreaView(0, false, view_.Layer(layerXs_), 0);
    Recapture().InitNotifyFirstStartWarnFlag();
    // Set on each visit, so this notice can only come up straight after a battle.
    news_.isAllDeckUsed = isAfterBattle && AreAllDecksUsed();
    const bool hasFilm = !movieName.empty() && IsNewHere();
    // Raised here, before the page starts, so the map isn't seen ahead of the film.
    if (hasFilm) cover_ = UISystemManager::instance()->HoldCover(true);
  }
  return {};
}

void RecaptureBattleTop::OnPageStart() {
  SetHeaderHelp(HeaderHelp::RecaptureBattle, HeaderSubTutorial::RecaptureBattle);
  // It runs again when a page above is closed: what was being told then goes on by itself.
  if (!isError_ && !telling_) telling_ = StartTask(Begin());
}

// Events

bool RecaptureBattleTop::OnEvent(PageEvent& ev) {
  // While the map glides to its goal every event is swallowed, "[BACK]" too, so nothing can change
  // the choice midway.
  if (focusTween_.isPlaying()) return true;
  using Self = RecaptureBattleTop;
  // Built once and shared by all pages of this class. It holds only member pointers; the page
  // itself is handed over in Run.
  static const PageActions<Self> actions{
      {"Refresh", &Self::RefreshByPlayer},         {"Stage", &Self::SelectStage},
      {"StageLog", &Self::OpenStageLog},           {"Focus", &Self::FocusStage},
      {"ToEventInfo", &Self::OpenEventInfo},       {"ToMission", &Self::OpenMissions},
      {"SubTutorial", &Self::ExplainAgain},        {"DrinkInfo", &Self::OpenDrinkInfo},
      {"StageDetail", &Self::OnStageInfo},         {"StageDropReward", &Self::OnStageInfo},
      {"ToDeckBuildTop", &Self::OnStageInfo},      {"WarningStageDetail", &Self::OnStageInfo},
      {"WarningStageLog", &Self::OnStageInfo},     {"WarningStageDropReward", &Self::OnStageInfo},
      {"WarningDeckBuildTop", &Self::OnStageInfo}, {"[BACK]", &Self::GoBack}};
  return actions.Run(*this, ev) || Page::OnEvent(ev);
}

// When the event has ended, the panel of a place has nothing to offer.
bool RecaptureBattleTop::IsStillOpen() {
  if (Recapture().isOpen()) return true;
  ShowBelt("recapture_battle_stage", 29);
  mode_ = MODE::TOP;
  UpdateUI();
  return false;
}

void RecaptureBattleTop::RefreshByPlayer() {
  // A refresh asked for while news is being told is dropped, not queued.
  if (!telling_) telling_ = StartTask(RefreshAgain());
}

void RecaptureBattleTop::SelectStage(PageEvent& ev) {
  // IsStillOpen comes first, because it also tells the player that the event is over. Touching the
  // chosen stage again does nothing while its panel is open, but opens the panel if it was closed.
  if (IsStillOpen() && (ev.id != Recapture().selectStageNo || mode_ == MODE::TOP)) {
    Recapture().selectStageNo = ev.id;
    Focus(false);
    mode_ = MODE::STAGE_INFO;
    UpdateUI();
  }
  // Done even if the choice was refused, so the touch behind it isn't left over in the input area.
  if (inputArea_) inputArea_->Clear();
}

void RecaptureBattleTop::OpenStageLog() {
  if (!IsStillOpen()) return;
  // Both callbacks carry a copy, so the page stays busy after this method returns, until the
  // answer has come.
  const engine::Hold busy = HoldBusy();
  Recapture().SendGetEventRecaptureBattleLogStage({this, [this, busy] { PostEvent("ToStageLog"); }},
                                                  {this, [this, busy](int64_t code, const std::string& text) {
                                                     // Once the event has ended there is nothing to stay
                                                     // for, so the page is left; any other refusal only
                                                     // gives a warning.
                                                     if (SvErr(code) == SvErr::EventScheduleEndWarn) {
                                                       return EventScreens::Leave(*this, code, text);
                                                     }
                                                     CommonWarningCallback(code, text);
                                                   }});
}

void RecaptureBattleTop::FocusStage() {
  Focus(true);
}

bool RecaptureBattleTop::OpenEventInfo(PageEvent&) {
  const auto& event = Recapture().recaptureBattleCache;
  if (!event) return false;
  EventScreens::OpenInfo(*this, event->event_topid);
  return true;
}

bool RecaptureBattleTop::OpenMissions(PageEvent& ev) {
  const auto& event = Recapture().recaptureBattleCache;
  if (!event) return false;
  const auto tab = MissionManager::instance()->GetToEventMissionCategory(event->event_topid, {.checkExistence = true});
  ev.id = MissionManager::MakePageEventID(event->event_topid, tab);
  // False on purpose: ev.id now names the event and the tab, and Page::OnEvent goes on to open the
  // missions with it.
  return false;
}

void RecaptureBattleTop::ExplainAgain() {
  const auto& event = Recapture().recaptureBattleCache;
  if (event) TutorialManager::instance()->PlayEventTopTutorial(*event, true, {}, {}, {});
}

void RecaptureBattleTop::OpenDrinkInfo() {
  RecaptureBattleTopUI::OpenDrinkInfo();
}

bool RecaptureBattleTop::OnStageInfo(PageEvent& ev) {
  // Without a panel the event ends here as well. Only what the panel lets through goes on to the
  // page change.
  if (!stageInfo || stageInfo->OnEvent(ev)) return true;
  if (ev.name == "ToDeckBuildTop") ev.Give(ToPlay{WorkerType::RecaptureBattle});
  return false;
}

bool RecaptureBattleTop::GoBack(PageEvent&) {
  // With no panel to close, the page's own way back applies. From a chosen place it therefore
  // takes two steps to leave.
  if (mode_ == MODE::TOP) return false;
  mode_ = MODE::TOP;
  UpdateUI();
  return true;
}
