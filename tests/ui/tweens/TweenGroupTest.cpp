/*
 * Plays groups of tweens on scene objects against a clock that is moved by hand, and checks which
 * values reach the object, when the end is told and whether timed events run. The tests that use
 * the fixture's own group start it through Play, which fills its tween list and hangs a counter on
 * its end. Pass then moves the time and runs a frame, and the checks read the object's scale and
 * the counter. The last test builds its groups from JSON instead.
 */
#include "engine/device/ManualClock.h"
#include "engine/objects/Template.h"
#include "engine/objects/World.h"
#include "engine/ui/CanvasGroup.h"
#include "ui/tweens/TweenGroup.h"

using engine::SceneObject;
using AnimType = Tween::AnimType;
using Action = TweenAction::ActionType;

namespace {

TweenAction Move(Action type, float from, float to, float duration, float delay = 0,
                 AnimType animType = AnimType::Once) {
  TweenAction action(type);
  action.from = from;
  action.to = to;
  action.duration = duration;
  action.delay = delay;
  action.animType = animType;
  return action;
}

class TweenGroupTest : public testing::Test {
 protected:
  void Play(std::vector<TweenAction> tweens) {
    group.tweenArray = std::move(tweens);
    // Adds one only if TweenGroup::current is this group during the call, so every check of ends
    // also checks that current is set for callbacks.
    group.PlayTweens({&group, [this] { ends += TweenGroup::current == &group; }});
  }
  // The whole span reaches the tweens in a single frame, since the clock moves first and the world
  // is run once after it.
  void Pass(double seconds) {
    clock.Pass(seconds);
    world.Frame();
  }

  engine::ManualClock clock;
  engine::World world;
  SceneObject& object = SceneObject::Create("panel");
  TweenGroup& group = object.Add<TweenGroup>();
  int ends = 0;
};

} // namespace

TEST_F(TweenGroupTest, EndsWithTheLastTweenThatRunsOnce) {
  // The loop on Z never ends, so the group's end is that of X at 0.3 s: Y is over at 0.2 s, but
  // ends is still 0 then and becomes 1 in the frame at 0.4 s.
  Play({Move(Action::LocalScaleX, 0, 1, 0.3f), Move(Action::LocalScaleY, 0, 1, 0.1f),
        Move(Action::LocalScaleZ, 0, 1, 1, 0, AnimType::Loop)});
  Pass(0.2);
  EXPECT_EQ(ends, 0);
  Pass(0.2);
  EXPECT_EQ(ends, 1);
  EXPECT_FALSE(group.isPlaying());
  EXPECT_TRUE(group.tweenArray[2].isPlaying());

  group.PlayTweens(); // the callback stays
  Pass(0.3);
  EXPECT_EQ(ends, 2);
  // An empty callback replaces the old one, unlike the call without arguments above, so the count
  // stays at 2.
  group.PlayTweens({});
  Pass(0.3);
  EXPECT_EQ(ends, 2);
}

TEST_F(TweenGroupTest, ShowsItsFirstPictureAtOnceAndStillWaitsForItsDelays) {
  // X waits for 0.1 s and then moves for 0.1 s, yet its 5 must be there before any frame has run.
  // Z has no tween and keeps its 1.
  Play({Move(Action::LocalScaleX, 5, 6, 0.1f, 0.1f), Move(Action::LocalScaleY, 5, 6, 0.1f)});
  EXPECT_EQ(object.LocalScale(), engine::Vector3(5, 5, 1));
  // Overwrites the scale from outside, to prove that UpdateImmediate writes the first values again
  // although no time has passed.
  object.SetLocalScale({1, 1, 1});
  group.UpdateImmediate();
  EXPECT_EQ(object.LocalScale(), engine::Vector3(5, 5, 1));
  Pass(0.3);
  EXPECT_EQ(object.LocalScale(), engine::Vector3(6, 6, 1));
  EXPECT_EQ(ends, 1);
}

TEST_F(TweenGroupTest, CanBeBroughtToItsEnd) {
  group.tweenEvents.events.resize(1);
  Play({Move(Action::LocalScaleX, 0, 1, 0.5f, 0.5f), Move(Action::LocalScaleY, 0, 1, 0.1f)});
  group.FinishImmediate();
  EXPECT_EQ(object.LocalScale(), engine::Vector3(1));
  EXPECT_EQ(ends, 1);
  // Without an argument FinishImmediate brings the tweens to their end and tells it, but leaves
  // the events out. With false, as below, they are executed too.
  EXPECT_FALSE(group.tweenEvents.events[0].isExecuted);

  group.PlayTweens();
  group.FinishImmediate(false);
  EXPECT_TRUE(group.tweenEvents.events[0].isExecuted);
  EXPECT_EQ(ends, 2);
}

