/*
 * Writes a player's place and score into the widgets, leaving sprites, tint and wording to
 * LimitedPvpLook.
 */
#include "pages/arena/LimitedPvpCommonUserRank.h"

#include "engine/draw/Sprite.h"
#include "engine/ui/graphics/Text.h"
#include "pages/arena/LimitedPvpLook.h"
#include "ui/Widgets.h"
#include "ui/images/SplitAlphaImage.h"

COMPONENT_FIELDS(LimitedPvpCommonUserRank, txt_RankNumber, txt_Score, img_RankNumber, img_RankNumberSprites,
                 img_RankNumberBG)

void LimitedPvpCommonUserRank::SetRankText(int32_t place) {
  SetNumber(txt_RankNumber, place);
  // The sprites count from 0, so place 1 takes the first one; the tint below takes the place
  // itself.
  LimitedPvpLook::ShowPlace(img_RankNumber, img_RankNumberSprites, place - 1);
  LimitedPvpLook::TintPlace(img_RankNumberBG, place);
}

void LimitedPvpCommonUserRank::SetScoreText(int32_t score) {
  SetText(txt_Score, LimitedPvpLook::ScoreText(score));
}
