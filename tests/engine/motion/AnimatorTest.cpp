/*
 * Drives an Animator, and once a ClipPlayer, through small hand-made clips and state machines,
 * with a clock that moves only when a test says so. A clip moves the bone along x, so X() shows
 * which motions are at work and how strongly. State changes and clip events go into one log in the
 * order they come. Tests usually build clips, pass states to Use, run a first frame to start and
 * then call Pass, which moves the clock and runs one frame. Clips are held by the test itself, as
 * the states have plain pointers to them.
 */
#include <gtest/gtest.h>

#include "engine/device/ManualClock.h"
#include "engine/motion/Animator.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/objects/World.h"
#include "tests/LogCapture.h"

namespace engine {
namespace {

// Tellers are named by the states and not built by the tests, so nobody can hand them a log. The
// fixture points this at its own log before a test runs.
std::vector<std::string>* told = nullptr;

class Teller : public StateBehaviour {
 public:
  void OnStateEntered(Animator&, const StateMoment& moment, int) override { Tell("+", moment); }
  void OnStateLeft(Animator&, const StateMoment& moment, int) override { Tell("-", moment); }

 private:
  static void Tell(std::string news, const StateMoment& moment) {
    // A moment has just the hash of the name, so the names are tried one by one. A state whose
    // name is missing here is entered and left without a word in the log.
    for (const char* name : {"idle", "idle2", "in", "atk", "out", "end"}) {
      if (moment.nameHash == MotionHash(name)) told->push_back(news + name);
    }
  }
};
// States ask for their behaviours by this text.
const StateBehaviourClass<Teller> registered("Teller");

class EventTeller : public Component, public IClipEventHandler {
 public:
  void OnClipEvent(const ClipEvent& event) override { told->push_back(event.text); }
  COMPONENT(EventTeller, Component)
};

// Moves "bone" along x from 0 to `way`, and tells its start, middle and end.
std::unique_ptr<AnimationClip> Moving(const std::string& name, float length, float way, bool loops = false) {
  auto clip = std::make_unique<AnimationClip>();
  clip->SetName(name);
  clip->length = length;
  clip->loops = loops;
  clip->times = {0, length};
  clip->places = {{"bone", {{0, 0, 0}, {way, 0, 0}}, {}, {}}};
  // The middle event is listed last on purpose, out of the order of time, and must still be told
  // between the others.
  clip->events = {{0, "", name + " starts", 0}, {length, "", name + " ends", 0}, {length / 2, "", name, 0}};
  // Comes after the fields are filled, as in the other places where a clip is built or changed and
  // then made ready.
  clip->OnCreated();
  return clip;
}

class AnimatorTest : public testing::Test {
 protected:
  AnimatorTest() { told = &log; }
  // Checked after every test of this fixture, so a test also fails when something is logged that
  // it did not look at.
  ~AnimatorTest() override { EXPECT_EQ(errors.entries, ""); }

  AnimatorState State(const std::string& name, AnimationClip* clip, std::vector<AnimatorTransition> ways) {
    AnimatorState state;
    state.name = name;
    state.clip = clip;
    state.transitions = std::move(ways);
    state.behaviours = {"Teller"};
    return state;
  }
  void Use(std::vector<AnimatorState> states) {
    machine.layers = {{"Base Layer", 1, std::move(states)}};
    // The states have to be in place before the machine is made ready and handed to the animator.
    machine.OnCreated();
    animator.SetController(&machine);
  }
  void Pass(double seconds) {
    clock.Pass(seconds);
    world.Frame();
  }
  std::string Log() {
    std::string all;
    // Takes the entries out, so the next call tells only what came since.
    for (const std::string& entry : std::exchange(log, {})) all += (all.empty() ? "" : ", ") + entry;
    return all;
  }
  float X() const { return bone.LocalPosition().x; }

