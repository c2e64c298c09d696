/*
 * Keeps loaded bundles and assets in two lists, each entry with its size and the number of its
 * last use. Adding or finding one touches it and hands out a reference. An entry with a count of
 * one is held by its list alone, and OnFrame may let go of it. Its size leaves the total only when
 * the last holder lets go, through LeaveCache.
 */
#include "assets/cache/AssetCache.h"

#include <utility>

#include "assets/cache/AssetLoadObject.h"
#include "engine/base/Log.h"
#include "engine/device/Clock.h"
#include "engine/draw/DrawStatistics.h"

namespace {

// The size of an entry is that of its file. Pictures take several times as much as soon as they can be drawn.
constexpr int64_t mostTextureBytes = 400 << 20;

AsciiString KeyOf(const AssetPath& path) {
  AsciiString key;
  path.ToAsciiString(key);
  return key;
}

// Lets go of an entry when the list is in order again: ending an asset may lead back here.
template <class T>
void Release(AssetCache::Entries<T>& entries, int index) {
  const typename T::Var released = std::move(entries.list.datas[index].value);
  entries.RemoveAt(index);
}

template <class T>
void ReleaseUnused(AssetCache::Entries<T>& entries) {
  for (int i = 0; i < entries.list.Count();) {
    // One reference is the list's own. After a release i stays where it is, since another entry
    // may stand there now.
    if (entries.list.datas[i].value->GetRefCount() == 1) {
      Release<T>(entries, i);
    } else {
      i++;
    }
  }
}

} // namespace

// Runs when the entry goes back to its pool. Until then its size counts, even if the cache took it
// out long before; without a cache there is nothing to subtract from.
void CacheEntry::LeaveCache() {
  if (AssetCache* cache = cache_.Get()) cache->cachedSize_ -= size;
  cache_ = nullptr;
  size = touchID = 0;
}

void AssetCache::Enter(CacheEntry& entry, int size) {
  entry.cache_ = this;
  entry.size = size;
  cachedSize_ += size;
  Touch(entry);
}

BundleObject::Var AssetCache::AddBundle(const AsciiString& name, std::shared_ptr<AssetBundle> asset_bundle, int size) {
  BundleObject::Var bundle;
  bundle.Create();
  bundle->assetBundle = std::move(asset_bundle);
  Enter(*bundle.obj(), size);
  bundles_.list.SetCapacity(bundleCacheLimitCount + 16);
  bundles_.Add(name, bundle);
  return bundle;
}

BundleObject::Var AssetCache::GetBundle(const AsciiString& name) {
  BundleObject::Var bundle = bundles_.Item(name);
  if (bundle) Touch(*bundle.obj());
  return bundle;
}

AssetObject::Var AssetCache::AddAsset(const AssetPath& asset_path, std::shared_ptr<engine::Object> obj,
                                      AssetObject::Objects objs, BundleObject* bundle_obj, int size) {
  AssetObject::Var asset;
  if (!obj || obj->IsRetired()) return asset;
  asset.Create();
  asset->obj = std::move(obj);
  asset->objs = std::move(objs);
  Enter(*asset.obj(), size);
  // The bundle holds the asset too, so its count stays above one and Evict passes it over until
  // the bundle is gone.
  if (bundle_obj) bundle_obj->assets.push_back(asset);
  assets_.list.SetCapacity(assetCacheLimitCount + 16);
  // One path may stand for several assets; GetAsset picks the one whose class fits.
  assets_.AddMulti(KeyOf(asset_path), asset);
  asset->SetInstances();
  return asset;
}

AssetObject::Var AssetCache::GetAsset(const AssetPath& asset_path, AssetFits fits) {
  const AsciiString key = KeyOf(asset_path);
  int index, last;
  if (!assets_.GetMultiIndexes(key, index, last)) return {};
  for (; index <= last; index++) {
    const auto& entry = assets_.list.datas[index];
    if (entry.key != key || !fits(*entry.value->obj)) continue;
    if (entry.value->IsWhole()) {
      Touch(*entry.value.obj());
      return entry.value;
    }
    // Somebody destroyed an object of it, so the entry goes and the caller gets nothing, as if it
    // weren't loaded. The search ends here because index and last no longer fit the list.
    Release<AssetObject>(assets_, index);
    break;
  }
  return {};
}

void AssetCache::ForceReleaceBundleObject(const AsciiString& name) {
  const int index = bundles_.GetKeyIndex(name);
  if (index >= 0) Release<BundleObject>(bundles_, index);
}

// Looks for the entry itself, not for its path, which others may share. The caller's reference
// goes even when the cache doesn't list the asset.
void AssetCache::ForceReleaceAssetObject(AssetObject::Var& asset_obj) {
  const AssetObject* asset = asset_obj.obj();
  for (int i = 0; asset && i < assets_.list.Count(); i++) {
    if (assets_.list.datas[i].value.obj() != asset) continue;
    Release<AssetObject>(assets_, i);
    break;
  }
  asset_obj.Release();
}

void AssetCache::OnFrame() {
  if (std::exchange(isRequestingClearCache_, false)) {
    ReleaseUnused<BundleObject>(bundles_); // first: they hold assets
    ReleaseUnused<AssetObject>(assets_);
    CheckCounts();
  } else if (engine::Clock::Current().FrameNumber() % 2 == 1) {
    Evict<AssetObject>(assets_, assetCacheLimitCount);
  } else {
    Evict<BundleObject>(bundles_, bundleCacheLimitCount);
  }
}

template <class T>
void AssetCache::Evict(Entries<T>& entries, int limitCount) {
  const bool isTooLarge =
      (cacheLimitSize > 0 && cachedSize_ > cacheLimitSize) || engine::DrawStatistics::textureBytes > mostTextureBytes;
  // At a limit of 300 the 300th asset may stay, and the 301st makes the oldest unused one go. Too
  // many bytes count against either list, however short it is.
  if (!isTooLarge && (limitCount < 1 || entries.list.Count() <= limitCount)) return;
  int oldest = -1;
  for (int i = 0; i < entries.list.Count(); i++) {
    const T& entry = *entries.list.datas[i].value.obj();
    // Somebody still uses it. If that is true of all entries, oldest stays -1 and nothing goes,
    // even above the limits.
    if (entry.GetRefCount() != 1) continue;
    if (oldest < 0 || entry.touchID < entries.list.datas[oldest].value->touchID) oldest = i;
  }
  if (oldest >= 0) Release<T>(entries, oldest);
}

// Only loads hold bundles.
void AssetCache::CheckCounts() const {
  // Called right after the unused bundles have gone: with no load left, a bundle still listed has
  // a count that no load accounts for.
  if (AssetLoadObject::HeldCount() > 0) return;
  for (const auto& bundle : bundles_.list) engine::LogError("Load", "nobody gave back " + bundle.key.ToString());
}

void AssetCache::Dispose() {
  while (bundles_.list.Count() > 0) {
    const BundleObject::Var bundle = std::move(bundles_.list.datas.back().value);
    bundles_.list.PopBack();
    // Drops the bundle now, without waiting for loads that may still hold the entry.
    bundle->assetBundle.reset();
  }
  while (assets_.list.Count() > 0) {
    const AssetObject::Var asset = std::move(assets_.list.datas.back().value);
    assets_.list.PopBack();
    asset->ClearInstances();
  }
}
