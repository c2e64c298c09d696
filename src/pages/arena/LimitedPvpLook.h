#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/base/Ref.h"
#include "records/enums/EventBattles.h"
#include "ui/WidgetClasses.h"

class SideColor;

// How the pages of the cup name its phases, rounds, classes and places, and what those look like.
namespace LimitedPvpLook {

std::string PhaseText(int32_t phase);                // the final one has a name of its own
std::string RoundText(int32_t phase, int32_t round); // so has the last day of all
std::string RankName(EventLimitedPvpRank rank);      // D to S
std::string ScoreText(int32_t score);

void ShowEmblem(const engine::Ref<SplitAlphaImage>& image, EventLimitedPvpRank rank);
void TintClass(const engine::Ref<engine::Image>& background, EventLimitedPvpRank rank);
// A large board, whose lower edge has another colour.
void TintBoard(const engine::Ref<engine::Image>& board, const engine::Ref<SideColor>& edge, EventLimitedPvpRank rank);
void TintPlace(const engine::Ref<engine::Image>& background, int32_t place);
// One of the pictures that a page has for places in the group; outside of them it stays as the page's text has it.
void ShowPlace(const engine::Ref<engine::Image>& image, const std::vector<engine::Ref<engine::Sprite>>& sprites,
               int32_t index);

} // namespace LimitedPvpLook
