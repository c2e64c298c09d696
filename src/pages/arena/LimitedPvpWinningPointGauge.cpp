/*
 * Fills two bars with the share of all points reached and sets a marker where each middle class
 * ends. Setup adds up totalRate before SetupMarker runs, because ShareOf divides by it, and
 * SetupMarker finds drawRate before the winning points are added.
 */
#include "pages/arena/LimitedPvpWinningPointGauge.h"

#include <algorithm>

#include "engine/ui/graphics/Image.h"
#include "ui/Widgets.h"

COMPONENT_FIELDS(LimitedPvpWinningPointGauge, img_BeforeGauge, img_Gauge, rankMarkers)

void LimitedPvpWinningPointGauge::Setup(EventLimitedPvpRank now, int32_t winPoint, const RankUps& rankups) {
  for (const auto& step : rankups) totalRate += float(step.pt);
  SetupMarker(now, rankups, EventLimitedPvpRank::None);
  // With steps of D 100, C 200, B 300 and S 400, class C and 50 points, drawRate is 300 + 50 and
  // both bars fill to 0.35.
  drawRate += float(winPoint);
  for (const auto& gauge : {img_BeforeGauge, img_Gauge}) gauge->SetFillAmount(ShareOf(drawRate));
}

void LimitedPvpWinningPointGauge::SetupMarker(EventLimitedPvpRank now, const RankUps& rankups,
                                              EventLimitedPvpRank before) {
  for (const auto& marker : rankMarkers) Hide(marker);
  if (rankups.empty() || rankMarkers.empty() || !rankMarkers.back()) return;
  // The last marker stands at the full width, and the others are placed in proportion to it: 300
  // of 1000 points give 0.3 of its x.
  const float width = rankMarkers.back()->AnchoredPosition().x;
  Show(rankMarkers.back(), rankups.back().rank == EventLimitedPvpRank::S);
  float sum = 0;
  size_t free = 0;
  for (const auto& step : rankups) {
    sum += float(step.pt);
    if (now == step.rank) drawRate = sum;
    if (before == step.rank) beforeRate = sum;
    const bool isBetween = step.rank != EventLimitedPvpRank::D && step.rank != EventLimitedPvpRank::S;
    if (!isBetween || free >= rankMarkers.size()) continue;
    // A null entry still uses up its place, so later classes keep their own markers.
    const auto& marker = rankMarkers[free++];
    if (!marker) continue;
    const float x = width * ShareOf(sum);
    marker->SetAnchoredPosition({x > 0 ? x : 1, marker->AnchoredPosition().y});
    Show(marker);
  }
}

float LimitedPvpWinningPointGauge::ShareOf(float points) const {
  return totalRate > 0 ? std::clamp(points / totalRate, 0.f, 1.f) : 0;
}
