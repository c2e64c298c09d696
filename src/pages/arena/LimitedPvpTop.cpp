/*
 * Takes the cup's first page from its opening to its end: it finds the event, asks for the cup's
 * state, lays it out and starts the notices. OnPretreat sets event_ and resultType_, on which the
 * later steps depend; it may also end early, so those steps test event_ before they use it. Two
 * holds, home_ and cover_, are taken on the way in and given back when the notices are through or
 * the page is left. Player actions go through OnEvent, which first checks that the event still
 * runs.
 */
#include "pages/arena/LimitedPvpTop.h"

#include "assets/load/AssetLoader.h"
#include "core/text/IsOneOf.h"
#include "data/tables/TextTables.h"
#include "engine/text/Format.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Text.h"
#include "game/events/CharacterBonusManager.h"
#include "game/events/EventTopCacheInfoEx.h"
#include "game/missions/MissionManager.h"
#include "game/quests/QuestUtility.h"
#include "game/session/GameManager.h"
#include "game/story/StoryManager.h"
#include "game/system/Websites.h"
#include "pages/arena/LimitedPvpBG.h"
#include "pages/arena/LimitedPvpRankingResult.h"
#include "pages/arena/LimitedPvpWinningPointGauge.h"
#include "records/player/Events.h"
#include "settings/OutGameSettings.h"
#include "shared/menus/Header.h"
#include "shared/menus/MenuBars.h"
#include "ui/Widgets.h"
#include "ui/images/ImageEx.h"
#include "ui/images/RawImageEx.h"
#include "ui/images/SideColor.h"
#include "ui/images/SplitAlphaImage.h"
#include "ui/navigation/PageActions.h"
#include "ui/navigation/PageManager.h"
#include "ui/root/UISystemManager.h"

DESCRIPTION_OF(LimitedPvpTop::PhaseButton, go_Disable, go_Timer, txt_TimeLabel)
COMPONENT_FIELDS(LimitedPvpTop, go_PhaseUserInfo, go_BottomBtn, txt_Day, img_EventLogo, go_EventBase, txt_Phase,
                 txt_Round, go_TermBase, img_Class, img_BackBase, cmp_BackBase, txt_ClassPoint, txt_NextClassPoint,
                 txt_NextClass, txt_NextClassLabel, go_NextClassBase, go_ClassBase, go_ClassBottom, go_ClassDeco,
                 cmp_LimitedPvpWinningPointGauge, img_Rank, txt_RankPoint, go_RankDetail, go_RankBase, phaseButtons,
                 go_ButtonsBase, img_LastClass, img_LastClassBackgroundColor, img_LastRank, txt_LastRankPoint,
                 txt_FinalRoundAfterMessage, go_FinalRoundAfterBase, go_FinalRoundResultBase, go_FinalRoundResultButton,
                 img_Movie, movieName)

// Its life

// Whoever comes back finds the one that was on the screen.
LimitedPvpTop::Event LimitedPvpTop::FindEvent(const PageEvent& ev) {
  const bool isBack = ev.isSpecial() || ev.name == LimitedPvpManager::ReloadTopEventName ||
                      IsOneOf(ev.page, "InGameBattleResult", "DeckTop", "DeckQuestTop");
  // On a way back ev.id is ignored in favour of the remembered top id, as another page's event may
  // carry an id of its own. Otherwise ev.id must be the event's top id. OnPretreat handles a null
  // result by leaving for home.
  return QuestUtility::GetEventTopCacheInfoToTopID(isBack ? LimitedPvp().selectEventTopid : ev.id);
}

engine::Task<> LimitedPvpTop::OnPretreat(PageEvent& ev) {
  MissionManager::ResetHistoryIfTransitionkMissionTop(hierarchyData->context->history, ev);
  LimitedPvp().startCover.GiveBack();
  // Hidden until ShowCup has filled the parts, so an early end below doesn't leave empty ones on
  // the screen.
  SetMainUIActive(false);
  event_ = FindEvent(ev);
  if (!event_) {
    PageManager::instance()->OpenSystemMessageAndChangeHomeTop(Words("limited_pvp_aggregating_caution", 1));
    co_return;
  }
  StoryManager::instance()->ChooseBattle(WorkerType::EventLimitedPvp);
  // Taken before the wait for the answer, so that it covers that time too. A failed request gives
  // it back at once; otherwise GoOn does so after its last notice.
  home_ = GameManager::KeepFromHome();
  if (!co_await AskTop(event_->event_topid)) {
    home_.GiveBack();
    co_return;
  }
  LimitedPvp().DeleteEditLimitedPvpDeck();
  LayOut();
  ShowCup();
  // Must follow ShowCup, which sets period_: GetResultType decides by the period that runs now.
  resultType_ = GetResultType();
  AssetLoader& loader = Object().GetOrAdd<AssetLoader>();
  LimitedPvpBG::LoadScene(loader);
  // Holds the page back until the loader is done, so that OnInitialize comes after the scene's
  // loading.
  co_await loader.Wait();
}

