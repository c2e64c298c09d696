/*
 * Drives an actor through a small state machine and checks its motions, face, mouth and gaze. The
 * constructor fills the controller, the clip links and the face table, and MakeActor hands them to
 * the model as finished loads. A test that wants other states or links must therefore change them
 * before MakeActor. PlayAnim then asks for a motion, and Watch lets time pass and lists the states
 * on the way.
 */
#include "Figure.h"
#include "engine/math/Rotations.h"
#include "stage/model/CharaModelAdv.h"
#include "stage/story/MotionAdventureLinker.h"

namespace {

using engine::AnimationClip;
using engine::AnimatorState;
using engine::ParameterTest;

// Wraps an asset made by the test in a load that already has its result, so that no loader is
// needed.
AssetLoadObject::Var Loaded(std::shared_ptr<engine::Object> asset) {
  AssetLoadObject::Var load = AssetLoadObject::Create();
  load->asset.Create();
  load->asset->obj = std::move(asset);
  return load;
}

// A figure that plays the motions 5 and 7, each of whose steps takes a second.
class CharaModelAdvTest : public Figure {
 protected:
  CharaModelAdvTest() {
    for (const char* name : {"5_0", "5_1", "5_2", "7_0", "7_1", "7_2"}) {
      auto clip = std::make_unique<AnimationClip>();
      // The third character is the step, so only the middle steps, 5_1 and 7_1, loop.
      clip->loops = name[2] == '1';
      // The link keeps a bare pointer. The clip stays where it is when its owner moves into the
      // list below.
      links->linkInfos.push_back({name, clip.get()});
      clips.push_back(std::move(clip));
    }
    controller->parameters = {{"Motion_Type", engine::ParameterKind::Int}, {"Loop", engine::ParameterKind::Bool}};
    controller->layers = {{}};
    for (const int motion : {5, 7}) {
      const std::string other = motion == 5 ? "7_0" : "5_0", name = std::to_string(motion);
      const float next = motion == 5 ? 7 : 5;
      // For motion 5: 5_0 leads to 5_1 at its end, and 5_1 to 5_2 at its end once Loop is not set.
      // 5_2 goes to 7_0 if Motion_Type is 7, otherwise back to 5_0. The way with the condition
      // stands first, since the other one holds at any time.
      AddState(name + "_0", "in", {{name + "_1", {}, 1, 0}});
      AddState(name + "_1", "loop", {{name + "_2", {{"Loop", ParameterTest::IsNotSet}}, 1, 0}});
      AddState(name + "_2", "out",
               {{other, {{"Motion_Type", ParameterTest::Equals, next}}, 1, 0}, {name + "_0", {}, 1, 0}});
    }
    controller->OnCreated();
    // Shapes are numbered from 1 here but from 0 in the renderer: e = 1 is read back at index 0,
    // blink = 12 at index 11, and the mouth 7 at index 6.
    faces->Normal = {.e = 1, .m = 1, .eye = 1, .blink = 12};
    faces->Laugh = {.e = 2, .m = 3, .eye = 1, .blink = 12};
    faces->Ex_4 = {.tex = 3};
    faces->randomMouthIDs = {7};
  }

  void AddState(const std::string& name, const std::string& tag, std::vector<engine::AnimatorTransition> ways) {
    AnimatorState state;
    state.name = name;
    state.tag = tag;
    state.placeholder = "DUMMY_" + name;
    state.transitions = std::move(ways);
    controller->layers[0].states.push_back(std::move(state));
  }
  CharaModelAdv& MakeActor() {
    // Kept in the fixture, so that the loads outlast this call.
    loads = {Loaded(controller), Loaded(links), Loaded(faces)};
    CharaModel& model = Make();
    model.SetupADV({.loAnimCtrl = loads[0].obj(), .loMotionLinker = loads[1].obj(), .loFaceData = loads[2].obj()});
    return *model.adv;
  }
  // The states that it comes through in that time.
  std::string Watch(const CharaModelAdv& actor, double seconds) {
    std::string way;
    for (double time = 0; time < seconds; time += 0.1) {
      Pass(0.1);
      const int32_t now = actor.Get<engine::Animator>()->Current().nameHash;
      for (const AnimatorState& state : controller->layers[0].states) {
        // The animator tells only the hash of its state, so the names are hashed to find it. A
        // name is added only when it differs from the last one noted: a second spent in 5_1 gives
        // one " 5_1".
        if (engine::MotionHash(state.name) == now && !way.ends_with(state.name)) way += " " + state.name;
      }
    }
    return way;
  }
  float Shape(const CharaModelAdv& actor, Part part, size_t index) {
    return Figure::Shape(*actor.Get<CharaModel>(), part, index);
  }

