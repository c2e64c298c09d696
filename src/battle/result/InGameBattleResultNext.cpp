/*
 * Handles the events of the result page and decides which page follows it. OnQuery takes the name
 * from "Next" and hands its id to QueryNext, which branches on the worker type; LeadOn posts
 * events of the same kind without a button. isEndPhase_ holds the ways out shut until the result
 * has been played. Some ways leave at once, while others first wait for the end of a story, a
 * server's reply or a message to be closed.
 */
#include "battle/result/InGameBattleResultTop.h"
#include "battle/result/InGameBattleResultTopCommonCoop.h"
#include "battle/result/StoryReturn.h"
#include "battle/state/InGameMediator.h"
#include "data/tables/StoryId.h"
#include "data/tables/StoryTables.h"
#include "data/tables/TextTables.h"
#include "engine/tasks/Answer.h"
#include "game/arena/ArenaManager.h"
#include "game/arena/CompetitionManager.h"
#include "game/arena/LimitedPvpManager.h"
#include "game/guild/GuildBattleManager.h"
#include "game/quests/AutoManager.h"
#include "game/quests/QuestDetail.h"
#include "game/recapture/RecaptureBattleManager.h"
#include "game/story/StoryManager.h"
#include "records/methods/RecaptureBattle.h"
#include "shared/quests/StampSlideMenu.h"
#include "shared/story/AdventureTop.h"
#include "shared/story/StoryPlay.h"
#include "stage/render/RenderManager.h"
#include "ui/navigation/PageActions.h"
#include "ui/navigation/PageManager.h"
#include "ui/root/UISystemManager.h"

// Where a result leads: to the story's end, the next battle, or to where the player came from.

using StoryReturn::LeaveTo;

namespace {

// Somebody else leads there, once the player has read why.
void PrepareWayTo(const std::string& pageName) {
  StoryReturn::RepairHistory(pageName);
  StoryReturn::ForgetBattle();
}

} // namespace

bool InGameBattleResultTop::OnEvent(PageEvent& ev) {
  using Result = InGameBattleResultTop;
  static const PageActions<Result> actions{{"BLOCKER", &Result::OnEventTap},
                                           {"Next", &Result::OnEventNext},
                                           {"ToRematch", &Result::OnEventToRematch},
                                           {"ToSkip", &Result::OnEventToRematch},
                                           {"ToNextStage", &Result::OnEventToNextStage},
                                           {"ToStaminaHeal", &Result::OnEventToStaminaHeal},
                                           {"ToRuneStorageExtend", &Result::OnEventToRuneStorageExtend},
                                           {"ToPlacement", &Result::OnEventToPlacement}};
  // The first of the three to return true ends the handling: the stamp menu is asked before this
  // page's actions, and the base page last.
  return StampSlideMenu::OnEvent(ev) || actions.Run(*this, ev) || Page::OnEvent(ev);
}

void InGameBattleResultTop::OnQuery(PageEvent& ev) {
  const InGameManager* battle = InGameMediator::manager();
  // Before the end phase "Next" passes through here unchanged, and OnEventNext answers it with
  // true.
  if (ev.name == "Next" && isEndPhase_ && battle && battle->isSimulator()) {
    ev.name = "[BACK]";
  } else if (ev.name == "Next" && isEndPhase_) {
    ev.name.clear(); // no definition knows where it leads
    QueryNext(ev.id);
  } else if (ev.name == "ToGrow") {
    PageManager::mainHistory().Clear();
    StoryManager::instance()->ClearPlayStory();
    if (ArenaManager::isValid()) ArenaManager::instance()->backTo = ArenaManager::BackTo::None;
    ev.SetChangeControlFlag(PageEvent::ChangeControlType::ResetMemory, true);
  }
}

// Without a button: a lost battle leads to advice. One that tells a story goes on in it.
void InGameBattleResultTop::LeadOn() {
  const bool isTold = StoryId::GetStoryType(StoryManager::instance()->storyId) == StoryType::MainStory;
  // A lost main story therefore posts "Next" just as a won battle does, while another lost battle
  // posts "DefeatTips".
  PostEvent(IsLoseOrRetire(selfResult_) && !isTold ? "DefeatTips" : "Next");
}

