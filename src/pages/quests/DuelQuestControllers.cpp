/*
 * Handles two tabs of the quest page that lead away from its usual lists. Both first fade out the
 * chapter, quest, star and level parts. The arena tab then waits until the page context is idle
 * and changes to ArenaTop; the auction tab stays and fills its competition list once that is
 * active. A touch in that list carries an index into it, checked against the schedules before
 * CompetitionManager gets the competition.
 */
#include "pages/quests/DuelQuestControllers.h"

#include "game/arena/CompetitionManager.h"
#include "game/quests/QuestUtility.h"
#include "pages/quests/CompetitionList.h"
#include "pages/quests/QuestSelectTop.h"
#include "records/player/Events.h"
#include "ui/navigation/PageManager.h"

namespace {

void HideQuests(QuestSelectTop& page) {
  for (const auto& part :
       {page.go_SelectChapterTop, page.go_SelectQuestTop, page.go_AcquiredStar, page.go_ToggleQuestLevelTop}) {
    page.Fade(part, false);
  }
}

} // namespace

engine::Task<> ArenaQuestController::OnMakePage() {
  HideQuests(page);
  PageContextBase& context = *PageManager::instance()->mainContext;
  co_await engine::Until([&context] { return !context.isBusyTotal(); }); // this page may just be opening
  const PageEvent::Var ev = PageEvent::Make();
  ev->wayBack = context.history.GetList().datas;
  // Going back from the arena would otherwise land on this tab, which sends the player on to the
  // arena again. A history of just this page becomes empty and is replaced by HomeTop.
  std::erase(ev->wayBack, page.hierarchyData->name); // whose tab shows nothing
  if (ev->wayBack.empty()) ev->wayBack = {"HomeTop"};
  context.Change("ArenaTop", ev.obj());
}

engine::Task<> AuctionQuestController::OnMakePage() {
  HideQuests(page);
  if (!page.cmp_CompetitionList) co_return;
  co_await engine::Until([this] { return page.cmp_CompetitionList->Object().IsActive(); }); // before it has no width
  page.cmp_CompetitionList->UpdateEventList();
}

// The page of a competition has a background of its own.
engine::Task<> AuctionQuestController::OnReturn(PageEvent& ev) {
  if (ev.page == "CompetitionTop") LoadBackGround();
  return {};
}

bool AuctionQuestController::OnEvent(PageEvent& ev) {
  if (ev.name == "ToTrainingCompetition") {
    CompetitionManager::instance()->SetCheckContentType(ContentType::TrainingCompetition);
    return false;
  }
  return ev.name == "ToCheckCompetition" && !OpenCompetition(ev);
}

// False when it can't be entered now; the player has been told.
bool AuctionQuestController::OpenCompetition(PageEvent& ev) const {
  const auto& events = page.cmp_CompetitionList->eventList;
  // The cast turns a negative id into a huge number, so one comparison covers both ends: with
  // three events, 0 to 2 pass, -1 and 3 don't.
  if (size_t(ev.id) >= events.size()) return false;
  const auto& event = events[size_t(ev.id)];
  const bool isOpen = !QuestUtility::IsAvailableNoticeSchedule(*event, true) &&
                      QuestUtility::IsAvailablePublishSchedule(event->schedule, {}, true);
  if (!isOpen) return false;
  CompetitionManager::instance()->SetCheckContentType(ContentType::EventCompetition);
  CompetitionManager::instance()->selectEventTopid = event->event_topid;
  return true;
}
