#pragma once

#include <vector>

#include "assets/cache/AssetLoadObject.h"
#include "assets/files/AssetPath.h"

class AssetLoader;

// Holds loads for its scene object: what they loaded stays as long as this component, or until it lets go.
class AssetUser : public engine::Component {
 public:
  using Component::Get;
  static AssetUser& Get(engine::SceneObject& go) { return go.GetOrAdd<AssetUser>(); }

  void AddAssetLoadObject(AssetLoadObject::Var asset_load_obj) {
    assetLoadObjects_.push_back(std::move(asset_load_obj));
  }
  // The finished load of the path that it holds, or null.
  template <class T>
  engine::Ref<AssetLoadObject> GetAssetLoadObject(const AssetPath& asset_path) const {
    return FindLoaded(asset_path, &IsAsset<T>);
  }

  // Takes the caller's variable and clears it; a load that isn't its own stays.
  void ReleaseAssetLoadObject(engine::Ref<AssetLoadObject>& load_obj);
  void ReleaseAllAssetLoadObjects();

  // Holds all that the loader holds, too.
  void Share(const AssetLoader* loader);
  // Takes one load over from the loader, and clears the caller's variable.
  void Transfer(AssetLoader* loader, engine::Ref<AssetLoadObject>& asset_load_obj);

  void OnTeardown() override { ReleaseAllAssetLoadObjects(); }

  COMPONENT(AssetUser, Component)

 private:
  engine::Ref<AssetLoadObject> FindLoaded(const AssetPath& asset_path, AssetFits fits) const;

  std::vector<AssetLoadObject::Var> assetLoadObjects_;
};
