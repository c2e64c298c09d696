#pragma once

#include <memory>
#include <vector>

#include "assets/cache/CacheEntry.h"
#include "core/objects/ObjectPool.h"
#include "engine/objects/Object.h"

// Whether an asset is of the class that a load asks for.
using AssetFits = bool (*)(engine::Object& asset);
template <class T>
bool IsAsset(engine::Object& asset) {
  return dynamic_cast<T*>(&asset) != nullptr;
}

// An asset in the cache. Held by the cache, by the bundle that it came from as long as that is open, and by every load
// that asked for it. Assets that refer to it, and copies made of it, keep the object itself alive beyond that.
class AssetObject : public RefCountPoolableObject<AssetObject>, public CacheEntry {
 public:
  using Objects = std::vector<std::shared_ptr<engine::Object>>;

  std::shared_ptr<engine::Object> obj;
  Objects objs; // all assets of the bundle, when the load asked for them

  // False once somebody destroyed one of them.
  bool IsWhole() const;
  // Tells those that are the one instance of their class. ClearInstances does nothing a second time.
  void SetInstances();
  void ClearInstances();

  void OnPool() override;

 private:
  bool isInstance_ = false;
};
