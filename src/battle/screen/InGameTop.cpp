/*
 * Carries the page of a battle through its life: it binds the battle to the widgets, prepares
 * canvases, camera, stage and cards, lets the battle begin, sets it up again for a rematch and
 * releases its resources at the end. With a screen, creation initializes the widgets, OnPretreat
 * does the loading and OnPageStart starts the battle; without one, DoStartUnseen takes a shorter
 * way to the same Start. Later steps rely on manager, loader_ and the canvases that earlier ones
 * have set. The remaining methods let other code hide the interface, block input, create effects
 * and change the music.
 */
#include "battle/screen/InGameTop.h"

#include "assets/load/AssetLoader.h"
#include "battle/screen/BattleScreens.h"
#include "battle/screen/InGameAutoMenu.h"
#include "battle/screen/InGameBackCanvas.h"
#include "battle/screen/InGameConfigs.h"
#include "battle/screen/InGameDebugWindow.h"
#include "battle/screen/InGameFade.h"
#include "battle/screen/InGameLinkResources.h"
#include "battle/screen/InGamePartyStatus.h"
#include "battle/screen/InGameSkillInformation.h"
#include "battle/screen/InGameStampBalloonTarget.h"
#include "battle/screen/InGameTargetMarker.h"
#include "battle/screen/InGameTimelineIcon.h"
#include "battle/simulator/InGameSimulator.h"
#include "battle/stage/InGameCamera.h"
#include "battle/stage/InGameCardStageObjects.h"
#include "battle/stage/InGameCharacterObjectSharedParam.h"
#include "battle/state/InGameEntities.h"
#include "battle/state/InGameExtension.h"
#include "battle/state/InGameManager.h"
#include "core/device/ApplicationPause.h"
#include "data/tables/TextTables.h"
#include "engine/base/Hold.h"
#include "engine/objects/World.h"
#include "game/home/UserManager.h"
#include "game/session/GameManager.h"
#include "game/story/StoryManager.h"
#include "shared/backgrounds/BackGroundManager.h"
#include "shared/quests/AutoBlocker.h"
#include "shared/quests/StampSlideMenu.h"
#include "stage/effect/EffectManager.h"
#include "stage/model/QuorinResourceUtility.h"
#include "stage/render/InGameQualitySettings.h"
#include "stage/render/RenderManager.h"
#include "stage/scene/StageGroundManager.h"
#include "stage/settings/InGameSettings.h"
#include "ui/Widgets.h"
#include "ui/navigation/PageEventRelay.h"
#include "ui/navigation/PageManager.h"
#include "ui/root/Blocker.h"
#include "ui/root/GraphicRaycasterEx.h"
#include "ui/root/UISystemManager.h"

COMPONENT_FIELDS(InGameTop, go_Group, cmp_ActiveCharacter, cmp_TargetSelect, cmp_Header, cmp_Timeline, go_PartyStatus,
                 go_EnemyStatus, cmp_BossStatus, cmp_AutoMenu, cmp_Offers, cmp_OffersRival, cmp_SkillInformation,
                 cmp_MultiDeck, cmp_ForDebug, go_TargetMaker, cmp_StampBalloonTargetSelf, t_BattleDamageRoot,
                 cmp_Overlay, cmp_BackCanvas, go_ReplayBackground, cmp_Blocker, cmp_StampSlideMenu, go_StampSlideMenu,
                 cmp_InputArea)

using engine::Until;

namespace {

constexpr int32_t sortBand = CanvasContainer::sortBlockSize;

void SetSection(GameManager::IngameSection section) {
  if (GameManager::isValid()) GameManager::instance()->ingameSection = section;
}

void DestroyChildren(const InGameTop::Places& places) {
  for (const auto& place : places) {
    for (size_t i = 0; place && i < place->ChildCount(); i++) engine::Destroy(&place->Child(i));
    Show(place);
  }
}

// Widgets that get the battle, in the order in which they depend on each other. False at the first one that is missing.
template <class... Widgets>
bool InitializeAll(InGameManager& battle, const engine::Ref<Widgets>&... widgets) {
  // The fold runs from left to right and stops at the first null widget, so those behind it stay
  // uninitialized. The comma makes a call count as true whatever Initialize returns.
  return (... && (widgets ? (widgets->Initialize(battle), true) : false));
}

} // namespace

// Its life

