#pragma once

#include <string>
#include <vector>

#include "engine/describe/Description.h"
#include "engine/objects/Asset.h"

// A designer's list of bundles, by their full names, that are fetched together.
class CopyAssetBundleSettings final : public engine::Asset {
 public:
  std::vector<std::string> assetPathList;

  DESCRIBE(CopyAssetBundleSettings, assetPathList)
};
