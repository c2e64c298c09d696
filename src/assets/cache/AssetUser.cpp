/*
 * Keeps references to loads in a list, finds finished ones by path, and shares or hands them over
 * between holders.
 */
#include "assets/cache/AssetUser.h"

#include <algorithm>
#include <utility>

#include "assets/load/AssetLoadManager.h"
#include "assets/load/AssetLoader.h"

engine::Ref<AssetLoadObject> AssetUser::FindLoaded(const AssetPath& asset_path, AssetFits fits) const {
  if (assetLoadObjects_.empty() || !AssetLoadManager::isValid()) return nullptr;
  // The cache turns the path into an entry, which is then compared with those of the loads. Asking
  // also counts as a use of the asset.
  const AssetObject::Var cached = AssetLoadManager::instance()->cache().GetAsset(asset_path, fits);
  if (!cached) return nullptr;
  for (const AssetLoadObject::Var& load : assetLoadObjects_) {
    if (load->asset.obj() == cached.obj() && !load->isLoading()) return load.obj();
  }
  return nullptr;
}

void AssetUser::ReleaseAssetLoadObject(engine::Ref<AssetLoadObject>& load_obj) {
  // A load that was added twice loses only one of its places here.
  const auto found = std::ranges::find(assetLoadObjects_, load_obj.Get(), &AssetLoadObject::Var::obj);
  if (!load_obj || found == assetLoadObjects_.end()) return;
  const AssetLoadObject::Var released = std::move(*found); // ends when the list is in order again
  assetLoadObjects_.erase(found);
  load_obj = nullptr;
}

void AssetUser::ReleaseAllAssetLoadObjects() {
  // The member is empty before the first load ends, so whatever that sets off finds no
  // half-cleared list.
  std::exchange(assetLoadObjects_, {}).clear();
}

void AssetUser::Share(const AssetLoader* loader) {
  if (!loader) return;
  // A copy, because the loader may be this very object, and a vector can't insert a range of its
  // own.
  const std::vector<AssetLoadObject::Var> loads = loader->assetLoadObjects_;
  assetLoadObjects_.insert(assetLoadObjects_.end(), loads.begin(), loads.end());
}

void AssetUser::Transfer(AssetLoader* loader, engine::Ref<AssetLoadObject>& asset_load_obj) {
  if (!asset_load_obj || !loader || loader == this) return;
  // Held here before the loader lets go, so the count never falls to zero in between.
  AddAssetLoadObject(AssetLoadObject::Var(asset_load_obj.Get()));
  loader->ReleaseAssetLoadObject(asset_load_obj);
}