bool InGameBattleResultTop::CheckEventEnd() {
  const int32_t storyId = StoryManager::instance()->storyId;
  const bool isOfStory = workerType_ == WorkerType::Story || workerType_ == WorkerType::EventBoss;
  // The story's type is checked before the manager is asked, so CheckEventEnd runs for event
  // stories alone. When it returns true the history is already prepared, and the callers here must
  // not lead anywhere themselves.
  const bool isOver = isOfStory && StoryId::GetStoryType(storyId) == StoryType::Event &&
                      StoryManager::instance()->CheckEventEnd(StoryId::LargeId(storyId), "InGameBattleResult");
  if (isOver) PrepareWayTo("QuestSelectTop");
  return isOver;
}

bool InGameBattleResultTop::OnEventNext(PageEvent& /*ev*/) {
  // True means that the event is dealt with: either the result is still being played, or the event
  // has ended. False lets OnEvent pass it on to the base page.
  return !isEndPhase_ || CheckEventEnd();
}

bool InGameBattleResultTop::OnEventToNextStage(PageEvent& ev) {
  if (!isEndPhase_ || CheckEventEnd()) return true;
  const int32_t nextId = StoryManager::GetNextStoryId(StoryManager::instance()->storyId);
  const auto next = StoryContainer::Find(nextId);
  // A next story without a battle has nothing to prepare, so it is read from here by DoEndStory.
  // One with a battle, or one that isn't found, goes to the detail page.
  if (next && !StoryContainerItemEx::HasBattle(*next)) {
    StartTask(DoEndStory(nextId));
    return true;
  }
  // OnFinalize clears the story being played while this is set; OnReturn lowers it when the player
  // comes back from the detail page.
  isOpenStoryDetail_ = true;
  ev.Give(QuestDetail{.workerType = WorkerType::Story});
  PageManager::instance()->mainContext->Change("StoryDetail", &ev);
  return true;
}

void InGameBattleResultTop::QueryNext(int32_t id) {
  switch (workerType_) {
    case WorkerType::Story:
    case WorkerType::EventBoss:
      return EndStory();
    case WorkerType::Coop:
    case WorkerType::EventFloodCoop:
      // For these two types the event's id tells the buttons apart: 0 goes on, anything else asks
      // for a rematch.
      return QueryNextCoop(id != 0);
    case WorkerType::EventCompetition:
      return QueryNextCompetition();
    case WorkerType::TrainingCompetition:
      return LeaveTo("CompetitionTop");
    case WorkerType::Arena:
    case WorkerType::ArenaTrinity:
      // Both kinds of arena reset this before they leave; just the page differs.
      if (ArenaManager::isValid()) ArenaManager::instance()->replayBattleContentId = 0;
      return LeaveTo(workerType_ == WorkerType::Arena ? "QuestSelectTop" : "ArenaTrinityTop");
    case WorkerType::EventGuildBattleRaid:
      return QueryNextGuildBattle();
    case WorkerType::RecaptureBattle:
      return QueryNextRecaptureBattle();
    case WorkerType::EventLimitedPvp: {
      const bool isTimeOver = LimitedPvpManager::instance()->GetCancelReason() == EventLimitedPvpBattleReason::TimeOver;
      return LeaveTo(isTimeOver ? "LimitedPvpTop" : "LimitedPvpOpponent");
    }
    default:
      return LeaveTo("HomeTop");
  }
}

// The stage's last picture stays behind the result: what stands there goes before this page does.
void InGameBattleResultTop::QueryNextCoop(bool isRematch) {
  if (RenderManager::isValid()) RenderManager::instance()->mainCamera->SetEnabled(false);
  if (isRematch) {
    StartTask(coop_->DoRematch());
  } else if (AutoManager::instance()->autoData) {
    StartTask(coop_->DoPlayNext());
  } else {
    coop_->ChangeOutGameTopPage();
  }
}

void InGameBattleResultTop::QueryNextCompetition() {
  const CompetitionCancelReason reason = CompetitionManager::instance()->GetCancelReason();
  if (reason == CompetitionCancelReason::None) return LeaveTo("CompetitionTop");
  const std::string page = reason == CompetitionCancelReason::EventEnd ? "HomeTop" : "CompetitionTop";
  // The page's name is captured by value, since the message is closed long after this function has
  // returned.
  PageManager::instance()->OpenSystemMessage(Words("event_deadline_caution", 2), {this, [page] { LeaveTo(page); }});
}

