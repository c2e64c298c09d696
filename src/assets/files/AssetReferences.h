#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/describe/Json.h"
#include "engine/objects/Object.h"

class AssetBundle;

// Finds the assets that another one refers to while that one is made, and keeps them alive as long as it.
// A reference is a name in the same bundle ("button"), a path ("xor/one/background/bg_000000012"), or the full name of
// a bundle and the name of an asset in it ("xor/one/ui_atlas/common#button").
class AssetReferences final : public engine::JsonReferences {
 public:
  explicit AssetReferences(AssetBundle& bundle) : bundle_(bundle) {}

  // Null when there is none in an open bundle.
  template <class T>
  T* Find(std::string_view reference) {
    return dynamic_cast<T*>(Find(reference, [](engine::Object& asset) { return dynamic_cast<T*>(&asset); }));
  }
  engine::Object* Find(std::string_view reference, const std::function<bool(engine::Object&)>& fits);

  void Set(const engine::Type& type, void* field, std::string_view reference) override;
  std::string NameOf(const engine::Type&, const void*) override { return ""; }

  std::vector<std::shared_ptr<engine::Object>> TakeFound() { return std::move(found_); }
  // What fields asked for in vain.
  const std::vector<std::string>& Missing() const { return missing_; }

 private:
  AssetBundle& bundle_;
  std::vector<std::shared_ptr<engine::Object>> found_;
  std::vector<std::string> missing_;
};

// The two parts of a reference: the full name of the bundle, empty for the same one, and the name of the asset.
struct AssetReference {
  std::string bundle;
  std::string asset;

  explicit AssetReference(std::string_view reference);
};
