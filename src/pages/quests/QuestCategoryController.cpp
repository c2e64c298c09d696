#include "pages/quests/QuestCategoryController.h"

#include <algorithm>
#include <array>

#include "data/tables/StoryId.h"
#include "game/story/StoryManager.h"
#include "pages/quests/QuestSelectTop.h"
#include "settings/OutGameSettings.h"

void QuestCategoryController::LoadBackGround() {
  page.LoadBackGround(OutGameSettings::instance()->bgSettings.bg_quest_base);
}

bool QuestCategoryController::IsFocusDetail() const {
  constexpr std::array<std::string_view, 4> others{"InGameBattleResult", "Adventure", "StoryDetail", "GlobalMenu"};
  return !page.prevEventName.empty() && std::ranges::count(others, page.prevPageName) == 0;
}

void QuestCategoryController::ChooseStory(PageEvent& ev) const {
  StoryManager& stories = *StoryManager::instance();
  stories.workerType = WorkerType::Story;
  stories.selectStoryId = ev.id;
  ev.ints.Add(int32_t(StoryId::GetWorkerType(ev.id)));
}

void QuestCategoryController::OpenFocusedDetail() const {
  if (focusId > 0 && IsFocusDetail()) page.PostEvent("ToDeckSelect", focusId);
}
