/*
 * Fills widgets with what a card looks like: its row of stars and its picture. Both star functions
 * share one helper and differ only in whether stars that aren't lit are drawn dark or hidden. The
 * picture comes through a loader's callback, and the image stays disabled until then, so its
 * enabled state also tells a later call whether the sprite it holds can be kept.
 */
#include "cards/CardImages.h"

#include <algorithm>

#include "assets/load/LoadSupportUtility.h"
#include "engine/draw/Sprite.h"
#include "engine/objects/SceneObject.h"
#include "settings/OutGameSettings.h"
#include "ui/images/ImagePaths.h"
#include "ui/images/SplitAlphaImage.h"

namespace {

void SetStars(std::span<const engine::Ref<SplitAlphaImage>> stars, Rarity rarity, int32_t limitBreakCount,
              bool hidesOthers) {
  // Without a rarity the stars stay as they were.
  if (rarity == Rarity::None) return;
  const CommonAtlas& atlas = OutGameSettings::Current().linkResources.commonAtlas;
  const auto lit = static_cast<size_t>(rarity);
  // Limit breaks count from the first star and aren't added to the rarity: a rarity of value 4
  // with 6 limit breaks gives four lit stars and two pink ones, while 4 or fewer add none.
  const size_t pink = limitBreakCount > 0 ? static_cast<size_t>(limitBreakCount) : lit;
  for (size_t i = 0; i < std::min<size_t>(stars.size(), 6); i++) {
    const bool isOff = i >= lit && i >= pink;
    // Also shows a star again that an earlier call has hidden.
    if (hidesOthers) stars[i]->Object().SetActive(!isOff);
    if (isOff && hidesOthers) continue;
    const auto& sprite = i < lit ? atlas.common_tmb_icon_rarity_on
                         : isOff ? atlas.common_tmb_icon_rarity_off
                                 : atlas.common_tmb_icon_rarity_pink;
    stars[i]->SetSprite(sprite.Get());
  }
}

} // namespace

void CardUtility::SetRarityImage(std::span<const engine::Ref<SplitAlphaImage>> img_Rarity, Rarity rarity,
                                 int32_t limitBreakCount) {
  SetStars(img_Rarity, rarity, limitBreakCount, false);
}

void CardUtility::SetRarityImageItemInventory(std::span<const engine::Ref<SplitAlphaImage>> img_Rarity, Rarity rarity,
                                              int32_t limitBreakCount) {
  SetStars(img_Rarity, rarity, limitBreakCount, true);
}

void CardUtility::SetCardCutinImage(AssetLoader& loader, SplitAlphaImage* img_Image, int32_t image_id,
                                    bool is_limit_break_max, Rarity rarity) {
  if (!img_Image) return;
  const AssetPath path = rarity != Rarity::None
                             ? LoadSupportUtility::GetCardAlphaImageAssetPath(image_id, is_limit_break_max, rarity)
                             : LoadSupportUtility::GetCardCutinImageAssetPath(image_id, is_limit_break_max);
  // The sprite's name is compared with what follows the last slash. Without a slash rfind gives
  // npos, and npos + 1 is 0, which keeps the whole name.
  const std::string name = path.ToString();
  // A hidden one still has the former picture, while another is on its way.
  if (img_Image->IsEnabled() && img_Image->GetSprite() &&
      img_Image->GetSprite()->Name() == name.substr(name.rfind('/') + 1))
    return;
  img_Image->SetEnabled(false);
  LoadSupportUtility::LoadSprite(loader, path, AssetLoadFlag::LoadAllAssets,
                                 {img_Image, [img_Image](engine::Sprite* sprite, engine::Texture* alpha) {
                                    img_Image->SetEnabled(true);
                                    img_Image->SetSpriteData({sprite, alpha});
                                  }});
}
