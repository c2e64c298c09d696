#pragma once

#include <atomic>
#include <functional>
#include <memory>
#include <optional>
#include <string_view>
#include <vector>

#include "assets/files/AssetBundle.h"
#include "engine/tasks/BackgroundWork.h"

// Loads assets of a bundle while the game goes on: they are decoded beside it, and made in the calls of isDone, a
// few milliseconds' worth in each frame. What takes less time than that way is decoded and made at once.
class AssetRequest {
 public:
  using Fits = std::function<bool(engine::Object&)>;

  // All assets of the bundle.
  explicit AssetRequest(std::shared_ptr<AssetBundle> bundle);
  // The asset of that name that is a T.
  template <class T>
  static std::unique_ptr<AssetRequest> Load(std::shared_ptr<AssetBundle> bundle, std::string_view name) {
    return Load(std::move(bundle), name, [](engine::Object& asset) { return dynamic_cast<T*>(&asset) != nullptr; });
  }
  static std::unique_ptr<AssetRequest> Load(std::shared_ptr<AssetBundle> bundle, std::string_view name, Fits fits) {
    std::vector<size_t> entries = bundle->Find(name);
    return std::unique_ptr<AssetRequest>(new AssetRequest(std::move(bundle), std::move(entries), std::move(fits)));
  }

  // The pictures and meshes of the bundle, which take longest, for what will refer to them. Pages that load at the same
  // time share one request.
  static std::shared_ptr<AssetRequest> LoadLarge(std::shared_ptr<AssetBundle> bundle);

  // To be asked once a frame.
  bool isDone();
  float progress() const;
  // When it is done: what was asked for, as far as it is there.
  const std::vector<std::shared_ptr<engine::Object>>& assets() const { return assets_; }
  std::shared_ptr<engine::Object> asset() const { return assets_.empty() ? nullptr : assets_.front(); }

 private:
  AssetRequest(std::shared_ptr<AssetBundle> bundle, std::vector<size_t> entries, Fits fits);
  bool IsQuick() const;
  void DecodeAll();
  void MakeNext();

  std::shared_ptr<AssetBundle> bundle_;
  Fits fits_; // none when all are asked for
  std::vector<size_t> entries_;
  std::vector<AssetMaker> makers_;
  std::atomic<size_t> decoded_ = 0;
  size_t made_ = 0;
  std::vector<std::shared_ptr<engine::Object>> assets_;
  std::vector<std::shared_ptr<engine::Object>> others_; // of the same name; the asset may refer to them
  std::optional<engine::BackgroundWork> work_;          // ends first
};
