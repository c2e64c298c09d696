/*
 * Gives the tabs of the quest page the steps they share: handing a chosen story on to its details,
 * filling a stage list and claiming star rewards. All of them work on the page that the controller
 * refers to. OpenFocusedDetail goes back through the page's events, by posting ToDeckSelect with
 * the focused id.
 */
#include "pages/quests/QuestCategoryController.h"

#include <algorithm>
#include <array>

#include "data/tables/StoryId.h"
#include "data/tables/StoryTables.h"
#include "game/quests/QuestDetail.h"
#include "game/story/StoryManager.h"
#include "pages/quests/QuestSelectTop.h"
#include "pages/quests/QuestStoryChapterSelectQuestListItem.h"
#include "records/methods/Story.h"
#include "settings/OutGameSettings.h"

void QuestCategoryController::LoadBackGround() {
  page.LoadBackGround(OutGameSettings::Current().bgSettings.bg_quest_base);
}

bool QuestCategoryController::IsFocusDetail() const {
  constexpr std::array<std::string_view, 4> others{"InGameBattleResult", "Adventure", "StoryDetail", "GlobalMenu"};
  // Both must hold: a named previous event, and a previous page outside the four. From "Adventure"
  // the count is 1, so the details stay closed.
  return !page.prevEventName.empty() && std::ranges::count(others, page.prevPageName) == 0;
}

bool QuestCategoryController::ChooseStory(PageEvent& ev) {
  ev.Give(QuestDetail{.workerType = StoryId::GetWorkerType(ev.id)});
  ev.Give(StoryManager::instance()->toPlay().With(WorkerType::Story).WithStory(ev.id));
  // False lets the event go on, with what was just given to it.
  return false;
}

void QuestCategoryController::OpenFocusedDetail() const {
  const auto story = StoryContainer::Find(focusId); // one that is only read waits in the list
  if (story && StoryContainerItemEx::HasBattle(*story) && IsFocusDetail()) page.PostEvent("ToDeckSelect", focusId);
}

void QuestCategoryController::ShowStages(const Detail::SmallItems& stages, int32_t listName) const {
  page.UpdateStageList(int(stages.size()),
                       {this,
                        [stages](QuestStoryChapterSelectQuestListItem& row, int index) {
                          // The lambda has its own copy of the list, so rows can still be set up
                          // when the caller's is gone.
                          if (size_t(index) < stages.size()) row.Setup(stages[size_t(index)]);
                        }},
                       listName);
}

void QuestCategoryController::TakeStarReward(int32_t book_id, bool isHard, int32_t stars,
                                             const engine::Callback<void()>& on_taken) const {
  proto::ReceiveStoryBookSubgoalTotalRewardSendData request;
  request.story_bookid = book_id;
  request.is_hard = isHard;
  request.subgoal_clear_count = stars;
  page.starRewards().Receive(request, page.charaGetEffectName, on_taken, page.HoldNotices());
}
