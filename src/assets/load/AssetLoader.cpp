/*
 * Passes load requests to the asset-load manager in this loader's name and counts what is under
 * way. The Hold from Add or CountLoad keeps loadingCount_ raised until it is given back, and Wait
 * ends once the count is zero. LoadScene takes a count of its own, which OpenScene carries as a
 * task through the load and the opening of the scene.
 */
#include "assets/load/AssetLoader.h"

#include <utility>

#include "engine/base/Log.h"
#include "engine/objects/World.h"

engine::Ref<AssetLoadObject> AssetLoader::Load(AssetLoadManager::Request request) {
  request.loader = this;
  request.onComplate = ForThisUse(std::move(request.onComplate));
  request.onInstantiated = ForThisUse(std::move(request.onInstantiated));
  return AssetLoadManager::instance()->Load(std::move(request)).obj();
}

engine::Task<> AssetLoader::Wait() {
  co_await engine::Until([this] { return !isLoading(); });
}

// The wrapper remembers the use it was made in. Made while uses_ is 3, it drops the action if
// OnUseEnded has raised that to 4 meanwhile.
engine::Callback<void()> AssetLoader::ForThisUse(engine::Callback<void()> action) {
  if (!action) return nullptr;
  return {this, [this, use = uses_, action = std::move(action)] {
            if (use == uses_) action();
          }};
}

engine::Hold AssetLoader::CountLoad() {
  loadingCount_++;
  return engine::Hold([self = engine::Ref<AssetLoader>(this)] {
    if (AssetLoader* loader = self.Get()) loader->loadingCount_--;
  });
}

engine::Hold AssetLoader::Add(const AssetLoadObject::Var& asset_load_obj) {
  AddAssetLoadObject(asset_load_obj);
  return CountLoad();
}

void AssetLoader::LoadScene(const AssetPath& asset_path, bool is_additive, engine::Callback<void()> on_complate,
                            bool is_additive_scene_active, AssetLoadFlag load_flag) {
  // Taken before the load starts, so that the count can't touch zero between the end of the load
  // and the opening of the scene.
  engine::Hold loading = CountLoad();
  const engine::Ref<AssetLoadObject> load =
      Load<engine::Object>(asset_path, load_flag | AssetLoadFlag::NoLoadAsset | AssetLoadFlag::UseBundle);
  StartTask(OpenScene(AssetLoadObject::Var(load.Get()), asset_path, is_additive, is_additive_scene_active,
                      std::move(on_complate), std::move(loading)));
}

engine::Task<> AssetLoader::OpenScene(AssetLoadObject::Var load, AssetPath asset_path, bool is_additive,
                                      bool is_additive_scene_active, engine::Callback<void()> on_complate,
                                      engine::Hold loading) {
  co_await engine::Until([&load] { return !load->isLoading(); });
  const std::string name = (asset_path.asset.isEmpty() ? asset_path.bundle : asset_path.asset).ToString();
  if (!load->bundle) {
    engine::LogError("Load", "the scene " + name + " can't be opened without its bundle");
    co_return;
  }
  engine::World& world = engine::World::Current();
  co_await world.LoadAndWait(name, is_additive ? engine::LoadScene::Add : engine::LoadScene::Replace);
  // Given back before the notice and on_complate, so that both find this scene no longer counted.
  loading.GiveBack();
  if (engine::Scene* scene = is_additive_scene_active ? world.FindScene(name) : nullptr) world.SetActiveScene(*scene);
  OnLoadSceneComplate(asset_path, *load.obj(), name);
  load->referred.clear();
  load->bundle.Release();
  on_complate();
}
