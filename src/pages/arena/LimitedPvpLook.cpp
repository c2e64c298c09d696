/*
 * Turns phases, rounds, classes and places of the cup into texts, colours and pictures, so that
 * its pages show them alike. Texts come from the word tables and colours from the cup's part of
 * OutGameSettings. Nothing is stored here; each call looks up what it needs, and an index outside
 * a list of colours or sprites leaves the widget as it was.
 */
#include "pages/arena/LimitedPvpLook.h"

#include <algorithm>

#include "data/tables/TextTables.h"
#include "engine/draw/Sprite.h"
#include "game/arena/LimitedPvpManager.h"
#include "settings/OutGameSettings.h"
#include "shared/icons/WidgetPictures.h"
#include "ui/Widgets.h"
#include "ui/images/ImagePaths.h"
#include "ui/images/SideColor.h"
#include "ui/images/SplitAlphaImage.h"

namespace {

const LimitedPvpSettings& CupSettings() {
  return OutGameSettings::Current().limitedPvpSettings;
}

void Tint(const engine::Ref<engine::Image>& image, const std::vector<engine::Color>& colors, size_t index) {
  if (image && index < colors.size()) image->SetColor(colors[index]);
}

// Lists that begin with class D; who has no class yet is shown as if in that one.
size_t PlaceFromD(EventLimitedPvpRank rank) {
  // Subtracts as a signed number before the cast, or 0 would wrap to a huge index. Values 0 and 1
  // both give 0, and 3 gives 2.
  return size_t(std::max(int32_t(rank) - 1, 0));
}

} // namespace

std::string LimitedPvpLook::PhaseText(int32_t phase) {
  return LimitedPvp().IsFinalPhase(phase) ? Words("limited_pvp_phase", 2) : Words("limited_pvp_phase", 1, phase);
}

std::string LimitedPvpLook::RoundText(int32_t phase, int32_t round) {
  // Both must hold: the same round number in an earlier phase is worded as a plain round.
  if (LimitedPvp().IsFinalPhase(phase) && LimitedPvp().IsFinalRound(round)) return Words("limited_pvp_round", 2);
  return round < 1 ? Words("limited_pvp_round", 3) : Words("limited_pvp_round", 1, round);
}

std::string LimitedPvpLook::RankName(EventLimitedPvpRank rank) {
  // The text is the enumerator's own name, so renaming one changes what players read.
  return std::string(engine::EnumName(rank));
}

std::string LimitedPvpLook::ScoreText(int32_t score) {
  return Words("limited_pvp_rank_point", 1, score);
}

void LimitedPvpLook::ShowEmblem(const engine::Ref<SplitAlphaImage>& image, EventLimitedPvpRank rank) {
  if (!image) return;
  ShowPicture(image, LoadSupportUtility::GetLimitedPvpRankAssetPath(int32_t(rank)));
}

void LimitedPvpLook::TintClass(const engine::Ref<engine::Image>& background, EventLimitedPvpRank rank) {
  // Indexed by the class value itself, so D reads entry 1 here, while the lists for the board have
  // D at 0.
  Tint(background, CupSettings().rankColor, size_t(rank));
}

void LimitedPvpLook::TintBoard(const engine::Ref<engine::Image>& board, const engine::Ref<SideColor>& edge,
                               EventLimitedPvpRank rank) {
  Tint(board, CupSettings().pvpRankBGColor, PlaceFromD(rank));
  const auto& colors = CupSettings().pvpRankBGSideColor;
  if (!edge || PlaceFromD(rank) >= colors.size()) return;
  edge->bottom = colors[PlaceFromD(rank)];
  edge->SetDirty();
}

void LimitedPvpLook::TintPlace(const engine::Ref<engine::Image>& background, int32_t place) {
  // Places count from 1, so place 1 takes entry 0; ShowPlace below takes an index from 0 instead.
  if (place > 0) Tint(background, CupSettings().rankNumberBGColor, size_t(place) - 1);
}

void LimitedPvpLook::ShowPlace(const engine::Ref<engine::Image>& image,
                               const std::vector<engine::Ref<engine::Sprite>>& sprites, int32_t index) {
  if (index >= 0 && size_t(index) < sprites.size()) SetSprite(image, sprites[size_t(index)]);
}
