/*
 * Plays small state machines on a real animator and compares the order in which the processor
 * reports events. The fixture builds clips, states and event data, and Begin connects them and
 * lets the first state start. From there time goes on either through Pass, where the clock drives
 * the world and the Follower steps the processor, or through Step, which moves the animator
 * directly. The Follower writes the text of each event into a log, and the tests compare that log
 * as one string. Its callback lets a test act from inside an event.
 */
#include <gtest/gtest.h>

#include "core/events/AnimEventProcessor.h"
#include "engine/device/ManualClock.h"
#include "engine/objects/World.h"
#include "tests/LogCapture.h"

namespace {

using engine::AnimationClip;
using engine::AnimatorState;
using engine::AnimatorTransition;
using EventInfo = ProceduralEventData::EventInfo;

constexpr float start = ProceduralEventData::firstFrameTime;
constexpr float end = ProceduralEventData::lastFrameTime;

// A loop of -1 lets the event fire in every run of a looping motion, while 0, 1 and so on name a
// single run, counted from 0. The text becomes the first string parameter, which is what the
// Follower logs.
EventInfo At(float time, std::string text, int32_t loop = -1) {
  EventInfo event;
  event.time = time;
  event.loop = loop;
  event.stringParams = {std::move(text)};
  return event;
}

// Serves both StateInfo and ClipInfo, which share the two members filled here.
template <class Info>
Info Group(std::string name, std::vector<EventInfo> events) {
  Info info;
  info.name = std::move(name);
  info.eventInfos = std::move(events);
  return info;
}
AnimEventData::StateInfo OfState(std::string name, std::vector<EventInfo> events) {
  return Group<AnimEventData::StateInfo>(std::move(name), std::move(events));
}

// Steps the processor at the rate of its animator and notes what it tells.
class Follower final : public engine::Component, public IProceduralEventProcessor {
 public:
  AnimEventProcessor processor;
  std::string log;
  std::function<void(const std::string& event)> then;

  // Writes the log before calling back, so whatever the callback sets off is logged after the
  // event that caused it.
  void Note(const std::string& event) {
    log += (log.empty() ? "" : " ") + event;
    if (then) then(event);
  }
  void OnProceduralEvent(ProceduralEventProcessor&, const EventInfo& event) override {
    Note(event.GetStringParamSafe(0));
  }
  void OnFrame() override {
    // OnFrame and OnPhysicsStep both ask for the rate, so the processor is stepped by only one of
    // them and in the same rhythm as its animator.
    if (processor.animator && processor.animator->rate == engine::AnimatorRate::Frame) processor.OnUpdate();
  }
  void OnPhysicsStep() override {
    if (processor.animator && processor.animator->rate == engine::AnimatorRate::Physics) processor.OnUpdate();
  }
  std::string TakeLog() { return std::exchange(log, {}); }

  COMPONENT(Follower, Component)
};

class AnimEvents : public testing::Test {
 protected:
  // Keeps the animator still until Begin has given it a controller, so a test can set up machine,
  // data and rate first.
  AnimEvents() { figure.SetActive(false); }
  // Every test also demands that nothing was logged as an error. A test that provokes one has to
  // empty the entries itself before it ends.
  ~AnimEvents() override { EXPECT_EQ(errors.entries, ""); }

  AnimatorState State(const std::string& name, float length, bool loops, std::vector<AnimatorTransition> ways = {}) {
    // The states hold plain pointers to their clips. Each clip is allocated on its own, so its
    // address stays valid when the vector grows.
    AnimationClip& clip = *clips.emplace_back(std::make_unique<AnimationClip>());
    clip.SetName(name + "_clip");
    clip.length = length;
    clip.loops = loops;
    AnimatorState state;
    state.name = name;
    state.clip = &clip;
    state.transitions = std::move(ways);
    return state;
  }
  void Use(std::vector<AnimatorState> states) { machine.layers.push_back({"Base Layer", 1, std::move(states)}); }
  void Begin(std::vector<AnimEventData*> datas, std::vector<int> layers = {}, bool isSingle = false) {
    // The machine has to be complete by now, with its layers, states and parameters. The frame and
    // the update at the end pass no time, but they let the first state begin, so events at its
    // start are in the log when this returns.
    machine.OnCreated();
    animator.SetController(&machine);
    figure.SetActive(true);
    processor.Initialize(&follower, datas, &animator, layers, isSingle);
    world.Frame();
    processor.OnUpdate();
  }
  void Begin() { Begin({&data}); }
  void Pass(double seconds) {
    clock.Pass(seconds);
    world.Frame();
  }
  // However long that is.
  std::string Step(float seconds) {
    // Goes past the clock and the world, so the Follower doesn't step the processor by itself and
    // the update has to follow here.
    animator.Evaluate(seconds);
    processor.OnUpdate();
    return follower.TakeLog();
  }

