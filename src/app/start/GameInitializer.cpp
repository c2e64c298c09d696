/*
 * Waits until AppInitializer reports its asset bundles ready, then puts the game's managers on the
 * object that carries this component, has the settings load the options, and turns the main page
 * context to "TitleTop". All of it is one coroutine, started on the first frame. It ends by
 * destroying its own component, while the managers stay on the object. AppInitializer and this
 * component meet only in AppInitializer::state.
 */
#include "app/start/GameInitializer.h"

#include "app/start/AppInitializer.h"
#include "app/start/Main.h"
#include "battle/net/MatchingManager.h"
#include "cards/CardManager.h"
#include "cards/SkillTagManager.h"
#include "cards/lists/CardInventoryManager.h"
#include "game/arena/ArenaManager.h"
#include "game/arena/CompetitionManager.h"
#include "game/arena/LimitedPvpManager.h"
#include "game/decks/DeckManager.h"
#include "game/events/CharacterBonusManager.h"
#include "game/events/EventFloodCoopManager.h"
#include "game/events/RaidManager.h"
#include "game/events/WorldStepupCountManager.h"
#include "game/gacha/GachaManager.h"
#include "game/guild/GuildBattleManager.h"
#include "game/guild/GuildManager.h"
#include "game/home/HomeManager.h"
#include "game/home/ProfileManager.h"
#include "game/home/UserManager.h"
#include "game/home/ZunNotificationManager.h"
#include "game/items/ItemManager.h"
#include "game/items/RuneManager.h"
#include "game/missions/AchievementUtility.h"
#include "game/missions/CampaignManager.h"
#include "game/missions/MissionManager.h"
#include "game/quests/AutoManager.h"
#include "game/quests/CoopManager.h"
#include "game/recapture/RecaptureBattleManager.h"
#include "game/rewards/RewardManager.h"
#include "game/room/OfficeWorkManager.h"
#include "game/session/GameManager.h"
#include "game/session/MaintenanceManager.h"
#include "game/session/PageHistoryDataManager.h"
#include "game/shops/PurchaseShopManager.h"
#include "game/shops/ShopManager.h"
#include "game/story/StoryManager.h"
#include "game/story/StoryText.h"
#include "game/tutorials/TutorialManager.h"
#include "settings/GlobalSettings.h"
#include "stage/effect/TouchEffect.h"
#include "stage/scene/StageGroundManager.h"
#include "ui/navigation/PageManager.h"
#include "ui/tweens/TweenPool.h"

namespace {

// The order is fixed: each may rely on those before it, from its OnCreated on.
void AddManagers(engine::SceneObject& main) {
  // Nothing in this list suspends, so it is filled within one go of Initialize and no later step
  // of it sees half the managers. A new manager belongs below those that its OnCreated uses.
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
  main.Add<StoryText>();
  main.Add<GachaManager>();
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
  main.Add<ProfileManager>();
  main.Add<GuildManager>();
  main.Add<GuildBattleManager>();
  main.Add<CharacterBonusManager>();
  main.Add<WorldStepupCountManager>();
  main.Add<AutoManager>();
  main.Add<CompetitionManager>();
  main.Add<CampaignManager>();
  main.Add<MaintenanceManager>();
  main.Add<RecaptureBattleManager>();
  main.Add<SkillTagManager>();
  main.Add<OfficeWorkManager>();
  main.Add<EventFloodCoopManager>();
  main.Add<LimitedPvpManager>();
  main.Add<ZunNotificationManager>();
  main.Add<TouchEffect>();
}

} // namespace

engine::Task<> GameInitializer::Initialize() {
  // The state is compared for equality, not for "at least": the start goes on only if a check
  // falls while AppInitializer stands at exactly this value.
  co_await engine::Until([] { return AppInitializer::state == AppInitializer::State::InitializedAssetBundle; });
  AddManagers(Object());
  // The instance is used without a check, so the settings must exist before the state above is
  // reached. The options are loaded first, the two updates of the system settings follow.
  GlobalSettings& settings = *GlobalSettings::instance();
  settings.LoadOption();
  settings.system.UpdateAdvertising();
  settings.system.UpdateAppSetId();
  AchievementUtility::Initialize();
  // Without the definitions of the pages there is nothing to go on with; UIManager has told so.
  if (PageContextBase* context = PageManager::instance()->mainContext) context->Change("TitleTop");
  // Only this component goes, not Object(), which now carries the managers. It stands last because
  // the coroutine belongs to the component and must not touch it afterwards.
  engine::Destroy(this);
}