void InGameTop::OnCreated() {
  SetSection(GameManager::IngameSection::Main);
  Page::OnCreated();
  // Has to come first, because the next call fetches the instance. The result of that call is not
  // used here: without a screen it is false as well, and the unseen start takes over.
  InGameManager::Create();
  InitializeBeforeGameStateStart();
  ApplicationPause::AddComponentTo(Object(), {this, &InGameTop::OnPause});
  if (!hasScreen()) StartTask(DoStartUnseen());
}

bool InGameTop::InitializeBeforeGameStateStart() {
  manager = InGameManager::instance();
  if (!manager) return false;
  manager->OnChangeToTopPage(this);
  effects_ = manager->characterObjectSharedParam->onEffectOverAll.Connect({this, &InGameTop::CreateEffect});
  // What is above serves an unseen battle too; what follows needs the widgets.
  if (!hasScreen()) return false;
  SetBlocker(false);
  // On a restart the places may still hold the gauges and markers of the last battle.
  DestroyChildren(go_PartyStatus);
  DestroyChildren(enemyStatus());
  DestroyChildren({go_TargetMaker});

  if (!InitializeAll(*manager, cmp_Timeline, cmp_Header, cmp_ActiveCharacter, cmp_AutoMenu)) return false;
  cmp_Offers->Initialize(*this);
  cmp_OffersRival->Initialize(*this);
  cmp_BossStatus->Initialize(*this);
  if (!InitializeAll(*manager, cmp_MultiDeck, cmp_TargetSelect, cmp_StampBalloonTargetSelf)) return false;
  if (!cmp_Overlay->Initialize(*manager) || !InitializeAll(*manager, cmp_ForDebug)) return false;

  SetBattleOptionFirst();
  if (manager->isSimulator()) cmp_StampSlideMenu->SetEnabled(false);
  if (UserManager::isValid() && !manager->isSimulator()) UserManager::instance()->UpdatePrevPlayerExp();
  return true;
}

engine::Task<> InGameTop::OnPretreat(PageEvent&) {
  co_await PageManager::instance()->DoClearMemoryForInGameStart();
  // The camera and the link resources are loaded through it, so it has to be set before
  // DoInitializeAfterGameStateStart.
  loader_ = &Object().GetOrAdd<AssetLoader>();
  InitInputArea();
  InitOverlayCanvas();
  InitBackCanvas();
  co_await DoInitializeAfterGameStateStart(false);
}

// In front of the page, and of its dialogs.
void InGameTop::InitOverlayCanvas() {
  // A canvas that was already taken is kept. The order is asked for in whole blocks: with blocks
  // of 100, say, and the page at 250, 250 / 100 + 1 gives block 3, the one above the page's.
  if (overlayCanvas_.isValid()) return;
  overlayCanvas_ =
      UISystemManager::instance()->canvasContainer->Get("OverlayCanvas", sortingOrder() / sortBand + 1, true, true);
  cmp_Overlay->SetParentCanvasItem(overlayCanvas_);
}

// Right behind the page.
void InGameTop::InitBackCanvas() {
  if (backCanvas_.isValid() || !InGameSettings::Current().feature.fixEnemyStatusDepthTest) return;
  backCanvas_ = UISystemManager::instance()->canvasContainer->Get("BackCanvas", sortingOrder() / sortBand, true, true);
  // Get was asked for the page's own block, so the exact order is set afterwards: a page at 250
  // gets its back canvas at 249.
  backCanvas_.SetSortingOrder(sortingOrder() - 1);
  // What else is touched on the stage lies below the gauges, as before. All of it still belongs to this page.
  const auto move = [this](engine::SceneObject* object) {
    if (!object) return;
    object->SetParent(backCanvas_.gameObject.Get(), engine::KeepPlacement::Local);
    // Under the new parent the object is no longer below the page, so the relay names the page as
    // the receiver of its events.
    object->GetOrAdd<PageEventRelay>().receiver = this;
  };
  move(&cmp_InputArea->Object());
  move(go_TargetMaker.Get());
  move(&cmp_BackCanvas->Object());
  cmp_BackCanvas->Initialize(backCanvas_);
}

