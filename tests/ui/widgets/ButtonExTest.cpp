/*
 * Sends touches through a whole page to buttons and checks which page events come out, in what
 * order, and how the buttons look and scale meanwhile. Make puts a button into the canvas, Touch
 * feeds a finger into the input and runs frames, and the events climb from the button to the
 * NotingReceiver on the canvas, which strings them together as text. AddMotions is called by the
 * tests that need press and release animations and has to come before their buttons are touched.
 * Notes pile up until a test clears them.
 */
#include "engine/ui/widgets/ScrollRect.h"
#include "tests/ui/navigation/PageDesk.h"
#include "ui/input/UIPointerActiveSwitcher.h"
#include "ui/navigation/PageEventRelay.h"
#include "ui/root/Blocker.h"
#include "ui/root/UITweenManager.h"
#include "ui/tweens/TweenGroup.h"
#include "ui/widgets/LongDownableButton.h"
#include "ui/widgets/RepeatableButton.h"

namespace {

// Notes the page events that it gets.
class NotingReceiver : public engine::Component, public PageEvent::IReceiver {
 public:
  std::string notes;
  // One entry is the name, a colon, the id and a space, so an expected text such as "Click:3 " has
  // to end with the space.
  void OnReceive(PageEvent& ev) override { notes += ev.name + ":" + std::to_string(ev.id) + " "; }
  COMPONENT(NotingReceiver, Component)
};

struct ButtonExTest : PageDesk {
  ButtonExTest() {
    canvas = UISystemManager::instance()->canvasContainer->Get("page", 5, true, true);
    // Sits on the object that Make uses as parent, so that events sent upwards from a button
    // arrive here.
    receiver = &canvas.gameObject->Add<NotingReceiver>();
  }

  template <class T>
  T& Make() {
    auto& object = engine::SceneObject::Create("button", canvas.gameObject.Get());
    // Reaches 100 to each side of its middle, so a finger that lands 300 further to the right
    // misses it.
    object.Add<engine::RectTransform>().SetSizeDelta({200, 200});
    object.Add<Blocker>();
    auto& button = object.Add<T>();
    button.clickEventName = "Click";
    button.clickEventID = 3;
    Settle(2); // until it has been seen
    return button;
  }
  void Touch(engine::TouchPhase phase, float seconds = 0, int finger = 0) {
    input.BeginFrame();
    // Finger 0 lands on the middle of the page, where Make leaves its buttons, and finger 1 lands
    // 300 to the right of it.
    input.TellTouch(finger, phase, {568 + 300 * finger, 320});
    clock.Pass(1 / 30.0);
    world.Frame();
    // Starts the next input frame, so that the phase just told isn't seen a second time by the
    // frames that follow.
    input.BeginFrame();
    // Thirty frames make a second and fractions are cut off: 0.72 s gives 21 frames, besides the
    // one that has already run above.
    Settle(int(seconds * 30));
  }

