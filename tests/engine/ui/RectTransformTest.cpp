/*
 * Checks how a rectangle's place follows from its anchors, pivot, anchored position and size
 * delta, and how it lasts through changes of the parent, moves in the tree, cloning, turning and
 * scaling. Places are read back through the test screen and compared with values worked out by
 * hand. A small listener component records the size changes it is told about. Reads come right
 * after the changes, with no frame between them.
 */
#include <gtest/gtest.h>

#include "TestScreen.h"
#include "engine/ui/RectTransform.h"

namespace engine {
namespace {

class SizeListener : public Component {
 public:
  // Reads the size during the call, so an entry is right only if the new size is already in place
  // when components are told.
  void OnRectSizeChanged() override { sizes.push_back(Get<RectTransform>()->Size()); }
  std::vector<Vector2> sizes;
  COMPONENT(SizeListener, Component)
};

TEST(RectTransform, LiesBetweenItsAnchors) {
  TestScreen screen;
  RectTransform& parent = screen.Box("parent", {100, 100, 200, 100});
  parent.SetPivot({0.5f, 0.5f}); // its own place then moves, and with it all below

  struct Case {
    // The size delta is added to the distance between the anchors. In the last case they span 50
    // to 150 of a parent 200 wide, so a delta of -10 gives 90; at 400 they span 100 to 300, which
    // gives 190.
    Vector2 anchorMin, anchorMax, pivot, position, sizeDelta;
    Rect place, placeInLargerParent;
  } cases[] = {
      {{0, 0}, {0, 0}, {0, 0}, {10, 5}, {20, 10}, {10, 5, 20, 10}, {10, 5, 20, 10}},
      {{1, 1}, {1, 1}, {1, 1}, {-10, -5}, {20, 10}, {170, 85, 20, 10}, {370, 85, 20, 10}},
      {{0.5f, 0.5f}, {0.5f, 0.5f}, {0.5f, 0.5f}, {0, 0}, {20, 10}, {90, 45, 20, 10}, {190, 45, 20, 10}},
      {{0, 0}, {1, 1}, {0.5f, 0.5f}, {0, 0}, {0, 0}, {0, 0, 200, 100}, {0, 0, 400, 100}},
      {{0.25f, 0}, {0.75f, 0}, {0, 0}, {0, 0}, {-10, 30}, {50, 0, 90, 30}, {100, 0, 190, 30}},
  };
  for (const Case& c : cases) {
    auto& box = SceneObject::Create("box", &parent.Object()).Add<RectTransform>();
    box.SetAnchors(c.anchorMin, c.anchorMax);
    box.SetPivot(c.pivot);
    box.SetAnchoredPosition(c.position);
    box.SetSizeDelta(c.sizeDelta);
    auto inParent = [&] {
      // Widening the parent around its middle shifts its own corner too, so places are compared
      // relative to it.
      Rect place = TestScreen::Place(box), around = TestScreen::Place(parent);
      return Rect{place.x - around.x, place.y - around.y, place.width, place.height};
    };
    EXPECT_EQ(inParent(), c.place);
    parent.SetSize(AxisX, 400);
    EXPECT_EQ(inParent(), c.placeInLargerParent);
    // All cases share this parent, so its width goes back for the next one.
    parent.SetSize(AxisX, 200);

    // The offsets tell the same in another way.
    Vector2 min = box.OffsetMin(), max = box.OffsetMax();
    // Moving both corners by 1 shifts the box and keeps its size. If setting one offset disturbed
    // the other, the size would differ.
    box.SetOffsetMin(min + 1.0f);
    box.SetOffsetMax(max + 1.0f);
    EXPECT_EQ(inParent(), (Rect{c.place.x + 1, c.place.y + 1, c.place.width, c.place.height}));
  }
}

TEST(RectTransform, TellsComponentsOnceWhenASizeChanged) {
  TestScreen screen;
  RectTransform& parent = screen.Box("parent", {0, 0, 100, 100});
  RectTransform& grows = TestScreen::Box("grows", parent.Object(), {0, 0, 0, 0});
  grows.SetAnchorMax({1, 1});
  RectTransform& stays = TestScreen::Box("stays", parent.Object(), {0, 0, 10, 10});
  auto& growing = grows.Object().Add<SizeListener>();
  auto& staying = stays.Object().Add<SizeListener>();

  parent.SetSizeDelta({150, 100});
  // Neither the same size again nor a mere move may add an entry.
  parent.SetSizeDelta({150, 100});
  parent.SetAnchoredPosition({50, 50});
  EXPECT_EQ(growing.sizes, (std::vector<Vector2>{{150, 100}}));
  EXPECT_TRUE(staying.sizes.empty());

  // A disabled listener is still told. Keeping the local values makes the box span its new parent,
  // hence 30 by 30.
  growing.SetEnabled(false);
  RectTransform& other = screen.Box("other", {0, 0, 30, 30});
  grows.Object().SetParent(&other.Object(), KeepPlacement::Local);
  EXPECT_EQ(growing.sizes.back(), Vector2(30, 30));
}

TEST(RectTransform, MovesAndClonesWithItsPlace) {
  TestScreen screen;
  RectTransform& left = screen.Box("left", {10, 10, 100, 100});
  RectTransform& right = screen.Box("right", {200, 50, 50, 50});
  RectTransform& box = TestScreen::Box("box", left.Object(), {5, 5, 20, 20});
  box.SetAnchors({1, 1}, {1, 1});
  EXPECT_EQ(TestScreen::Place(box), (Rect{115, 115, 20, 20}));

  box.Object().SetParent(&right.Object());
  EXPECT_EQ(TestScreen::Place(box), (Rect{115, 115, 20, 20}));
  // The place on the screen is kept, so the offset is counted anew from the other parent's upper
  // right corner at (250, 100): 115 - 250 and 115 - 100.
  EXPECT_EQ(box.AnchoredPosition(), Vector2(-135, 15));
  box.Object().SetParent(&left.Object(), KeepPlacement::Local);
  // Now the offset is kept and the place changes: the corner at (110, 110) plus (-135, 15).
  EXPECT_EQ(TestScreen::Place(box), (Rect{-25, 125, 20, 20}));

  // The local position and the anchored one follow each other.
  box.Object().SetLocalPosition({0, 0, 7});
  // The local position counts from the parent's pivot at its lower left corner, the anchored one
  // from the anchor at (100, 100). The depth is the same in both.
  EXPECT_EQ(box.AnchoredPosition3D(), Vector3(-100, -100, 7));
  box.SetAnchoredPosition3D({-90, -90, 3});
  EXPECT_EQ(box.Object().LocalPosition(), Vector3(10, 10, 3));

  // A template has no place of its own yet; what is below it is found when somebody asks.
  auto sheet = SceneObject::CreateTemplate("sheet");
  sheet->Add<RectTransform>().SetAnchors({0, 0}, {1, 1});
  sheet->Get<RectTransform>()->SetSizeDelta({-10, -10});
  // Without a parent the anchors span nothing, so the delta alone remains. The clones below must
  // not keep this size.
  EXPECT_EQ(sheet->Get<RectTransform>()->Size(), Vector2(-10, -10));
  for (RectTransform* parent : {&left, &right}) {
    SceneObject& copy = SceneObject::Clone(*sheet, &parent->Object());
    EXPECT_EQ(copy.Get<RectTransform>()->Size(), parent->Size() - 10.0f);
    SceneObject& again = SceneObject::Clone(copy, &screen.canvas->Object());
    EXPECT_EQ(TestScreen::Place(*again.Get<RectTransform>()), (Rect{5, 5, 390, 290}));
  }
}

TEST(RectTransform, FindsPointsOfTheScreenOnTurnedAndScaledRectangles) {
  TestScreen screen;
  RectTransform& box = screen.Box("box", {100, 100, 50, 50});
  box.Object().SetLocalEulerAngles({0, 0, 90});
  box.Object().SetLocalScale({2, 4, 1});
  // The point lies (-20, 30) from the box's origin. Turning that back by 90 degrees gives (30,
  // 20), and dividing by the scales 2 and 4 gives (15, 5).
  Vector2 point = *box.ScreenToLocal({80, 130}, nullptr);
  EXPECT_NEAR(point.x, 15, 1e-4);
  EXPECT_NEAR(point.y, 5, 1e-4);

  box.Object().SetLocalEulerAngles({0, 60, 0}); // turned away, it looks half as wide
  // The cosine of 60 degrees halves the width and the scale doubles it, so 10 on the screen are 10
  // in the box.
  EXPECT_NEAR(box.ScreenToLocal({110, 100}, nullptr)->x, 10, 1e-4);
  box.Object().SetLocalEulerAngles({0, 90, 0});
  // Seen edge-on the rectangle has no single point under the screen point, so the result is empty.
  EXPECT_FALSE(box.ScreenToLocal({100, 100}, nullptr));
}

} // namespace
} // namespace engine
