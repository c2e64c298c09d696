/*
 * Checks that opening and closing animations of canvases run one at a time in the order of the
 * requests, and that a request always gets its callback here, whether it is animated, covered or
 * has no usable group. Time passes only through Pass, which moves a manual clock and runs one
 * frame. The groups scale from 0.5, so a scale of 0.5 means begun and the end value means
 * finished; the log collects the ids of completed requests.
 */
#include "engine/device/Input.h"
#include "engine/device/ManualClock.h"
#include "engine/objects/World.h"
#include "ui/root/UISystemManager.h"
#include "ui/root/UITweenAnimDirector.h"
#include "ui/root/UITweenManager.h"

using engine::SceneObject;
using TweenType = UIOnScreen::TweenType;

namespace {

class UITweenManagerTest : public testing::Test {
 protected:
  // Adds a group that scales x from 0.5 to the given value in 0.2 seconds. Starting at 0.5 tells a
  // begun animation from an untouched object with scale 1.
  static TweenGroup& AddGroup(SceneObject& object, std::string_view name, float to,
                              Tween::AnimType animType = Tween::AnimType::Once) {
    auto& group = object.Add<TweenGroup>();
    group.groupName = name;
    TweenAction& scale = group.tweenArray.emplace_back(TweenAction::ActionType::LocalScaleX);
    scale.from = 0.5f;
    scale.to = to;
    scale.duration = 0.2f;
    scale.animType = animType;
    return group;
  }

  CanvasItem MakeCanvas() { return root.AttachUI(SceneObject::Create("ui"), 5, false); }

  void Play(const CanvasItem& item, bool open, int id) {
    UITweenManager::Play(item, open,
                         {&manager,
                          [this, id] {
                            // The id is read from the request that is just completing, so
                            // currentRequest must still be set while its callback runs.
                            log += std::to_string(UITweenManager::currentRequest->data.Get<int>());
                            // Asks for more from inside a callback, which the queue has to stand.
                            // Id 8 does not do so again, so the chain ends.
                            if (id == 7) Play(next, true, 8);
                          }},
                         id);
  }
  void Pass(double seconds) {
    // The clock moves before the frame, so the frame already sees the time that has passed.
    clock.Pass(seconds);
    world.Frame();
  }
  static bool IsShown(const CanvasItem& item) { return item.canvas->IsEnabled(); }
  static float Scale(const CanvasItem& item) { return item.GetUI()->LocalScale().x; }

  // The order of the members counts: input, clock and world must be there before objects are made,
  // the shared groups before the manager on the same object, and root before the canvases that are
  // attached to it. They are destroyed in reverse order.
  engine::Input input;
  engine::ScopedValue<engine::Input*> usedInput{engine::Input::replacement, &input};
  engine::ManualClock clock;
  engine::World world;
  SceneObject& shared = SceneObject::Create("tweens");
  TweenGroup& open1 = AddGroup(shared, "Open1", 1);
  TweenGroup& close1 = AddGroup(shared, "Close1", 0);
  UISystemManager& root = SceneObject::Create("root").Add<UISystemManager>();
  UITweenManager& manager = shared.Add<UITweenManager>();
  CanvasItem a = MakeCanvas(), b = MakeCanvas(), next = MakeCanvas();
  std::string log;
};

} // namespace

TEST_F(UITweenManagerTest, PlaysOneRequestAfterTheOther) {
  Play(a, true, 1);
  Play(b, true, 2);
  EXPECT_TRUE(IsShown(a));
  EXPECT_EQ(Scale(a), 0.5f);
  EXPECT_TRUE(a.canvasGroup->IsInteractable());
  EXPECT_FALSE(IsShown(b));
  EXPECT_TRUE(UITweenManager::IsPlayingRequest(b.canvas.Get()));
  EXPECT_TRUE(root.isSystemBlocking());
  // One frame of 0.2 ends the first request and begins the second, so b is shown in the same frame
  // in which 1 is logged.
  Pass(0.2);
  EXPECT_EQ(Scale(a), 1);
  EXPECT_TRUE(IsShown(b));
  EXPECT_EQ(log, "1");
  Pass(0.2);
  EXPECT_EQ(log, "12");
  EXPECT_FALSE(UITweenManager::isPlayingRequest());
  EXPECT_FALSE(root.isSystemBlocking());
  EXPECT_FALSE(manager.isPlayingManagedTweens());

  Play(a, false, 3);
  // A closing canvas stays visible until its animation has ended; only then is it disabled. The
  // shared Close1 group moves a and leaves b at 1.
  EXPECT_TRUE(IsShown(a));
  Pass(0.2);
  EXPECT_FALSE(IsShown(a));
  EXPECT_EQ(Scale(b), 1);
  EXPECT_EQ(log, "123");

  Play(a, true, 4);
  // Closing at once outranks the opening that is still running, whose end must not show the canvas
  // again.
  a.CloseUIInstant(); // somebody is in a hurry
  Pass(0.2);
  EXPECT_FALSE(IsShown(a));
}

