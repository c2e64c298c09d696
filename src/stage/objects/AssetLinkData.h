#pragma once

#include <algorithm>
#include <string>
#include <string_view>
#include <vector>

#include "engine/describe/Description.h"
#include "engine/objects/Asset.h"

template <class T>
struct AssetLinkDataInfo {
  std::string name;
  engine::Ref<T> data;

  DESCRIBE(AssetLinkDataInfo, name, data)
};

// Which event sets a state of an animator has besides its own.
struct AssetLinkEventDataInfo {
  std::string name;
  std::vector<std::string> assetPaths;

  DESCRIBE(AssetLinkEventDataInfo, name, assetPaths)
};

// Assets under the names by which the game asks for them: a character's clip for each motion, for one.
template <class T>
class AssetLinkData : public engine::Asset {
 public:
  using AssetLinkDataInfo = ::AssetLinkDataInfo<T>;

  std::vector<AssetLinkDataInfo> linkInfos;

  // The first of that name; null when there is none.
  const AssetLinkDataInfo* GetLinkInfo(std::string_view name) const {
    const auto found = std::ranges::find(linkInfos, name, &AssetLinkDataInfo::name);
    return found == linkInfos.end() ? nullptr : &*found;
  }

  DESCRIBE(AssetLinkData, linkInfos)
};
