/*
 * Packs motion, rig, face and controller texts with TextBundles and ListMotions, and checks both
 * the assets and the complaints. The first test plays the clips on a few hand-made bones, the
 * second follows a controller with the clips a character puts in place of the common ones, and the
 * last two expect the exact complaints about faulty texts. The fixture starts from no content
 * folder, so what a test doesn't add isn't there. Texts go in before the bundles are made, for the
 * complaints are already read from them before anything is loaded.
 */
#include <gtest/gtest.h>

#include "battle/stage/MotionBattleLinker.h"
#include "core/events/AnimEventData.h"
#include "engine/describe/Json.h"
#include "engine/device/ManualClock.h"
#include "engine/draw/SkinnedMeshRenderer.h"
#include "engine/motion/Animator.h"
#include "engine/objects/World.h"
#include "tests/LogCapture.h"
#include "tools/packer/TextBundles.h"
#include "tools/packer/motions/MotionKind.h"

using engine::SceneObject;
using engine::Vector3;

namespace {

// Somebody with two legs and two arms, which are half a metre long.
class MotionsTest : public testing::Test {
 protected:
  MotionsTest() {
    // A star stands for either side, so the clips can name R_Arm and L_Leg. From arm to hand it is
    // .287 across and .41 down, which makes the half metre that the tests measure.
    texts->Add("characters/small.rig.txt", R"(
Root    -      0    0    0  right up
Hip     Root   0    .7   0  back left
*_Arm   Hip    .1   1    0  up back
*_Hand  *_Arm  .387 .59  0  up back
*_Leg   Hip    .07  .4   0  up forward
*_Foot  *_Leg  .07  .1   0  up forward
)");
    // The order counts: smile is the second look of the eyes and so has blend shape 1. The blinks
    // follow after the two looks, from 2 on.
    texts->Add("characters/small.faces.txt", R"(
eyes rest
eyes smile lids .9
mouth rest
iris rest
face Normal rest rest rest
face Smile smile rest rest
)");
    texts->Add("look/game.colours.txt", "gold #e6b858");
  }
  ~MotionsTest() override { EXPECT_EQ(log.entries, ""); }

