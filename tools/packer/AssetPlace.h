#pragma once

#include <string>
#include <string_view>

// Where an asset lies whose path in content/ is told by a text: "xor/one/icon_item/icon_item_000000001" is a bundle of
// its own, "xor/dir/event_img/banner/banner_7" lies in that of its folder, and so does
// "xor/one/ui_atlas/common.atlas/ok" as a part of an atlas.
struct AssetPlace {
  explicit AssetPlace(std::string_view path) {
    const size_t last = path.rfind('/');
    const std::string_view folder = path.substr(0, last);
    name = path.substr(last + 1);
    isInAtlas = folder.ends_with(atlasEnding);
    if (isInAtlas) {
      bundle = folder.substr(0, folder.size() - atlasEnding.size());
    } else {
      bundle = path.substr(std::min<size_t>(4, path.size())).starts_with("one/") ? path : folder;
    }
  }

  // As other assets name it.
  std::string Reference() const {
    return isInAtlas ? bundle + "#" + name : bundle.ends_with("/" + name) ? bundle : bundle + "/" + name;
  }

  static constexpr std::string_view atlasEnding = ".atlas";
  std::string bundle, name;
  bool isInAtlas = false;
};
