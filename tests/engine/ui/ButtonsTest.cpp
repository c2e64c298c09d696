/*
 * Drives buttons and toggles with simulated touches and keys and checks the state, the tint or
 * sprite they show and the events they send. The fixture adds nothing to WidgetDesk, which
 * supplies the canvas, the event system and the input helpers. Steps within a test build on one
 * another, so moving one changes what the later ones should expect.
 */
#include "WidgetDesk.h"
#include "engine/draw/Sprite.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/widgets/Button.h"
#include "engine/ui/widgets/Toggle.h"
#include "engine/ui/widgets/ToggleGroup.h"

namespace engine {
namespace {

class Buttons : public WidgetDesk {};

TEST_F(Buttons, ShowTheirStateAndTellClicks) {
  auto& button = Make<Button>({0, 0, 100, 50});
  // Sits on the canvas object, above the button, so that switching the group off has to reach the
  // button from there.
  auto& group = canvas->Object().Add<CanvasGroup>();
  int clicks = 0;
  Connection counted = button.onClick.Connect({&button, [&clicks] { clicks++; }});

  // Every step starts from the state the one before it left. The number of clicks is the running
  // total, so a step that repeats the number expects no click.
  struct Step {
    const char* what;
    std::function<void()> act;
    SelectionState state;
    int clicks;
  } steps[] = {
      {"mouse over it",
       [&] {
         Touch(TouchPhase::Moved, {50, 25}, MouseFinger);
       },
       SelectionState::Highlighted, 0},
      {"pressed",
       [&] {
         Touch(TouchPhase::Began, {50, 25});
       },
       SelectionState::Pressed, 0},
      {"let go",
       [&] {
         Touch(TouchPhase::Ended, {50, 25});
       },
       SelectionState::Selected, 1},
      {"enter key", [&] { Press(Key::Enter); }, SelectionState::Selected, 2},
      {"a press that ends elsewhere",
       [&] {
         // The release at x 200 lies outside the button, which ends at 100, so it is no click. The
         // button still keeps the selection that the press gave it.
         Drag({50, 25}, {200, 25});
       },
       SelectionState::Selected, 2},
      {"a press elsewhere",
       [&] {
         Tap({200, 200});
       },
       SelectionState::Normal, 2},
      {"switched off",
       [&] {
         // The tap comes after the switching off, so the unchanged total of 2 shows that a
         // disabled button ignores it.
         button.SetInteractable(false), Tap({50, 25});
       },
       SelectionState::Disabled, 2},
      {"switched on", [&] { button.SetInteractable(true); }, SelectionState::Normal, 2},
      {"group off",
       [&] {
         group.SetInteractable(false), Tap({50, 25});
       },
       SelectionState::Disabled, 2},
      {"group on",
       [&] {
         group.SetInteractable(true), Tap({50, 25});
       },
       SelectionState::Selected, 3},
  };
  for (const Step& step : steps) {
    step.act();
    Frame();
    EXPECT_EQ(button.State(), step.state) << step.what;
    EXPECT_EQ(clicks, step.clicks) << step.what;
    // The expected tint is taken from the button's own colours, so the test doesn't depend on
    // their default values.
    Color tint = button.colors.Of(step.state), shown = button.targetGraphic->Tint();
    EXPECT_NEAR(tint.r, shown.r, 0.01f) << step.what;
    EXPECT_NEAR(tint.a, shown.a, 0.01f) << step.what;
  }
}

TEST_F(Buttons, SwitchedOffWhileItIsSelectedItLetsTheKeyboardGo) {
  auto& button = Make<Button>({0, 0, 100, 50});
  // The unary plus turns each lambda into a plain function pointer. Without it the three would
  // have different types and the list couldn't be deduced.
  for (auto switchOff : {+[](Button& it) { it.SetInteractable(false); }, +[](Button& it) { it.SetEnabled(false); },
                         +[](Button& it) { it.Object().SetActive(false); }}) {
    Tap({50, 25});
    EXPECT_EQ(events.Selected(), &button.Object());
    switchOff(button);
    EXPECT_EQ(events.Selected(), nullptr);
    // Whichever way was used, all three switches are set back, so the next round begins alike. The
    // button then returns to Normal: it doesn't take back the selection it lost.
    button.SetInteractable(true);
    button.SetEnabled(true);
    button.Object().SetActive(true);
    EXPECT_EQ(button.State(), SelectionState::Normal);
  }
}

TEST_F(Buttons, TintFadesAndSpritesChangeAtOnce) {
  auto& button = Make<Button>({0, 0, 100, 50});
  button.colors.fadeTime = 0.2f;
  button.colors.pressed = {0, 0, 0};
  Touch(TouchPhase::Began, {50, 25});
  // Right after the press the fade has only begun, so red is still that of the white it starts
  // from.
  EXPECT_NEAR(button.targetGraphic->Tint().r, 1, 0.01f);
  Frame();
  // Halfway from 1 to 0 after one frame, with a fade time of 0.2.
  EXPECT_NEAR(button.targetGraphic->Tint().r, 0.5f, 0.01f);
  Touch(TouchPhase::Ended, {50, 25});
  EXPECT_GT(button.targetGraphic->Tint().r, 0); // turns back from where it is

  Texture texture(4, 4);
  Sprite pressed(&texture);
  auto& other = Make<Button>({100, 0, 100, 50});
  auto& image = other.Object().Add<Image>();
  other.targetGraphic = &image;
  other.transition = Transition::SpriteSwap;
  other.sprites.pressed = &pressed;
  Touch(TouchPhase::Began, {150, 25});
  // No frame is run in between: unlike a tint, a sprite is swapped at once. After the release
  // nothing is shown, since no sprite is set for the other states.
  EXPECT_EQ(image.ShownSprite(), &pressed);
  Touch(TouchPhase::Ended, {150, 25});
  EXPECT_EQ(image.ShownSprite(), nullptr);
}

TEST_F(Buttons, OfTheTogglesOfAGroupOneIsOn) {
  auto& group = SceneObject::Create("group").Add<ToggleGroup>();
  Toggle* toggles[3];
  std::string told;
  std::vector<Connection> connections;
  for (int i = 0; i < 3; i++) {
    // Toggle i covers x from 100 * i to 100 * i + 100, so taps at 50 and 250 meet the first and
    // the third.
    toggles[i] = &Make<Toggle>({float(i) * 100, 0, 100, 50});
    toggles[i]->SetGroup(&group);
    connections.push_back(toggles[i]->onValueChanged.Connect(
        {toggles[i], [&told, i](bool isOn) { told += (isOn ? "+" : "-") + std::to_string(i); }}));
  }
  // Runs one act and returns a mark for each toggle, then the changes told meanwhile. "..x -0+2"
  // means that the third is now on, and that 0 was told to be off before 2 was told to be on.
  auto after = [&](auto act) {
    told.clear();
    act();
    std::string on;
    for (Toggle* toggle : toggles) {
      on += toggle->IsOn() ? 'x' : '.';
      EXPECT_EQ(toggle->graphic->Tint().a, toggle->IsOn() ? 1 : 0);
    }
    return on + " " + told;
  };
  // Nobody has chosen yet, but the group doesn't allow all to be off, so the first frame switches
  // the first one on.
  EXPECT_EQ(after([&] { Frame(); }), "x.. +0");
  EXPECT_EQ(after([&] { Tap({250, 25}); }), "..x -0+2");
  // While switching off isn't allowed, neither a tap nor SetIsOn(false) can clear the one that is
  // on, and no event is sent.
  EXPECT_EQ(after([&] { Tap({250, 25}); }), "..x ");
  EXPECT_EQ(after([&] { toggles[2]->SetIsOn(false); }), "..x ");
  group.allowSwitchOff = true;
  EXPECT_EQ(after([&] { Tap({250, 25}); }), "... -2");
  EXPECT_EQ(after([&] { toggles[1]->SetIsOn(true); }), ".x. +1");
  // Out of the group, toggle 0 goes on without switching 1 off. The next step brings two that are
  // on together, which the group has to settle.
  EXPECT_EQ(after([&] { toggles[0]->SetGroup(nullptr), Tap({50, 25}); }), "xx. +0");
  EXPECT_EQ(after([&] { toggles[0]->SetGroup(&group); }), "x.. -1"); // the newcomer stays on
}

} // namespace
} // namespace engine
