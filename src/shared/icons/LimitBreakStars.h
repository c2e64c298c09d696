#pragma once

#include <cstdint>
#include <span>

#include "records/enums/Rewards.h"

class ImageEx;

// The stars of a card: one for each broken limit, those beyond the card's rarity are pink. All others are dark, or not
// there at all. Places without an image are left out.
void ShowLimitBreakStars(std::span<ImageEx* const> stars, int32_t limitBreak, Rarity rarity, bool hidesOthers);