  // The members below are initialised in this order, and the last four depend on it: the figure is
  // created first, then its components, and the processor is taken from the follower.
  engine::LogCapture errors;
  engine::ManualClock clock;
  engine::World world;
  std::vector<std::unique_ptr<AnimationClip>> clips;
  engine::StateMachine machine;
  AnimEventData data;
  engine::SceneObject& figure = engine::SceneObject::Create("figure");
  engine::Animator& animator = figure.Add<engine::Animator>();
  Follower& follower = figure.Add<Follower>();
  AnimEventProcessor& processor = follower.processor;
};

struct Rates {
  engine::AnimatorRate rate;
  double frame;
};
class AnimEventsAtAnyRate : public AnimEvents, public testing::WithParamInterface<Rates> {};

TEST_P(AnimEventsAtAnyRate, StatesAndEventsComeOnceAndInOrder) {
  animator.rate = GetParam().rate;
  machine.parameters = {{"go", engine::ParameterKind::Trigger, 0}};
  // idle waits for the trigger, while the others go on by themselves when they have played, until
  // idle is reached again.
  Use({State("idle", 1, true, {{"in", {{"go"}}, -1, 0}}), State("in", 0.13f, false, {{"atk", {}, 1, 0.05f}}),
       State("atk", 0.5f, false, {{"out", {}, 1, 0}}), State("out", 0.1f, false, {{"idle", {}, 1, 0.1f}})});
  for (const char* name : {"idle", "in", "atk", "out"}) {
    const std::string state = name;
    // Puts the last event at the very end of the clip for the three short states, where a step can
    // easily jump over it. For idle it is at 0.9 of 1 second.
    const float last = state == "in" ? 0.13f : state == "atk" ? 0.5f : state == "out" ? 0.1f : 0.9f;
    data.stateInfos.push_back(
        OfState(state, {At(start, "<" + state), At(0, state + "0"), At(last, state + "1"), At(end, state + ">")}));
  }
  Begin();
  // Set only after Begin, so the first entry into idle isn't noted. It gets a hash and looks for
  // the state whose name has the same one.
  processor.onChangeMotionCallback = {&follower, [this](int32_t state, int) {
                                        for (const auto& own : machine.layers[0].states) {
                                          if (engine::MotionHash(own.name) == state) follower.Note("to:" + own.name);
                                        }
                                      }};
  EXPECT_EQ(follower.TakeLog(), "<idle idle0");
  animator.SetTrigger("go");
  // A frame of 0.2 is longer than the whole of in (0.13) and of out (0.1). Their events still have
  // to come completely and between those of their neighbours. 1.4 seconds are enough to come back
  // to idle but not to reach its event at 0.9.
  for (double time = 0; time < 1.4; time += GetParam().frame) Pass(GetParam().frame);
  // On a change the end events of the old state come first, then the callback, then the start
  // events of the new one.
  EXPECT_EQ(follower.log,
            "idle> to:in <in in0 in1 in> to:atk <atk atk0 atk1 atk> to:out <out out0 out1 out> to:idle <idle idle0");
}
INSTANTIATE_TEST_SUITE_P(Rates, AnimEventsAtAnyRate,
                         testing::Values(Rates{engine::AnimatorRate::Frame, 0.2},
                                         Rates{engine::AnimatorRate::Frame, 1 / 60.0},
                                         Rates{engine::AnimatorRate::Physics, 0.2},
                                         Rates{engine::AnimatorRate::Physics, 0.07}));

TEST_F(AnimEvents, LoopsFireEachOfTheirEventsInEachRun) {
  Use({State("idle", 1, true)});
  data.stateInfos = {OfState("idle", {At(0.1f, "a"), At(0.5f, "b"), At(0.7f, "second", 1), At(0.9f, "c")})};
  Begin();
  EXPECT_EQ(Step(0.6f), "a b");
  EXPECT_EQ(Step(0.4f), "c"); // the very end belongs to the first run
  EXPECT_EQ(Step(0), "");
  // Goes from 1.0 to 2.2: the whole second run, with the event meant for it alone, and the
  // beginning of the third up to 0.2.
  EXPECT_EQ(Step(1.2f), "a b second c a");
  Step(3.4f);
  processor.OnChangeMotion("nowhere"); // and back to where it has been all the time
  // The animator never left idle and is now at 5.7. Entering it again fires what the current run
  // has passed so far, so a and b come once more, though they were already fired in this run, and
  // the five runs before it aren't repeated.
  EXPECT_EQ(Step(0.1f), "a b");
}

TEST_F(AnimEvents, TimesCountAlongTheMotionHoweverFastItPlays) {
  Use({State("idle", 1, true)});
  machine.layers[0].states[0].speed = 2;
  data.stateInfos = {OfState("idle", {At(0.5f, "half")})};
  Begin();
  // The two speeds cancel out, 2 * 0.5 = 1, so 0.45 seconds move the motion by 0.45. With the
  // state's speed alone it would be at 0.9 and the event would come too early, with the animator's
  // alone at 0.225.
  animator.speed = 0.5f;
  EXPECT_EQ(Step(0.45f), "");
  EXPECT_EQ(Step(0.1f), "half");
}

TEST_F(AnimEvents, AChangeByCodeIsFollowedAtOnceAndFromItsStart) {
  Use({State("idle", 1, true), State("atk", 1, false)});
  data.stateInfos = {OfState("idle", {At(end, "idle>")}),
                     OfState("atk", {At(start, "<atk"), At(0.2f, "early"), At(0.31f, "late")})};
  Begin();
  Step(0.1f);
  // Starts atk at 0.3. The end of idle and the start of atk are told within this call, without
  // waiting for the animator.
  processor.ChangeMotion("atk", 0.1f, 0, 0.3f);
  EXPECT_EQ(follower.TakeLog(), "idle> <atk");
  // Names the state that was asked for until the animator has moved on in it, then it is 0 again.
  EXPECT_EQ(processor.GetChangingStateHash(0), engine::MotionHash("atk"));
  EXPECT_EQ(Step(0), "");
  // At 0.32 the event at 0.31 is due. The one at 0.2 lies before the point where atk was started
  // and is left out.
  EXPECT_EQ(Step(0.02f), "late");
  EXPECT_EQ(processor.GetChangingStateHash(0), 0);
  // A state that isn't there is left again as soon as the animator goes on.
  processor.OnChangeMotion("nowhere");
  EXPECT_EQ(processor.GetChangingStateHash(0), engine::MotionHash("nowhere"));
  // This time atk is found playing rather than started by a call, so its events count from the
  // beginning and the early one comes too.
  EXPECT_EQ(Step(0.02f), "<atk early late");
}

// Whoever is told of an event may end or change everything: what was still to come doesn't.
TEST_F(AnimEvents, TheOwnerMayInterfereFromInsideAnEvent) {
  Use({State("idle", 1, true), State("atk", 1, false)});
  data.stateInfos = {OfState("idle", {At(0.1f, "cut"), At(0.2f, "lost"), At(end, "idle>")}),
                     OfState("atk", {At(start, "<atk"), At(0.5f, "hit"), At(0.6f, "lost"), At(end, "atk>")})};
  Begin();
  follower.then = [this](const std::string& event) {
    // Changes the motion while the events of idle are being fired. The one at 0.2 was due in the
    // same step and is dropped, but the end of idle is still told.
    if (event == "cut") processor.ChangeMotion("atk", 0);
    // Asks for the end once more while it is being told. It must not be told twice.
    if (event == "atk>") processor.ExecuteEndEvent(-1, true); // is on its way already
    if (event == "hit") throw std::runtime_error("no target");
  };
  EXPECT_EQ(Step(0.4f), "cut idle> <atk");
  Step(0);
  EXPECT_EQ(Step(0.55f), "hit"); // its failure ends nothing else
  // The exception is caught and logged instead of reaching Step. Taking the entry out here keeps
  // the check in the destructor satisfied.
  EXPECT_NE(std::exchange(errors.entries, "").find("no target"), std::string::npos);
  processor.ExecuteEndEvent(0, false);
  EXPECT_EQ(follower.TakeLog(), "atk>");

  // From now on the processor is cleared by the first event it tells. After idle> nothing of atk
  // follows, and it takes a new Initialize before anything is told again.
  follower.then = [this](const std::string&) { processor.Clear(); };
  processor.OnChangeMotion("idle");
  EXPECT_EQ(Step(0.4f), "idle>");
  processor.Initialize(&follower, &data, &animator);
  processor.OnChangeMotion("atk");
  EXPECT_EQ(follower.TakeLog(), "<atk");
  EXPECT_EQ(Step(0.4f), "");
}

TEST_F(AnimEvents, ASilencedLayerFiresNothingUntilCodeChangesIt) {
  Use({State("idle", 1, true)});
  machine.layers.push_back({"Face", 1, {State("smile", 1, true)}});
  // A name without a layer belongs to the base layer. The last entry therefore stays silent,
  // although a state of that name plays in Face.
  data.stateInfos = {OfState("idle", {At(0.1f, "idle")}), OfState("Face.smile", {At(0.1f, "smile")}),
                     OfState("smile", {At(0.1f, "of another layer")})};
  // There is no layer 7, and asking for it disturbs neither the other two nor the error log.
  Begin({&data}, {0, 1, 7});
  EXPECT_EQ(Step(0.2f), "idle smile");
  processor.ExecuteEndEvent(0, true);
  EXPECT_EQ(Step(1), "smile");
  // -1 stands for all layers at once.
  processor.SetDisableToNextChangeMotion(-1);
  EXPECT_EQ(Step(1), "");
  // Layer 1 is released directly and layer 0 by the change of its motion. What passed while they
  // were silent isn't made up for, so the step of 0 brings nothing.
  processor.ResetDisableToNextChangeMotion(1);
  processor.ChangeMotion("idle", 0);
  EXPECT_EQ(Step(0), "");
  EXPECT_EQ(Step(1), "idle smile");
}

TEST_F(AnimEvents, EventsComeFromAllDataAndFromTheClipThatPlays) {
  Use({State("idle", 1, true)});
  AnimationClip own;
  own.SetName("own_idle");
  engine::OverrideController controller(&machine);
  controller.Replace("idle_clip", &own);
  AnimEventData common;
  common.stateInfos = {OfState("idle", {At(0, "common")})};
  common.objectDatas = {{"sound", &own}, {"other", &own}};
  // The last data in the array comes first when events are told, and within it the state goes
  // before the clip.
  data.stateInfos = {OfState("idle", {At(0, "special")})};
  // Clips are found by the name of the one that really plays. The controller has put own_idle in
  // the place of idle_clip, so the second group doesn't fire.
  data.clipInfos = {Group<AnimEventData::ClipInfo>("own_idle", {At(0, "clip")}),
                    Group<AnimEventData::ClipInfo>("idle_clip", {At(0, "replaced")})};
  data.objectDatas = {{"sound", &machine}};
  machine.OnCreated();
  animator.SetController(&controller);
  figure.SetActive(true);
  AnimEventData* const datas[] = {&common, nullptr, &data};
  follower.then = [&](const std::string& event) {
    // While an event is told, eventData gives the data it came from. Outside of that it is null,
    // as checked below.
    EXPECT_EQ(processor.eventData(), event == "common" ? &common : &data) << event;
  };
  processor.Initialize(&follower, datas, &animator);
  processor.OnUpdate();
  EXPECT_EQ(follower.TakeLog(), "special clip common");
  // Both data have an object of this name, and here the first in the array wins, contrary to the
  // order of the events.
  EXPECT_EQ(processor.GetObject("sound"), &own);
  EXPECT_EQ(processor.GetObject("nothing"), nullptr);
  EXPECT_EQ(processor.eventData(), nullptr);

  // With the last argument true, just the events of the last data are told and common is left out.
  processor.Initialize(&follower, datas, &animator, {}, true);
  processor.OnUpdate();
  EXPECT_EQ(follower.TakeLog(), "special clip");
}

TEST_F(AnimEvents, HooksOnStatesDriveItAlsoAfterTheAnimatorBeganAnew) {
  Use({State("idle", 1, true)});
  machine.layers[0].states[0].behaviours = {"AnimEventStateHook"};
  data.stateInfos = {OfState("idle", {At(0.1f, "event")})};
  Begin();
  // No update is called here: the hook on the state steps the processor while the animator is
  // evaluated.
  animator.Evaluate(0.2f);
  EXPECT_EQ(follower.TakeLog(), "event");
  // Switching the figure off and on makes the animator start over. The hook has to find the
  // processor again, and the event must come once and not twice.
  figure.SetActive(false);
  figure.SetActive(true);
  processor.OnUpdate();
  processor.OnChangeMotion("idle");
  animator.Evaluate(0);
  animator.Evaluate(0.2f);
  EXPECT_EQ(follower.TakeLog(), "event");
}

} // namespace
