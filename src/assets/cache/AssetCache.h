#pragma once

#include <cstdint>
#include <memory>

#include "assets/cache/AssetObject.h"
#include "assets/cache/BundleObject.h"
#include "assets/files/AssetPath.h"
#include "core/collections/Dictionary.h"

// All bundles and assets that the game has loaded, for whoever asks next. While nothing is being loaded, it lets go of
// what only it still holds: one entry a frame as long as there are too many, or all of them when asked to. Made and
// ended by the asset-load manager.
class AssetCache : public engine::Tracked {
 public:
  template <class T>
  using Entries = Kavik::Collections::AsciiStringKeyDictionary<typename T::Var>;

  int64_t cacheLimitSize = 250 << 20; // 0 for no limit, like the other two
  int bundleCacheLimitCount = 200;
  int assetCacheLimitCount = 300;

  // Each answers a reference that the caller holds from now on, or an empty one when there is nothing.
  BundleObject::Var AddBundle(const AsciiString& name, std::shared_ptr<AssetBundle> asset_bundle, int size);
  BundleObject::Var GetBundle(const AsciiString& name);
  AssetObject::Var AddAsset(const AssetPath& asset_path, std::shared_ptr<engine::Object> obj, AssetObject::Objects objs,
                            BundleObject* bundle_obj, int size);
  AssetObject::Var GetAsset(const AssetPath& asset_path, AssetFits fits);
  template <class T>
  AssetObject::Var GetAsset(const AssetPath& asset_path) {
    return GetAsset(asset_path, &IsAsset<T>);
  }

  // Everything that nobody else holds goes on the next frame without loads.
  void RequestClearCache() { isRequestingClearCache_ = true; }
  bool isRequestingClearCache() const { return isRequestingClearCache_; }

  // Takes an entry out at once; it ends with its last holder.
  void ForceReleaceBundleObject(const AsciiString& name);
  void ForceReleaceAssetObject(AssetObject::Var& asset_obj);

  void OnFrame();
  // Closes all bundles. The loaded assets stay with those who hold them.
  void Dispose();

  int64_t cachedSize() const { return cachedSize_; }
  const Entries<BundleObject>& bundles() const { return bundles_; }
  const Entries<AssetObject>& assets() const { return assets_; }

 private:
  friend class CacheEntry;

  void Enter(CacheEntry& entry, int size);
  void Touch(CacheEntry& entry) { entry.touchID = ++touchID_; }
  template <class T>
  void Evict(Entries<T>& entries, int limitCount);
  // Tells the log of bundles whose counts can never fall again.
  void CheckCounts() const;

  Entries<BundleObject> bundles_;
  Entries<AssetObject> assets_;
  int64_t cachedSize_ = 0;
  int touchID_ = 0;
  bool isRequestingClearCache_ = false;
};