// A restart keeps the link resources, templates and preloaded pictures; camera, cards and widgets
// are set up again either way.
engine::Task<> InGameTop::DoInitializeAfterGameStateStart(bool isRestart) {
  if (!isRestart || !HasStage()) { // a story that was told since then has taken it away
    if (InGameQualitySettings::isValid()) InGameQualitySettings::instance()->ApplySetting();
    if (BackGroundManager::isValid()) {
      BackGroundManager::instance()->Disable();
      BackGroundManager::instance()->DestroyBGScreenRenderer();
    }
  }
  InGameCameraManager::Create(*loader_, &manager->Object());
  co_await Until([] { return !InGameCameraManager::isLoading(); });
  if (InGameCameraManager* camera = InGameCameraManager::instance()) {
    // The camera manager has just been created again, so its events have to be connected again
    // too.
    cameraTypes_ = camera->onChangeType.Connect({this, &InGameTop::OnChangeCameraType});
    cameraEvents_ = camera->onProceduralEvent.Connect({this, &InGameTop::OnProceduralCameraEvent});
  }
  if (!isRestart) co_await InGameLinkResources::Create(*loader_);
  co_await DoInitializeStage();
  if (!isRestart) {
    co_await manager->PreloadFx();
    templates = std::make_unique<InGameTemplates>(*this);
    templates->Initialize();
    co_await DoPreloadImage();
  }

  Hide(cmp_BossStatus);
  InitializeCards();
  // The cards' stage objects take several frames to be ready; the camera and the widgets below
  // wait for them.
  co_await Until([this] { return IsInitializedStageObject(); });
  manager->camera->Change(InGameCamera::Type::Default);
  cmp_ActiveCharacter->Setup(nullptr);
  cmp_Timeline->SetVisible(false);
  ChangeBGM(1);

  const InGamePlayer* self = manager->entities->self();
  const GameSide side = self ? self->side() : GameSide::None;
  cmp_Offers->OnInitializeAfter(side);
  // The rival gets the opposite side: A becomes B and B becomes A. None, the value when there is
  // no own player, is passed on unchanged.
  cmp_OffersRival->OnInitializeAfter(side == GameSide::A ? GameSide::B : side == GameSide::B ? GameSide::A : side);
  cmp_Overlay->OnInitializeAfter();
  cmp_MultiDeck->OnInitializeAfter();
  cmp_Header->OnInitializeAfter();
  Show(go_StampSlideMenu, manager->isMultiPlay());
  cmp_BossStatus->OnInitializedAfterWithBossHeader();
  if (isRunningAutoCoop()) {
    AutoBlocker::Raise(cmp_StampSlideMenu);
    AutoBlocker::Raise(cmp_AutoMenu);
  }
}

bool InGameTop::HasStage() {
  return StageGroundManager::isValid() && StageGroundManager::instance()->sceneSettings;
}

engine::Task<> InGameTop::DoInitializeStage() {
  if (!StageGroundManager::isValid()) co_return;
  // The wave is at least 1, also while waveNow is still 0 or there is no game yet.
  const int32_t wave = manager->playerGame ? std::max(manager->playerGame->waveNow, 1) : 1;
  const std::string name = QuorinResourceUtility::ToStageName(InGameExtension::GetStageID(*manager, wave));
  const engine::Ref<StageGroundManager> stage = StageGroundManager::instance();
  // A rematch on the same stage finds it loaded and skips the scene.
  if (HasStage() && stage->stageName == name) co_return;
  stage->LoadStageScene(name);
  // Also ends when the stage or its loader has gone, so the page can't wait forever for a scene
  // that nobody loads any more.
  co_await Until([stage] { return !stage || !stage->loader || !stage->loader->isLoading(); });
}

void InGameTop::OnPageStart() {
  Start();
}

void InGameTop::Start() {
  // Runs once per battle, however often it is called; DoRestart clears the flag. The Start state
  // is finished only if the game is still in it.
  if (std::exchange(isPageStarted, true)) return;
  InGamePlayerGame* game = manager ? manager->playerGame.get() : nullptr;
  if (game && game->gameState == GameState::Start) game->FinishGameState(GameState::Start);
  if (StoryManager::isValid()) StoryManager::instance()->isStoryBattle = false;
}

engine::Task<> InGameTop::DoStartUnseen() {
  co_await Until([this] { return manager && manager->playerGame; });
  InitializeCards();
  co_await Until([this] { return IsInitializedStageObject(); });
  // Not awaited, unlike in the setup with a screen: the battle starts while the effects are still
  // loading.
  manager->StartTask(manager->PreloadFx());
  Start();
}

// Back from the result of a battle, to fight it again.
engine::Task<> InGameTop::OnReturn(PageEvent& ev) {
  if (ev.page == "InGameBattleResult") {
    if (manager && manager->isSimulator()) co_return;
    co_await DoRestart();
  }
  co_await engine::NextFrame();
}

