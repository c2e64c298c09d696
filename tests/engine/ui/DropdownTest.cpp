/*
 * Opens dropdowns by touch and checks the list that appears: its lines, its place, the choice it
 * gives and the ways it closes. The list is a copy made while the dropdown is open, so the helpers
 * look it up afresh by name at every call. Positions are measured from the bottom of the screen
 * upwards.
 */
#include "WidgetDesk.h"
#include "engine/ui/graphics/Text.h"
#include "engine/ui/widgets/Dropdown.h"

namespace engine {
namespace {

class Dropdowns : public WidgetDesk {
 protected:
  Dropdown& Add(const Rect& place, int count) {
    auto& dropdown = Make<Dropdown>(place);
    std::vector<DropdownOption> options;
    for (int i = 0; i < count; i++) options.push_back({"option " + std::to_string(i), nullptr});
    dropdown.SetOptions(options);
    return dropdown;
  }
  // Gives null while the dropdown is closed, so Lines may be called only while it is open.
  SceneObject* List(const Dropdown& dropdown) { return dropdown.Object().FindChild("list(Clone)"); }
  // The lines that can be touched, with the chosen one marked.
  std::string Lines(const Dropdown& dropdown) {
    std::string lines;
    for (auto* item : List(dropdown)->GetAllBelow<DropdownItem>()) {
      // Skips the 7 characters of "option ", which leaves the number. A star follows if the line's
      // mark is enabled.
      lines += item->text->GetText().substr(7) + (item->mark->IsEnabled() ? "* " : " ");
    }
    return lines;
  }
};

TEST_F(Dropdowns, OpenAndGiveTheChosenOption) {
  auto& dropdown = Add({0, 200, 160, 30}, 3);
  std::vector<int> told;
  Connection listens = dropdown.onValueChanged.Connect({&dropdown, [&](int value) { told.push_back(value); }});
  // A value set by code is told like a touched one, hence the 1 in the list of told values below.
  dropdown.SetValue(1);
  EXPECT_EQ(dropdown.captionText->GetText(), "option 1");

  Tap({80, 215});
  EXPECT_EQ(Lines(dropdown), "0 1* 2 ");
  // Three lines of 30 make 90, and the list hangs from the dropdown's lower edge at 200, so it
  // begins at 110. The last line covers 110 to 140, where the next tap goes.
  EXPECT_EQ(Place(*List(dropdown)->Get<RectTransform>()), (Rect{0, 110, 160, 90}));
  Tap({80, 125}); // the last line
  EXPECT_FALSE(dropdown.IsOpen());
  EXPECT_FALSE(List(dropdown));
  EXPECT_EQ(dropdown.Value(), 2);
  EXPECT_EQ(dropdown.captionText->GetText(), "option 2");
  EXPECT_THAT(told, testing::ElementsAre(1, 2));

  dropdown.SetValue(7); // the last one there is
  EXPECT_EQ(dropdown.Value(), 2);
  dropdown.SetOptions({});
  EXPECT_EQ(dropdown.Value(), 0);
  EXPECT_EQ(dropdown.captionText->GetText(), "");
}

TEST_F(Dropdowns, CloseWithoutAChoice) {
  auto& dropdown = Add({0, 200, 160, 30}, 3);
  std::function<void()> ways[] = {
      [&] {
        Tap({300, 20});
      }, // beside the list
      [&] {
        // Sent by hand rather than with Press, to look at the key between the input event and the
        // rest of the frame: the dropdown must use it up, so that nothing behind it reacts as
        // well.
        input.TellKey(Key::Escape, true);
        world.onInput.Emit();
        EXPECT_FALSE(input.WentDown(Key::Escape)) << "the page stays open";
        Press(Key::Shift);
      },
      [&] { dropdown.SetEnabled(false), dropdown.SetEnabled(true), Frame(); },
  };
  for (const auto& close : ways) {
    Tap({80, 215});
    EXPECT_TRUE(dropdown.IsOpen());
    close();
    EXPECT_FALSE(dropdown.IsOpen());
    // The dropdown itself is the one child left. Anything that was added to the canvas for the
    // open list has to be gone too.
    EXPECT_EQ(canvas->Object().ChildCount(), 1u);
  }
}

TEST_F(Dropdowns, LongListsScrollAndStayOnTheScreen) {
  auto& dropdown = Add({0, 20, 160, 30}, 50);
  dropdown.SetValue(25);
  Tap({80, 35});
  // There is no room below a dropdown at y 20, so the list opens upwards from its top edge at 50.
  // Fifty lines of 30 would need 1500, so the height is cut to 180.
  EXPECT_EQ(Place(*List(dropdown)->Get<RectTransform>()), (Rect{0, 50, 160, 180}));
  Tap({80, 141}); // the middle of the list
  // An unscrolled list would have its third line here, 89 below the top, and the value would
  // become 2. It stays 25 because the list opens at the chosen line.
  EXPECT_EQ(dropdown.Value(), 25);
}

} // namespace
} // namespace engine
