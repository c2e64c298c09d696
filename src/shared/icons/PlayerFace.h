#pragma once

#include <cstdint>

#include "engine/base/Ref.h"

class SplitAlphaImage;

// The face by which other players are known in lists: that of the card on their profile. Rows that are used again show
// only the face that they were asked for last; without a card there is none.
void ShowPlayerFace(const engine::Ref<SplitAlphaImage>& image, int32_t cardId);
// Of those who play together with the player: a card that they have themselves looks as they have grown it.
void ShowCompanionFace(const engine::Ref<SplitAlphaImage>& image, int32_t cardId);
