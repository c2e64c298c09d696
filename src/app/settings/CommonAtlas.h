#pragma once

#include "engine/base/Ref.h"
#include "engine/describe/Description.h"
#include "engine/draw/Sprite.h"

// Small pictures that many screens show, linked once.
struct CommonAtlas {
  engine::Ref<engine::Sprite> common_tmb_icon_rarity_on;
  engine::Ref<engine::Sprite> common_tmb_icon_rarity_pink;
  engine::Ref<engine::Sprite> common_tmb_icon_rarity_off;

  DESCRIBE(CommonAtlas, common_tmb_icon_rarity_on, common_tmb_icon_rarity_pink, common_tmb_icon_rarity_off)
};
