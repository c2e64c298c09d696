#include "assets/load/AssetLoader.h"

#include "assets/ISingletonAsset.h"
#include "assets/files/AssetBundle.h"

engine::Task<void> AssetLoader::Wait() {
  while (isLoading()) co_await engine::NextFrame();
}

void AssetLoader::OnTeardown() {
  for (const auto& asset : assets_) {
    if (auto* singleton = dynamic_cast<ISingletonAsset*>(asset.get())) singleton->_ClearInstance();
  }
  assets_.clear();
}

// Out of the bundles that are open.
void AssetLoader::Load(const AssetPath& asset_path, const std::function<bool(engine::Object&)>& fits) {
  AsciiString name;
  asset_path.ToAssetBundleName(name);
  AssetBundle* bundle = AssetBundle::FindOpen(name.Bytes());
  const AsciiString& own = asset_path.asset.isEmpty() ? asset_path.bundle : asset_path.asset;
  std::shared_ptr<engine::Object> asset = bundle ? bundle->Load(own.Bytes(), fits) : nullptr;
  if (!asset) return;
  if (auto* singleton = dynamic_cast<ISingletonAsset*>(asset.get())) singleton->_SetInstance();
  assets_.push_back(std::move(asset));
}
