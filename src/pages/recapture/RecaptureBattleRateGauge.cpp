/*
 * Shows a rate as a bar with a text, and places marks along that bar by moving their anchors.
 * OnCreated has to run before Initialize, since it keeps the x offset that Initialize gives to
 * each mark it shows.
 */
#include "pages/recapture/RecaptureBattleRateGauge.h"

#include <algorithm>

#include "data/tables/TextTables.h"
#include "engine/ui/graphics/Text.h"
#include "ui/Widgets.h"

COMPONENT_FIELDS(RecaptureBattleRateGauge, txt_Rate, rt_GaugeBar, go_Lines)

// The first mark moves too, when its rank begins above 0.
void RecaptureBattleRateGauge::OnCreated() {
  if (!go_Lines.empty() && go_Lines[0]) origin_ = go_Lines[0]->AnchoredPosition().x;
}

void RecaptureBattleRateGauge::Initialize(const std::vector<int32_t>& need_total_gauges) {
  constexpr float full = 1000;
  constexpr size_t fewest = 3;
  if (need_total_gauges.empty() || go_Lines.size() < fewest) return;
  for (size_t i = 0; i < go_Lines.size(); i++) {
    if (!go_Lines[i]) continue;
    // A need of 250 gives 0.25, a quarter of the way along. Marks beyond the list get 0 and are
    // hidden.
    const float share = i < need_total_gauges.size() ? float(need_total_gauges[i]) / full : 0;
    const bool isInside = share > 0 && share < 1; // the ends need no mark
    Show(go_Lines[i], isInside);
    if (!isInside) continue;
    engine::RectTransform& line = *go_Lines[i];
    line.SetAnchors({share, line.AnchorMin().y}, {share, line.AnchorMax().y});
    line.SetAnchoredPosition({origin_, line.AnchoredPosition().y});
  }
}

void RecaptureBattleRateGauge::Set(float rate) {
  SetText(txt_Rate, Words("recapture_battle", 1, engine::Format("{0:F1}", rate)));
  Show(rt_GaugeBar, rate > 0);
  // A rate of 45.5 ends the bar at 0.455; the size of 0 below leaves the width to the anchors
  // alone.
  rt_GaugeBar->SetAnchorMax({std::clamp(rate, 0.0f, 100.0f) / 100, rt_GaugeBar->AnchorMax().y});
  rt_GaugeBar->SetSizeDelta({0, rt_GaugeBar->SizeDelta().y});
}
