/*
 * Shows the competitions of an event or of the training and leads on from them. The event is
 * settled first, in OnPretreat; then OnInitialize either uses the competitions that are already
 * there or asks the server for them. Both ways end in ShowCompetitions, which fills the strip of
 * opponents and then shows one of them. Which one is decided by the id kept in Competitions(),
 * which outlasts a single step of this page, and Shown() looks it up anew each time. What the
 * player presses arrives in OnEvent.
 */
#include "pages/arena/CompetitionTop.h"

#include <algorithm>
#include <utility>

#include "data/player/DiffResultDataManagerGen.h"
#include "data/tables/TextTables.h"
#include "data/time/ScheduleSimpleEx.h"
#include "engine/text/Format.h"
#include "game/events/CharacterBonusList.h"
#include "game/events/CharacterBonusManager.h"
#include "game/missions/MissionManager.h"
#include "game/quests/QuestUtility.h"
#include "game/rewards/RewardManager.h"
#include "game/session/GameManager.h"
#include "game/story/StoryManager.h"
#include "game/system/Websites.h"
#include "net/social/SocialsvProtoGen.h"
#include "pages/arena/CompetitionTopBossElementsInfo.h"
#include "pages/arena/CompetitionTopInfo.h"
#include "pages/arena/Competitions.h"
#include "records/SvErr.h"
#include "records/methods/Competitions.h"
#include "records/player/Events.h"
#include "settings/OutGameSettings.h"
#include "shared/dialogs/CommonEnemyDetail.h"
#include "shared/icons/WidgetPictures.h"
#include "shared/menus/Header.h"
#include "ui/Widgets.h"
#include "ui/images/ImageEx.h"
#include "ui/images/ImagePaths.h"
#include "ui/navigation/PageActions.h"
#include "ui/navigation/PageManager.h"

COMPONENT_FIELDS(CompetitionTop, img_Banner, img_Thumbnail, cmp_CompetitionTopInfo, cmp_CompetitionTopBossElementsInfo)

// Its life

engine::Task<> CompetitionTop::OnPretreat(PageEvent& ev) {
  StoryManager::instance()->ChooseBattle(Competitions().isTraining() ? WorkerType::TrainingCompetition
                                                                     : WorkerType::EventCompetition);
  MissionManager::ResetHistoryIfTransitionkMissionTop(hierarchyData->context->history, ev);
  currentEventTopInfo_ = FindEventInfo();
  if (currentEventTopInfo_) {
    // Written back because the event found may differ from the one that was asked for, and
    // GetCompetitions sends this id.
    Competitions().selectEventTopid = currentEventTopInfo_->event_topid;
    CharacterBonusManager::instance()->UpdateBonus(currentEventTopInfo_->event_topid);
  } else {
    // Without an event, as in training, the bonuses of an earlier one must not stay.
    CharacterBonusManager::instance()->ResetBonus();
  }
  ShowPictures();
  cmp_CompetitionTopInfo->ShowEvent(currentEventTopInfo_);
  return {};
}

engine::Task<> CompetitionTop::OnInitialize(PageEvent& ev) {
  // Read and cleared in one step, whatever page comes before, so that the flag counts for one
  // opening only.
  const bool wasAtMissions = std::exchange(Visit<ConditionsLeft>().isOpenCondSelectMissionList, false);
  const bool isGoingOn = ev.page == "DeckQuestTop" || (wasAtMissions && ev.page == "MissionTop_Quorin");
  // Whoever comes back from the team, or from missions opened out of the conditions, goes straight
  // on to the conditions. With no competitions at hand there would be nothing to choose them for,
  // so they are fetched instead.
  if (isGoingOn && !Competitions().competitionInfos.empty()) {
    ShowCompetitions();
    PostEvent("ToConditionSelect");
  } else {
    GetCompetitions();
  }
  return {};
}

void CompetitionTop::OnPageStart() {
  if (Header* header = Header::Instance()) header->SetHelp(Header::Help::Exercise);
  // Posted as an event, so it passes through OpenOfEvent and its check of the schedule like a
  // press of the button.
  if (Visit<CharacterBonusList>().isOpen) PostEvent("ToChacarterBonus");
  TellFirstVictory();
}

