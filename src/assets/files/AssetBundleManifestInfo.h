#pragma once

#include <string>

#include "assets/files/AssetBundleData.h"
#include "engine/objects/Asset.h"

// A manifest: the table of all bundles of one version. The main one's version is the servers' patch version.
class AssetBundleManifestInfo final : public engine::Asset {
 public:
  std::string version;
  AssetBundleData data;

  // As an entry of a bundle: the version, a zero, the words.
  static std::string ToBytes(std::string_view version, const std::vector<uint32_t>& words);
};
