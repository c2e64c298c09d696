#pragma once

#include "engine/base/Ref.h"

class AssetCache;

// What the cache notes on a bundle or an asset that went through it.
class CacheEntry {
 public:
  int size = 0;    // in bytes; counts for the cache until the last holder has let go
  int touchID = 0; // grows with every use: the smallest one was not used for the longest time

 protected:
  void LeaveCache();

 private:
  friend class AssetCache;

  engine::Ref<AssetCache> cache_;
};
