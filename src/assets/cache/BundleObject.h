#pragma once

#include <memory>
#include <vector>

#include "assets/cache/AssetObject.h"
#include "assets/files/AssetBundle.h"

// An open bundle in the cache. Held by the cache, and by the loads that need it; holds the assets that came from it.
class BundleObject : public RefCountPoolableObject<BundleObject>, public CacheEntry {
 public:
  std::shared_ptr<AssetBundle> assetBundle;
  std::vector<AssetObject::Var> assets;

  void OnPool() override;
};
