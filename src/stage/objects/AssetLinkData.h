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

  // For tools that fill it from files: the names that it should have, and which file belongs to which.
  virtual std::vector<std::string> GetLinkNameList() const { return {}; }
  virtual std::string_view GetFileExtension() const { return ""; }
  virtual bool CheckAutoSettingFile(std::string_view file_name, std::string_view check_link_name,
                                    bool /*is_set_already*/) const {
    return file_name == check_link_name;
  }

  DESCRIBE(AssetLinkData, linkInfos)
};