TEST_F(UITweenManagerTest, ACallbackMayAskForMore) {
  Play(a, true, 7);
  Pass(0.2);
  EXPECT_EQ(log, "7");
  EXPECT_EQ(Scale(next), 0.5f); // begun, not finished
  Pass(0.2);
  EXPECT_EQ(log, "78");
}

TEST_F(UITweenManagerTest, NeedsNoTimeWhileNobodySeesIt) {
  // Below a full cover nobody sees an animation, so requests complete within Play. That includes
  // the one asked for in the callback: the log is 78 without a frame.
  root.FadeOut(true);
  Play(a, true, 7);
  EXPECT_EQ(log, "78");
  Play(a, false, 3);
  EXPECT_EQ(log, "783");
  EXPECT_FALSE(a.isOpen());
  EXPECT_TRUE(next.isOpen());
}

TEST_F(UITweenManagerTest, OpensWithoutAnAnimationToo) {
  a.tweenType = TweenType::None;
  // False means that nothing was queued, and the canvas is shown at once. An empty item gives
  // false as well.
  EXPECT_FALSE(UITweenManager::Play(a, true, {}));
  EXPECT_TRUE(IsShown(a));
  b.tweenType = TweenType::Type8; // there is no such group
  Play(b, true, 1);
  EXPECT_TRUE(IsShown(b));
  EXPECT_EQ(log, "1");
  EXPECT_FALSE(UITweenManager::Play({}, true, {}));
}

TEST_F(UITweenManagerTest, BlocksNothingOnceAllIsComplete) {
  UITweenManager::Request request;
  // An empty request and a hold that is taken and given back, both from inside the last callback,
  // must not leave the system blocker behind.
  request.onComplete = {&manager, [this] {
                          manager.Play(UITweenManager::Request());
                          const engine::Hold untouched = root.HoldSystemBlocker(); // looks who else blocks
                        }};
  manager.Play(request);
  EXPECT_FALSE(UITweenManager::isPlayingRequest());
  EXPECT_FALSE(root.isSystemBlocking());
}

// A page that opens with a group of its own still shows it afterwards, and opens again in the same way.
TEST_F(UITweenManagerTest, AGroupOfTheUiStaysAtItsEnd) {
  a.tweenType = TweenType::AttachedTweenGroup;
  AddGroup(*a.GetUI(), "Open", 1);
  // Opened twice without being closed between: the second round must begin at 0.5 again although
  // the first left the scale at 1.
  for (int i = 0; i < 2; i++) {
    Play(a, true, i);
    EXPECT_EQ(Scale(a), 0.5f);
    Pass(0.1);
    EXPECT_TRUE(UITweenManager::isPlayingRequest());
    Pass(0.1);
    EXPECT_FALSE(UITweenManager::isPlayingRequest());
    EXPECT_EQ(Scale(a), 1);
  }
  EXPECT_EQ(log, "01");
}

TEST_F(UITweenManagerTest, IsNeverStuck) {
  a.tweenType = b.tweenType = next.tweenType = TweenType::AttachedTweenGroup;
  AddGroup(*a.GetUI(), "Open", 1, Tween::AnimType::Loop); // has no end
  AddGroup(*b.GetUI(), "Open", 1).tweenArray[0].duration = 0;
  AddGroup(*next.GetUI(), "Open", 1);
  Play(a, true, 1);
  Play(b, true, 2);
  Play(next, true, 3);
  // The loop counts as complete without an end and the zero duration ends at once, so two short
  // frames log 12. The third needs 0.2 seconds and is still running.
  Pass(0.01);
  Pass(0.01);
  EXPECT_EQ(log, "12");
  // An inactive object can't finish its animation, so its request is completed early rather than
  // holding up the queue.
  next.GetUI()->SetActive(false);
  Pass(0.01);
  EXPECT_EQ(log, "123");
  EXPECT_FALSE(UITweenManager::isPlayingRequest());
}

TEST_F(UITweenManagerTest, ADirectorPlaysTheGroupsOfItsObject) {
  SceneObject& door = SceneObject::Create("door");
  AddGroup(door, "Start", 3);
  AddGroup(door, "Loop", 4);
  auto& director = door.Add<UITweenAnimDirector>();
  using Direction = UITweenAnimDirector::DirectionType;
  int ends = 0;
  director.PlayDirection(Direction::Start, {&director, [&] { ends++; }});
  EXPECT_EQ(director.IsPlay(Direction::Start), true);
  director.FinishImmediateDirection(Direction::Start);
  EXPECT_EQ(ends, 1);
  EXPECT_FALSE(director.IsPlaySomething());
  director.PlayDirection(Direction::Loop); // it was told to use two groups
  // No value means that the director has no group for this direction. The scale of 3 is the end of
  // Start; a begun Loop would have set 0.5.
  EXPECT_EQ(director.IsPlay(Direction::Loop), std::nullopt);
  EXPECT_EQ(door.LocalScale().x, 3);
}