  CanvasItem canvas;
  NotingReceiver* receiver;
};

// Gives all buttons shared motions of a fifth of a second.
void AddMotions(engine::SceneObject& object) {
  constexpr engine::Vector3 full(1), small(0.9f);
  // Pressing goes from full size to 0.9 and releasing goes back, so a button that has finished
  // both is at exactly 1 again.
  for (const auto& [name, from, to] : {std::tuple("ButtonDown1", full, small), {"ButtonUp1", small, full}}) {
    auto& group = object.Add<TweenGroup>();
    group.groupName = name;
    TweenAction& scale = group.tweenArray.emplace_back(TweenAction::ActionType::LocalScale);
    scale.from = from;
    scale.to = to;
    scale.duration = 0.2f;
  }
  object.Add<UITweenManager>();
}

TEST_F(ButtonExTest, SendsItsEventWithAndWithoutMotions) {
  auto& still = Make<ButtonEx>();
  Touch(engine::TouchPhase::Began);
  Touch(engine::TouchPhase::Ended, 0.5f);
  EXPECT_EQ(receiver->notes, "Click:3 ");
  still.Object().SetActive(false);

  AddMotions(engine::SceneObject::Create("tweens"));
  auto& button = Make<ButtonEx>();
  Touch(engine::TouchPhase::Began);
  EXPECT_TRUE(ButtonEx::isDown(button));
  EXPECT_NE(button.State(), engine::SelectionState::Pressed) << "pressed only when the motion is over";
  Touch(engine::TouchPhase::Ended);
  EXPECT_EQ(receiver->notes, "Click:3 Click:3 ") << "but the event doesn't wait";
  // One second is more than both motions need together, 0.2 s down and 0.2 s up.
  Settle(30);
  EXPECT_FALSE(ButtonEx::isDown(button));
}

TEST_F(ButtonExTest, AFastFingerReachesOneAfterTheOther) {
  AddMotions(engine::SceneObject::Create("tweens"));
  for (const float pause : {0.0f, 0.2f}) { // the first one still moves down, or up again
    receiver->notes.clear();
    const auto& first = Make<ButtonEx>();
    Touch(engine::TouchPhase::Began);
    Touch(engine::TouchPhase::Ended, pause);
    auto& second = Make<ButtonEx>(); // lies above it
    // Only the name changes. The id stays at the 3 from Make, hence "Second:3".
    second.clickEventName = "Second";
    Touch(engine::TouchPhase::Began);
    Touch(engine::TouchPhase::Ended, 1);
    EXPECT_EQ(receiver->notes, "Click:3 Second:3 ");
    EXPECT_FALSE(ButtonEx::isDown(first) || ButtonEx::isDown(second));
  }
}

TEST_F(ButtonExTest, TwoFingersHoldTwoButtons) {
  AddMotions(engine::SceneObject::Create("tweens"));
  auto& first = Make<ButtonEx>();
  auto& second = Make<ButtonEx>();
  second.clickEventName = "Second";
  // Places it where Touch puts finger 1.
  second.Get<engine::RectTransform>()->SetAnchoredPosition({300, 0});
  for (const float pause : {0.0f, 0.5f}) { // the first one still moves down, or is held
    receiver->notes.clear();
    Touch(engine::TouchPhase::Began, pause);
    Touch(engine::TouchPhase::Began, pause, 1);
    EXPECT_TRUE(ButtonEx::isDown(first) && ButtonEx::isDown(second));
    // Finger 1 is still down at this point, so the first button must let go without taking the
    // other one along.
    Touch(engine::TouchPhase::Ended, pause);
    Touch(engine::TouchPhase::Ended, 1, 1);
    EXPECT_EQ(receiver->notes, "Click:3 Second:3 ");
    EXPECT_FALSE(ButtonEx::isDown(first) || ButtonEx::isDown(second)) << "nor do they catch later touches";
    EXPECT_EQ(first.Object().LocalScale().x, 1);
    EXPECT_EQ(second.Object().LocalScale().x, 1);
  }
}

TEST_F(ButtonExTest, OneThatIsTakenAwayBelowTheFingerComesBackInItsSize) {
  AddMotions(engine::SceneObject::Create("tweens"));
  auto& button = Make<ButtonEx>();
  // The motion down takes 0.2 s, so the first round takes the button away in the middle of it and
  // the second one when it is long over.
  for (const float held : {0.1f, 0.5f}) {
    Touch(engine::TouchPhase::Began, held);
    EXPECT_LT(button.Object().LocalScale().x, 1);
    button.Object().SetActive(false);
    button.Object().SetActive(true);
    // No frame runs between switching and checking, so the size has to be put back by the
    // switching itself and not by a later motion.
    EXPECT_EQ(button.Object().LocalScale().x, 1) << "after " << held;
    // Lifts the finger, so that the next round begins with a new touch.
    Touch(engine::TouchPhase::Ended, 1);
  }
}

TEST_F(ButtonExTest, ATouchThatBeganBeforeItWasThereIsForSomethingElse) {
  auto& button = Make<ButtonEx>();
  button.Object().SetActive(false);
  button.Object().SetActive(true);
  // No frame is run after the button comes back, so the first touch arrives before it has been
  // there for one and is ignored. By the second round frames have passed, and the same tap counts.
  for (const std::string_view notes : {"", "Click:3 "}) {
    Touch(engine::TouchPhase::Began);
    Touch(engine::TouchPhase::Ended);
    EXPECT_EQ(receiver->notes, notes);
  }
}

TEST_F(ButtonExTest, ALightShowsWhereTheFingerIs) {
  auto& button = Make<ButtonEx>();
  auto& light = engine::SceneObject::Create("light", &button.Object());
  light.SetActive(false);
  button.Object().Add<UIPointerActiveSwitcher>().target = &light;
  Touch(engine::TouchPhase::Began);
  EXPECT_TRUE(light.IsActiveSelf());
  Touch(engine::TouchPhase::Ended);
  EXPECT_FALSE(light.IsActiveSelf());
  EXPECT_EQ(receiver->notes, "Click:3 ");

  Touch(engine::TouchPhase::Began);
  // The finger is still down, so no release will come to switch the light off.
  button.Object().SetActive(false);
  button.Object().SetActive(true);
  EXPECT_FALSE(light.IsActiveSelf()) << "its button was taken away meanwhile";
}

TEST_F(ButtonExTest, ARelayHandsEventsOn) {
  auto& button = Make<ButtonEx>();
  button.Object().Add<PageEventRelay>(); // the nearest receiver, which must not get its own events
  button.SendClickEvent();
  EXPECT_EQ(receiver->notes, "Click:3 ");
}

TEST_F(ButtonExTest, FiltersKeepTheClickFromIt) {
  Make<ButtonEx>();
  const auto tap = [this] {
    Touch(engine::TouchPhase::Began);
    Touch(engine::TouchPhase::Ended);
    // Takes the notes and empties them, so each check sees its own tap only.
    return std::exchange(receiver->notes, "");
  };
  // The filter holds as long as its connection does. This one is refusing during all taps until
  // Disconnect.
  engine::Connection strict =
      ButtonEx::onPointerClick.Connect([](ButtonEx&, engine::PointerEventData*) { return false; });
  {
    // Lives in the inner block only, and its filter goes when the block ends.
    const engine::Connection kind =
        ButtonEx::onPointerClick.Connect([](ButtonEx&, engine::PointerEventData*) { return true; });
    EXPECT_EQ(tap(), "") << "all must agree";
  }
  EXPECT_EQ(tap(), "") << "one that goes leaves the others";
  strict.Disconnect();
  EXPECT_EQ(tap(), "Click:3 ");
}

TEST_F(ButtonExTest, ALongPressIsNoClick) {
  auto& button = Make<LongDownableButton>();
  button.longDownEventName = "Long";
  // Holding sends the long event while the finger is still down. Its id was never set, hence the
  // 0.
  Touch(engine::TouchPhase::Began, 0.6f);
  EXPECT_EQ(receiver->notes, "Long:0 ");
  Touch(engine::TouchPhase::Ended);
  // The release sends the name with "End" added and no click, although the button has one.
  EXPECT_EQ(receiver->notes, "Long:0 LongEnd:0 ");
  Touch(engine::TouchPhase::Began);
  Touch(engine::TouchPhase::Ended, 1);
  EXPECT_EQ(receiver->notes, "Long:0 LongEnd:0 Click:3 ");
}

TEST_F(ButtonExTest, SeveralFingersAreOneLongPress) {
  Make<LongDownableButton>().longDownEventName = "Long";
  // Told directly, because Touch would run a frame for each finger, and all three have to begin in
  // the same one.
  for (int finger = 1; finger < 4; finger++) input.TellTouch(finger, engine::TouchPhase::Began, {568, 320});
  Settle(1);
  // The fingers stay down but don't begin anew, and the 20 frames after this are long enough for a
  // long press.
  input.BeginFrame();
  Settle(20);
  EXPECT_EQ(receiver->notes, "Long:0 ");
}

TEST_F(ButtonExTest, WhoStopsAListThatFliesByPressesNothingInIt) {
  auto& button = Make<LongDownableButton>();
  button.longDownEventName = "Long";
  auto& list = engine::SceneObject::Create("list", canvas.gameObject.Get()).Add<engine::ScrollRect>();
  button.Object().SetParent(&list.Object());
  // In the first round the touch only stops the list, and neither a long press nor a click
  // follows. In the second the list rests and the same touch counts. Notes needn't be cleared, as
  // the first round leaves none.
  for (const auto& [speed, notes] : {std::pair(500.0f, ""), {0.0f, "Long:0 LongEnd:0 "}}) {
    list.velocity.y = speed;
    Touch(engine::TouchPhase::Began, 0.6f);
    Touch(engine::TouchPhase::Ended);
    EXPECT_EQ(receiver->notes, notes) << speed;
  }
}

TEST_F(ButtonExTest, ATapInAFrameThatTookLongIsNoLongPress) {
  Make<LongDownableButton>().longDownEventName = "Long";
  // No frame runs here, so the one inside Touch covers more than a second. The time before the
  // finger came down must not count as holding.
  clock.Pass(1);
  Touch(engine::TouchPhase::Began);
  Touch(engine::TouchPhase::Ended);
  EXPECT_EQ(receiver->notes, "Click:3 ");
}

TEST_F(ButtonExTest, RepeatsWhileItIsHeld) {
  auto& button = Make<RepeatableButton>();
  button.repeatEventName = "More";
  button.invokeTime = 0.5f;
  button.repeatRate = 0.1f;
  // Held for 22 frames, about 0.73 s: the event comes at 0.5, 0.6 and 0.7 s, and the next would be
  // due at 0.8 s.
  Touch(engine::TouchPhase::Began, 0.72f);
  EXPECT_EQ(receiver->notes, "More:0 More:0 More:0 ");
  Touch(engine::TouchPhase::Ended, 1);
  // Unlike a long press, a repeated one still ends with the click.
  EXPECT_EQ(receiver->notes, "More:0 More:0 More:0 Click:3 ");
}

} // namespace
