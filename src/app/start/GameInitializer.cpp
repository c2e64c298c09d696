#include "app/start/GameInitializer.h"

#include "app/session/GameManager.h"
#include "app/start/AppInitializer.h"
#include "battle/net/MatchingManager.h"
#include "cards/CardManager.h"
#include "cards/SkillTagManager.h"
#include "cards/lists/CardInventoryManager.h"
#include "data/player/UserManager.h"
#include "features/decks/DeckManager.h"
#include "features/events/CharacterBonusManager.h"
#include "features/items/RuneManager.h"
#include "features/missions/CampaignManager.h"
#include "features/pvp/ArenaManager.h"
#include "features/quest/CoopManager.h"
#include "features/rewards/RewardManager.h"
#include "features/room/OfficeWorkManager.h"
#include "features/story/StoryManager.h"

namespace {

// The order is fixed: each may rely on those before it, from its OnCreated on.
void AddManagers(engine::SceneObject& main) {
  main.Add<GameManager>();
  main.Add<RewardManager>();
  main.Add<UserManager>();
  main.Add<MatchingManager>();
  main.Add<DeckManager>();
  main.Add<CardManager>();
  main.Add<CardInventoryManager>();
  main.Add<StoryManager>();
  main.Add<CoopManager>();
  main.Add<ArenaManager>();
  main.Add<RuneManager>();
  main.Add<CharacterBonusManager>();
  main.Add<CampaignManager>();
  main.Add<SkillTagManager>();
  main.Add<OfficeWorkManager>();
}

} // namespace

engine::Task<> GameInitializer::Initialize() {
  co_await engine::Until([] { return AppInitializer::state == AppInitializer::State::InitializedAssetBundle; });
  AddManagers(Object());
  engine::Destroy(this);
}
