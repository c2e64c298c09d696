#pragma once

#include <cstdint>
#include <span>

#include "engine/base/Ref.h"
#include "records/enums/Rewards.h"
#include "ui/WidgetClasses.h"

// What CardUtility does with pictures.
namespace CardUtility {

// Stars: lit ones for the rarity, pink ones for the limit breaks beyond it. The inventory hides all others.
void SetRarityImage(std::span<const engine::Ref<SplitAlphaImage>> img_Rarity, Rarity rarity,
                    int32_t limitBreakCount = 0);
void SetRarityImageItemInventory(std::span<const engine::Ref<SplitAlphaImage>> img_Rarity, Rarity rarity,
                                 int32_t limitBreakCount = 0);
// Loads the card's picture, unless the image shows it already. It is hidden meanwhile.
void SetCardCutinImage(AssetLoader& loader, SplitAlphaImage* img_Image, int32_t image_id,
                       bool is_limit_break_max = false, Rarity rarity = Rarity::None);

} // namespace CardUtility
