#pragma once

#include <cstdint>

#include "engine/base/Ref.h"

class SplitAlphaImage;

// The figure of a battle card in the cup's pages; once all its limits are broken it has another one. Hidden for a card
// that there isn't. Of several that an image was asked for it shows the last one.
void ShowLimitedPvpCard(const engine::Ref<SplitAlphaImage>& image, int32_t cardId, int32_t limitBreak);
