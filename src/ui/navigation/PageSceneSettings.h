#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/describe/Description.h"
#include "engine/objects/Asset.h"

// Which page definitions a version of the application uses, and which object templates it takes in place of others.
class PageSceneSettings : public engine::Asset {
 public:
  struct TemplateSwap {
    std::string src;
    std::string dest;

    DESCRIBE(TemplateSwap, src, dest)
  };
  struct Setting {
    std::string key;                // the version from which it applies, "major.minor.patch"
    std::string useAssetBundleName; // the path of the page-scene container
    std::vector<TemplateSwap> swaps;

    // The name to load in place of that one; itself without a swap.
    const std::string& GetTemplateSwapName(const std::string& src) const;

    DESCRIBE(Setting, key, useAssetBundleName, swaps)
  };

  std::vector<Setting> settings;

  // All that apply to a version in one: the newest names the container, swaps add up. Null when none applies.
  std::shared_ptr<const Setting> GetCombineSetting() const; // for the running one
  std::shared_ptr<const Setting> GetCombineSetting(std::string_view key) const;

  DESCRIBE(PageSceneSettings, settings)
};
