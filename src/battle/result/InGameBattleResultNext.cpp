#include <algorithm>

#include "battle/net/MatchingManager.h"
#include "battle/result/InGameBattleResultTop.h"
#include "battle/screen/InGameTop.h"
#include "battle/state/InGameLogic.h"
#include "battle/state/InGameMediator.h"
#include "data/player/PlayerFinders.h"
#include "data/tables/StoryId.h"
#include "data/tables/StoryTables.h"
#include "data/tables/TextTables.h"
#include "game/arena/ArenaManager.h"
#include "game/session/PageHistoryDataManager.h"
#include "game/story/StoryManager.h"
#include "game/tutorials/TutorialManager.h"
#include "records/player/Story.h"
#include "shared/story/AdventureTop.h"
#include "ui/navigation/PageActions.h"
#include "ui/navigation/PageManager.h"

// Where a result leads: to the story's end, the next battle, the same one again, or to where the player came from.

using Flag = PageEvent::ChangeControlType;

bool InGameBattleResultTop::OnEvent(PageEvent& ev) {
  using Result = InGameBattleResultTop;
  static const PageActions<Result> actions{{"BLOCKER", &Result::OnEventTap},
                                           {"Next", &Result::OnEventNext},
                                           {"ToRematch", &Result::OnEventToRematch},
                                           {"ToSkip", &Result::OnEventToRematch},
                                           {"ToNextStage", &Result::OnEventToNextStage},
                                           {"ToStaminaHeal", &Result::OnEventToStaminaHeal},
                                           {"ToPlacement", &Result::OnEventToPlacement}};
  return actions.Run(*this, ev) || Page::OnEvent(ev);
}

void InGameBattleResultTop::OnQuery(PageEvent& ev) {
  if (ev.name == "Next" && isEndPhase_) {
    QueryNext(ev);
  } else if (ev.name == "ToGrow") {
    PageManager::instance()->mainContext->history.Clear();
    StoryManager::instance()->ClearPlayStory();
    ev.SetChangeControlFlag(Flag::ResetMemory, true);
  }
  Page::OnQuery(ev);
}

// Without a button: a lost battle leads to advice, one that tells a story goes on in it.
void InGameBattleResultTop::LeadOn() {
  const bool isTold = StoryId::GetStoryType(StoryManager::instance()->storyId) == StoryType::MainStory;
  const bool isLost = selfResult_ == GameResult::Lose || selfResult_ == GameResult::Retire;
  PostEvent(isLost && !isTold && !isAuto() ? "DefeatTips" : "Next");
}

bool InGameBattleResultTop::CheckEventEnd() {
  const int32_t storyId = StoryManager::instance()->storyId;
  const bool isOfStory = workerType_ == WorkerType::Story || workerType_ == WorkerType::EventBoss;
  return isOfStory && StoryId::GetStoryType(storyId) == StoryType::Event &&
         StoryManager::instance()->CheckEventEnd(StoryId::LargeId(storyId), "InGameBattleResult");
}

bool InGameBattleResultTop::OnEventNext(PageEvent& /*ev*/) {
  return !isEndPhase_ || CheckEventEnd();
}

bool InGameBattleResultTop::OnEventToNextStage(PageEvent& ev) {
  if (!isEndPhase_ || CheckEventEnd()) return true;
  isOpenStoryDetail_ = true;
  ev.ints.Add(1);
  PageManager::instance()->mainContext->Change("StoryDetail", &ev);
  return true;
}

// The same story again

// The transition leads to the page that asks, once there is enough for another play.
bool InGameBattleResultTop::OnEventToRematch(PageEvent& /*ev*/) {
  if (!isEndPhase_ || CheckEventEnd()) return true;
  if (workerType_ != WorkerType::Story) return false;
  const InGameLogic::StoryRematchData data = InGameLogic::GetStoryRematchData();
  if (data.canUseRemain() && data.canUsePoint()) return false;
  PageManager& pages = *PageManager::instance();
  if (data.canUseRemain() && data.staminaType != StoryManager::StaminaType::Grow) {
    const auto answered = [this](bool isYes) {
      if (isYes) PostEvent("ToStaminaHeal");
    };
    pages.OpenSystemYesNo(Words("staminaheal_confirm", 3), {this, answered}, Words("staminaheal_confirm", 1),
                          Words("staminaheal_confirm", 2));
  } else {
    pages.OpenSystemMessageBelt(Words("use_limit_point_item", 5));
  }
  return true;
}

bool InGameBattleResultTop::OnEventToStaminaHeal(PageEvent& ev) {
  ev.name = "ToStamina";
  ev.ints.Add(1);
  return false;
}

// The server has begun the story anew: only the battle is missing. It opens its page when it is there.
bool InGameBattleResultTop::OnEventToPlacement(PageEvent& /*ev*/) {
  StartTask(DoRematch());
  return true;
}

engine::Task<> InGameBattleResultTop::DoRematch() {
  const engine::Hold busy = HoldBusy();
  InGameMediator::Destroy();
  co_await engine::NextFrame();
  InGameMediator::Create(false, InGame::ReplayType::None);
  InGameMediator::OnStartNewBattle();
  const auto failed = [] { PageManager::instance()->OpenSystemMessageAndChangeHomeTop(Words("go_home_story", 1)); };
  const auto keepBusy = [busy](const MatchingManager::Room&) {};
  MatchingManager::instance()->CreateRoom(workerType_, {.storyid = StoryManager::instance()->storyId},
                                          {.success = {this, keepBusy}, .cancel = failed});
}

// On

