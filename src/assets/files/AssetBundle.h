#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "assets/files/AssetReader.h"
#include "assets/files/BundleBytes.h"
#include "engine/objects/Object.h"

class AssetRequest;

// An open bundle: named assets, loaded when they are asked for. Whoever opens it owns it; closing it leaves the loaded
// assets to those who hold them. Each asset keeps alive what it refers to, also out of other bundles, which have to be
// open while it is loaded. Main thread only; AssetRequest decodes beside it.
class AssetBundle {
 public:
  // Under its full name, "xor/one/background/bg_000000012". Null, with a line in the log, for damaged bytes.
  static std::shared_ptr<AssetBundle> Open(std::string_view name, BundleBytes bytes);
  ~AssetBundle();
  AssetBundle(const AssetBundle&) = delete;
  AssetBundle& operator=(const AssetBundle&) = delete;

  // The open bundle of that name, or null.
  static AssetBundle* FindOpen(std::string_view name);
  // The scene of that name in any open bundle, or null.
  static std::shared_ptr<engine::Object> LoadScene(std::string_view name);

  const std::string& Name() const { return name_; }
  size_t Count() const { return entries_.size(); }
  // Whether the asset of that name is a template or a scene.
  bool HasTemplate(std::string_view name) const;

  // The asset of that name that is a T; one name may stand for a texture and a sprite. The same one again as long as
  // somebody holds it. Null when there is none or when it is damaged, which the log tells.
  template <class T>
  std::shared_ptr<T> Load(std::string_view name) {
    return std::dynamic_pointer_cast<T>(Load(name, [](engine::Object& asset) { return dynamic_cast<T*>(&asset); }));
  }
  std::shared_ptr<engine::Object> Load(std::string_view name, const std::function<bool(engine::Object&)>& fits);
  // All of them, sorted by name. Damaged ones are left out.
  std::vector<std::shared_ptr<engine::Object>> LoadAll();

 private:
  friend class AssetRequest;

  struct Entry {
    AssetType type;
    std::string_view name;
    size_t start, storedLength;
    size_t length; // once unpacked
    std::weak_ptr<engine::Object> loaded;
    bool isBeingMade = false;
  };

  AssetBundle(std::string_view name, BundleBytes bytes);

  std::vector<size_t> Find(std::string_view name) const;
  // The two steps of loading; the first one may run on any thread.
  AssetMaker Decode(size_t index) const;
  std::shared_ptr<engine::Object> Make(size_t index, const AssetMaker& make);
  std::shared_ptr<engine::Object> Load(size_t index);

  std::string name_;
  BundleBytes bytes_;
  SharedBytes names_; // of the entries
  std::vector<Entry> entries_;
  std::weak_ptr<AssetRequest> large_; // while its pictures and meshes are loaded
};
