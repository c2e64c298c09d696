#include "app/debug/StoryBattle.h"

#include <memory>

#include "battle/net/MatchingManager.h"
#include "battle/screen/InGameTop.h"
#include "battle/state/InGameMediator.h"
#include "data/tables/StoryId.h"
#include "engine/base/Log.h"
#include "engine/tasks/Answer.h"
#include "game/decks/DeckUtility.h"
#include "game/story/StoryManager.h"

namespace {

bool IsRunning() {
  const InGameManager* battle = InGameMediator::isValid() ? InGameMediator::manager() : nullptr;
  return battle && battle->isRunningGame() && battle->pageTop && battle->pageTop->isPageStarted;
}

} // namespace

engine::Task<> StoryBattle::Begin(int32_t story_id) {
  StoryManager& stories = *StoryManager::instance();
  const auto isRefused = std::make_shared<bool>(false);
  const Refused refuse(&stories, [isRefused](int64_t code, const std::string& text) {
    engine::LogError("battle", "it doesn't begin: " + std::to_string(code) + " " + text);
    *isRefused = true;
  });
  const engine::Answer<bool> isBegun; // never given under maintenance, of which the player is told
  stories.StartStory(story_id, DeckUtility::GetDeckTypeSelectDeckID(DeckType::Common), true,
                     {&stories, [take = isBegun.Taker()] { take(true); }}, refuse);
  if (!co_await isBegun) co_return;

  InGameMediator::OnStartNewBattle();
  InGameMediator::Create(false, InGame::ReplayType::None);
  MatchingManager::instance()->CreateRoom(StoryId::GetWorkerType(story_id), {.storyid = story_id}, {.warning = refuse});
  co_await engine::Until([isRefused] { return *isRefused || IsRunning(); });
  if (!*isRefused) InGameMediator::manager()->pageTop->SetAuto(true, false);
}
