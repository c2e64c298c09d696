#pragma once

#include <string>
#include <vector>

#include "engine/describe/Description.h"
#include "engine/objects/Asset.h"

// A designer's list of bundles that are fetched together, by their full names. One that ends in a slash means all that
// lies in that folder.
class CopyAssetBundleSettings final : public engine::Asset {
 public:
  std::vector<std::string> assetPathList;

  DESCRIBE(CopyAssetBundleSettings, assetPathList)
};