// The event that somebody has chosen, the last one, or the first that is on.
CompetitionTop::Event CompetitionTop::FindEventInfo() const {
  if (Competitions().isTraining()) return nullptr;
  Event found;
  for (const Event& event : DiffResultDataManagerGen::Current().event_top_cache()) {
    if (event->competitions.empty() || !ScheduleSimpleEx::Available(event->schedule)) continue;
    // The first event that fits is taken for now and replaced when the chosen one turns up: of 11,
    // 12 and 13 with 12 chosen, 11 is taken, then 12. If 12 is over or has no competitions, 11
    // stays.
    if (!found || event->event_topid == Competitions().selectEventTopid) found = event;
  }
  return found;
}

// What is seen

void CompetitionTop::ShowPictures() {
  const OutGameSettings& settings = OutGameSettings::Current();
  const Event& event = currentEventTopInfo_;
  ShowPicture(img_Thumbnail, LoadSupportUtility::GetQuestBackGroundAssetPath(event ? event->imageid
                                                                                   : settings.competitionThumbnailID));
  ShowPicture(img_Banner, LoadSupportUtility::GetEventTopBigBannerAssetPath(event ? event->home_iconid
                                                                                  : settings.competitionBannerID));
}

void CompetitionTop::GetCompetitions() {
  // Generic, because the two requests bring replies of different types that both hold `infos`.
  const auto show = [this](auto reply) {
    // The list has to be stored first, since ShowCompetitions reads it from there.
    Competitions().TakeCompetitions(std::move(reply->infos));
    ShowCompetitions();
  };
  if (Competitions().isTraining()) {
    SocialsvProtoGen::Send(proto::GetTrainingCompetitionTopSendData(), {this, show},
                           ShowRefusal({this, [this] { PostEvent("[BACK]"); }})); // there is nothing to see
  } else {
    SocialsvProtoGen::Send(proto::GetEventCompetitionTopSendData{Competitions().selectEventTopid}, {this, show},
                           {this, &CompetitionTop::TellRefusal});
  }
}

// The opponent that was chosen last; in the beginning the one that the server proposes.
const proto::CompetitionInfo* CompetitionTop::Shown() const {
  const auto& all = Competitions().competitionInfos;
  const auto chosen =
      std::ranges::find(all, Competitions().selectCompetitionid, &proto::CompetitionInfo::competitionid);
  return chosen != all.end() ? &*chosen : all.empty() ? nullptr : &all.front();
}

void CompetitionTop::ShowCompetitions() {
  CompetitionTopBossElementsInfo& bosses = *cmp_CompetitionTopBossElementsInfo;
  bosses.onFocus = {this, [this](int32_t competitionid) {
                      // What was opened before the strip came to rest is about the one that was shown.
                      const bool isHeard = isQuiet() && PageManager::instance()->mainContext->TopPage() == this;
                      // If the move isn't heard, the chosen id stays as it was, and
                      // ShowCompetition brings the strip back to that opponent.
                      if (isHeard) Competitions().selectCompetitionid = competitionid;
                      ShowCompetition();
                    }};
  bosses.CreateBossList(Competitions().competitionInfos);
  // Has to follow CreateBossList, which puts the focus on the first opponent; this moves it to the
  // chosen one.
  ShowCompetition();
}

void CompetitionTop::ShowCompetition() {
  const proto::CompetitionInfo* shown = Shown();
  if (!shown) return;
  cmp_CompetitionTopInfo->ShowCompetition(*shown);
  // This doesn't call onFocus, and it does nothing if the opponent is in focus already, so the
  // call from within onFocus ends here.
  cmp_CompetitionTopBossElementsInfo->FocusElement(shown->competitionid);
}

void CompetitionTop::Turn(PageEvent& ev) {
  CompetitionTopBossElementsInfo& bosses = *cmp_CompetitionTopBossElementsInfo;
  // Only "Left" and "Right" lead here, so whatever isn't the one is the other.
  ev.name == "Left" ? bosses.MovePrev() : bosses.MoveNext();
}

