/*
 * Tells singleton assets when they enter the cache and when they leave it, and empties the entry
 * for its next use.
 */
#include "assets/cache/AssetObject.h"

#include <algorithm>
#include <utility>

#include "assets/ISingletonAsset.h"

namespace {

void Tell(const AssetObject& asset, void (ISingletonAsset::*what)()) {
  const auto tell = [what](engine::Object* object) {
    if (auto* singleton = dynamic_cast<ISingletonAsset*>(object)) (singleton->*what)();
  };
  // Without a list there is only the one object to tell; with one, obj itself isn't told
  // separately.
  if (asset.objs.empty()) {
    tell(asset.obj.get());
  } else {
    for (const auto& object : asset.objs) tell(object.get());
  }
}

} // namespace

bool AssetObject::IsWhole() const {
  return obj && !obj->IsRetired() && std::ranges::none_of(objs, [](const auto& object) { return object->IsRetired(); });
}

void AssetObject::SetInstances() {
  isInstance_ = true;
  Tell(*this, &ISingletonAsset::_SetInstance);
}

void AssetObject::ClearInstances() {
  if (std::exchange(isInstance_, false)) Tell(*this, &ISingletonAsset::_ClearInstance);
}

void AssetObject::OnPool() {
  RefCountPoolableObject::OnPool();
  // Has to come before the objects are dropped, since it still calls them.
  ClearInstances();
  objs.clear();
  obj.reset();
  LeaveCache();
}
