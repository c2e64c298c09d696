/*
 * Loads pictures for a layer of an icon, as a sprite or as a texture. Each load passes through
 * Begin, which decides whether to start and records the path, and later through Arrive, which lets
 * the picture in only if that path is still the recorded one. Clearing the path is therefore
 * enough to make a pending load harmless, and cancelling relies on that. Visibility goes through
 * ShowIconImage, which subclasses may override.
 */
#include "shared/icons/IconParts.h"

#include "assets/load/SingleAssetLoader.h"
#include "settings/OutGameSettings.h"
#include "ui/images/CommonAtlasIcons.h"
#include "ui/images/SplitAlphaImage.h"
#include "ui/images/SplitAlphaRawImage.h"

COMPONENT_FIELDS(IconParts, img_IconImage, img_IconRawImage, img_ElementBack)

namespace {

constexpr AssetLoadFlag loadFlags = AssetLoadFlag::LoadAllAssets | AssetLoadFlag::IgnoreError;

} // namespace

void IconParts::LoadIconImage(const AssetPath& path, const Done& onComplete) {
  LoadImage(path, img_IconImage.Get(), loader(), onComplete);
}

void IconParts::LoadIconRawImage(const AssetPath& path, const Done& onComplete) {
  LoadImage(path, img_IconRawImage.Get(), loader(), onComplete);
}

void IconParts::LoadIconImage(const AssetPath& path, SingleAssetLoader& loader, const Done& onComplete) {
  LoadImage(path, img_IconImage.Get(), loader, onComplete);
}

void IconParts::LoadIconRawImage(const AssetPath& path, SingleAssetLoader& loader, const Done& onComplete) {
  LoadImage(path, img_IconRawImage.Get(), loader, onComplete);
}

AssetLoader& IconParts::loader() {
  // A loader already on the object is preferred; a SingleAssetLoader is added only when there is
  // none.
  if (!loader_) loader_ = Get<AssetLoader>();
  if (!loader_) loader_ = &Object().Add<SingleAssetLoader>();
  return *loader_;
}

void IconParts::LoadImage(const AssetPath& path, SplitAlphaImage* image, AssetLoader& loader, const Done& onComplete) {
  // When Begin returns false it has already run the callback, so it must not be run here again.
  if (!Begin(path, image, onComplete)) return;
  LoadSupportUtility::LoadSprite(loader, path, loadFlags, {this, [=, this](engine::Sprite* sprite, engine::Texture* a) {
                                                             // This has to come before the image is touched, or a
                                                             // late picture would replace a newer one in a reused
                                                             // row.
                                                             if (!Arrive(path, sprite)) return;
                                                             image->SetSprite(sprite);
                                                             image->SetAlphaTexture(a);
                                                             ShowIconImage(sprite != nullptr);
                                                             onComplete();
                                                           }});
}

void IconParts::LoadImage(const AssetPath& path, SplitAlphaRawImage* image, AssetLoader& loader,
                          const Done& onComplete) {
  if (!Begin(path, image, onComplete)) return;
  LoadSupportUtility::LoadTexture(loader, path, loadFlags,
                                  {this, [=, this](engine::Texture* texture, engine::Texture* a) {
                                     if (!Arrive(path, texture)) return;
                                     image->SetTexture(texture);
                                     image->SetAlphaTexture(a);
                                     ShowIconImage(texture != nullptr);
                                     onComplete();
                                   }});
}

bool IconParts::IsCanLoad() const {
  // The setting decides when a load may start: 1 asks for a visible icon on an enabled layer, 2
  // for an enabled layer, and other values set no condition.
  switch (OutGameSettings::Current().loadIconBeforeLoadCheckType) {
    case 1:
      return IsIconImageValid();
    case 2:
      return isEnabled();
    default:
      return true;
  }
}

bool IconParts::Begin(const AssetPath& path, const engine::Component* image, const Done& onComplete) {
  const bool isKnown = !loadIconPath_.isEmpty() && loadIconPath_ == path;
  // These cases return before anything is hidden, so the picture shown until now stays.
  if (!image || isKnown || !IsCanLoad()) {
    onComplete();
    return false;
  }
  ShowIconImage(false);
  if (path.isEmpty()) {
    // An empty path also drops the load under way, whose picture would otherwise appear later.
    OnCancelLoad();
    onComplete();
    return false;
  }
  loadIconPath_ = path;
  isAwaited_ = true;
  return true;
}

bool IconParts::Arrive(const AssetPath& path, const engine::Object* picture) {
  if (loadIconPath_ != path) return false;
  isAwaited_ = false;
  if (!picture) loadIconPath_.Clear(); // may be asked for again
  return true;
}

void IconParts::OnCancelLoad() {
  isAwaited_ = false;
  loadIconPath_.Clear();
  // Only a loader of this kind is cancelled. With another one the load runs on, and Arrive rejects
  // its picture because the path was cleared.
  if (auto* single = dynamic_cast<SingleAssetLoader*>(loader_.Get())) single->CancelLoad();
}

void IconParts::SetIconImage(engine::Sprite* sprite) {
  img_IconImage->SetSprite(sprite);
  // Without this a pending load could overwrite the sprite, and asking for the former path again
  // would count as known.
  loadIconPath_.Clear();
}

void IconParts::SetIconImage(engine::Texture* texture) {
  img_IconRawImage->SetTexture(texture);
}

void IconParts::SetIconAlphaTexture(engine::Texture* texture) {
  img_IconImage->SetAlphaTexture(texture);
}

void IconParts::ShowIconImage(bool isShow) {
  // The first call gets through even with false, since the state is unknown until then.
  if (!visbleIcon_.Set(isShow)) return;
  ShowObject(img_IconImage, isShow);
  ShowObject(img_IconRawImage, isShow);
}

void IconParts::ClearIconImage() {
  OnCancelLoad();
  ShowIconImage(false);
}

void IconParts::SetVisbleElementBack(bool isShow) {
  if (visbleElementBack_.Set(isShow)) ShowObject(img_ElementBack, isShow);
}

void IconParts::LoadElementBackImage(ElementType element) {
  LoadSupportUtility::LoadElementBackImage(*img_ElementBack, element);
}
