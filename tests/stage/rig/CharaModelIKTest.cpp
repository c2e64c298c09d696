/*
 * Checks how a character model leads its hands and bones while motions play: the free hand on a
 * weapon in battle, poses of single bones, and both hands in stories. The tests fill battle or
 * story data, make a model, hand it the data, set up the mode, and then play states and let time
 * pass. Results are read from the animator's hand goals, as weight and position, or from the bones
 * themselves.
 */
#include "stage/model/CharaModelAdvData.h"
#include "stage/model/CharaModelAdvLoad.h"
#include "stage/model/CharaModelBattleData.h"
#include "tests/stage/model/Figure.h"

namespace {

using engine::Hand;
using engine::Vector3;

// A figure with three motions of a second each.
class CharaModelIKTest : public Figure {
 protected:
  CharaModelIKTest() {
    // The states share one looping clip, so they differ only by name and tag, and a test can stay
    // in a state for as long as it likes.
    clip.loops = true;
    controller.layers = {{.states = {State("idl_01", ""), State("win_01", ""), State("atk_atk", "atk"),
                                     State("2270", "in"), State("2271", "loop"), State("2272", "out")}}};
    controller.OnCreated();
    figure->Get<engine::Animator>()->SetController(&controller);
  }

  engine::AnimatorState State(const std::string& name, const std::string& tag) {
    engine::AnimatorState state;
    state.name = name;
    state.tag = tag;
    state.clip = &clip;
    return state;
  }
  static float Weight(const CharaModel& model, Hand hand = Hand::Left) {
    return model.animator->GoalOf(hand).positionWeight;
  }

  engine::AnimationClip clip;
  engine::StateMachine controller;
  CharaModelBattleData battle;
  CharaModelAdvData story;
};

TEST_F(CharaModelIKTest, TheFreeHandHoldsTheWeapon) {
  battle.wepAtIK.auto_ = true;
  battle.wepAtIK.defaultPosRot.pos = {0, 0, 0.7f};
  CharaModel& model = Make();
  model.SetData(&battle);
  model.SetupBattle();
  Pass(0.1);
  EXPECT_EQ(Weight(model), 1);
  EXPECT_EQ(model.animator->GoalOf(Hand::Left).position, Vector3(0, 0, 0.7f));

  // The hold fades with the share of the state that is being left: a quarter of the way into the
  // next motion, 0.75 of it remains.
  model.animator->CrossFade("win_01", 1);
  // A pass without time lets the cross fade begin, so that the quarters below are counted from its
  // start.
  Pass(0);
  for (const float weight : {0.75f, 0.5f, 0.25f, 0.0f}) {
    Pass(0.25);
    EXPECT_NEAR(Weight(model), weight, 1e-4f);
  }
}

TEST_F(CharaModelIKTest, EventsLeadTheFreeHand) {
  using enum CharaModelIK::Process;
  battle.wepAtIK.posRots = {{"blade", {{0, 0, 1}, {}}}};
  CharaModel& model = Make();
  model.SetData(&battle);
  model.SetupBattle();
  Pass(0.1);
  // Without the automatic hold, a listed grip alone doesn't move the hand; an event has to ask for
  // it.
  EXPECT_EQ(Weight(model), 0);

  model.ik.SetWepAtIK("blade", On, 0.5f);
  Pass(0.25);
  EXPECT_NEAR(Weight(model), 0.5f, 1e-4f);
  EXPECT_EQ(model.animator->GoalOf(Hand::Left).position, Vector3(0, 0, 1)); // only the weight grows
  Pass(0.25);
  model.ik.SetWepAtIK("", Off, 0.5f);
  Pass(0.25);
  EXPECT_NEAR(Weight(model), 0.5f, 1e-4f);
  // Letting go differs from taking hold: halfway through, the position has come back from 1 to 0.5
  // along with the weight.
  EXPECT_NEAR(model.animator->GoalOf(Hand::Left).position.z, 0.5f, 1e-4f);
  // Together with the 0.25 before, this passes the end of the 0.5 seconds, and the weight must
  // stop at zero instead of going below it.
  Pass(0.3);
  EXPECT_EQ(Weight(model), 0);
  // A duration of zero must give the full weight on the next pass.
  model.ik.SetWepAtIK("blade", On, 0);
  Pass(0.1);
  EXPECT_EQ(Weight(model), 1);
}

TEST_F(CharaModelIKTest, MotionsPoseBones) {
  battle.motionTransforms = {{"Spine", MotionTransformTarget::atk, {0, 3, 0}, {}, {2, 2, 2}}};
  Template(Bone::Spine).SetLocalPosition({0, 1, 0});
  CharaModel& model = Make();
  model.SetData(&battle);
  model.SetupBattle();
  const engine::SceneObject& spine = *model.GetTransform(Bone::Spine);
  model.animator->Play("atk_atk");
  Pass(0.1);
  // The position of the entry replaces that of the bone, 3 and not 1 + 3. Leaving the motion has
  // to bring back both the old position and the scale, which the entry had doubled.
  EXPECT_EQ(spine.LocalPosition(), Vector3(0, 3, 0));
  model.animator->Play("idl_01");
  Pass(0.1);
  EXPECT_EQ(spine.LocalPosition(), Vector3(0, 1, 0));
  EXPECT_EQ(spine.LocalScale(), Vector3(1));
}

TEST_F(CharaModelIKTest, StoriesLeadBothHands) {
  CharaModelAdvData::IKParams left{.weight = 1, .target = Bone::Head, .posRot = {{0, 0, 0.2f}, {}}};
  left.inStart = 0.2f;
  left.inEnd = 0.6f;
  left.outEnd = 0.5f;
  // The id is the common start of three state names: 2270 leads the hand in, 2271 holds it and
  // 2272 lets it go.
  story.ik.datas = {{.id = 227, .leftHand = left}};
  Template(Bone::Head).SetLocalPosition({0, 1, 0});
  CharaModel& model = Make();
  model.SetData(&story);
  model.SetupADV({});
  // Leading in runs from 0.2 to 0.6 of the motion, so 0.4 gives (0.4 - 0.2) / 0.4 = 0.5. Letting
  // go ends at 0.5, so 0.25 gives 0.5 and 0.75 stays at 0. The right hand has no data and keeps a
  // weight of 0 throughout.
  const std::tuple<const char*, float, float> moments[] = {{"2270", 0.1f, 0}, {"2270", 0.4f, 0.5f},  {"2270", 0.9f, 1},
                                                           {"2271", 0.5f, 1}, {"2272", 0.25f, 0.5f}, {"2272", 0.75f, 0},
                                                           {"idl_01", 0, 0}};
  for (const auto& [state, time, weight] : moments) {
    model.animator->Play(state, 0, time);
    Pass(0);
    EXPECT_NEAR(Weight(model), weight, 1e-4f) << state << ' ' << time;
    EXPECT_EQ(Weight(model, Hand::Right), 0);
  }
  model.animator->Play("2271");
  Pass(0);
  // The goal is the place of the head plus the offset of the entry.
  EXPECT_EQ(model.animator->GoalOf(Hand::Left).position, Vector3(0, 1, 0.2f));
  // The weight is 1 - 2 * progress, limited to 0: a quarter of the way gives 0.5.
  model.animator->CrossFade("idl_01", 1); // free hands: gone after half of the way
  Pass(0);
  for (const float weight : {0.5f, 0.0f, 0.0f}) {
    Pass(0.25);
    EXPECT_NEAR(Weight(model), weight, 1e-4f);
  }
}

} // namespace
