/*
 * Loads a single picture into a sprite image or a raw image and shows it once it has come.
 * LoadIconImage remembers the path, hides both images and starts the load; Arrive fills the image
 * and runs the callback. The remembered path ties the two together: a picture that comes for
 * another path is dropped.
 */
#include "shared/icons/IconBase.h"

#include "assets/load/AssetLoader.h"
#include "assets/load/LoadSupportUtility.h"
#include "ui/images/SplitAlphaImage.h"
#include "ui/images/SplitAlphaRawImage.h"

COMPONENT_FIELDS(IconBase, img_IconImage, img_IconRawImage)

AssetLoader& IconBase::loader() {
  if (!loader_) loader_ = &Object().GetOrAdd<AssetLoader>();
  return *loader_;
}

void IconBase::ShowIconImage(bool isShow) {
  ShowObject(img_IconImage.Get(), isShow);
  ShowObject(img_IconRawImage.Get(), isShow);
}

void IconBase::LoadIconImage(const AssetPath& path, const Done& on_complete) {
  if (!img_IconImage && !img_IconRawImage) return on_complete();
  // The same path starts no second load. While the first is still under way isIconThere_ is false,
  // so the image stays hidden, though this callback runs at once.
  if (!loadIconPath_.isEmpty() && loadIconPath_ == path) {
    ShowIconImage(isIconThere_);
    return on_complete();
  }
  loader().ReleaseAllAssetLoadObjects();
  loadIconPath_ = path;
  isIconThere_ = false;
  ShowIconImage(false);
  if (path.isEmpty()) return on_complete();
  LoadIconAsset(loader(), path, AssetLoadFlag::LoadAllAssets, on_complete);
}

void IconBase::LoadIconAsset(AssetLoader& loader, const AssetPath& path, AssetLoadFlag flags, const Done& on_complete) {
  if (!UsesRawImage()) {
    LoadSupportUtility::LoadSprite(loader, path, flags, {this, [=, this](engine::Sprite* sprite, engine::Texture* a) {
                                                           Arrive(*img_IconImage, path, sprite, a, on_complete);
                                                         }});
  } else {
    LoadSupportUtility::LoadTexture(loader, path, flags,
                                    {this, [=, this](engine::Texture* texture, engine::Texture* a) {
                                       Arrive(*img_IconRawImage, path, texture, a, on_complete);
                                     }});
  }
}

template <class Image, class Picture>
void IconBase::Arrive(Image& image, const AssetPath& path, Picture* picture, engine::Texture* alpha,
                      const Done& on_complete) {
  // If A is asked for and then B, A's picture stops here and A's callback never runs.
  if (loadIconPath_ != path) return;
  image.SetColor(engine::Color::White);
  if constexpr (std::is_same_v<Picture, engine::Sprite>) {
    image.SetSprite(picture);
  } else {
    image.SetTexture(picture);
  }
  image.SetAlphaTexture(alpha);
  // A null picture keeps the image hidden, but the callback still runs.
  isIconThere_ = picture != nullptr;
  ShowIconImage(isIconThere_);
  on_complete();
}