  // Declared before the links, and so destroyed after them, which point to these clips.
  std::vector<std::unique_ptr<AnimationClip>> clips;
  std::shared_ptr<engine::StateMachine> controller = std::make_shared<engine::StateMachine>();
  std::shared_ptr<MotionAdventureLinker> links = std::make_shared<MotionAdventureLinker>();
  std::shared_ptr<FaceAdventureData> faces = std::make_shared<FaceAdventureData>();
  std::vector<AssetLoadObject::Var> loads;
};

TEST(CharaModelStateTest, HasItsName) {
  // The underscore falls away from 100 on, in either direction: 99 and 1 give "99_1", but 227 and
  // 1 give "2271", and -100 and 2 give "-1002".
  const std::tuple<int, int, const char*> states[] = {{0, 0, "0_0"},    {99, 1, "99_1"},    {-5, 0, "-5_0"},
                                                      {100, 2, "1002"}, {-100, 2, "-1002"}, {227, 1, "2271"}};
  for (const auto& [motion, step, name] : states) EXPECT_EQ(CharaModelAdv::GetStateName(motion, step), name);
}

TEST_F(CharaModelAdvTest, LeavesAMotionByItsEnd) {
  CharaModelAdv& actor = MakeActor();
  int arrivals = 0;
  actor.PlayAnim(5);
  // The first motion starts in its loop; 5_0 is not seen.
  EXPECT_EQ(Watch(actor, 1.5), " 5_1");
  EXPECT_TRUE(actor.isPlayingLoopAnim());
  actor.PlayAnim(7, 0, {&actor, [&] { arrivals++; }});
  // The loop is half through, so it takes 0.5 seconds more, and 5_2 takes one. 7_0 thus begins
  // after about 1.5 of the 2.2 seconds. The callback comes only with the loop of the new motion,
  // not with its beginning.
  EXPECT_EQ(Watch(actor, 2.2), " 5_1 5_2 7_0");
  EXPECT_EQ(arrivals, 0);
  EXPECT_EQ(Watch(actor, 3), " 7_0 7_1");
  EXPECT_EQ(arrivals, 1);
  EXPECT_EQ(actor.playingAnimID(), 7);
}

TEST_F(CharaModelAdvTest, GoesOnToTheNextMotionHoweverShortTheEndOfTheLastOneIs) {
  auto& way = controller->layers[0].states[1].transitions[0]; // from 5_1 to 5_2
  way.exitTime = -1;
  // The fade into 5_2 lasts 0.2 seconds but its clip only 0.1, so the end is over before it has
  // fully come in. The actor must still find its way to 7_0.
  way.fade = 0.2f;
  clips[2]->length = 0.1f;
  CharaModelAdv& actor = MakeActor();
  actor.PlayAnim(5);
  Pass(0.1);
  actor.PlayAnim(7);
  EXPECT_TRUE(actor.isChangingAnim());
  EXPECT_EQ(Watch(actor, 0.5), " 5_1 7_0");
  EXPECT_FALSE(actor.isChangingAnim());
}

TEST_F(CharaModelAdvTest, FadesWhereAMotionHasNoEnd) {
  // The states stay, but without clips for them the actor can go neither through the end of 5 nor
  // through the beginning of 7. It goes straight from loop to loop.
  std::erase_if(links->linkInfos, [](const auto& link) { return link.name == "5_2" || link.name == "7_0"; });
  CharaModelAdv& actor = MakeActor();
  actor.PlayAnim(5);
  Pass(0.1);
  actor.PlayAnim(7);
  EXPECT_EQ(Watch(actor, 1), " 5_1 7_1");

  // A positive time fades directly into the loop and leaves out 5_0, although that has a clip.
  actor.PlayAnim(5, 0.3f);
  EXPECT_EQ(Watch(actor, 1), " 7_1 5_1");
  actor.PlayAnim(5, -0.25f); // the last quarter of its beginning
  // Lets the animator take up the new state without moving on, so that its starting point, 1 -
  // 0.25 = 0.75, can be read.
  Pass(0);
  EXPECT_NEAR(actor.Get<engine::Animator>()->Current().time, 0.75f, 0.01f);
  EXPECT_EQ(Watch(actor, 0.5), " 5_0 5_1");
}

TEST_F(CharaModelAdvTest, StandsStill) {
  CharaModelAdv& actor = MakeActor();
  bool isDone = false;
  // StopID added to a motion holds the first moment of its loop. There is nothing to wait for, so
  // the callback comes before any frame.
  actor.PlayAnim(CharaModelAdv::StopID + 7, 0, {&actor, [&] { isDone = true; }});
  EXPECT_TRUE(isDone);
  EXPECT_EQ(Watch(actor, 3), " 7_1");
  EXPECT_EQ(actor.Get<engine::Animator>()->Current().time, 0);
  // A mouth that moves would not suit a figure that stands still, so the request has no effect.
  actor.SetRandomMouth(true, true);
  EXPECT_FALSE(actor.IsRandomMouth());
}

TEST_F(CharaModelAdvTest, ChangesItsLook) {
  CharaModelAdv& actor = MakeActor();
  actor.PlayAnim(5);
  actor.SetFace(CharaModelAdv::FaceType::Normal);
  Watch(actor, 0.3);
  EXPECT_EQ(Shape(actor, Part::FaceEye, 0), 100);
  actor.SetFace(CharaModelAdv::FaceType::Laugh);
  // Within 0.05 seconds the old shape has not yet gone: looks change gradually, and the checks for
  // 0 and 100 need the 0.3 seconds after it.
  Pass(0.05);
  EXPECT_GT(Shape(actor, Part::FaceEye, 0), 0);
  Watch(actor, 0.3);
  EXPECT_EQ(Shape(actor, Part::FaceEye, 0), 0);
  EXPECT_EQ(Shape(actor, Part::FaceEye, 1), 100);
  EXPECT_EQ(Shape(actor, Part::FaceMouth, 2), 100);

  // When it blinks is not known, so six seconds are watched in steps of 0.01 and the greatest
  // weight is kept. Longer steps could miss the moment when the lids are fully shut.
  float shut = 0;
  for (int frame = 0; frame < 600; frame++) {
    Pass(0.01);
    shut = std::max(shut, Shape(actor, Part::FaceEye, 11));
  }
  EXPECT_EQ(shut, 100); // it has blinked

  actor.SetFace(CharaModelAdv::FaceType::Ex_4);
  Pass(0.1);
  EXPECT_TRUE(Shows(*actor.Get<CharaModel>(), Part::FaceTex));
  // Max is no look of its own, and the face stays as it was.
  actor.SetFace(CharaModelAdv::FaceType::Max);
  Pass(0.1);
  EXPECT_TRUE(Shows(*actor.Get<CharaModel>(), Part::FaceTex));
}

TEST_F(CharaModelAdvTest, Speaks) {
  CharaModelAdv& actor = MakeActor();
  actor.PlayAnim(5);
  actor.SetFace(CharaModelAdv::FaceType::Normal);
  const auto widest = [&](float seconds) {
    float most = 0;
    for (float time = 0; time < seconds; time += 0.02f) {
      Pass(0.02);
      most = std::max(most, Shape(actor, Part::FaceMouth, 6));
    }
    return most;
  };
  actor.SetRandomMouth(true, true);
  EXPECT_EQ(widest(1), 100);
  actor.SetRandomMouthWeightScale(0.5f);
  // This second is not judged, as the mouth may still be wide from before the change. The half
  // second further down has the same purpose.
  widest(1);
  EXPECT_EQ(widest(1), 50);
  actor.SetRandomMouth(true, false); // the voice has ended
  widest(0.5f);
  EXPECT_EQ(widest(1), 0);
}

TEST_F(CharaModelAdvTest, LooksAtAPoint) {
  CharaModelAdv& actor = MakeActor();
  auto& model = *actor.Get<CharaModel>();
  CharaModelLookAtIK& look = actor.faceCtrl->lookAtIK;
  actor.PlayAnim(5);
  actor.SetFace(CharaModelAdv::FaceType::Normal);
  look.SetLook(engine::Vector3(5, 0, 0), 0.5f);
  Watch(actor, 1);
  EXPECT_LT(distance(look.GetNowLookAtPos(), engine::Vector3(5, 0, 0)), 0.1f);
  EXPECT_EQ(model.animator->Look().weight, 1);

  // No frame passes before the check, so this look must hold at once, and the excessive 200 must
  // end at x = -5.
  look.SetLook(0, 200, 0); // further than eyes turn
  EXPECT_LT(distance(look.GetNowLookAtPos(), engine::Vector3(-5, 0, 0)), 1e-3f);
  // -1 ends the look, and its weight goes back to 0.
  look.SetLook(-1, 0.1f);
  Watch(actor, 0.5);
  EXPECT_EQ(model.animator->Look().weight, 0);
}

} // namespace
