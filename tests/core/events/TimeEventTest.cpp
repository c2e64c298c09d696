/*
 * Runs timelines on a manual clock and writes each event as one character into a string, with a
 * dot for the end of a timeline. This makes the order of events, ends and restarts visible in a
 * single comparison. A second fixture covers colliders that events switch on: a component in a
 * small world forwards the physics step and the late frame to them and collects the reported hits.
 */
#include <gtest/gtest.h>

#include "core/events/EventColliderProcessor.h"
#include "core/events/TimeEventProcessor.h"
#include "engine/device/ManualClock.h"
#include "engine/objects/World.h"

namespace {

class TimeEventTest : public testing::Test, public engine::Tracked, public IProceduralEventProcessor {
 protected:
  TimeEventTest() {
    // Both timelines are made before the reference to the first is taken, as a later growth of the
    // vector would leave it dangling.
    data.timelineInfos.resize(2);
    TimeEventData::TimelineInfo& attack = data.timelineInfos[0];
    attack.name = "attack";
    attack.timeLength = 2;
    const std::pair<const char*, float> events[] = {
        {"b", ProceduralEventData::firstFrameTime}, {"0", 0}, {"5", 0.5f}, {"e", ProceduralEventData::lastFrameTime}};
    for (const auto& [name, time] : events) {
      auto& event = attack.eventInfos.emplace_back();
      event.name = name;
      event.time = time;
    }
    data.timelineInfos[1].name = "short";
    processor.Initialize(this, &data);
    processor.onEndTimelineCallback = {this, [this](TimeEventProcessor&) { fired += '.'; }};
  }

  void OnProceduralEvent(ProceduralEventProcessor&, const ProceduralEventData::EventInfo& event) override {
    // Written down before onEvent runs, so that what a nested StartTimeline fires comes after it.
    fired += event.name;
    if (onEvent) onEvent(event.name);
  }
  std::string Play(double seconds) {
    // Only what this step fires is returned. Events that StartTimeline has fired directly have to
    // be read from fired.
    fired.clear();
    clock.Step(seconds);
    processor.OnUpdate();
    return fired;
  }

  engine::ManualClock clock;
  TimeEventData data;
  TimeEventProcessor processor;
  std::string fired;
  std::function<void(const std::string& name)> onEvent;
};

TEST_F(TimeEventTest, ATimelineFiresItsEventsAndEnds) {
  processor.StartTimeline("attack", false, false);
  EXPECT_EQ(fired, "b0");
  EXPECT_EQ(Play(0.3), "");
  processor.SetPause(true);
  EXPECT_EQ(Play(0.3), "");
  processor.SetPause(false);
  EXPECT_EQ(Play(0.1), "");
  // The pause doesn't count: 0.3 + 0.1 + 0.12 = 0.52 seconds have been played, just past the event
  // at 0.5.
  EXPECT_EQ(Play(0.12), "5");
  processor.speed = 10;
  // At speed 10 this step covers 1.6 seconds and reaches 2.12, beyond the length of 2.
  EXPECT_EQ(Play(0.16), "e.");
  EXPECT_FALSE(processor.isPlay());
  EXPECT_EQ(Play(0.3), "");
}

TEST_F(TimeEventTest, ALoopFiresWhatItJumpedOver) {
  processor.StartTimeline("attack", true, false);
  for (int i = 0; i < 7; i++) Play(0.27); // 1.89 s
  processor.speed = 9;
  // Crosses 2, 2.5, 4 and 4.5. The first and last frame events aren't repeated when the loop
  // starts over.
  EXPECT_EQ(Play(0.3), "0505"); // to 4.59 s
  processor.speed = 20;
  EXPECT_EQ(Play(0.3), "050505"); // to 10.59 s
  fired.clear();
  // There is no such timeline. The last argument lets the running one end properly first, and then
  // nothing plays.
  processor.StartTimeline("none", false, true);
  EXPECT_EQ(fired, "e.");
  EXPECT_FALSE(processor.timelineInfo());
}

TEST_F(TimeEventTest, TheOwnerMayStartAnotherOneMeanwhile) {
  onEvent = [this](const std::string& name) {
    // Starts the other timeline from inside an event of the first. That one ends at once, and its
    // event at 0.5 never comes.
    if (name == "0") processor.StartTimeline("short", false, true);
  };
  processor.StartTimeline("attack", false, false);
  EXPECT_EQ(fired, "b0e.");
  EXPECT_EQ(processor.timelineInfo()->name, "short");

  onEvent = nullptr;
  processor.onEndTimelineCallback = {this,
                                     [this](TimeEventProcessor&) { processor.StartTimeline("attack", false, true); }};
  EXPECT_EQ(Play(0.1), "b0");
  EXPECT_EQ(processor.timelineInfo()->name, "attack");
}

class HitsForTests : public engine::Component, public IEventColliderProcessor {
 public:
  EventColliderProcessor colliders;
  std::vector<int> hits;

  // Hits reach OnHitEventCollider through the owner given here, with the first int parameter of
  // the event as their id.
  void OnCreated() override { colliders.Initialize(this, &Object()); }
  void OnPhysicsStep() override { colliders.OnFixedUpdate(); }
  void OnLateFrame() override { colliders.OnLateUpdate(); }
  void OnHitEventCollider(int id, engine::ObjectCollider&, engine::CapsuleCollider&) override { hits.push_back(id); }

  COMPONENT(HitsForTests, Component)
};

TEST(EventCollider, TouchesForOnePhysicsStep) {
  engine::ManualClock clock;
  engine::World world;
  auto& sword = engine::SceneObject::Create("sword").Add<HitsForTests>();
  auto& target = engine::SceneObject::Create("target").Add<engine::SphereCollider>();
  target.Object().SetPosition({0, 0, 5});
  const auto frame = [&] {
    clock.Pass(0.03);
    world.Frame();
    // Hands over the hits of this frame alone, so an empty result means that nothing touched
    // during it.
    return std::exchange(sword.hits, {});
  };
  frame();

  ProceduralEventData::EventInfo event;
  event.intParams = {7};
  // The centre is at z 3 and the length is 4, hence 3 - 2 to 3 + 2, which reaches the target at z
  // 5.
  event.floatParams = {0, 0, 3, 0.2f, 4, 90, 0, 0}; // lies along z, from 1 to 5
  for (int i = 0; i < 2; i++) {
    auto* capsule = sword.colliders.OnAnimEvent(event);
    event.intParams = {8};
    event.floatParams[2] = -3; // behind it
    // With its centre at -3 this capsule spans -5 to -1 and misses, so the id 8 must not appear.
    sword.colliders.OnAnimEvent(event);
    EXPECT_EQ(frame(), std::vector{7}) << i;
    EXPECT_FALSE(capsule->Object().IsActive());
    EXPECT_EQ(frame(), std::vector<int>());
    // Still two children in the second round: the capsules that were switched off are taken again
    // instead of creating new ones.
    EXPECT_EQ(sword.Object().ChildCount(), 2u); // used again
    event.intParams = {7};
    event.floatParams[2] = 3;
  }
}

} // namespace
