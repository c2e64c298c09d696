/*
 * Checks that the gauge finds a class by its rank and not by its place in the table, by filling
 * one bar from two tables that differ only in the lowest class.
 */
#include "engine/objects/World.h"
#include "engine/ui/graphics/Image.h"
#include "pages/arena/LimitedPvpWinningPointGauge.h"

namespace {

using enum EventLimitedPvpRank;

// The server may leave out the class in which everybody begins, and tell the others in any order.
TEST(LimitedPvpWinningPointGaugeTest, ClassesAreFoundByTheirRank) {
  const LimitedPvpWinningPointGauge::RankUps tables[] = {{{D, 0}, {C, 20}, {B, 30}, {A, 40}, {S, 50}},
                                                         {{C, 20}, {B, 30}, {A, 40}, {S, 50}}};
  for (const auto& rankups : tables) {
    engine::World world;
    engine::SceneObject& object = engine::SceneObject::Create("gauge");
    auto& gauge = object.Add<LimitedPvpWinningPointGauge>();
    auto& image = engine::SceneObject::Create("bar", &object).Add<engine::Image>();
    gauge.img_BeforeGauge = gauge.img_Gauge = &image;
    gauge.rankMarkers = {image.Object().Get<engine::RectTransform>()};
    gauge.Setup(B, 20, rankups);
    // The steps add up to 20 + 30 + 40 + 50 = 140. Reaching B took 20 + 30, and 20 points more
    // make 70, with or without an entry for D.
    EXPECT_FLOAT_EQ(image.FillAmount(), 70.0f / 140) << rankups.size() << " classes";
  }
}

} // namespace
