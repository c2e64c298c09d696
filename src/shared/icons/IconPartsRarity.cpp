/*
 * Lights star images by rarity and keeps at most one of three rows visible. Each setter redraws
 * its stars only when the value changed, but shows its row every time, as another row may have
 * taken its place.
 */
#include "shared/icons/IconPartsRarity.h"

#include "settings/OutGameSettings.h"
#include "ui/images/SplitAlphaImage.h"

COMPONENT_FIELDS(IconPartsRarity, img_Defalute_Stars, img_Chara_Stars, img_Rune_Stars, go_Defalute_Stars,
                 go_Chara_Stars, go_Rune_Stars)

namespace {

void Light(const IconPartsRarity::Stars& stars, Rarity rarity) {
  for (size_t i = 0; i < stars.size(); i++) {
    if (stars[i]) stars[i]->SetEnabled(static_cast<int32_t>(i) < static_cast<int32_t>(rarity));
  }
}

} // namespace

void IconPartsRarity::SetRarity(Rarity rarity) {
  if (itemRarity_.Set(rarity)) Light(img_Defalute_Stars, rarity);
  SetVisibleRarity(true);
}

void IconPartsRarity::SetRuneRarity(Rarity rarity) {
  if (runeRarity_.Set(rarity)) Light(img_Rune_Stars, rarity);
  SetVisibleRuneRarity(true);
}

void IconPartsRarity::SetRarity(Rarity rarity, int32_t limitBreakCount) {
  if (charaRarity_.Set({rarity, limitBreakCount})) {
    const CommonAtlas& atlas = OutGameSettings::Current().linkResources.commonAtlas;
    for (int32_t i = 0; const auto& star : img_Chara_Stars) {
      // With a limitBreakCount of 5 and a rarity of 3, places 0 to 2 are on, 3 and 4 pink, and the
      // rest off. With a count of 2, only places 0 and 1 are on.
      const auto& sprite = i >= limitBreakCount               ? atlas.common_tmb_icon_rarity_off
                           : i < static_cast<int32_t>(rarity) ? atlas.common_tmb_icon_rarity_on
                                                              : atlas.common_tmb_icon_rarity_pink;
      i++;
      if (!star) continue;
      star->SetSprite(sprite.Get());
      star->SetEnabled(true);
    }
  }
  SetVisibleCharaRarity(true);
}

void IconPartsRarity::Show(Row row, bool isShow) {
  // Hiding one row hides all three, whichever was shown before.
  row_ = isShow ? row : Row::None;
  ShowObject(go_Defalute_Stars, row_ == Row::Item);
  ShowObject(go_Chara_Stars, row_ == Row::Chara);
  ShowObject(go_Rune_Stars, row_ == Row::Rune);
}

void IconPartsRarity::ResetRarity() {
  for (const Stars* stars : {&img_Defalute_Stars, &img_Chara_Stars, &img_Rune_Stars}) Light(*stars, Rarity::None);
  itemRarity_.Set(Rarity::None);
  runeRarity_.Set(Rarity::None);
  // Light has just disabled these images, and only a redraw enables them. Forgetting the pair lets
  // even the same one draw again.
  charaRarity_.Forget();
}

Rarity IconPartsRarity::rarity() const {
  // With no row shown, this falls back to the item rarity.
  return row_ == Row::Chara ? charaRarity_.Get().first : row_ == Row::Rune ? runeRarity_.Get() : itemRarity_.Get();
}
