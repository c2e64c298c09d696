#pragma once

#include <variant>

#include "assets/load/AssetLoader.h"
#include "assets/load/LoadSupportUtility.h"

// The loader of an image widget: shows only the latest picture that it was asked for. A new one cancels the one that
// is still being loaded.
class SingleAssetLoader : public AssetLoader {
 public:
  using CompleteSpriteCallback = LoadSupportUtility::SpriteCallback;
  using CompleteTextureCallback = LoadSupportUtility::TextureCallback;
  using CancelCallback = engine::Callback<void(const AssetPath& asset_path)>;

  // on_complete runs within the call when the loader holds the picture already.
  void LoadSprite(const AssetPath& asset_path, AssetLoadFlag load_flag, CompleteSpriteCallback on_complete,
                  CancelCallback on_cancel = nullptr) {
    LoadPicture<engine::Sprite>({asset_path, load_flag, std::move(on_complete), std::move(on_cancel)});
  }
  void LoadTexture(const AssetPath& asset_path, AssetLoadFlag load_flag, CompleteTextureCallback on_complete,
                   CancelCallback on_cancel = nullptr) {
    LoadPicture<engine::Texture>({asset_path, load_flag, std::move(on_complete), std::move(on_cancel)});
  }
  // Loads that are asked for while on_cancel runs are refused.
  void CancelLoad();
  bool isRunning() const { return loadingCount_ > 0; }

  void OnUseEnded() override;
  using AssetLoader::OnLoadComplate;
  void OnLoadComplate(const AssetPath& asset_path, AssetLoadObject& load_obj) override;
  void OnLoadStart(int uniq_id, AssetLoadInfo::Info& info) override;
  void OnLoadEnd(int uniq_id, AssetLoadInfo::Info& info, bool is_retry) override;

  COMPONENT(SingleAssetLoader, AssetLoader)

 private:
  struct Picture {
    AssetPath path;
    AssetLoadFlag flag = AssetLoadFlag::None;
    std::variant<CompleteSpriteCallback, CompleteTextureCallback> onComplete;
    CancelCallback onCancel;
  };

  template <class T>
  void LoadPicture(Picture picture);
  static void Deliver(const Picture& picture, const AssetLoadObject& load);

  Picture loading_; // its path is empty when there is none
  int loadingCount_ = 0;
  bool isStopLoad_ = false;
};