  LogCapture errors;
  ManualClock clock;
  World world;
  std::vector<std::string> log;
  StateMachine machine;
  // Members are built from top to bottom: the bone needs the figure, and the animator is added to
  // it. These lines have to stay in this order, below the world.
  SceneObject& figure = SceneObject::Create("figure");
  SceneObject& bone = SceneObject::Create("bone", &figure);
  Animator& animator = figure.Add<Animator>();
};

// Every state is seen once, in order, however long a frame takes; what a motion tells comes once.
class AtAnyRate : public AnimatorTest, public testing::WithParamInterface<double> {};

TEST_P(AtAnyRate, StatesAndEventsComeOnceAndInOrder) {
  auto idle = Moving("idle", 1, 1, true), in = Moving("in", 0.25f, 2), atk = Moving("atk", 0.5f, 3),
       out = Moving("out", 0.1f, 4);
  machine.parameters = {{"go", ParameterKind::Trigger, 0}, {"out", ParameterKind::Bool, 1}};
  // The third value of a transition is when it may happen: 1 waits for the end of the motion,
  // while -1 lets go as soon as the condition holds.
  Use({State("idle", idle.get(), {{"in", {{"go"}}, -1, 0}}), State("in", in.get(), {{"atk", {}, 1, 0}}),
       State("atk", atk.get(), {{"out", {{"out"}}, 1, 0}, {"end", {}, 1, 0}}),
       State("out", out.get(), {{"end", {}, 1, 0}}), State("end", nullptr, {{"end", {}, 1, 0}})});
  machine.layers[0].states[4].transitions.clear();
  figure.Add<EventTeller>();
  world.Frame();
  EXPECT_EQ(Log(), "+idle, idle starts");
  animator.SetTrigger("go");
  world.Frame();
  // The transition has used the trigger up.
  EXPECT_FALSE(animator.GetBool("go"));
  // The three motions take 0.85 seconds together, so 2 are enough to reach the end. At 0.2 a step
  // is longer than the whole of out, which must be entered, told and left all the same.
  for (double time = 0; time < 2; time += GetParam()) Pass(GetParam());

  std::vector<std::string> states, events;
  // States and events are split by their first letter, because their order among each other is not
  // what is tested.
  for (const std::string& entry : log) (strchr("+-", entry[0]) ? states : events).push_back(entry);
  EXPECT_EQ(states, (std::vector<std::string>{"-idle", "+in", "-in", "+atk", "-atk", "+out", "-out", "+end"}));
  EXPECT_EQ(events, (std::vector<std::string>{"in starts", "in", "in ends", "atk starts", "atk", "atk ends",
                                              "out starts", "out", "out ends"}));
  EXPECT_FLOAT_EQ(X(), 4); // a state without a clip leaves everything as it was
}
INSTANTIATE_TEST_SUITE_P(Rates, AtAnyRate, testing::Values(0.2, 1 / 60.0, 0.07));

TEST_F(AnimatorTest, ALoopingMotionIsLeftOnlyAtItsEnd) {
  auto idle = Moving("idle", 1, 1, true), other = Moving("idle2", 1, 5);
  machine.parameters = {{"next", ParameterKind::Int, 0}};
  Use({State("idle", idle.get(), {{"idle2", {{"next", ParameterTest::Equals, 1}}, 1, 0}, {"idle", {}, 1, 0}}),
       State("idle2", other.get(), {{"idle", {}, 1, 0}})});
  world.Frame();
  for (int i = 0; i < 5; i++) Pass(0.25);
  // The time counts on through the loops while the motion starts over, so 1.25 shows the bone at
  // 0.25. The open way from idle to itself does not set the time back.
  EXPECT_FLOAT_EQ(animator.Current().time, 1.25f);
  EXPECT_FLOAT_EQ(X(), 0.25f);
  // The condition holds from 1.25 on, but the next end is at 2. Two steps lead to 1.75 and the
  // third to 2.05, where idle2 has run for 0.05 and stands at 5 * 0.05 = 0.25.
  animator.SetInt("next", 1);
  Pass(0.25);
  Pass(0.25);
  EXPECT_EQ(animator.Current().nameHash, MotionHash("idle"));
  Pass(0.3); // 0.05 seconds of it belong to the next state
  EXPECT_EQ(animator.Current().nameHash, MotionHash("idle2"));
  EXPECT_NEAR(X(), 0.25f, 1e-4f);
}

TEST_F(AnimatorTest, FadesInSecondsAndFromWhereItIsWhenInterrupted) {
  auto still = Moving("idle", 1, 0), far = Moving("atk", 1, 0), back = Moving("out", 1, 0);
  // One position holds for the whole clip, so X() shows nothing but the progress of the fade.
  far->places[0].positions = {{8, 0, 0}};
  back->places[0].positions = {{-4, 0, 0}};
  Use({State("idle", still.get(), {}), State("atk", far.get(), {}), State("out", back.get(), {})});
  world.Frame();
  EXPECT_FALSE(animator.CrossFade("nowhere", 1));
  // The state may be named with its layer or, as further down, without it. The numbers are the
  // seconds of the fade, the layer and the time at which the new state starts.
  ASSERT_TRUE(animator.CrossFade("Base Layer.atk", 0.5f, 0, 0.25f));
  EXPECT_FALSE(animator.IsFading()); // counts from the next step on
  animator.Evaluate(0);
  EXPECT_TRUE(animator.IsFading());
  EXPECT_EQ(animator.Next().nameHash, MotionHash("atk"));
  EXPECT_FLOAT_EQ(animator.Next().time, 0.25f);
  EXPECT_FLOAT_EQ(X(), 0);
  Pass(0.25);
  // Half of the 0.5 seconds are over, so it is halfway from 0 to 8.
  EXPECT_FLOAT_EQ(X(), 4);
  // The new fade starts from the mixed pose at 4 and not from one of the two states. It leads to
  // -4 in one second, so after 0.3 it has gone 8 * 0.3.
  animator.CrossFade("out", 1);
  Pass(0);
  EXPECT_FLOAT_EQ(X(), 4);
  Pass(0.3);
  EXPECT_NEAR(X(), 4 - 8 * 0.3f, 1e-4f);
  for (int i = 0; i < 3; i++) Pass(0.3);
  EXPECT_EQ(animator.Current().nameHash, MotionHash("out"));
  EXPECT_FALSE(animator.IsFading());
  // The interrupted state is left at once, but idle stays current until the second fade is over
  // and is therefore left last.
  EXPECT_EQ(Log(), "+idle, +atk, -atk, +out, -idle");
}

TEST_F(AnimatorTest, StartsAnewWhenActivated) {
  auto clip = Moving("idle", 1, 1);
  machine.parameters = {{"speed", ParameterKind::Float, 3}};
  Use({State("idle", clip.get(), {}), State("atk", clip.get(), {})});
  animator.SetFloat("speed", 5);
  // Asked for before the first frame, so it takes the place of the first state.
  animator.Play("atk");
  world.Frame();
  EXPECT_EQ(animator.Current().nameHash, MotionHash("atk"));
  EXPECT_EQ(Log(), "+atk"); // nobody saw the first state
  figure.SetActive(false);
  figure.SetActive(true);
  // Being activated again brings back the first state and the parameters as the machine gives
  // them, and forgets what was set.
  EXPECT_EQ(animator.Current().nameHash, MotionHash("idle"));
  EXPECT_EQ(animator.GetFloat("speed"), 3);
}

TEST_F(AnimatorTest, LayersCoverByTheirWeight) {
  auto low = Moving("idle", 1, 0), high = Moving("atk", 1, 0);
  high->places[0].positions = {{10, 0, 0}};
  machine.layers = {{"Base Layer", 1, {State("idle", low.get(), {})}},
                    {"Arms", 0.5f, {State("atk", high.get(), {}), State("end", nullptr, {})}}};
  animator.SetController(&machine);
  world.Frame();
  // The upper layer has half its weight: 0 + (10 - 0) * 0.5.
  EXPECT_FLOAT_EQ(X(), 5);
  animator.SetLayerWeight(1, 1);
  world.Frame();
  EXPECT_FLOAT_EQ(X(), 10);
  // Fades to a state without a clip within one second, on layer 1. After a quarter of it the layer
  // still covers with three quarters, 10 * 0.75.
  animator.CrossFade("end", 1, 1);
  Pass(0);
  Pass(0.25);
  EXPECT_FLOAT_EQ(X(), 7.5f); // the layer below comes through
  EXPECT_EQ(animator.LayerName(1), "Arms");
  // There is no layer 2, which gives an empty answer and no error.
  EXPECT_EQ(animator.Current(2).nameHash, 0);
}

TEST_F(AnimatorTest, OverridesTakeTheirPlaceholdersByNameAndInLayers) {
  auto idle = Moving("idle", 2, 6), other = Moving("other", 1, 3);
  AnimatorState state = State("idle", nullptr, {});
  state.placeholder = "DUMMY_idle";
  machine.layers = {{"Base Layer", 1, {state}}};
  machine.OnCreated();
  // Controllers can stand on one another. The clip is looked for in upper first, then in lower,
  // and the placeholder is what remains.
  OverrideController lower(&machine), upper(&lower);
  animator.SetController(&upper);
  EXPECT_EQ(animator.CurrentClip()->Name(), "DUMMY_idle");
  EXPECT_TRUE(lower.Replace("DUMMY_idle", idle.get()));
  // Tells that the machine has no placeholder of this name.
  EXPECT_FALSE(lower.Replace("DUMMY_none", idle.get()));
  world.Frame();
  Pass(1);
  EXPECT_EQ(animator.CurrentClip(), idle.get());
  // The clip moves 6 in 2 seconds, so a third of a second makes 1.
  EXPECT_NEAR(X(), 1, 1e-4f); // a stall of a second counts as a third
  upper.Replace("DUMMY_idle", other.get());
  Pass(0.3);
  EXPECT_EQ(animator.CurrentClip(), other.get());
  // Null takes the replacement away, and the one from lower shows again.
  upper.Replace("DUMMY_idle", nullptr);
  EXPECT_EQ(animator.CurrentClip(), idle.get());
  other.reset();
  idle.reset(); // gone while it plays
  Pass(0.1);
  EXPECT_EQ(animator.CurrentClip()->Name(), "DUMMY_idle");
}

class Numbers : public Component {
 public:
  float size = 0;
  std::vector<float> weights;
  Color color;
  // The fields named here are the ones the curves below reach by their names.
  COMPONENT(Numbers, Component, size, weights, color)
};

TEST_F(AnimatorTest, CurvesDriveFieldsAndParameters) {
  auto& numbers = bone.Add<Numbers>();
  AnimationClip clip;
  Curve rising = Curve::Linear(0, 0, 1, 4);
  // The first three and the last have a target; without object and component the name means a
  // parameter. The others name a whole list, a part that a colour lacks, or a component or object
  // that is not there. They are passed over without a log entry, which the fixture checks.
  clip.numbers = {{"bone", "Numbers", "size", rising},    {"bone", "Numbers", "weights[2]", rising},
                  {"bone", "Numbers", "color.a", rising}, {"bone", "Numbers", "weights", rising},
                  {"bone", "Numbers", "color.x", rising}, {"bone", "Missing", "size", rising},
                  {"nobody", "Numbers", "size", rising},  {"", "", "TxU", rising}};
  machine.parameters = {{"TxU", ParameterKind::Float, 0}};
  Use({State("idle", &clip, {})});
  world.Frame();
  Pass(0.25);
  EXPECT_FLOAT_EQ(numbers.size, 1);
  // The list was empty and has grown to make room for index 2.
  ASSERT_EQ(numbers.weights.size(), 3u);
  EXPECT_FLOAT_EQ(numbers.weights[2], 1);
  EXPECT_FLOAT_EQ(numbers.color.a, 1);
  EXPECT_FLOAT_EQ(animator.GetFloat("TxU"), 1);
}

TEST_F(AnimatorTest, AMirroredStateExchangesLeftAndRight) {
  // The axes of the two arms have nothing to do with each other.
  SceneObject& left = SceneObject::Create("L_Arm", &bone);
  SceneObject& right = SceneObject::Create("R_Arm", &bone);
  left.SetLocalPosition({-1, 0, 0});
  right.SetLocalPosition({1, 0, 0});
  left.SetLocalRotation(FromEuler({10, 90, 30}));
  Quaternion restOfRight = FromEuler({-70, 0, 200});
  right.SetLocalRotation(restOfRight);
  Quaternion turn = AngleAxis(40, {0.2f, 1, 0.5f});
  AnimationClip clip;
  // The clip knows the left arm alone. It lifts the arm by 2 and turns it away from its rest.
  clip.places = {{"bone/L_Arm", {{-1, 2, 0}}, {turn * left.LocalRotation()}, {}}};
  AnimatorState state = State("idle", &clip, {});
  state.mirroredBy = "mirror";
  machine.parameters = {{"mirror", ParameterKind::Bool, 1}};
  Use({state});
  world.Frame();
  // A mirror across x flips the x of the axis and the sense of the turn, so 40 degrees become -40.
  // The result is put on the rest of the right arm, which need not resemble that of the left.
  Quaternion seenInMirror = AngleAxis(-40, {-0.2f, 1, 0.5f});
  EXPECT_NEAR(AngleBetween(right.LocalRotation(), seenInMirror * restOfRight), 0, 0.01f);
  EXPECT_NEAR(length(right.LocalPosition() - Vector3(1, 2, 0)), 0, 1e-5f);
  // The clip has nothing for the right arm, so the left one stays at rest.
  EXPECT_EQ(left.LocalPosition(), Vector3(-1, 0, 0));
  animator.Rebind(); // knows the rest though it is posed now
  world.Frame();
  EXPECT_NEAR(AngleBetween(right.LocalRotation(), seenInMirror * restOfRight), 0, 0.01f);
}

TEST_F(AnimatorTest, AClipPlayerPlaysOnceAndTellsItsEvents) {
  // Otherwise two components would move the same bone.
  animator.SetEnabled(false);
  auto clip = Moving("idle", 0.5f, 2);
  // An empty path means the object that has the player.
  clip->places.push_back({"", {{0, 1, 0}}, {}, {}});
  clip->OnCreated();
  auto& player = figure.Add<ClipPlayer>();
  figure.Add<EventTeller>();
  player.clip = clip.get();
  player.Play();
  world.Frame();
  Pass(0.25);
  EXPECT_FLOAT_EQ(X(), 1);
  EXPECT_EQ(figure.LocalPosition(), Vector3(0, 1, 0));
  // That makes 0.55 of 0.5 seconds: the player stops and the bone stays at its last place. The
  // steps after it must not tell the end again.
  Pass(0.3);
  EXPECT_FALSE(player.IsPlaying());
  EXPECT_FLOAT_EQ(X(), 2);
  Pass(0.3);
  EXPECT_EQ(Log(), "idle starts, idle, idle ends");
}

} // namespace
} // namespace engine