void CompetitionTop::TellFirstVictory() {
  const auto won = Competitions().TakeOnceRewards();
  if (won.empty()) return;
  RewardManager::instance()->AddReward(won);
  RewardManager::instance()->ShowReward(Words("competition_top", 2), {});
}

void CompetitionTop::TellRefusal(int64_t code, const std::string& text) {
  // The code is copied into the callback, which may run after this method has returned. An event
  // that has ended leads to the list of competitions, any other refusal to the home page.
  PageManager::instance()->OpenSystemMessage(text, {this, [code] {
                                                      if (SvErr(code) == SvErr::EventScheduleEndWarn) {
                                                        return CompetitionManager::ChangeToList();
                                                      }
                                                      GameManager::instance()->HomeReturn();
                                                    }});
}

// What the player does

bool CompetitionTop::OnEvent(PageEvent& ev) {
  static const PageActions<CompetitionTop> actions{{"ToCheckSchedule", &CompetitionTop::CheckSchedule},
                                                   {"ToConditionSelect", &CompetitionTop::OpenConditions},
                                                   {"ToChacarterBonus", &CompetitionTop::OpenOfEvent},
                                                   {"ToMission", &CompetitionTop::OpenOfEvent},
                                                   {"ToShop", &CompetitionTop::OpenOfEvent},
                                                   {"ToEventInfo", &CompetitionTop::OpenInformation},
                                                   {"OpenEnemyDetail", &CompetitionTop::OpenEnemy},
                                                   {"Left", &CompetitionTop::Turn},
                                                   {"Right", &CompetitionTop::Turn},
                                                   {"[BACK]", &CompetitionTop::Leave},
                                                   {"ToHome", &CompetitionTop::Leave}};
  // A handler that returns false has only prepared something or let the event pass; the page then
  // deals with it as usual. True means that the event stops here.
  return actions.Run(*this, ev) || Page::OnEvent(ev);
}

void CompetitionTop::CheckSchedule() {
  if (Competitions().CheckSchedule()) PostEvent("ToConditionSelect");
}

// Fixes the choice before the conditions open. If the stored id is unknown, the first opponent is
// seen, and its id is the one that must be stored. With nothing shown the event is stopped.
bool CompetitionTop::OpenConditions(PageEvent&) {
  const proto::CompetitionInfo* shown = Shown();
  if (!shown) return true;
  Competitions().selectCompetitionid = shown->competitionid;
  return false;
}

// As long as the event's pages are open.
bool CompetitionTop::OpenOfEvent(PageEvent&) {
  // True stops the event, and that happens only when there is an event whose pages are closed.
  // Without one it passes.
  return currentEventTopInfo_ && !QuestUtility::IsAvailablePublishSchedule(currentEventTopInfo_->schedule, {}, true);
}

void CompetitionTop::OpenInformation(PageEvent& ev) {
  // OpenOfEvent is used as a plain check here: true means that the schedule is over and nothing is
  // opened.
  if (!currentEventTopInfo_ || OpenOfEvent(ev)) return;
  const OutGameSettings& settings = OutGameSettings::Current();
  if (GameManager::isCBT()) return Utility::ShowHelp(settings.helpShortCut.Exercise, BusyUntilCalled());
  Utility::ShowWebsite(settings.eventInfo,
                       engine::Format(settings.miscSettings.event_info_path, currentEventTopInfo_->event_topid),
                       BusyUntilCalled());
}

void CompetitionTop::OpenEnemy(PageEvent& ev) {
  // The press may come from a widget inside the thumbnail, so the thumbnail is looked for upwards.
  // Without a sender or a thumbnail nothing opens.
  const auto* thumbnail = ev.sender ? ev.sender->GetAbove<EnemyThumbnailDynamicElementsItem>() : nullptr;
  if (thumbnail) CommonEnemyDetail::OpenEnemyDetail(ev, thumbnail->icon()->enemyInfo());
}

bool CompetitionTop::Leave(PageEvent&) {
  // Done before the page itself handles the leaving, for which false lets the event through.
  Competitions().CheckResetSelectData();
  return false;
}
