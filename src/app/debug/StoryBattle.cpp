#include "app/debug/StoryBattle.h"

#include "battle/net/MatchingManager.h"
#include "battle/state/InGameMediator.h"
#include "data/tables/StoryId.h"
#include "engine/base/Log.h"
#include "game/decks/DeckUtility.h"
#include "game/story/StoryManager.h"

namespace {

void Complain(int64_t code, const std::string& text) {
  engine::LogError("battle", "it doesn't begin: " + std::to_string(code) + " " + text);
}

// As soon as the server listens.
engine::Task<> PlayByItself() {
  const auto isRunning = [] { return InGameMediator::isValid() && InGameMediator::manager()->isRunningGame(); };
  co_await engine::Until(isRunning);
  ActionsvGameMsgPackGen::ChangeAutoMode mode;
  mode.is_auto = 1;
  mode.assist = mode.special = mode.tension_normal = mode.tension_special = GameAutoModeSkill::On;
  InGameMediator::manager()->playerGame->ChangeAutoMode(mode);
}

} // namespace

void StoryBattle::Begin(int32_t story_id) {
  const auto enter = [story_id] {
    InGameMediator::OnStartNewBattle();
    InGameMediator::Create(false, InGame::ReplayType::None);
    MatchingManager& matching = *MatchingManager::instance();
    matching.CreateRoom(StoryId::GetWorkerType(story_id), {.storyid = story_id}, {.warning = &Complain});
    matching.StartTask(PlayByItself());
  };
  StoryManager& stories = *StoryManager::instance();
  stories.StartStory(story_id, DeckUtility::GetDeckTypeSelectDeckID(DeckType::Common), true, {&stories, enter},
                     &Complain);
}
