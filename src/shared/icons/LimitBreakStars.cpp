/*
 * Gives each star place a sprite by comparing its index first with the broken limits, then with
 * the rarity.
 */
#include "shared/icons/LimitBreakStars.h"

#include "engine/draw/Sprite.h"
#include "settings/OutGameSettings.h"
#include "ui/images/ImageEx.h"

void ShowLimitBreakStars(std::span<ImageEx* const> stars, int32_t limitBreak, Rarity rarity, bool hidesOthers) {
  const CommonAtlas& atlas = OutGameSettings::Current().linkResources.commonAtlas;
  for (int32_t i = 0; i < std::ssize(stars); i++) {
    if (!stars[i]) continue;
    // For 5 broken limits and a rarity of 3, places 0 to 2 are on, 3 and 4 pink.
    const auto& sprite = i >= limitBreak                    ? atlas.common_tmb_icon_rarity_off
                         : i < static_cast<int32_t>(rarity) ? atlas.common_tmb_icon_rarity_on
                                                            : atlas.common_tmb_icon_rarity_pink;
    stars[i]->SetSprite(sprite.Get());
    // Set both ways, so stars hidden earlier return.
    if (hidesOthers) stars[i]->Object().SetActive(i < limitBreak);
  }
}
