/*
 * Tears the running game down and loads the scene "Main" again. Start destroys Main's object
 * first, then the pools, singletons and statics, with a frame after each stage.
 */
#include "app/start/Reset.h"

#include "app/start/Main.h"
#include "core/objects/ObjectPool.h"
#include "core/objects/SceneObjectPool.h"
#include "core/objects/Singleton.h"
#include "engine/base/Statics.h"
#include "engine/draw/Camera.h"
#include "engine/objects/World.h"

namespace {

const engine::AtFirstScene scene(engine::AtFirstScene::Before, Reset::RegisterScene);

} // namespace

void Reset::RegisterScene() {
  engine::Scene::Register("Reset", [](engine::Scene&) { engine::SceneObject::Create("Reset").Add<Reset>(); });
}

engine::Task<> Reset::Start() {
  if (Main::isValid()) {
    if (Main::clearCamera) Main::clearCamera->SetEnabled(true);
    engine::Destroy(&Main::instance()->Object());
    // The destroyed components may still use pools and singletons as they go, so these are deleted
    // a frame later.
    co_await engine::NextFrame();
  }
  SceneObjectPoolBase::DeleteAllPools();
  ObjectPoolBase::DeleteAllPools();
  SingletonBase::DeleteAll();
  engine::ClearStatics();
  co_await engine::NextFrame();
  engine::World::Current().Load("Main");
}
