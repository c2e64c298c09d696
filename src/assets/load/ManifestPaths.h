#pragma once

#include "assets/files/AssetBundleUtility.h"
#include "assets/files/AssetPath.h"

// Paths that mean no asset of the game: manifests, and bundles that others need.
namespace ManifestPaths {

inline const AsciiString dependency("D");            // the bundle part is a full bundle name
inline const AsciiString direct("xor/M");            // the server's manifest, used at once
inline const AsciiString saved("xor/M_saved");       // the same, as the storage has it
inline const AsciiString reserve("xor/M_reserve");   // a newer one, until it is saved
inline const AsciiString internal("xor/M_internal"); // that of the bundles shipped with the program

inline bool IsManifest(const AssetPath& path) {
  return path.category.StartsWith(direct);
}
inline AssetPath Of(const AsciiString& category) {
  return {category, AsciiString(AssetBundleUtility::GetActivePlatformName()), AsciiString("AssetBundleManifestInfo")};
}

} // namespace ManifestPaths