engine::Task<> InGameTop::DoRestart() {
  // Cleared so that Start works again for the new battle.
  isPageStarted = false;
  const engine::Ref<UISystemManager> ui = UISystemManager::instance();
  ui->FadeOut(false);
  co_await Until([ui] { return !ui || ui->isFadeOut(); });
  InGameManager::Create();
  // Binds the page to the manager just created. If that fails, the screen is faded in again before
  // the message, or it would stay dark.
  if (!InitializeBeforeGameStateStart()) {
    ui->FadeIn();
    PageManager::instance()->OpenSystemMessageAndChangeHomeTop(Words("ingame_system", 1));
    co_return;
  }
  // The setup that follows reads the new game, so it waits until that game exists and has reached
  // its Start state.
  co_await Until([this] { return manager->playerGame && manager->playerGame->gameState == GameState::Start; });
  co_await DoInitializeAfterGameStateStart(true);
  co_await PageManager::instance()->DoClearMemoryHeavy();
  ChangeBGM(1);
}

engine::Task<> InGameTop::OnFinalize(PageEvent&) {
  SetSection(GameManager::IngameSection::None);
  cmp_Overlay->OnFinalize();
  if (manager) manager->ResetSpeed();
  if (RenderManager::isValid()) RenderManager::instance()->mainCamera->SetEnabled(true);
  FinishInputArea();
  overlayCanvas_.Release();
  // The back canvas finishes its work while its canvas still exists; the release follows.
  cmp_BackCanvas->Finish();
  backCanvas_.Release();
  overlayCanvas_ = backCanvas_ = {};
  InGameLinkResources::Destroy();
  if (StageGroundManager::isValid()) {
    StageGroundManager::instance()->Reset();
    co_await engine::World::Current().LoadAndWait("Empty");
  }
  if (InGameQualitySettings::isValid()) InGameQualitySettings::instance()->ResetSetting();
  // Comes last, when the stage has been reset and its scene replaced by the empty one, so that
  // what they held can be cleared as well.
  co_await PageManager::instance()->DoClearMemoryHeavy();
}

// Repeats two steps of OnFinalize, so that input and speed are restored even if the page goes
// without it.
void InGameTop::OnTeardown() {
  FinishInputArea();
  if (manager) manager->ResetSpeed();
  Page::OnTeardown();
}

// Its parts, for others

void InGameTop::SetUIGroupVisible(bool isVisible) {
  const bool isShown = isVisible && manager && !InGameExtension::IsHideUI(*manager);
  Show(go_Group, isShown);
  // The back canvas is not part of go_Group, so it has to be switched along with it.
  if (backCanvas_.isValid()) backCanvas_.gameObject->SetActive(isShown);
}

void InGameTop::SetBlocker(bool isEnabled) {
  Show(cmp_Blocker, isEnabled);
  // The overlay canvas lies in front of the page, out of the blocker's reach, so its own raycaster
  // is switched off while the blocker is up.
  if (overlayCanvas_.isValid()) overlayCanvas_.raycaster->SetEnabled(!isEnabled);
}

void InGameTop::OnEndGame() {
  SetUIGroupVisible(false);
  if (hasScreen()) {
    cmp_Overlay->SetEnabledReplay(false);
    Hide(cmp_Overlay->cmp_Configs);
  }
  // Runs without a screen too; cards that have no model are skipped.
  for (const InGameCard* card : manager->entities->cards) {
    if (!card->hasCharacterObject()) continue;
    card->characterObject()->nowAlwaysRimCondition = 0;
    card->characterObject()->ResetRimSettings();
  }
}

void InGameTop::OnInitializedBattleResult() {
  if (cmp_Overlay->cmp_Fade) cmp_Overlay->cmp_Fade->OnInitializedBattleResult();
}

void InGameTop::OnTimeUpStampBattleResult() {
  Hide(go_StampSlideMenu);
}

void InGameTop::SetVisibleSkillInformation(bool isVisible) {
  Show(cmp_SkillInformation, isVisible);
}

void InGameTop::CreateEffect(const std::string& name) {
  if (!EffectManager::isValid() || !hasScreen()) return;
  const auto* canvas = hierarchyData ? hierarchyData->canvasItem.canvas.Get() : nullptr;
  // One step above the page's canvas in the same layer; without a canvas no effect is created.
  if (canvas) EffectManager::instance()->Create(name, &Object(), -1, canvas->sortingLayer, canvas->sortingOrder + 1);
}

void InGameTop::ChangeBGM(int32_t wave) {
  // A negative wave stands for the current one, or for 1 while there is no game: with waveNow at
  // 3, -1 becomes 3.
  if (wave < 0) wave = manager->playerGame ? manager->playerGame->waveNow : 1;
  InGameExtension::ChangeBGM(manager->workerType, wave);
}
