/*
 * Measures the title's height in a centred vertical group while the RoomForWords line below is
 * empty, filled and emptied again. An empty line must take no room at all, which is why the last
 * height has to equal the first exactly.
 */
#include <gtest/gtest.h>

#include "engine/ui/LinearLayoutGroup.h"
#include "tests/engine/ui/TestScreen.h"
#include "ui/text/RoomForWords.h"
#include "ui/text/TextEx.h"

// As the titles of dialogs, with and without a line below them.
TEST(RoomForWords, LeavesTheMiddleToTheTitleAlone) {
  engine::TestScreen screen;
  engine::RectTransform& band = screen.Box("band", {0, 0, 200, 60});
  auto& group = band.Object().Add<engine::VerticalLayoutGroup>();
  group.SetChildAlignment(engine::TextAnchor::MiddleCenter);
  auto line = [&]() -> TextEx& {
    return engine::TestScreen::Box("line", band.Object(), {0, 0, 1, 1}).Object().Add<TextEx>();
  };
  TextEx& title = line();
  TextEx& note = line();
  note.Object().Add<RoomForWords>();
  title.SetText("確認");
  const auto middle = [&] { return engine::TestScreen::Place(title.Rectangle()).y; };
  // Taken before the note has any words, so this is the place of a title that stands alone.
  const float alone = middle();
  note.SetText("10文字まで");
  EXPECT_GT(middle(), alone + 5);
  note.SetText("");
  EXPECT_EQ(middle(), alone);
}
