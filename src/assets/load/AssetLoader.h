#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "assets/files/AssetPath.h"
#include "engine/objects/Component.h"
#include "engine/tasks/Task.h"

// Loads assets for the feature that adds it to an object, and holds them as long as it lives.
class AssetLoader : public engine::Component {
 public:
  template <class T>
  void Load(const AssetPath& asset_path) {
    Load(asset_path, [](engine::Object& asset) { return dynamic_cast<T*>(&asset) != nullptr; });
  }

  bool isLoading() const { return loadingCount_ > 0; }
  // Ends when nothing is being loaded any more.
  engine::Task<void> Wait();

  void OnTeardown() override;

  COMPONENT(AssetLoader, Component)

 private:
  void Load(const AssetPath& asset_path, const std::function<bool(engine::Object&)>& fits);

  int loadingCount_ = 0;
  std::vector<std::shared_ptr<engine::Object>> assets_;
};