TEST_F(TweenGroupTest, StartsAnewWhenItsObjectComesBack) {
  Play({Move(Action::LocalScaleX, 2, 3, 0.1f)});
  Pass(0.2);
  object.SetActive(false);
  // Switching the object off puts the tween's first value back at once, from 3 to 2, and no time
  // moves it while the object is off.
  EXPECT_EQ(object.LocalScale().x, 2);
  Pass(0.2);
  EXPECT_EQ(object.LocalScale().x, 2);
  object.SetActive(true);
  Pass(0.2);
  EXPECT_EQ(object.LocalScale().x, 3);
  // Play was called once: the second end comes from the run that SetActive(true) started by
  // itself.
  EXPECT_EQ(ends, 2);
}

TEST_F(TweenGroupTest, ACallbackMayTakeItsTweensAway) {
  Play({Move(Action::LocalScaleX, 0, 1, 0.1f), Move(Action::LocalScaleY, 0, 1, 1)});
  // Empties the array from inside a call made by one of its own tweens, while the second one is
  // still due. The group has to get through that frame without touching what is gone.
  group.tweenArray[0].onUpdate = {&group, [this] { group.ClearTweens(); }};
  Pass(0.2);
  EXPECT_TRUE(group.tweenArray.empty());
}

TEST_F(TweenGroupTest, SharesItsContentWithCopiesThatAimElsewhere) {
  TweenAction move = Move(Action::LocalScaleX, 0, 1, 0.1f);
  // The curve ends at 2, so the scale ends at 0 + (1 - 0) * 2 = 2. The check on the button thereby
  // shows that the curve came along with the copy.
  move.animationCurve = std::make_shared<engine::Curve>(engine::Curve::Linear(0, 0, 1, 2));
  group.groupName = "ButtonDown1";
  group.tweenEvents.events.resize(1);
  Play({move});

  SceneObject& button = SceneObject::Create("button");
  TweenGroup& copy = button.Add<TweenGroup>();
  copy.CopyParams(group);
  // Comes after CopyParams, so that the copied tweens move the button and not the panel.
  copy.SetupTargetObject(button);
  copy.PlayTweens();
  copy.FinishImmediate();
  EXPECT_EQ(button.LocalScale().x, 2);
  EXPECT_EQ(TweenGroup::Find(&button, "ButtonDown1"), &copy);
  EXPECT_EQ(copy.tweenEvents.events[0].data.handler.Get(), static_cast<TweenEvent::IHandler*>(&copy));
  EXPECT_EQ(ends, 0);
}

TEST_F(TweenGroupTest, StandsInTemplates) {
  std::vector<std::string> errors;
  const auto panel = engine::TemplateFromJson(R"({
    "name": "Panel",
    "components": [
      {"class": "CanvasGroup"},
      {"class": "TweenGroup", "fields": {"groupName": "Close"}},
      {"class": "TweenGroup", "fields": {
        "groupName": "Open",
        "tweenArray": [
          {"actionType": "UICanvasGroupAlpha", "from": [0, 0, 0, 0], "to": [1, 0, 0, 0], "duration": 0.2},
          {"actionType": "LocalScaleX", "from": [0.5, 0, 0, 0], "to": [1, 0, 0, 0], "duration": 0.2, "delay": 0.1,
           "animType": "PingPong", "targetObject": "Board",
           "animationCurve": {"keys": [{"time": 0, "value": 0}, {"time": 1, "value": 1}]}}],
        "tweenEvents": {"events": [{"eventTime": 0.1, "data": {"strings": ["OneShotSE", "80"]}}]}}}],
    "children": [{"name": "Board"}]})",
                                              {}, &errors);
  const std::string written = TemplateToJson(*panel);
  // Text that was written, read and written again must be the same, so no field gets lost on the
  // way. Problems of both readings gather in errors.
  EXPECT_EQ(TemplateToJson(*engine::TemplateFromJson(written, {}, &errors)), written);
  EXPECT_THAT(errors, testing::IsEmpty());
  SceneObject& clone = SceneObject::Clone(*panel);
  TweenGroup* open = TweenGroup::Find(&clone, "Open");
  ASSERT_TRUE(open);
  open->PlayTweens();
  EXPECT_EQ(clone.Get<engine::CanvasGroup>()->Alpha(), 0);
  EXPECT_EQ(clone.Child(0).LocalScale().x, 0.5f);
  Pass(0.2);
  EXPECT_EQ(clone.Get<engine::CanvasGroup>()->Alpha(), 1);
  // The delay takes 0.1 s of the 0.2 s, which leaves half of the duration: 0.5 + 0.5 * 0.5 = 0.75.
  // It lands on the child since targetObject names it.
  EXPECT_FLOAT_EQ(clone.Child(0).LocalScale().x, 0.75f);
  EXPECT_TRUE(open->tweenEvents.events[0].isExecuted);
  // The search doesn't climb from a child to the groups of its parent.
  EXPECT_EQ(TweenGroup::Find(&clone.Child(0), "Open"), nullptr);
}
