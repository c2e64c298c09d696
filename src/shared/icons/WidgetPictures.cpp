/*
 * Puts pictures that load later into UI images and keeps a late result from replacing a newer
 * wish. A load first writes the wanted name into an AwaitedPicture on the image's object. When the
 * result arrives, its callback compares that name with its own and gives up if they differ;
 * otherwise it sets the picture, shows the image and reports completion. The ShowPicture functions
 * use a loader on the image's own object, while the LoadSupportUtility functions are handed
 * theirs. Pictures from the web are kept alive by a component beside the image.
 */
#include "shared/icons/WidgetPictures.h"

#include "assets/load/AssetLoadManager.h"
#include "assets/load/AssetLoader.h"
#include "assets/load/SingleAssetLoader.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/Texture.h"
#include "game/rewards/RewardManager.h"
#include "game/shops/ShopManager.h"
#include "ui/images/AwaitedPicture.h"
#include "ui/images/ImagePaths.h"
#include "ui/images/SplitAlphaImage.h"
#include "ui/images/SplitAlphaRawImage.h"
#include "ui/root/UIManager.h"
#include "ui/root/UIUtility.h"

namespace {

// Holds a picture from the web for the image that shows it.
class DownloadedPicture : public engine::Component {
 public:
  // The image is given only the raw pointer; this reference keeps the texture alive until a later
  // download replaces it.
  std::shared_ptr<engine::Texture> texture;

  COMPONENT(DownloadedPicture, Component)
};

// Has to run before a load starts, because IsWanted dereferences the component without a test. It
// also clears the hidden mark, so a new wish can show an image that was hidden before.
void Want(engine::MeshGraphic& img, const std::string& name) {
  auto& wanted = img.Object().GetOrAdd<AwaitedPicture>();
  wanted.name = name;
  wanted.isHidden = false;
}

// If A is asked for and then B, the name here is B: the result for A fails, whichever of the two
// arrives first.
bool IsWanted(const engine::MeshGraphic& img, const std::string& name) {
  return img.Object().Get<AwaitedPicture>()->name == name;
}

// Unless it was hidden meanwhile.
void Show(engine::MeshGraphic& img) {
  // The picture is already set by then, and the caller still reports completion; only the
  // switching on is left out.
  if (img.Object().Get<AwaitedPicture>()->isHidden) return;
  img.SetEnabled(true);
  img.Object().SetActive(true);
}

// Compares the texture's own name with the asset of the path, or with the bundle if the path names
// no asset. A null texture never matches.
bool IsMeant(const AssetPath& path, const engine::Texture* texture) {
  const AsciiString& name = path.asset.isEmpty() ? path.bundle : path.asset;
  return texture && texture->Name() == name.ToString();
}

} // namespace

void ShowPicture(const engine::Ref<ImageEx>& image, const AssetPath& path, const engine::Callback<void()>& onShown) {
  if (!image) return;
  // Alpha is asked for only if the image can take it. The false at the end of the call turns the
  // alpha check off, so a sprite whose alpha is missing is shown all the same.
  const bool isSplit = image->As<SplitAlphaImage>();
  LoadSupportUtility::LoadSprite(image->Object().GetOrAdd<SingleAssetLoader>(), *image, path, isSplit, onShown, false);
}

void ShowPicture(const engine::Ref<RawImageEx>& image, const AssetPath& path, const engine::Callback<void()>& onShown) {
  if (!image) return;
  LoadSupportUtility::LoadTexture(image->Object().GetOrAdd<SingleAssetLoader>(), *image, path, false, onShown);
}

void ShowRowPicture(const engine::Ref<ImageEx>& image, const AssetPath& path) {
  if (!image) return;
  const auto* former = image->Object().Get<AwaitedPicture>();
  // A row that is used again must not show its former entry while the new picture loads. With an
  // unchanged path it stays visible, so refreshing a list doesn't make it flicker. This has to
  // come before ShowPicture, which then replaces the wanted name set here.
  if (!former || former->name != path.ToString()) LoadSupportUtility::ShowNothing(image.Get());
  ShowPicture(image, path);
}

void LoadSupportUtility::LoadSprite(AssetLoader& loader, ImageEx& img, const AssetPath& asset_path, bool find_alpha,
                                    const DoneCallback& on_complete, bool is_alpha_check, const PathCheck& do_check) {
  Want(img, asset_path.ToString());
  // The path and the callbacks are copied because they are needed after this call has returned;
  // the image is captured by reference.
  const auto show = [=, &img](engine::Sprite* sprite, engine::Texture* alpha) {
    // The name is tested first, so do_check isn't asked about a picture that is out of date.
    // Without a do_check, the name alone decides.
    if (!IsWanted(img, asset_path.ToString()) || (do_check && !do_check(asset_path))) return;
    // None of these early returns calls on_complete, so a caller can't take it as a sign that
    // loading has ended, only that the picture was set.
    if (!sprite || (find_alpha && is_alpha_check && !alpha)) return;
    if (!IsMeant(asset_path, sprite->GetTexture())) return;
    img.SetSprite(sprite);
    // A null alpha is passed on too, so that the one of the former picture doesn't stay.
    if (auto* split = find_alpha ? img.As<SplitAlphaImage>() : nullptr) split->SetAlphaTexture(alpha);
    Show(img);
    on_complete();
  };
  LoadSprite(loader, asset_path, find_alpha, {&img, show});
}

