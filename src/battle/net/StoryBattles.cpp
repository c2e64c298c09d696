#include "battle/net/StoryBattles.h"

#include "battle/net/MatchingManager.h"
#include "battle/state/InGameMediator.h"
#include "ui/navigation/Page.h"
#include "ui/navigation/PageManager.h"

void StoryBattles::Enter(Page& page, WorkerType type, int32_t story_id, const engine::Callback<void()>& on_cancel) {
  PageManager::instance()->IncBeforeChangeBlockerCount();
  InGameMediator::Create(false, InGame::ReplayType::None);
  InGameMediator::OnStartNewBattle();
  const engine::Callback<void()> joined = page.BusyUntilCalled();
  const engine::Callback<void()> cancel(&page, [joined, on_cancel] {
    joined();
    InGameMediator::Destroy();
    PageManager::instance()->DecBeforeChangeBlockerCount();
    on_cancel();
  });
  MatchingManager::instance()->CreateRoom(
      type, {.storyid = story_id},
      {.success = {&page, [joined](const MatchingManager::Room&) { joined(); }}, .cancel = cancel});
}
