/*
 * Empties a pooled bundle: assets first, then the bundle itself, and last its size in the cache.
 */
#include "assets/cache/BundleObject.h"

void BundleObject::OnPool() {
  RefCountPoolableObject::OnPool();
  assets.clear();
  assetBundle.reset();
  LeaveCache();
}