void LoadSupportUtility::LoadTexture(AssetLoader& loader, RawImageEx& img, const AssetPath& asset_path, bool find_alpha,
                                     const DoneCallback& on_complete, const PathCheck& do_check) {
  Want(img, asset_path.ToString());
  const auto show = [=, &img](engine::Texture* texture, engine::Texture* alpha) {
    if (!IsWanted(img, asset_path.ToString()) || (do_check && !do_check(asset_path))) return;
    // There is no is_alpha_check here: with find_alpha, a missing alpha always keeps the texture
    // from being shown.
    if (!texture || (find_alpha && !alpha) || !IsMeant(asset_path, texture)) return;
    img.SetTexture(texture);
    if (auto* split = find_alpha ? img.As<SplitAlphaRawImage>() : nullptr) split->SetAlphaTexture(alpha);
    Show(img);
    on_complete();
  };
  LoadTexture(loader, asset_path, find_alpha, {&img, show});
}

void LoadSupportUtility::LoadSpriteFromAtlas(AssetLoader& loader, ImageEx& img, const std::string& atlas_name,
                                             const std::string& sprite_name, bool find_alpha) {
  // Atlas and sprite are joined, so that two sprites of one atlas count as different wishes.
  Want(img, atlas_name + "/" + sprite_name);
  const auto show = [=, &img](engine::Sprite* sprite, engine::Texture* alpha) {
    if (!IsWanted(img, atlas_name + "/" + sprite_name)) return;
    if (!sprite || sprite->Name() != sprite_name || (find_alpha && !alpha)) return;
    img.SetSprite(sprite);
    if (auto* split = find_alpha ? img.As<SplitAlphaImage>() : nullptr) split->SetAlphaTexture(alpha);
    Show(img);
  };
  LoadSpriteFromAtlas(loader, atlas_name, sprite_name, find_alpha, {&img, show});
}

void LoadSupportUtility::ShowNothing(ImageEx* img) {
  if (!img) return;
  // Replacing the wanted name turns away what is still loading. Deactivating the object alone
  // wouldn't do, since Show would activate it again.
  Want(*img, "");
  img->Object().SetActive(false);
}

void LoadSupportUtility::LoadMoneySprite(AssetLoader& loader, ImageEx& img, RewardType type,
                                         const DoneCallback& on_complete, const RewardCheck& do_check, int32_t param) {
  // With param 0 and 12 as the shop's event, param becomes 12; a negative id becomes 0. Any other
  // param is kept.
  if (type == RewardType::MoneyEventPoint && param == 0 && ShopManager::isValid()) {
    param = std::max(0, ShopManager::instance()->GetSelectShopEventId());
  }
  // Wraps the reward check as a path check that ignores the path and asks about the type instead.
  const PathCheck check = do_check ? PathCheck(&img, [=](const AssetPath&) { return do_check(type); }) : nullptr;
  LoadSprite(loader, img, RewardManager::instance()->GetRewardIconAssetPath(type, 0, param), true, on_complete, true,
             check);
}

void LoadSupportUtility::LoadCardCutinWithAlpha(AssetLoader& loader, SplitAlphaRawImage& img, int32_t image_id,
                                                bool is_limit_break_max, Rarity rarity, const DoneCallback& cb) {
  LoadCardCutinWithAlpha(loader, img, image_id, is_limit_break_max, rarity == Rarity::N || rarity == Rarity::R, cb);
}

void LoadSupportUtility::LoadCardCutinWithAlpha(AssetLoader& loader, SplitAlphaRawImage& img, int32_t image_id,
                                                bool is_limit_break_max, bool need_alpha, const DoneCallback& cb) {
  img.SetEnabled(false);
  const AssetPath colour = GetCardCutinImageAssetPath(image_id, is_limit_break_max);
  // The colour picture's name stands for both halves, so a newer request turns away the colour and
  // the alpha alike.
  const std::string name = colour.ToString();
  Want(img, name);
  const AssetPath alphaPath = GetCardCutinImageAssetPath(image_id, is_limit_break_max, true);
  // Without a separate alpha picture, white takes its place and the colour alone completes the
  // image.
  if (!need_alpha || !AssetLoadManager::instance()->CheckBundleExist(AsciiString(alphaPath.ToString()))) {
    return LoadTexture(loader, colour, true, {&img, [=, &img](engine::Texture* texture, engine::Texture*) {
                                                if (!IsWanted(img, name)) return;
                                                img.SetTexture(texture);
                                                img.SetAlphaTexture(UIUtility::GetWhiteTexture());
                                                img.SetEnabled(true);
                                                cb();
                                              }});
  }
  // Whichever comes second shows the image.
  img.SetTexture(nullptr);
  // Both are emptied first because showWhole takes a set texture as the sign that its half has
  // arrived; one left from the former card would count as well.
  img.SetAlphaTexture(nullptr);
  const auto showWhole = [cb, &img] {
    // If the colour comes first, the alpha is still null and nothing happens; when the alpha
    // follows, the image is enabled and cb runs.
    if (!img.GetTexture() || !img.GetAlphaTexture()) return;
    img.SetEnabled(true);
    cb();
  };
  LoadTexture(loader, colour, true, {&img, [=, &img](engine::Texture* texture, engine::Texture*) {
                                       if (!IsWanted(img, name)) return;
                                       img.SetTexture(texture);
                                       showWhole();
                                     }});
  LoadTexture(loader, alphaPath, false, {&img, [=, &img](engine::Texture* texture, engine::Texture*) {
                                           if (!IsWanted(img, name)) return;
                                           img.SetAlphaTexture(texture);
                                           showWhole();
                                         }});
}

void LoadSupportUtility::LoadTextureFromURL(const std::string& url, RawImageEx& image) {
  UIManager::instance()->LoadTextureFromURL(url, {&image, [&image](const std::shared_ptr<engine::Texture>& texture) {
                                                    // The image gets the new texture first, because the
                                                    // assignment below may release the previous
                                                    // download.
                                                    image.SetTexture(texture.get());
                                                    image.Object().GetOrAdd<DownloadedPicture>().texture = texture;
                                                  }});
}
