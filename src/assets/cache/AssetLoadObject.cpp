/*
 * Hands out loads from a pool, already marked as loading, and empties them when their last holder
 * lets go.
 */
#include "assets/cache/AssetLoadObject.h"

#include "core/objects/InstantiateManager.h"
#include "engine/draw/Texture.h"

AssetLoadObject::Var AssetLoadObject::Create() {
  // Falls again in OnPool, so AssetCache can tell whether a load may still hold a bundle.
  heldCount_++;
  Var load;
  load.Create();
  load->isLoading_ = true;
  return load;
}

// Searches objs alone, so it finds nothing unless the load asked for all assets of the bundle.
engine::Texture* AssetLoadObject::FindAlphaTexture() const {
  for (size_t i = 0; asset && i < asset->objs.size(); i++) {
    auto* texture = dynamic_cast<engine::Texture*>(asset->objs[i].get());
    if (texture && texture->Name().ends_with("__a")) return texture;
  }
  return nullptr;
}

void AssetLoadObject::OnInstantiateComplate() {
  instantiatedObject = InstantiateManager::current->instantiatedSceneObject;
}

void AssetLoadObject::OnPool() {
  RefCountPoolableObject::OnPool();
  heldCount_--;
  referred.clear();
  dependencies.clear();
  bundle.Release();
  asset.Release();
  instantiatedObject = nullptr;
  isLoading_ = false;
}
