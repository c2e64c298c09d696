#include "app/start/Main.h"

#include "app/start/AppInitializer.h"
#include "app/start/FirstStart.h"
#include "app/start/GameInitializer.h"
#include "assets/load/AssetLoadManager.h"
#include "core/objects/InstantiateManager.h"
#include "core/objects/ResumableTaskRunner.h"
#include "core/objects/UpdateManager.h"
#include "engine/device/Clock.h"
#include "engine/objects/World.h"
#include "net/NetworkTmpl.h"
#include "net/http/HttpClient.h"
#include "sound/MovieManager.h"
#include "sound/SoundManagerEx.h"

using engine::SceneObject;

namespace {

const engine::AtFirstScene configured(engine::AtFirstScene::Before, [] {
  engine::Clock::Current().SetTargetFrameRate(30);
  engine::Scene::Register("Main", [](engine::Scene&) { SceneObject::Create("Main").Add<Main>(); });
  engine::Scene::Register("Empty", [](engine::Scene&) {});
});

} // namespace

void Main::OnCreated() {
  isFirstExecute = true;
  ComponentSingleton::OnCreated();
}

engine::Task<> Main::Start() {
  Object().KeepAcrossScenes();
  co_await engine::World::Current().LoadAndWait("Empty");

  Object().Add<AssetLoadManager>();
  Object().Add<UpdateManager>();
  Object().Add<InstantiateManager>();
  AddNetwork();
  Object().Add<ResumableTaskRunner>();
  Object().Add<SoundManagerEx>();
  Object().Add<MovieManager>();
  AssetLoadManager::enableSingleAsync = false;
  HttpClient::instance()->acceptCompressEnable = true;
  co_await engine::NextFrame();

  Object().Add<AppInitializer>();
  Object().Add<GameInitializer>();
  Object().Add<FirstStart>();
  initializePelmo = true;
}

void Main::AddNetwork() {
  if (!go_Resident) {
    go_Resident = &SceneObject::Create("Resident");
    go_Resident->KeepAcrossScenes();
  } else {
    isFirstExecute = false;
    if (!initializePelmo) return HttpClient::instance()->ClearUndecided();
    HttpClient::instance()->DeleteThis();
    NetworkTmpl::instance()->DeleteThis();
  }
  go_Resident->Add<HttpClient>();
  go_Resident->Add<NetworkTmpl>();
}
