/*
 * Checks the helpers that turn numbers, times and colours into text, then those that change scene
 * objects or convert points. The texts with a pattern come from a string table made for the test,
 * and the last two tests need a World for their objects.
 */
#include "data/tables/TextTables.h"
#include "engine/draw/Camera.h"
#include "engine/objects/World.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/graphics/Text.h"
#include "tests/data/tables/TableMaker.h"
#include "ui/root/UIManager.h"
#include "ui/text/ZunUIUtility.h"

using namespace ZunUIUtility;

TEST(ZunUIUtility, FillsNumbersWithZeros) {
  // {0} takes the filling zeros and {1} the number. The bar between them shows in the results
  // where the zeros end.
  const TableMaker<StringContainer> strings("string", "group,key,text\npoint_num,2,{0}|{1} pt\ndeck_power,1,{0}|{1}\n");
  EXPECT_EQ(GetStringPoint(7, 3, 0), "007");
  // The sign takes one of the 3 places, and the zeros go before it.
  EXPECT_EQ(GetStringPoint(-7, 3, 0), "0-7");
  EXPECT_EQ(GetStringPoint(1234, 3, 0), "1234");
  EXPECT_EQ(GetStringPoint(7, 3, 2), "00|7 pt");
  // A power has 7 places, so 12 gets five zeros and a number of 8 digits gets none.
  EXPECT_EQ(GetStringPower(12, 1), "00000|12");
  EXPECT_EQ(GetStringPower(12345678, 1), "|12345678");
  EXPECT_EQ(GetStringReplaceNumber("card_000", 12, 3), "card_012");
  // The last 2 letters give way whatever they are, counted as letters and not as bytes.
  EXPECT_EQ(GetStringReplaceNumber("灯り一二", 7, 2), "灯り07");

  // An empty colour gives the default grey, which covers the filling zeros alone.
  EXPECT_EQ(CreateNumText(42, 5, "", "x"), "x<color=#a5a1a6>000</color>42");
  EXPECT_EQ(CreateNumText(42, 3, "red"), "<color=red>0</color>42");
  // A number too long for its places becomes all nines, but with 0 places there is no limit.
  EXPECT_EQ(CreateNumText(12345, 3), "999");
  EXPECT_EQ(CreateNumText(123, 3), "123");
  EXPECT_EQ(CreateNumText(123, 0), "123");
}

TEST(ZunUIUtility, TellsTimesAndChanges) {
  EXPECT_EQ(GetStringTime(1, 5, 9), "1:05:09");
  // A negative part is left out, and the first part shown gets no leading zero.
  EXPECT_EQ(GetStringTime(-1, 5, 9), "5:09");
  EXPECT_EQ(GetStringTime(-1, -1, 9), "9");
  EXPECT_EQ(GetStringTime(3725), "1:02:05");

  // What remains is held against 0 and 20: 10 - 15 is below, 30 - 5 = 25 above and 10 - 5 between.
  // A cost of zero or less has a category of its own.
  const std::tuple<int32_t, int32_t, int32_t> changes[] = {
      {10, 0, 1}, {10, -5, 5}, {10, 15, 2}, {30, 5, 3}, {10, 5, 4}};
  for (const auto& [point, cost, category] : changes) {
    EXPECT_EQ(GetStringPointCategory(point, cost, 0, 20), category) << point << " - " << cost;
  }
}

TEST(ZunUIUtility, ColoursOnlyTagsWithoutAColour) {
  // The alpha of 0.5 is not written, and a tag without its end is filled in too.
  EXPECT_EQ(ReplaceColorTagToColorCode("<color>a</color><color=red>b</color><color>c", {1, 0, 1, 0.5f}),
            "<color=#FF00FF>a</color><color=red>b</color><color=#FF00FF>c");
}

TEST(ZunUIUtility, ChangesWidgets) {
  engine::World world;
  auto& button = engine::SceneObject::Create("button");
  auto& cover = engine::SceneObject::Create("Disable", &button);
  // The same name one level deeper shows that ShowButtonDisable switches the direct child alone,
  // while SetRaycastTarget reaches all the way down to the text.
  auto& deeper = engine::SceneObject::Create("Disable", &cover);
  auto& text = deeper.Add<engine::Text>();

  SetTimeText(text, 3, 7, 2, 2);
  EXPECT_EQ(text.GetText(), "03:07");
  SetNumText(text, 7, 2, "Lv ");
  EXPECT_EQ(text.GetText(), "Lv <color=#a5a1a6>0</color>7");

  SetRaycastTarget(&button, false);
  EXPECT_FALSE(text.raycastTarget);

  ShowButtonDisable(&button, false);
  EXPECT_FALSE(cover.IsActiveSelf());
  EXPECT_TRUE(deeper.IsActiveSelf());
  ShowButtonDisable(&deeper, true); // has no such child
  ShowButtonDisable(static_cast<engine::SceneObject*>(nullptr), true);
}

TEST(ZunUIUtility, FindsAPointOfTheWorldOnAPanel) {
  engine::World world;
  auto& ui = engine::SceneObject::Create("ui").Add<UIManager>();
  auto& camera = engine::SceneObject::Create("camera").Add<engine::Camera>();
  camera.isOrthographic = true;
  ui.uiCamera = &camera;
  auto& panel = engine::SceneObject::Create("panel").Add<engine::RectTransform>();
  panel.Object().SetLocalPosition({1, 2, 10});
  // The panel's place is taken off: 3 - 1 = 2 and -1 - 2 = -3. The depth has no say with an
  // orthographic camera.
  const engine::Vector2 point = WorldPointToLocalPointRectangle({3, -1, 5}, panel);
  EXPECT_NEAR(point.x, 2, 1e-3);
  EXPECT_NEAR(point.y, -3, 1e-3);
}
