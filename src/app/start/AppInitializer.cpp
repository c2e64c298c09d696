#include "app/start/AppInitializer.h"

#include <algorithm>
#include <string>
#include <vector>

#include "app/start/Main.h"
#include "assets/load/AssetLoader.h"
#include "data/player/PlayerPrefsWrapper.h"
#include "data/tables/ContainerLoader.h"
#include "engine/base/Log.h"
#include "engine/device/Application.h"
#include "settings/FeatureSettings.h"
#include "settings/GlobalSettings.h"
#include "settings/OutGameSettings.h"
#include "shared/backgrounds/BackGroundManager.h"
#include "shared/dialogs/PageScreens.h"
#include "shared/download/DownloadManager.h"
#include "sound/SoundManagerEx.h"
#include "sound/SoundSettings.h"
#include "stage/render/InGameQualitySettings.h"
#include "stage/settings/InGameSettings.h"
#include "ui/root/UIManager.h"
#include "ui/widgets/LongDownableButton.h"

namespace {

struct Settings {
  std::string name;
  bool (*isThere)();
  void (*addUsual)(engine::SceneObject& object);
};

template <class Class>
Settings Named(const char* name) {
  return {name, &Class::isValid, [](engine::SceneObject& object) { object.Add<Class>(); }};
}

const Settings all[] = {
    Named<GlobalSettings>("global_settings"),  Named<OutGameSettings>("out_game_settings"),
    Named<InGameSettings>("in_game_settings"), Named<InGameQualitySettings>("in_game_quality_settings"),
    Named<SoundSettings>("sound_settings"),    Named<FeatureSettings>("feature_settings")};

void LoadMissing(AssetLoader& loader, engine::SceneObject& parent, AssetLoadFlag flags) {
  for (const Settings& settings : all) {
    if (settings.isThere()) continue;
    loader.LoadAndInstantiate<engine::SceneObject>(AssetPath("xor/one/settings/" + settings.name), &parent, -1,
                                                   flags | AssetLoadFlag::UseBundle | AssetLoadFlag::IgnoreError);
  }
}

bool AreAllThere() {
  return std::ranges::all_of(all, [](const Settings& settings) { return settings.isThere(); });
}

} // namespace

void AppInitializer::OnCreated() {
  state = State::Uninitialized;
}

engine::Task<> AppInitializer::InitializeWithAssetBundle() {
  AssetLoadManager& manager = *AssetLoadManager::instance();
  manager.LoadInternalManifest(true, true);
  co_await engine::Until([&manager] { return !manager.isLoading(); });
  co_await LoadSettings();
  ApplySettings();

  std::vector<engine::TaskHandle> others; // beside the tables
  others.push_back(StartTask(SoundManagerEx::instance()->DoInitialize()));
  others.push_back(StartTask(InitializeScreens()));
  others.push_back(StartTask(BackGroundManager::instance()->DoInitialize()));
  co_await Main::instance()->Object().Add<ContainerLoader>().Wait();
  ContainerLoader::MissingTables(); // the log tells of them
  for (const engine::TaskHandle& other : others) co_await engine::Ended(other);
  state = State::InitializedAssetBundle;
  PlayerPrefsWrapper::SetString(APP_VERSION_KEY, engine::Application::Current().Version());
}

engine::Task<> AppInitializer::InitializeScreens() {
  co_await UIManager::instance()->DoInitialize();
  PageScreens::Attach(*PageManager::instance()); // from now on there are dialogs
  co_await DownloadManager::instance()->LoadTipsScreen();
}

void AppInitializer::ApplySettings() {
  const GlobalSettings& settings = GlobalSettings::Current();
  AssetLoadManager& assets = *AssetLoadManager::instance();
  assets.deleteStorageOnLoadBundleError = settings.deleteStorageOnLoadBundleError;
  assets.downloadTimeout = settings.downloadTimeout;
  UIManager::instance()->SetDragThreshold(settings.uiDragThreshould);
  LongDownableButton::defaultLongDownTime = settings.uiLongDownTime;
}

// Nothing works without them: what can't be read is replaced by what came with the program, at worst by the usual.
engine::Task<> AppInitializer::LoadSettings() {
  engine::SceneObject& main = Main::instance()->Object();
  auto& loader = Object().Add<AssetLoader>();
  LoadMissing(loader, main, AssetLoadFlag::None);
  co_await loader.Wait();
  if (AreAllThere()) co_return;

  engine::LogError("start", "settings can't be read; those that came with the program take their place");
  LoadMissing(loader, main, AssetLoadFlag::ShippedOnly | AssetLoadFlag::NoSave);
  co_await loader.Wait();
  for (const Settings& settings : all) {
    if (!settings.isThere()) settings.addUsual(main);
  }
}
