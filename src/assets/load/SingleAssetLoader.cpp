/*
 * Keeps at most one picture load under way. A request either finds its picture held and delivers
 * it within the call, or is stored in loading_ until the finished load with the same path comes
 * back. Both completion and cancelling empty loading_ before they run a callback, so a completion
 * callback can ask for the next picture.
 */
#include "assets/load/SingleAssetLoader.h"

#include <utility>

#include "engine/draw/Sprite.h"
#include "engine/draw/Texture.h"

template <class T>
void SingleAssetLoader::LoadPicture(Picture picture) {
  if (isStopLoad_) return;
  // Comes before the lookup: otherwise the older picture could still arrive after a newer one that
  // is delivered at once.
  if (!loading_.path.isEmpty()) CancelLoad();
  if (const engine::Ref<AssetLoadObject> held = Get<T>(picture.path, picture.flag)) {
    Deliver(picture, *held);
  } else {
    loading_ = picture;
    Load<T>(picture.path, picture.flag);
  }
}
template void SingleAssetLoader::LoadPicture<engine::Sprite>(Picture picture);
template void SingleAssetLoader::LoadPicture<engine::Texture>(Picture picture);

void SingleAssetLoader::Deliver(const Picture& picture, const AssetLoadObject& load) {
  if (const auto* onSprite = std::get_if<CompleteSpriteCallback>(&picture.onComplete)) {
    LoadSupportUtility::cbLoadSprite(picture.path, picture.flag, *onSprite, load);
  } else {
    LoadSupportUtility::cdLoadTexture(picture.flag, std::get<CompleteTextureCallback>(picture.onComplete), load);
  }
}

void SingleAssetLoader::CancelLoad() {
  const Picture cancelled = std::exchange(loading_, {});
  // LoadPicture goes on after this and stores its own picture, which would overwrite one that
  // onCancel had asked for.
  const engine::ScopedValue stopped(isStopLoad_, true);
  cancelled.onCancel(cancelled.path);
}

void SingleAssetLoader::OnUseEnded() {
  AssetLoader::OnUseEnded();
  if (!loading_.path.isEmpty()) CancelLoad();
}

void SingleAssetLoader::OnLoadComplate(const AssetPath& asset_path, AssetLoadObject& load_obj) {
  // Also drops a cancelled load that finishes late, as loading_ is then empty or has another path.
  if (asset_path != loading_.path) return;
  Deliver(std::exchange(loading_, {}), load_obj);
}

void SingleAssetLoader::OnLoadStart(int uniq_id, AssetLoadInfo::Info& info) {
  loadingCount_++;
  AssetLoader::OnLoadStart(uniq_id, info);
}

void SingleAssetLoader::OnLoadEnd(int uniq_id, AssetLoadInfo::Info& info, bool is_retry) {
  loadingCount_--;
  AssetLoader::OnLoadEnd(uniq_id, info, is_retry);
}