void InGameBattleResultTop::QueryNext(PageEvent& ev) {
  const InGameManager* battle = InGameMediator::manager();
  if (battle && battle->isSimulator()) {
    ev.name = "[BACK]";
    return;
  }
  ev.name.clear();
  switch (workerType_) {
    case WorkerType::Story:
    case WorkerType::EventBoss:
      return EndStory();
    case WorkerType::Coop:
    case WorkerType::Arena:
      StoryManager::instance()->workerType = workerType_;
      if (ArenaManager::isValid()) ArenaManager::instance()->replayBattleContentId = 0;
      return Leave("QuestSelectTop");
    case WorkerType::EventFloodCoop:
      StoryManager::instance()->workerType = workerType_;
      return Leave("EventFloodCoopTop");
    case WorkerType::EventCompetition:
    case WorkerType::TrainingCompetition:
      return Leave("CompetitionTop");
    case WorkerType::RecaptureBattle:
      StoryManager::instance()->ClearPlayStory();
      return Leave("RecaptureBattleTop");
    case WorkerType::EventLimitedPvp:
      return Leave("LimitedPvpTop");
    default:
      return Leave("HomeTop");
  }
}

void InGameBattleResultTop::EndStory() {
  StoryManager& stories = *StoryManager::instance();
  const int32_t storyId = stories.storyId;
  if (storyId == 0) return Leave("HomeTop");
  if (selfResult_ != GameResult::Win) {
    stories.ClearPlayStory();
    return ToStory(storyId);
  }
  stories.isBattleWin = true;
  const auto end = [this, storyId, busy = HoldBusy()] {
    StoryManager::instance()->EndStory({this, [this, storyId, busy] { ToStory(storyId); }});
  };
  const auto story = StoryContainer::Find(storyId);
  if (story && story->hasScriptOutro && !stories.isSkip) {
    AdventureTop::PlayAdventure(storyId, {}, {this, [end](bool) { end(); }});
  } else {
    end();
  }
}

void InGameBattleResultTop::ToStory(int32_t storyId) {
  if (TutorialManager::isPrologue()) return Leave("Opening");
  using History = PageHistoryDataManager;
  const engine::Ref<History> ways = History::instance();
  if (ways && ways->isFromLookup() && !TutorialManager::isTutorial()) {
    StoryManager::instance()->selectStoryId = 0;
    if (ways->newest().backTo == History::BattleResulteBackTo::CharaDetail) {
      ways->Set(&History::History::isSendInGameResult, true);
      return Leave("CharacterDetailTop_Quorin");
    }
    if (ways->newest().backTo == History::BattleResulteBackTo::ItemInventory) return Leave("ItemInventoryTop");
    ways->RemoveHistoryItemEventData();
  }
  ToStorySelectScene(storyId);
}

void InGameBattleResultTop::Leave(const std::string& pageName) {
  const PageEvent::Var ev = PageEvent::Make();
  ev->page = "InGameBattleResult";
  ev->SetChangeControlFlag(Flag::FadeOut, true);
  ev->SetChangeControlFlag(Flag::ResetMemory, true);
  PageManager::instance()->mainContext->Change(pageName, ev.obj());
}

std::string InGameBattleResultTop::GetStoryPage(int32_t storyId) {
  switch (StoryId::GetStoryType(storyId)) {
    case StoryType::Side:
    case StoryType::Chara:
      return "StorySideBase";
    case StoryType::MainStory:
      return "StoryScenarioTop";
    default:
      return "QuestSelectTop";
  }
}

void InGameBattleResultTop::ToStorySelectScene(int32_t storyId) {
  const PageEvent::Var ev = PageEvent::Make();
  ev->id = storyId;
  ev->page = "InGameBattleResult";
  ev->SetChangeControlFlag(Flag::ResetMemoryOnLow, true);
  ev->SetChangeControlFlag(Flag::ResetMemory, true);
  PageManager::instance()->mainContext->Change(GetStoryPage(storyId), ev.obj());
}

int32_t InGameBattleResultTop::GetNextStoryId(int32_t storyId) {
  const StoryType type = StoryId::GetStoryType(storyId);
  if (type != StoryType::MainQuest && type != StoryType::Event) return 0;
  const int32_t large = StoryId::LargeId(storyId), middle = StoryId::MiddleId(storyId);
  StoryManager& stories = *StoryManager::instance();
  const auto& items = StoryUtility::IsHard(storyId) ? stories.GetHardSmallItems(type, large, middle)
                                                    : stories.GetSmallItems(type, large, middle);
  // The newest one comes first.
  const auto played = std::ranges::find(items, storyId, [](const auto& item) { return item->storyid; });
  if (played == items.end() || played == items.begin()) return 0;
  const StoryManager::Story next = *std::prev(played);
  return next && UserStoryInfoEx::IsOpen(*next) ? next->storyid : 0;
}

void InGameBattleResultTop::ResetHistoryIfComebackBattleResult(Page& page, const PageEvent& ev) {
  if (!page.hierarchyData || !page.hierarchyData->context) return;
  PageHistory& history = page.hierarchyData->context->history;
  auto& names = history.GetList();
  if (ev.page == "Adventure") {
    names.Remove("InGameTop");
    return;
  }
  const auto has = [&names](const char* name) { return names.IndexOf(name) >= 0; };
  if (ev.page != "InGameBattleResult" || (has("HomeTop") && !has("DeckRuneEquip"))) return;
  history.Clear();
  history.Push("HomeTop");
  const std::string& name = page.hierarchyData->name;
  history.Push(name == "StoryScenarioTop" ? name : "QuestSelectTop");
  if (name == "EventFloodCoopTop") history.Push(name);
  if (name == "LimitedPvpOpponent") history.Push("LimitedPvpTop");
}