void InGameBattleResultTop::QueryNextRecaptureBattle() {
  StoryManager::instance()->ClearPlayStory();
  // Both replies capture the hold, so it outlives this function and lasts while the request is
  // under way.
  const engine::Hold busy = HoldBusy();
  const auto ended = [busy] {
    const auto end = RecaptureBattleManager::instance()->endData;
    // An empty list means that the battle was not cancelled, and its result is shown. Otherwise
    // the first reason goes to CancelRecaptureBattle, after the history has been put in order for
    // the page it leads to.
    if (end->cancel_reason.empty()) return LeaveTo("RecaptureBattleResult");
    PrepareWayTo(std::string(RecaptureBattleManager::RecaptureBattleTopPage));
    RecaptureBattleManager::CancelRecaptureBattle(end->cancel_reason.front(), "");
  };
  const auto refused = [busy](int64_t, const std::string& text) {
    PageManager::instance()->OpenSystemMessage(text, [] {
      // The top page is taken out of the history before it is opened anew.
      PageManager::mainHistory().Forget(RecaptureBattleManager::RecaptureBattleTopPage);
      LeaveTo("RecaptureBattleTop");
    });
  };
  RecaptureBattleManager::instance()->SendEndEventRecaptureBattle({this, ended}, {this, refused}, 1);
}

// The guild's page then shows what the battle has brought.
void InGameBattleResultTop::QueryNextGuildBattle() {
  StoryManager::instance()->ClearPlayStory();
  // One callback serves both outcomes: it is called directly on success, and after a refusal it is
  // given to the message.
  const engine::Callback<void()> leave(this, [busy = HoldBusy()] { LeaveTo("GuildBattleTop"); });
  const auto refused = [leave](int64_t, const std::string& text) {
    PageManager::instance()->OpenSystemMessage(text, leave);
  };
  GuildBattles().SendEndBattleEventGuildBattle(leave, {this, refused}, 1);
}

void InGameBattleResultTop::EndStory() {
  StoryManager& stories = *StoryManager::instance();
  // The id is copied before ClearPlayStory, because GoBack needs it afterwards.
  const int32_t storyId = stories.storyId;
  if (storyId == 0) return LeaveTo("HomeTop");
  if (selfResult_ != GameResult::Win) {
    stories.ClearPlayStory();
    return StoryReturn::GoBack(storyId);
  }
  // 0 stands for no further story to read, so DoEndStory goes from the ending straight back.
  StartTask(DoEndStory(0));
}

// What follows a won battle, where something does, until the player has read it. The stage is gone then, so the page
// isn't seen again.
engine::Task<> InGameBattleResultTop::TellVictory() {
  StoryManager& stories = *StoryManager::instance();
  // Set before the early return, so that a story without an outro, or a skipped one, is marked as
  // won as well.
  stories.isBattleWin = true;
  const auto story = StoryContainer::Find(stories.storyId);
  if (!story || !story->hasScriptOutro || stories.isSkip) co_return;
  const engine::Answer<bool> told;
  AdventureTop::PlayAdventure(stories.storyId, {}, {this, told.Taker()});
  // The cover is kept in a member because it must outlast this task; DoEndStory gives it back
  // before the next story is read.
  if (co_await told) cover_ = UISystemManager::instance()->HoldCover();
}

// What is told after the battle comes first, then the next story where there is one to read, then their list.
engine::Task<> InGameBattleResultTop::DoEndStory(int32_t nextId) {
  StoryManager& stories = *StoryManager::instance();
  int32_t storyId = stories.storyId;
  co_await TellVictory(); // whoever reads isn't kept waiting
  engine::Hold busy = HoldBusy();
  const engine::Answer<bool> ended;
  stories.EndStory({this, ended.Closer()});
  // The story has to be ended before the next one is read, so the task waits here while the hold
  // keeps the page busy.
  co_await ended;
  busy.GiveBack();
  if (nextId != 0) {
    // Initialize stops the task in playing_, which is the result's sequence and not this one, so
    // this task runs on.
    Initialize(); // the next story is to be seen, but nothing of the result before and after it
    cover_.GiveBack();
    // The list opens at the story read last: at nextId if Read returns true, else at the one that
    // was won.
    if (co_await StoryPlay::Read(*this, nextId)) storyId = nextId;
  }
  StoryReturn::GoBack(storyId);
}
