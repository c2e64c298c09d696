#include "app/start/AppInitializer.h"

#include "app/start/Main.h"
#include "assets/load/AssetLoader.h"
#include "data/tables/ContainerLoader.h"

engine::Task<> AppInitializer::InitializeWithAssetBundle() {
  AssetLoadManager& manager = *AssetLoadManager::instance();
  manager.LoadInternalManifest(true, true);
  co_await engine::Until([&manager] { return !manager.isLoading(); });

  engine::SceneObject& main = Main::instance()->Object();
  auto& settings = Object().Add<AssetLoader>();
  for (const char* name : {"global_settings", "out_game_settings"}) {
    settings.LoadAndInstantiate<engine::SceneObject>(AssetPath(std::string("xor/one/settings/") + name), &main, -1,
                                                     AssetLoadFlag::UseBundle);
  }
  co_await settings.Wait();
  co_await main.Add<ContainerLoader>().Wait();
  state = State::InitializedAssetBundle;
}
