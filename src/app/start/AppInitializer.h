#pragma once

#include <string_view>

#include "engine/objects/SceneObject.h"
#include "engine/tasks/Task.h"

class AssetLoader;

// Loads what every screen needs: the manifest of the shipped bundles, the settings and the master tables. Main adds it
// to its object.
class AppInitializer : public engine::Component {
 public:
  enum class State { Uninitialized, InitializedResources, InitializedAssetBundle };
  static inline State state = State::Uninitialized;
  static constexpr std::string_view APP_VERSION_KEY = "AppVersion";

  void OnCreated() override;
  void OnFirstFrame() override { StartTask(InitializeWithAssetBundle()); }

  COMPONENT(AppInitializer, Component)

 private:
  engine::Task<> InitializeWithAssetBundle();
  engine::Task<> LoadSettings();
  engine::Task<> InitializeScreens();
  static void ApplySettings();
};
