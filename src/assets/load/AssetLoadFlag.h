#pragma once

// How an asset is to be loaded.
enum class AssetLoadFlag {
  None = 0,
  WithInstantiate = 1,     // makes a copy of the template, in its turn
  LoadResources = 2,       // out of the program's own resources
  DownloadOnly = 4,        // only sees to it that the bundle is stored
  NoLoadAsset = 8,         // only opens the bundle
  UseBundle = 16,          // the load keeps the bundle open, and those that it depends on
  AddCacheAvoidQuery = 32, // no cache on the way may answer
  LoadAllAssets = 64,      // all assets of the bundle
  Numeric = NoLoadAsset | LoadAllAssets,
  ForceDownload = 128, // whatever is stored
  NoSave = 256,        // neither looks for a stored file nor makes one
  NoDependencies = 512,
  IgnoreError = 1024,                        // a failure is not shown
  VerifyAtDownload = 2048,                   // every download is verified
  VerifyAtLoad = 4096,                       // the stored file too, before it is opened
  ReferenceReserve = 8192,                   // in the new main manifest that is about to replace the old one
  Preferential = 16384,                      // also while a failure is being shown
  FoundCacheWillCompleteInNextFrame = 32768, // in place of at once
  LoadBundleRetry = 65536,                   // set by the manager: again, because the stored bundle was damaged
  ShippedOnly = 131072,                      // as it came with the program, whatever the server has
};

constexpr AssetLoadFlag operator|(AssetLoadFlag a, AssetLoadFlag b) {
  return static_cast<AssetLoadFlag>(static_cast<int>(a) | static_cast<int>(b));
}
constexpr AssetLoadFlag operator&(AssetLoadFlag a, AssetLoadFlag b) {
  return static_cast<AssetLoadFlag>(static_cast<int>(a) & static_cast<int>(b));
}
constexpr AssetLoadFlag operator~(AssetLoadFlag a) {
  return static_cast<AssetLoadFlag>(~static_cast<int>(a));
}
constexpr AssetLoadFlag& operator|=(AssetLoadFlag& a, AssetLoadFlag b) {
  return a = a | b;
}
constexpr AssetLoadFlag& operator&=(AssetLoadFlag& a, AssetLoadFlag b) {
  return a = a & b;
}
constexpr bool Has(AssetLoadFlag flags, AssetLoadFlag flag) {
  return (flags & flag) != AssetLoadFlag::None;
}
