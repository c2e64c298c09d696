/*
 * Follows an effect whose linker makes a model from a template, plays a motion on it and finds its
 * nodes by name. The fixture ties together the motion, its one event and both effects. The test
 * then passes time in tenths of a second and checks who is still alive: the motion, not the
 * effect's own time, decides when effect and model go.
 */
#include "battle/stage/EffectModelLinker.h"
#include "engine/motion/Animator.h"
#include "stage/objects/ProceduralEventFormat.h"
#include "tests/stage/effect/EffectStage.h"

using engine::Ref;
using engine::SceneObject;

namespace {

// An effect that shows a model, whose motion takes a second and plays another effect at its hand.
class EffectModelLinkerTest : public EffectStage {
 protected:
  EffectModelLinkerTest() {
    ProceduralEventFormat::InitializeID();
    clip.length = 1;
    clip.loops = false;
    states.layers.emplace_back().states = {{.name = "dance", .clip = &clip}};
    states.OnCreated();
    events.stateInfos.resize(1);
    events.stateInfos[0].name = "dance";
    // At 0.3 seconds the motion plays ef_spark, attached to the node Hand.
    events.stateInfos[0].eventInfos = {{.name = "PLAY_EFFECT",
                                        .time = 0.3f,
                                        .intParams = {int32_t(PlayEffectEventFormat::Flags::Attach)},
                                        .stringParams = {"ef_spark", "Hand"}}};
    SceneObject::Create("Hand", model.get());
    model->Add<engine::Animator>();
    Add("ef_spark", 9).flags = EffectCtrl::Flag::WaitTime | EffectCtrl::Flag::IsLoop;
    // Its own time is a tenth of the motion's, so whatever keeps it alive longer is the linker.
    auto& linker = Add("ef_dancer", 0.1f).Object().Add<EffectModelLinker>();
    linker.isCharacterModel = false;
    linker.linkModel = model.get();
    linker.controller = &states;
    linker.animEventData = &events;
  }

  engine::AnimationClip clip;
  engine::StateMachine states;
  AnimEventData events;
  std::unique_ptr<SceneObject> model = SceneObject::CreateTemplate("model");
};

} // namespace

TEST_F(EffectModelLinkerTest, ItsModelDancesAsLongAsTheEffectPlays) {
  const Ref<EffectCtrl> effect = manager.Create("ef_dancer");
  const Ref<EffectModelLinker> linker = effect->Get<EffectModelLinker>();
  const Ref<SceneObject> first = linker->GetTransform("Hand");
  ASSERT_TRUE(first);
  // A name that the model doesn't have gives the model's root.
  EXPECT_EQ(linker->GetTransform("nowhere"), first->Parent());

  effect->ResetPlay(); // a new model in the same frame
  const Ref<SceneObject> hand = linker->GetTransform("Hand");
  EXPECT_NE(hand.Get(), first.Get());
  // Half a second in all: past the effect's own 0.1 and the event at 0.3, but before the motion
  // ends at 1.
  for (int i = 0; i < 5; i++) Pass(0.1);
  EXPECT_FALSE(first);
  ASSERT_TRUE(effect); // longer than its own time
  EffectCtrl* spark = hand->GetBelow<EffectCtrl>();
  ASSERT_TRUE(spark);
  EXPECT_EQ(spark->Object().Name(), "ef_spark");
  // Now 1.3 seconds have passed and the motion is over.
  for (int i = 0; i < 8; i++) Pass(0.1);
  EXPECT_FALSE(effect);
  EXPECT_FALSE(hand);
  EXPECT_FALSE(linker->GetTransform("Hand")); // it waits for its next use, without a model
}
