#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "TextKind.h"
#include "assets/files/AssetBundle.h"

// What texts tell of, packed in memory when it is asked for: to look at it without packing all of content/.
class TextBundles {
 public:
  TextBundles(std::shared_ptr<const ContentTexts> texts, std::initializer_list<TextKind::List> kinds,
              std::shared_ptr<const Pictures> pictures = nullptr, std::string keptFolder = "");

  // With all that it needs. Null, with a complaint, when there is none.
  AssetBundle* Open(const std::string& name);
  // An asset that is a bundle of its own, "off/one/chara_anim_battle/anim_ctrl". It lives as long as this.
  template <class T>
  T* Load(const std::string& path) {
    AssetBundle* bundle = Open(path);
    std::shared_ptr<T> asset = bundle ? bundle->Load<T>(path.substr(path.rfind('/') + 1)) : nullptr;
    if (asset) loaded_.push_back(asset);
    return asset.get();
  }
  // The bundles that begin so.
  std::vector<std::string> NamesIn(std::string_view folder) const;

  std::vector<std::string> complaints; // with file and line

 private:
  TextAssets assets_;
  std::map<std::string, std::vector<const TextAssets::Asset*>> sources_;
  std::map<std::string, std::shared_ptr<AssetBundle>> open_;
  std::vector<std::shared_ptr<engine::Object>> loaded_;
};