engine::Task<> LimitedPvpTop::OnInitialize(PageEvent&) {
  if (LimitedPvpBG::isValid()) co_await LimitedPvpBG::instance()->OnInitialize(this, !isEndFinalBattle_);
  if (event_) CharacterBonusManager::instance()->UpdateBonus(event_->event_topid);
  // The cover is needed just when GoOn will open with a direction page or a film. event_ has to be
  // tested ahead of IsToExplain, which reads it without a test.
  if (LimitedPvp().eventLimitedPvpInfo && event_ && (resultType_ != ResultType::None || IsToExplain())) {
    cover_ = UISystemManager::instance()->HoldCover(true);
  }
}

void LimitedPvpTop::OnPageStart() {
  SetHeaderHelp(HeaderHelp::LimitedPvp, HeaderSubTutorial::EventLimitedPvp);
  // The page can start again while the notices are still under way; the handle keeps a second GoOn
  // from running beside the first.
  if (!steps_) steps_ = StartTask(GoOn());
}

engine::Task<> LimitedPvpTop::OnLeave(PageEvent& ev) {
  cover_.GiveBack(); // the change of pages has its own by now
  Header* header = Header::Instance();
  if (header && ev.name == "ToStartEvent") header->ShowHeader(false, true);
  return LimitedPvpVisit::OnLeave(ev);
}

engine::Task<> LimitedPvpTop::OnReturn(PageEvent& ev) {
  Header* header = Header::Instance();
  // The counterpart of OnLeave: the header changed for "ToStartEvent" is put back on return from
  // the direction page.
  if (header && ev.page == "LimitedPvpDirectionTop") header->ShowHeader(true, true);
  if (LimitedPvpBG::isValid()) LimitedPvpBG::instance()->OnReturn();
  return LimitedPvpVisit::OnReturn(ev);
}

engine::Task<> LimitedPvpTop::OnFinalize(PageEvent& ev) {
  if (LimitedPvpBG::isValid()) LimitedPvpBG::instance()->OnFinalize();
  return LimitedPvpVisit::OnFinalize(ev);
}

void LimitedPvpTop::OnFrame() {
  // After the last battle there is no period left to count down. The test of event_ guards
  // UpdateScheduleInfo, which reads it.
  if (event_ && !isEndFinalBattle_) UpdateScheduleInfo();
}

// What the player does

bool LimitedPvpTop::OnEvent(PageEvent& ev) {
  // Handlers that return false only prepare the event, by a new id or by data, and let
  // Page::OnEvent carry it on.
  static const PageActions<LimitedPvpTop> actions{{"ToEventInfo", &LimitedPvpTop::OpenInformation},
                                                  {"ToMission", &LimitedPvpTop::OpenMissions},
                                                  {"ToRankingResult", &LimitedPvpTop::OpenPlaces},
                                                  {"ToStartEvent", &LimitedPvpTop::OpenDirection},
                                                  {"ChangeInGameQuality", &LimitedPvpTop::ChangeQuality}};
  const bool isStaying = ev.name != "[BACK]" && event_;
  // Going back is allowed even when the event has ended. For other events the order matters: if
  // IsOver has opened its message and returned true, the event counts as handled and no action
  // runs.
  return (isStaying && (IsOver() || IsOutOfDate())) || actions.Run(*this, ev) || Page::OnEvent(ev);
}

bool LimitedPvpTop::IsOver() {
  // More than a question: when the event is no longer available it also sends the player home, so
  // call it only where that is wanted.
  if (EventTopCacheInfoEx::IsAvailable(*event_)) return false;
  PageManager::instance()->OpenSystemMessageAndChangeHomeTop(Words("event_deadline_caution", 2));
  return true;
}

void LimitedPvpTop::OpenInformation() {
  const OutGameSettings& settings = OutGameSettings::Current();
  Utility::ShowWebsite(settings.eventInfo, engine::Format(settings.miscSettings.event_info_path, event_->event_topid),
                       BusyUntilCalled());
}

// Those of the event, of all categories.
bool LimitedPvpTop::OpenMissions(PageEvent& ev) {
  constexpr int32_t categories = 10000;
  // Moves the event's id four digits up and leaves the category at zero: 123 becomes 1230000.
  ev.id = event_->event_topid * categories;
  return false;
}

// Once the last result is out, they aren't those of a day that goes on.
bool LimitedPvpTop::OpenPlaces(PageEvent& ev) {
  // In other periods ev.id stays as the button sent it.
  if (lastPeriod_ == EventLimitedPvpScheduleType::Result) ev.id = LimitedPvpRankingResult::Final;
  return false;
}

bool LimitedPvpTop::OpenDirection(PageEvent& ev) {
  // Both values are taken at the moment of opening, so the direction page gets what holds then and
  // not what held when this page was loaded.
  ev.Give(LimitedPvpDirection{resultType_, IsToExplain()});
  return false;
}

bool LimitedPvpTop::ChangeQuality(PageEvent&) {
  if (LimitedPvpBG::isValid()) LimitedPvpBG::instance()->ReconfigureCameraRenderTexture();
  return false;
}
