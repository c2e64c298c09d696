/*
 * Checks how layout groups place and size their children, by building small trees on a test screen
 * and reading the resulting rectangles. Layout is brought up to date when a size or place is read,
 * so most checks change something and ask at once, without running a frame. Two helper components
 * stand in for difficult content: one whose height depends on its width, and one that doesn't
 * settle. Expected places count from the parent's lower left corner, with y upwards.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "TestScreen.h"
#include "engine/ui/ContentSizeFitter.h"
#include "engine/ui/GridLayoutGroup.h"
#include "engine/ui/Layout.h"
#include "engine/ui/LayoutElement.h"
#include "engine/ui/LinearLayoutGroup.h"
#include "tests/LogCapture.h"

namespace engine {
namespace {

// Keeps its area: the narrower it is, the higher it wants to be.
class Liquid : public UiComponent, public ILayoutElement {
 public:
  LayoutSizes SizesAlong(Axis axis) override {
    asked++;
    if (axis == AxisX) return {0, 100, -1};
    // Uses the width the element has at this moment, so widths must be settled before heights are
    // asked for. At a width of 50 it wants a height of 20, at 20 it wants 50.
    return {-1, 1000 / Rectangle().Size().x, -1};
  }
  // Lets a test notice whether a layout was computed again.
  int asked = 0;
  COMPONENT(Liquid, UiComponent)
};

// Wants another size each time it gets one.
class Restless : public UiComponent {
 public:
  // Needs a LayoutElement on the same object. Raising its preferred size in answer to a new size
  // calls for another layout, which brings another new size, and so on.
  void OnRectSizeChanged() override {
    auto* element = Get<LayoutElement>();
    element->SetPreferredSize(element->PreferredSize() + 1.0f);
  }
  COMPONENT(Restless, UiComponent)
};

// The box starts as 10 by 10, which is the size it keeps in a group that doesn't control its
// children.
RectTransform& Item(SceneObject& parent, const Vector2& min, const Vector2& preferred, const Vector2& flexible) {
  RectTransform& item = TestScreen::Box("item", parent, {0, 0, 10, 10});
  auto& element = item.Object().Add<LayoutElement>();
  element.SetMinSize(min);
  element.SetPreferredSize(preferred);
  element.SetFlexibleSize(flexible);
  return item;
}

// Where the children lie in their parent.
std::vector<Rect> Places(const RectTransform& parent) {
  // Listed in sibling order, relative to the parent, so a test can put the parent anywhere.
  std::vector<Rect> places;
  Rect around = TestScreen::Place(parent);
  for (size_t i = 0; i < parent.Object().ChildCount(); i++) {
    Rect place = TestScreen::Place(*parent.Object().Child(i).Get<RectTransform>());
    places.push_back({place.x - around.x, place.y - around.y, place.width, place.height});
  }
  return places;
}

TEST(Layout, SharesTheRoomOfARow) {
  // Padding and spacing take 20 of the width. At 55 that leaves 35: the minimums need 10 and the
  // preferred sizes 60, so both items get (35 - 10) / (60 - 10), half of the way, which is 10 and
  // 25. At 120 there are 100, and the 40 beyond the preferred sizes are split evenly into 40 and
  // 60. At 20 nothing is left, and the second item sticks out with its minimum of 10.
  struct Case {
    const char* what;
    float width;
    TextAnchor alignment;
    bool controls, expands;
    std::vector<Rect> places;
  } cases[] = {
      {"preferred sizes fit", 100, TextAnchor::UpperLeft, true, false, {{5, 75, 20, 20}, {35, 65, 40, 30}}},
      {"aligned", 100, TextAnchor::LowerRight, true, false, {{25, 5, 20, 20}, {55, 5, 40, 30}}},
      {"half way to the minimum", 55, TextAnchor::UpperLeft, true, false, {{5, 75, 10, 20}, {25, 65, 25, 30}}},
      {"less than the minimum", 20, TextAnchor::MiddleRight, true, false, {{5, 40, 0, 20}, {15, 35, 10, 30}}},
      {"the rest is shared", 120, TextAnchor::UpperLeft, true, true, {{5, 5, 40, 90}, {55, 5, 60, 90}}},
      {"sizes as they are", 120, TextAnchor::MiddleCenter, false, false, {{45, 45, 10, 10}, {65, 45, 10, 10}}},
  };
  for (const Case& c : cases) {
    TestScreen screen;
    RectTransform& row = screen.Box("row", {50, 50, c.width, 100});
    auto& group = row.Object().Add<HorizontalLayoutGroup>();
    group.SetPadding({5, 5, 5, 5});
    group.SetSpacing(10);
    group.SetChildAlignment(c.alignment);
    group.SetControlsChildren(c.controls, c.controls);
    group.SetExpandsChildren(c.expands, c.expands);
    Item(row.Object(), {0, 0}, {20, 20}, {-1, -1});
    Item(row.Object(), {10, 0}, {40, 30}, {-1, -1});
    EXPECT_EQ(Places(row), c.places) << c.what;
  }
}

TEST(Layout, FillsGrids) {
  struct Case {
    GridConstraint constraint;
    int count;
    std::vector<Rect> places;
  } cases[] = {
      {GridConstraint::Flexible, 0, {{0, 90, 20, 10}, {25, 90, 20, 10}, {50, 90, 20, 10}, {0, 75, 20, 10}}},
      {GridConstraint::FixedColumnCount, 2, {{0, 90, 20, 10}, {25, 90, 20, 10}, {0, 75, 20, 10}, {25, 75, 20, 10}}},
      {GridConstraint::FixedRowCount, 3, {{0, 90, 20, 10}, {0, 75, 20, 10}, {0, 60, 20, 10}, {25, 90, 20, 10}}},
  };
  for (const Case& c : cases) {
    TestScreen screen;
    // Three cells of 20 with two gaps of 5 fill the 70 exactly, so the flexible grid must still
    // take the third into its first row. With a fixed number of rows the items run down a column
    // before the next begins.
    RectTransform& box = screen.Box("box", {0, 0, 70, 100});
    auto& grid = box.Object().Add<GridLayoutGroup>();
    grid.SetCellSize({20, 10});
    grid.SetSpacing({5, 5});
    grid.SetConstraint(c.constraint, c.count);
    for (int i = 0; i < 4; i++) TestScreen::Box("item", box.Object(), {0, 0, 1, 1});
    EXPECT_EQ(Places(box), c.places);
  }
}

// A list as wide as the page and as high as its rows, which hold texts of their own.
TEST(Layout, SizesNestedGroupsByTheirContent) {
  TestScreen screen;
  RectTransform& list = screen.Box("list", {0, 0, 50, 10});
  // With the pivot at the top, the list grows downwards as rows need more height.
  list.SetPivot({0, 1});
  auto& column = list.Object().Add<VerticalLayoutGroup>();
  column.SetSpacing(5);
  column.SetExpandsChildren(true, false);
  list.Object().Add<ContentSizeFitter>().SetFit(SizeFit::Unconstrained, SizeFit::PreferredSize);
  std::vector<Liquid*> texts;
  for (int i = 0; i < 2; i++) {
    RectTransform& row = TestScreen::Box("row", list.Object(), {0, 0, 1, 1});
    row.Object().Add<HorizontalLayoutGroup>().SetPadding({0, 0, 3, 2});
    texts.push_back(&TestScreen::Box("text", row.Object(), {0, 0, 1, 1}).Object().Add<Liquid>());
  }
  // At a width of 50 each text wants 20, its row adds 5 of padding, and two rows with a gap of 5
  // make 55. At 20 the texts want 50 each, which makes 115.
  EXPECT_EQ(list.Size(), Vector2(50, 55));
  EXPECT_EQ(Places(list), (std::vector<Rect>{{0, 30, 50, 25}, {0, 0, 50, 25}}));

  list.SetSize(AxisX, 20);
  EXPECT_EQ(list.Size(), Vector2(20, 115));
  // Switches off the whole row, so its gap goes as well: 50 + 5 remain.
  texts[0]->Object().Parent()->SetActive(false);
  EXPECT_EQ(list.Size(), Vector2(20, 55));
  DestroyNow(texts[1]->Object().Parent());
  EXPECT_EQ(list.Size(), Vector2(20, 0));
  // Without rows there are no gaps; counting one gap less than rows would give -5 here.
  EXPECT_EQ(column.SizesAlong(AxisY).preferred, 0);
}

TEST(Layout, GivesUpWhatNeverComesToRest) {
  LogCapture log;
  TestScreen screen;
  RectTransform& row = screen.Box("row", {0, 0, 400, 10});
  row.Object().Add<HorizontalLayoutGroup>();
  RectTransform& item = Item(row.Object(), {-1, -1}, {20, 20}, {-1, -1});
  item.Object().Add<Restless>();
  // Reading the size runs the layout, which has to stop at some point. The second read must not
  // set it going again, and the log has to name the row.
  float size = item.Size().x;
  EXPECT_EQ(item.Size().x, size);
  EXPECT_TRUE(log.Has("row"));
}

TEST(Layout, FollowsOrderAndParentsAndLeavesTheRestAlone) {
  TestScreen screen;
  RectTransform& row = screen.Box("row", {0, 0, 400, 10});
  row.Object().Add<HorizontalLayoutGroup>();
  Item(row.Object(), {-1, -1}, {10, 10}, {-1, -1});
  RectTransform& second = Item(row.Object(), {-1, -1}, {20, 10}, {-1, -1});
  auto& text = TestScreen::Box("text", row.Object(), {0, 0, 1, 1}).Object().Add<Liquid>();
  RectTransform& outside = Item(screen.canvas->Object(), {-1, -1}, {5, 5}, {-1, -1});
  EXPECT_EQ(TestScreen::Place(second).x, 10);

  // Taken after the place above was read, so the row is already laid out. Neither a frame, a
  // change outside the row nor moving the row as a whole may make it ask its children again.
  int asked = text.asked;
  screen.world.Frame();
  outside.SetSizeDelta({50, 50});
  row.SetAnchoredPosition({0, 50});
  screen.world.Frame();
  EXPECT_EQ(text.asked, asked) << "nothing in the row changed";

  second.Object().SetSiblingIndex(0);
  EXPECT_EQ(second.Object().Position().x, 0);
  for (int time = 0; time < 2; time++) { // with a new size, then with the same one
    outside.Object().SetParent(&screen.canvas->Object());
    outside.SetAnchoredPosition({200, 100});
    outside.Object().SetParent(&row.Object());
    // The three items before it take 20 + 10 + 100, and it lies at the top of a row 10 high that
    // starts at 50. In the second round its size is already 5 by 5, so the group must place it
    // though no size changes.
    EXPECT_EQ(TestScreen::Place(outside), (Rect{130, 55, 5, 5}));
  }
  outside.Object().SetSiblingIndex(0);
  EXPECT_EQ(TestScreen::Place(second), (Rect{5, 50, 20, 10}));
  outside.Object().SetParent(nullptr);
  EXPECT_EQ(second.Object().Position().x, 0);
  // An ignored child keeps its sibling index but takes no room: the next one moves to 0, and the
  // place set by hand stays.
  second.Object().Get<LayoutElement>()->SetIgnoresLayout(true);
  second.SetAnchoredPosition({300, 0});
  EXPECT_EQ(TestScreen::Place(*row.Object().Child(1).Get<RectTransform>()).x, 0);
  EXPECT_EQ(TestScreen::Place(second).x, 300);
}

} // namespace
} // namespace engine
