#include "app/start/GameInitializer.h"

#include "app/session/GameManager.h"
#include "app/session/MaintenanceManager.h"
#include "app/settings/GlobalSettings.h"
#include "app/start/AppInitializer.h"
#include "app/start/Main.h"
#include "app/tutorials/TutorialManager.h"
#include "battle/net/MatchingManager.h"
#include "cards/CardManager.h"
#include "cards/SkillTagManager.h"
#include "cards/lists/CardInventoryManager.h"
#include "data/player/UserManager.h"
#include "features/decks/DeckManager.h"
#include "features/events/CharacterBonusManager.h"
#include "features/events/EventFloodCoopManager.h"
#include "features/events/RaidManager.h"
#include "features/guilds/GuildBattleManager.h"
#include "features/guilds/GuildManager.h"
#include "features/items/ItemManager.h"
#include "features/items/RuneManager.h"
#include "features/missions/CampaignManager.h"
#include "features/missions/MissionManager.h"
#include "features/pvp/ArenaManager.h"
#include "features/pvp/CompetitionManager.h"
#include "features/pvp/LimitedPvpManager.h"
#include "features/quest/AutoManager.h"
#include "features/quest/CoopManager.h"
#include "features/recapture/RecaptureBattleManager.h"
#include "features/rewards/RewardManager.h"
#include "features/room/OfficeWorkManager.h"
#include "features/shops/PurchaseShopManager.h"
#include "features/shops/ShopManager.h"
#include "features/story/StoryManager.h"
#include "home/HomeManager.h"
#include "stage/effect/TouchEffect.h"
#include "stage/scene/StageGroundManager.h"
#include "ui/pages/PageHistoryDataManager.h"
#include "ui/pages/PageManager.h"
#include "ui/tweens/TweenPool.h"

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
  main.Add<StageGroundManager>();
  main.Add<StoryManager>();
  main.Add<CoopManager>();
  main.Add<TutorialManager>();
  main.Add<MissionManager>();
  main.Add<ArenaManager>();
  main.Add<TweenPool>();
  main.Add<ItemManager>();
  main.Add<PageHistoryDataManager>();
  main.Add<RuneManager>();
  main.Add<ShopManager>();
  main.Add<PurchaseShopManager>();
  main.Add<RaidManager>();
  main.Add<HomeManager>();
  main.Add<GuildManager>();
  main.Add<GuildBattleManager>();
  main.Add<CharacterBonusManager>();
  main.Add<AutoManager>();
  main.Add<CompetitionManager>();
  main.Add<CampaignManager>();
  main.Add<MaintenanceManager>();
  main.Add<RecaptureBattleManager>();
  main.Add<SkillTagManager>();
  main.Add<OfficeWorkManager>();
  main.Add<EventFloodCoopManager>();
  main.Add<LimitedPvpManager>();
  main.Add<TouchEffect>();
}

} // namespace

engine::Task<> GameInitializer::Initialize() {
  co_await engine::Until([] { return AppInitializer::state == AppInitializer::State::InitializedAssetBundle; });
  AddManagers(Object());
  GlobalSettings& settings = *GlobalSettings::instance();
  settings.LoadOption();
  settings.system.UpdateAdvertising();
  settings.system.UpdateAppSetId();
  // Without the definitions of the pages there is nothing to go on with; UIManager has told so.
  if (PageContextBase* context = PageManager::instance()->mainContext) context->Change("TitleTop");
  engine::Destroy(this);
}
