/*
 * Checks that an action object plays the motions of an action, tells their events once and comes
 * back to idle with everything the action changed put back. The fixture describes a small state
 * machine whose states each carry three labelled events. Load turns that description into an
 * actor, Pass lets time go by in frames, and the actor's log then shows the path it took through
 * the states.
 */
#include "engine/math/Rotations.h"
#include "tests/stage/objects/ObjectStage.h"

namespace {

using ActionID = ActionObject::ActionID;

// Logs the label of an event before the base class handles it, so the log keeps the order in which
// events arrive.
class Performer final : public ActionObject {
 public:
  std::string log;

  void OnProceduralEvent(ProceduralEventProcessor& processor, const EventInfo& event) override {
    log += event.GetStringParamSafe(9) + ' ';
    ActionObject::OnProceduralEvent(processor, event);
  }

  COMPONENT(Performer, ActionObject)
};

// What the controller of a character has: motions that follow each other, in different ways at times.
class ActionObjectTest : public ObjectStage, public testing::WithParamInterface<std::tuple<double, bool>> {
 protected:
  ActionObjectTest() {
    machine.parameters = {{"inaer", engine::ParameterKind::Bool, 0}, {"hit", engine::ParameterKind::Trigger, 0}};
    AddState("idl_01", 9, {}, true);
    // Both ways leave at the end of the motion, and the one with a condition stands first: with
    // inaer set it leads to atk_inaer, otherwise the next one leads to atk_atk.
    AddState("atk_in", 0.2f, {{"atk_inaer", {{"inaer"}}, 1, 0.1f}, {"atk_atk", {}, 1, 0}});
    AddState("atk_inaer", 0.1f, {{"atk_atk", {}, 1, 0}});
    AddState("atk_atk", 0.5f, {{"atk_end", {{"hit"}}, -1, 0.05f}, {"atk_end", {}, 1, 0}});
    AddState("atk_end", 0.15f, {{"idl_01", {}, 1, 0.15f}});
    AddState("win_01", 0.3f, {{"end", {}, 1, 0}});
    // Has no way onwards. An action whose motion gets here counts as over, so win_01 is followed
    // by idle in the expected logs and no event of this state shows up.
    AddState("end", 1, {});
    for (const engine::AnimatorState& state : machine.layers[0].states) {
      const auto told = [&](std::string what, float time) {
        // Ten strings, so that the label fits into the last one, index 9, which Performer reads.
        EventInfo event = Event(Id::SET_SCREEN_INVERT, {}, {}, std::vector<std::string>(10), time);
        event.stringParams[9] = what + state.name;
        return event;
      };
      // A state that is entered, played past 0.05 s and left again logs "<name name >name ".
      AddEvents(state.name,
                {told("<", AnimEventData::firstFrameTime), told("", 0.05f), told(">", AnimEventData::lastFrameTime)});
    }
  }
};

TEST_P(ActionObjectTest, EveryStateLeadsBackToIdleAndTellsItsEventsOnce) {
  const auto [frame, hasHooks] = GetParam();
  for (engine::AnimatorState& state : machine.layers[0].states) {
    if (hasHooks) state.behaviours = {"AnimEventStateHook"};
  }
  auto& actor = Load<Performer>({"body"});
  Pass(0.2, frame);
  // Idle has not been left yet, so its ">" is still to come and opens the log of the first action.
  // The exchange empties the log for the next comparison.
  EXPECT_EQ(std::exchange(actor.log, ""), "<idl_01 idl_01 ");

  struct {
    const char *motion, *events;
  } const actions[] = {
      {"atk_in", ">idl_01 <atk_in atk_in >atk_in <atk_atk atk_atk >atk_atk <atk_end atk_end >atk_end <idl_01 idl_01 "},
      {"atk_inaer",
       ">idl_01 <atk_inaer atk_inaer >atk_inaer <atk_atk atk_atk >atk_atk <atk_end atk_end >atk_end "
       "<idl_01 idl_01 "},
      {"win_01", ">idl_01 <win_01 win_01 >win_01 <idl_01 idl_01 "},
      {"nowhere", ">idl_01 <idl_01 idl_01 "}, // a motion that it lacks is over at once
  };
  for (const auto& action : actions) {
    ASSERT_TRUE(actor.IsActable(ActionID::General));
    actor.ActGeneral(action.motion);
    EXPECT_EQ(actor.actionID, ActionID::General);
    EXPECT_FALSE(actor.IsActable(ActionID::General));
    // The requested motion counts as playing before a frame has passed, even "nowhere", which the
    // controller lacks.
    EXPECT_TRUE(actor.IsPlayingMotion(action.motion));
    // The longest way takes 0.2 + 0.5 + 0.15 = 0.85 s. The rest leaves room for coarse frames and
    // for idle to tell its first two events, yet is far from the 9 s after which idle would come
    // round.
    Pass(1.4, frame);
    EXPECT_EQ(actor.actionID, ActionID::Idle) << action.motion;
    EXPECT_TRUE(actor.IsPlayingMotion("idl_01")) << action.motion;
    EXPECT_EQ(std::exchange(actor.log, ""), action.events) << action.motion;
  }
}
// A frame of 0.2 s is longer than the whole of atk_end, so several events and a change of state
// can fall into one frame; at 1/60 s they come apart. The log must be the same, with or without
// the hooks.
INSTANTIATE_TEST_SUITE_P(Rates, ActionObjectTest, testing::Combine(testing::Values(0.2, 1 / 60.0), testing::Bool()));

using ActionsTest = ActionObjectTest;

TEST_F(ActionsTest, WhatAnActionChangedIsAsBeforeWhenItEnds) {
  auto& actor = Load<Performer>({"body"});
  engine::Animator& animator = *actor.animator;
  EXPECT_TRUE(actor.IsApplyRootMotion());
  actor.ActGeneral("atk_in");
  actor.OnProceduralEvent(other, Event(Id::SET_ANIMATOR_BOOL, {1}, {}, {"inaer"}));
  actor.OnProceduralEvent(other, Event(Id::APPLY_ROOT_MOTION, {0}));
  actor.OnProceduralEvent(other, Event(Id::ROTATE_RESET_TIME, {}, {0.5f}));
  EXPECT_TRUE(animator.GetBool("inaer"));
  EXPECT_FALSE(actor.IsApplyRootMotion());
  actor.Set_position({3, 0, 0});
  actor.Set_rotationOrigin(engine::FromEuler({0, 270, 0}));
  // Falls between 0.2 s, when atk_in ends, and 0.3 s, when atk_inaer would end too.
  Pass(0.28);
  EXPECT_TRUE(actor.IsPlayingMotion("atk_inaer"));
  // Only atk_atk has a transition that uses up this trigger, so it is still pending when the
  // action ends and has to be reset.
  actor.OnProceduralEvent(other, Event(Id::SET_ANIMATOR_TRIGGER, {}, {}, {"hit"}));
  actor.EndAction();
  EXPECT_FALSE(animator.GetBool("inaer") || animator.GetBool("hit"));
  EXPECT_TRUE(actor.IsApplyRootMotion());
  EXPECT_EQ(actor._position(), Vector3(0));
  // Position and parameters are back at once, but the rotation takes the 0.5 s of
  // ROTATE_RESET_TIME. From 270 the shorter way leads up to 360, so it is at 315 after half the
  // time.
  Pass(0.25, 0.05);
  EXPECT_NEAR(engine::ToEuler(actor._rotation()).y, 315, 0.1f);
  Pass(0.25, 0.05);
  EXPECT_NEAR(engine::AngleBetween(actor._rotation(), {}), 0, 0.1f);
}

TEST_F(ActionsTest, AMotionThatPlaysAlreadyGoesOn) {
  auto& actor = Load<Performer>({"body"});
  actor.ActBase(ActionID::General, "atk_in", ActBaseFlag::None, 0);
  Pass(0.1);
  const float time = actor.animator->Current().time;
  // The action changes although its motion runs on; without the flag the same motion starts again
  // from 0.
  actor.ActBase(ActionID::Max, "atk_in", ActBaseFlag::DontReplayMotion, 0);
  EXPECT_EQ(actor.actionID, ActionID::Max);
  EXPECT_EQ(actor.animator->Current().time, time);
  actor.ActBase(ActionID::Max, "atk_in", ActBaseFlag::None, 0);
  EXPECT_EQ(actor.animator->Current().time, 0);
}

// None of these calls may depend on the missing parts. Unlike an actor with a controller, this one
// does not report the requested motion as playing.
TEST_F(ActionsTest, StandsWithoutLoaderAnimatorOrController) {
  auto& actor = SceneObject::Create("bare").Add<Performer>();
  actor.ActIdle();
  actor.OnLoadCompleteBase();
  EXPECT_EQ(actor.actionID, ActionID::Idle);
  actor.ActGeneral("atk_in");
  actor.SetAnimatorTrigger("hit");
  EXPECT_FALSE(actor.IsPlayingMotion("atk_in"));
  actor.EndAction();
  Pass(0.1);
}

} // namespace
