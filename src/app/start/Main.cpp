/*
 * Builds the client's lasting objects in a fixed order and hands over to AppInitializer and
 * GameInitializer. Before the first scene the scenes "Main" and "Empty" are registered by name;
 * loading "Main" creates the component, whose first frame starts three coroutines side by side.
 * Start does the building, Hurry lifts the frame limit meanwhile, and KeepPreferences saves for as
 * long as the object lives. The network components sit on an object of their own, so a later start
 * finds them again and AddNetwork decides whether to keep or renew them.
 */
#include "app/start/Main.h"

#include "app/start/AppInitializer.h"
#include "app/start/GameInitializer.h"
#include "assets/load/AssetLoadManager.h"
#include "core/objects/InstantiateManager.h"
#include "core/objects/ResumableTaskRunner.h"
#include "core/objects/UpdateManager.h"
#include "engine/base/Hold.h"
#include "engine/device/Clock.h"
#include "engine/draw/Camera.h"
#include "engine/files/Preferences.h"
#include "engine/objects/World.h"
#include "net/NetworkTmpl.h"
#include "net/http/HttpClient.h"
#include "net/social/SocialsvClient.h"
#include "shared/backgrounds/BackGroundManager.h"
#include "shared/download/DownloadManager.h"
#include "sound/SoundManagerEx.h"
#include "stage/effect/EffectManagerEx.h"
#include "stage/model/CharaModel.h"
#include "stage/render/RenderManager.h"
#include "stage/render/ScreenEffect.h"
#include "stage/scene/ZWriteFloor.h"
#include "ui/movies/MovieManager.h"
#include "ui/navigation/PageManager.h"
#include "ui/root/UIManager.h"

using engine::SceneObject;

namespace {

const engine::AtFirstScene configured(engine::AtFirstScene::Before, [] {
  // This is the usual rate that Hurry reads, suspends and gives back.
  engine::Clock::Current().SetTargetFrameRate(30);
  EffectManager::nameToPath = [](std::string_view name) {
    return AssetPath(AssetPacking::one, AssetEncrypt::off, AsciiString("effect"), AsciiString(name));
  };
  // Each load of "Main" creates a new object with a new Main, which is how a reset gets the game
  // going again.
  engine::Scene::Register("Main", [](engine::Scene&) { SceneObject::Create("Main").Add<Main>(); });
  engine::Scene::Register("Empty", [](engine::Scene&) {
    // On the way through Start this scene is loaded before AddScreens has run, so there may be no
    // RenderManager yet.
    if (RenderManager::isValid()) RenderManager::instance()->DisableCameraEffects(true);
    CharaModel::ReplaceMatcapTexAll(nullptr);
  });
});

} // namespace

void Main::OnCreated() {
  // Every new Main begins as a first run; AddNetwork takes that back when it finds the resident
  // object.
  isFirstExecute = true;
  MainObject::OnCreated();
}

void Main::OnFirstFrame() {
  StartTask(Hurry());
  StartTask(Start());
  StartTask(KeepPreferences());
}

// Until the title opens there is nothing to see: no frame waits for its time. Should the start have to wait for a
// server, the device gets its rest back.
engine::Task<> Main::Hurry() {
  engine::Clock& clock = engine::Clock::Current();
  // The capture reads the rate while the Hold is being built, so this must stand above the line
  // that sets 0; the other way round, 0 would be given back at the end.
  const engine::Hold hurry([&clock, usual = clock.TargetFrameRate()] { clock.SetTargetFrameRate(usual); });
  clock.SetTargetFrameRate(0);
  constexpr double longest = 2; // seconds
  co_await engine::Until([&clock, end = clock.RealTime() + longest] {
    // The managers of the pages come only with AddScreens, while this is already being asked,
    // hence the checks for null.
    const auto pages = PageManager::instance();
    const PageHierarchy::Data* title = pages && pages->mainContext ? pages->mainContext->hierarchy.last() : nullptr;
    return clock.RealTime() > end || (title && title->canvasItem.isOpen());
  });
}

engine::Task<> Main::Start() {
  AddClearCamera();
  // Without this the object would go with the scene "Main" when "Empty" replaces it.
  Object().KeepAcrossScenes();
  co_await engine::World::Current().LoadAndWait("Empty");

  // Must be read before AddNetwork, which creates the resident object.
  const bool isFirst = !go_Resident;
  Object().Add<AssetLoadManager>();
  Object().Add<DownloadManager>().Initialize();
  if (isFirst) co_await DownloadManager::instance()->LoadTemporaryAssetBundleURL();
  Object().Add<UpdateManager>();
  Object().Add<InstantiateManager>();
  AddNetwork();
  Object().Add<ResumableTaskRunner>();
  Object().Add<SoundManagerEx>();
  Object().Add<MovieManager>();
  AssetLoadManager::enableSingleAsync = false;
  // HttpClient exists only from AddNetwork on.
  HttpClient::instance()->acceptCompressEnable = true;
  AddScreens();
  // Leaves the screens just made one frame before the clear camera goes off and UIManager is asked
  // to fade.
  co_await engine::NextFrame();

  clearCamera->SetEnabled(false);
  UIManager::instance()->FadeOutStart();
  Object().Add<AppInitializer>();
  Object().Add<GameInitializer>();
  // Set for the next start: unless somebody clears it before then, AddNetwork replaces both
  // network components.
  initializePelmo = true;
}

// What the player has chosen outlives a crash.
engine::Task<> Main::KeepPreferences() {
  constexpr double interval = 3; // seconds
  for (;;) {
    co_await engine::UnscaledSeconds(interval);
    // The save is awaited, so two never overlap, and the three seconds count from the end of the
    // last one.
    co_await engine::Preferences::Current().SaveBeside();
  }
}

void Main::AddClearCamera() {
  if (!clearCamera) {
    clearCamera = &SceneObject::Create("ClearCamera").Add<engine::Camera>();
    clearCamera->backgroundColor = UIManager::ClearColor;
    // With no layers it draws no objects and only fills the screen with its color.
    clearCamera->layers = 0;
    clearCamera->depth = -100; // whatever else is drawn lies above it
    clearCamera->Object().KeepAcrossScenes();
  }
  clearCamera->SetEnabled(true);
}

void Main::AddScreens() {
  SceneObject::Create("RenderManager", &Object()).Add<RenderManager>();
  SceneObject::Create("ZWriteFloorManager", &Object()).Add<ZWriteFloorManager>();
  SceneObject& screens = SceneObject::Create("UIManager", &Object());
  screens.Add<UIManager>();
  screens.Add<PageManager>();
  SceneObject::Create("EffectManager", &Object()).Add<EffectManagerEx>();
  screens.Add<ScreenEffect>();
  SceneObject::Create("BackGroundManager", &Object()).Add<BackGroundManager>();
}

void Main::AddNetwork() {
  if (!go_Resident) {
    // It has no parent, so it stays when Reset destroys Main's object with all that hangs below
    // it.
    go_Resident = &SceneObject::Create("Resident");
    go_Resident->KeepAcrossScenes();
  } else {
    isFirstExecute = false;
    if (!initializePelmo) {
      // The managers are new: they follow the player's data from its beginning.
      if (SocialsvClient* client = NetworkTmpl::isoc()) client->DiffMgr = nullptr;
      // Returns before the two Add calls below, since the kept object still has both components.
      return HttpClient::instance()->ClearUndecided();
    }
    HttpClient::instance()->DeleteThis();
    NetworkTmpl::instance()->DeleteThis();
  }
  go_Resident->Add<HttpClient>();
  go_Resident->Add<NetworkTmpl>();
}
