#pragma once

#include <string_view>
#include <vector>

#include "assets/cache/BundleObject.h"
#include "engine/objects/SceneObject.h"

namespace engine {
class Texture;
}

// One load, for whoever asked for it: first under way, then with the asset, which stays loaded as long as somebody
// holds this. The asset-load manager makes and fills it.
class AssetLoadObject : public RefCountPoolableObject<AssetLoadObject> {
 public:
  BundleObject::Var bundle; // while the load keeps it
  AssetObject::Var asset;   // none after a failure
  std::vector<Var> dependencies;
  AssetObject::Objects referred;                       // what a scene will refer to, until it is open
  engine::Ref<engine::SceneObject> instantiatedObject; // the copy that the load was asked to make

  static Var Create();
  // How many there are in the whole game.
  static int HeldCount() { return heldCount_; }

  bool isLoading() const { return isLoading_; }
  void EndLoading() { isLoading_ = false; }

  // The copy if there is one, else the asset; null when it is no T.
  template <class T>
  T* GetAsset() const {
    if (instantiatedObject) return dynamic_cast<T*>(static_cast<engine::Object*>(instantiatedObject.Get()));
    return asset ? dynamic_cast<T*>(asset->obj.get()) : nullptr;
  }
  // Among all assets of the bundle, where the load asked for them.
  template <class T>
  T* FindAsset(std::string_view name) const {
    for (size_t i = 0; asset && i < asset->objs.size(); i++) {
      T* found = dynamic_cast<T*>(asset->objs[i].get());
      if (found && found->Name() == name) return found;
    }
    return nullptr;
  }
  engine::Texture* FindAlphaTexture() const; // "…__a"

  // Takes over the copy that the instantiate manager has made.
  void OnInstantiateComplate();
  void OnPool() override;

 private:
  static inline int heldCount_ = 0;

  bool isLoading_ = false;
};
