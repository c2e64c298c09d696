/*
 * Checks where lanterns hang on a rope between two points, how they sway with it, how they are
 * coloured and when their renderer rests. Hang builds one rope on an inactive object, a test
 * adjusts its group and then activates the object, and the layout is there at once, without a
 * frame. PlacesOf reads it back from the translation column of each instance matrix.
 */
#include <gtest/gtest.h>

#include "engine/device/ManualClock.h"
#include "stage/model/PaperLanternRenderer.h"
#include "tests/engine/draw/Studio.h"

namespace {

using engine::Vector3;

struct PaperLanternRendererTest : engine::Studio {
  // A rope from (0, 0, 0) to (10, 0, 0).
  PaperLanternRenderer& Hang(int count) {
    engine::SceneObject& object = engine::SceneObject::Create("lanterns");
    // Activation lays out the rope, so the object stays inactive until the test has finished its
    // group.
    object.SetActive(false);
    auto& lanterns = object.Add<PaperLanternRenderer>();
    PaperLanternRenderer::Group& group = lanterns.groups.emplace_back();
    group.lineRenderer = &engine::SceneObject::Create("rope").Add<engine::LineRenderer>();
    group.linePointA = &engine::SceneObject::Create("a");
    group.linePointB = &engine::SceneObject::Create("b");
    group.linePointB->SetPosition({10, 0, 0});
    group.itemCount = count;
    // Four lanterns have three gaps between 0.2 and 0.8 of the rope, 0.2 each, which puts them at
    // x = 2, 4, 6 and 8.
    group.itemStart = 0.2f;
    group.itemEnd = 0.8f;
    group.lineMoveY = group.lineMoveX = engine::Curve::Linear(0, 1, 1, 1);
    group.lineAnimY = engine::Curve::Linear(0, 0, 1, 1);
    group.itemAngleY = 90;
    group.lineAnimX = engine::Curve::Linear(0, 0, 1, 2);
    return lanterns;
  }
  static std::vector<Vector3> PlacesOf(const PaperLanternRenderer& lanterns) {
    std::vector<Vector3> places;
    for (const engine::Matrix4& place : lanterns.Get<engine::InstancedRenderer>()->places)
      places.emplace_back(place[3]);
    return places;
  }

  engine::ManualClock clock;
};

TEST_F(PaperLanternRendererTest, LanternsHangOnTheirRopeAndSwayWithIt) {
  PaperLanternRenderer& lanterns = Hang(4);
  lanterns.Object().SetActive(true);
  const std::vector<Vector3>& rope = lanterns.groups[0].lineRenderer->points;
  // Six segments lead to the first lantern, three lie between neighbours and six follow the last:
  // 6 + 3 * 3 + 6 = 21 segments, hence 22 points.
  ASSERT_EQ(rope.size(), 22);
  EXPECT_EQ(rope.front(), Vector3(0));
  EXPECT_LT(distance(rope.back(), Vector3(10, 0, 0)), 1e-5f);
  const std::vector<Vector3> places = PlacesOf(lanterns);
  ASSERT_EQ(places.size(), 4);
  for (size_t i = 0; i < 4; i++) {
    EXPECT_EQ(places[i], rope[6 + 3 * i]);
    EXPECT_LT(distance(places[i], Vector3(2 + 2 * i, 0, 0)), 1e-5f);
  }

  clock.Step(0.25);
  clock.Step(0.25);
  lanterns.UpdateAnim(true); // nobody sees the rope
  EXPECT_EQ(PlacesOf(lanterns), places);
  // At half a second lineAnimY is at 0.5 and lineAnimX at 1, which moves a rope along x towards
  // -z. The hidden call left the matrices alone but lost no time.
  lanterns.UpdateAnim(false);
  EXPECT_LT(distance(PlacesOf(lanterns)[0], Vector3(2, 0.5f, -1)), 1e-5f);
}

// A single lantern has no gaps to share the range between, so itemStart alone places it: 0.2 of 10
// is 2.
TEST_F(PaperLanternRendererTest, OneLanternHangsWhereTheFirstDoes) {
  PaperLanternRenderer& lanterns = Hang(1);
  lanterns.Object().SetActive(true);
  EXPECT_LT(distance(PlacesOf(lanterns).at(0), Vector3(2, 0, 0)), 1e-5f);
}

TEST_F(PaperLanternRendererTest, EachLanternHasItsColours) {
  PaperLanternRenderer& lanterns = Hang(2);
  PaperLanternRenderer::Group& group = lanterns.groups[0];
  group.linePointA->SetPosition({-1, 0, 0});
  group.linePointB->SetPosition({1, 0, 0});
  group.itemStart = group.itemAngleY = 0;
  group.itemEnd = 1;
  // The first lantern is multiplied by red with nothing added; the second is multiplied by black,
  // so its green can come only from the added colour.
  group.itemMulColor.colorKeys = {{engine::Color(1, 0, 0), 0}, {engine::Color(0, 0, 0), 1}};
  group.itemAddColor.colorKeys = {{engine::Color(0, 0, 0), 0}, {engine::Color(0, 1, 0), 1}};
  engine::Material material("PaperLantern");
  lanterns.itemMesh1 = &engine::Mesh::Square();
  lanterns.itemMaterial = &material;
  lanterns.Object().SetActive(true);
  world.Frame();
  EXPECT_EQ(Pixel(10, 18), engine::Red);
  EXPECT_EQ(Pixel(30, 18), engine::Green);
}

// With an end of the rope missing, or nothing to hang on it, the component switches itself off on
// activation.
TEST_F(PaperLanternRendererTest, RestsWithoutARopeOrLanterns) {
  PaperLanternRenderer &loose = Hang(4), &empty = Hang(0);
  loose.groups[0].linePointB = nullptr;
  for (PaperLanternRenderer* lanterns : {&loose, &empty}) {
    lanterns->Object().SetActive(true);
    EXPECT_FALSE(lanterns->IsEnabled());
  }
}

} // namespace