  engine::LogCapture log;
  engine::World world;
  engine::ManualClock clock;
  std::shared_ptr<ContentTexts> texts = std::make_shared<ContentTexts>("");
};

TEST_F(MotionsTest, PosesBecomeClipsThatMoveBones) {
  texts->Add("motions/battle.motions.txt", R"(
pose ahead R_Arm forward 90
clip wave 2 loop
  0   ahead
  1   R_Arm forward 0 out 90  face Smile
  2   as 0
clip hop 1
  0   L_Leg forward -90
  .5  blink
  .7  MOVE_TO_TARGET_START 1 0 .34 ground
  1   air .3
)");
  TextBundles bundles(texts, {ListMotions});
  AssetBundle* clips = bundles.Open("off/dir/c_anim/battle");
  ASSERT_THAT(bundles.complaints, testing::IsEmpty());
  const auto wave = clips->Load<engine::AnimationClip>("wave"), hop = clips->Load<engine::AnimationClip>("hop");
  ASSERT_TRUE(wave && hop);
  EXPECT_TRUE(wave->loops);

  SceneObject& figure = SceneObject::Create("figure");
  SceneObject* parent = &figure;
  // Each object becomes the parent of the next, so `parent` ends as R_Hand. Only the bones that
  // are measured, and those above them, are made.
  for (const char* name : {"Root", "Hip", "R_Arm", "R_Hand"}) parent = &SceneObject::Create(name, parent);
  SceneObject &hand = *parent, &arm = *hand.Parent();
  // These are the rig's .41 and .287 again, so the hand is 0.5 from the arm here too.
  hand.SetLocalPosition({-0.41f, 0, -0.287f}); // in the arm's own directions
  arm.SetLocalPosition({0, 0, 0.1f});
  auto& eyes = SceneObject::Create("face_eye", &figure).Add<engine::SkinnedMeshRenderer>();
  engine::StateMachine states;
  states.layers = {{.states = {{.name = "wave", .clip = wave.get()}, {.name = "hop", .clip = hop.get()}}}};
  // These states are put together by hand and not loaded, so the test makes this call itself
  // before the animator gets them.
  states.OnCreated();
  auto& animator = figure.Add<engine::Animator>();
  animator.SetController(&states);

  const auto handAt = [&](const char* state, float time) {
    // The time is a share of the clip: 0.5 of the two seconds of wave is the pose at second 1.
    // Evaluate(0) then sets the bones without moving on, and the arm's position is taken off so
    // that only its direction and length remain.
    animator.Play(state, 0, time);
    animator.Evaluate(0);
    return hand.Position() - arm.Position();
  };
  const auto isNear = [](const Vector3& place, const Vector3& wanted) { return length(place - wanted) < 0.01f; };
  // Forward 90 brings the hanging arm to +z, and out 90 brings the right arm to +x. Hop says
  // nothing of the arm, so there it hangs along -y.
  EXPECT_TRUE(isNear(handAt("wave", 0), {0, 0, 0.5f}));
  EXPECT_TRUE(isNear(handAt("wave", 0.5f), {0.5f, 0, 0}));
  EXPECT_EQ(eyes.BlendShapeWeight(1), 100);
  EXPECT_TRUE(isNear(handAt("hop", 0), {0, -0.5f, 0})); // as it hangs
  EXPECT_EQ(eyes.BlendShapeWeight(1), 0);               // nothing is left of the smile
  handAt("hop", 0.57f);
  EXPECT_NEAR(eyes.BlendShapeWeight(2), 100, 0.1f); // behind the looks stand their blinks
  handAt("hop", 0);
  // Only the last pose of hop has air, so the arm must rise by .3 with the whole body between the
  // two ends of the clip.
  const float low = arm.Position().y;
  handAt("hop", 1);
  EXPECT_NEAR(arm.Position().y - low, 0.3f, 0.001f);

  const auto* events = bundles.Load<AnimEventData>("off/one/chara_anim_battle/anim_event");
  // Wave has no events, so hop alone has an entry. Its words are sorted by how they are written: 1
  // and 0 are ints, .34 is a float and ground is a string.
  ASSERT_TRUE(events && events->stateInfos.size() == 1);
  EXPECT_EQ(engine::ToJson(events->stateInfos[0].eventInfos[0]),
            R"({"name":"MOVE_TO_TARGET_START","time":0.7,"loop":-1,"intParams":[1,0],"floatParams":[0.34],)"
            R"("stringParams":["ground"],"tagFlag":0})");
}

TEST_F(MotionsTest, CharactersMoveInTheirOwnWayOrLikeAll) {
  texts->Add("motions/battle.motions.txt", "clip idl_01 1\n  0 air 0\n  1 air 0\nclip run 1\n  0 air 0\n  1 air 0");
  texts->Add("motions/calm.motions.txt", "clip idl_01 3\n  0 air 0\n  3 air 0");
  texts->Add("characters/a.character.txt", "moves calm");
  texts->Add("characters/b.character.txt", "height 1.5 male");
  texts->Add("characters/c.character.txt", "moves wild");
  texts->Add("motions/battle.controller.txt",
             "asset off/one/a/ctrl\nrest idl_01\nidl_01 - run when run, idl_01\nrun - idl_01");
  TextBundles bundles(texts, {ListMotions});
  // Character b has no line `moves`, which is no fault; c is named because it asks for a set of
  // motions that nobody wrote.
  EXPECT_THAT(bundles.complaints,
              testing::ElementsAre("characters/c.character.txt: there is no wild.motions.txt to move by"));
  const auto* states = bundles.Load<engine::StateMachine>("off/one/a/ctrl");
  const auto lengthFor = [&](const std::string& model, const char* clip) {
    // The linker of the model puts its clips into this controller, and Played tells which clip
    // then runs in place of the state's own. The shared state machine is only read here.
    engine::OverrideController controller(const_cast<engine::StateMachine*>(states));
    bundles.Load<MotionBattleLinkerBase>("off/one/chara_anim_battle/motion_battle_" + model)
        ->ApplyOverrideController(controller);
    const auto& all = states->layers[0].states;
    return controller.Played(std::ranges::find(all, clip, &engine::AnimatorState::name)->clip.Get())->length;
  };
  // The calm motions have an idl_01 of three seconds but no run, so a keeps the common run of one
  // second, and b keeps the common idl_01.
  EXPECT_EQ(lengthFor("a", "idl_01"), 3);
  EXPECT_EQ(lengthFor("a", "run"), 1);
  EXPECT_EQ(lengthFor("b", "idl_01"), 1);
  // The ways stand in the order of the text: first `run when run`, which has a condition, then
  // idl_01 without one, which is taken at the end of the clip.
  const auto& ways = states->layers[0].states[0].transitions;
  EXPECT_LT(ways.at(0).exitTime, 0) << "nobody waits until the clip has ended";
  EXPECT_EQ(ways.at(1).exitTime, 1);
}

TEST_F(MotionsTest, WhatWouldHoldUpTheGameIsRefused) {
  texts->Add("motions/battle.motions.txt", "clip idl_01 1\n  0 air 0\n  1 air 0");
  texts->Add("motions/a.controller.txt", R"(asset off/one/a/ctrl
asked idl_01 dth_01
rest idl_01
idl_01  - idl_01
@ atk skl
%_in    - %_atk if fast, %_out
%_atk   - %_out
%_out   - %_atk
@
win     - idl_01 if over
lost    - home, idl_01
)");
  const std::string forEver = " has no way back to rest: the game would wait for ever";
  const TextBundles bundles(texts, {ListMotions});
  EXPECT_THAT(bundles.complaints,
              testing::UnorderedElementsAre(
                  "motions/a.controller.txt:6: atk_in" + forEver, "motions/a.controller.txt:7: atk_atk" + forEver,
                  "motions/a.controller.txt:8: atk_out" + forEver, "motions/a.controller.txt:6: skl_in" + forEver,
                  "motions/a.controller.txt:7: skl_atk" + forEver, "motions/a.controller.txt:8: skl_out" + forEver,
                  "motions/a.controller.txt:10: win may have nowhere to go: its last way should have no condition",
                  "motions/a.controller.txt:11: lost goes to 'home', which there isn't",
                  "motions/a.controller.txt:1: there is no motion 'dth_01' in battle.motions.txt"));
}

TEST_F(MotionsTest, FaultsInMotionsHaveTheirLine) {
  for (const auto& [text, complaint] : std::map<std::string, std::string>{
           {"clip a 1\n  0 Tail forward 3", "m:2: there is no pose or bone 'Tail'"},
           {"clip a 1\n  0 face Grim", "m:2: there is no face 'Grim'"},
           {"clip a 1\n  1 air 0\n  .5 air 0", "m:3: poses stand in the order of their times"},
           {"clip a 1\n  0 air 0", "m:1: a motion has two poses at least"},
           {"motion 5 2 loop .5 1\n  0 air 0\n  2 air 0",
            "m:1: it needs a pose where its loop begins and where it ends"}}) {
    texts->Add("motions/battle.motions.txt", text);
    const TextBundles bundles(texts, {ListMotions});
    // The m stands for the whole path and is cut off here. ElementsAre with one element also
    // demands that a fault brings no second complaint: the clip with the unknown bone has only one
    // pose, yet only the bone is named.
    EXPECT_THAT(bundles.complaints, testing::ElementsAre("motions/battle.motions.txt" + complaint.substr(1)));
  }
}

} // namespace
