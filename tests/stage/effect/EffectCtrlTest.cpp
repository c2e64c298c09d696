/*
 * Checks when an effect ends and what it does on the way: waiting for time, particles, tweens and
 * animators, looping, fading and setting alpha. In all but the alpha test a template is prepared
 * first and the manager creates the effect from it, so changes to the template come before
 * Create(). An effect that has ended shows as an empty Ref.
 */
#include <cmath>

#include "engine/draw/Shader.h"
#include "engine/motion/Animator.h"
#include "tests/stage/effect/EffectStage.h"
#include "ui/tweens/TweenComponents.h"

using engine::Ref;
using engine::SceneObject;
using Flag = EffectCtrl::Flag;

namespace {

class EffectCtrlTest : public EffectStage {
 protected:
  // Reset() comes last because Add() made the effect before it had a particle system below it.
  static engine::ParticleSystem& AddParticles(EffectCtrl& effect, float life) {
    auto& system = SceneObject::Create("particles", &effect.Object()).Add<engine::ParticleSystem>();
    system.duration = effect.time;
    system.emitters.emplace_back();
    system.emitters[0].bursts = {{0, 1, 0.1f}};
    system.emitters[0].life = life;
    effect.Reset();
    return system;
  }
  // Seconds until it ends, in steps of a tenth.
  float LengthOf(const Ref<EffectCtrl>& effect) {
    int steps = 0;
    // Stops after 200 steps, so an effect that doesn't end yields 20 seconds instead of hanging
    // the test.
    for (; effect && steps < 200; steps++) Pass(0.1);
    return float(steps) / 10;
  }
};

} // namespace

TEST_F(EffectCtrlTest, WaitsForWhatItsFlagsSay) {
  AddParticles(Add("particles", 0.5f), 0.45f);
  AddParticles(Add("only time", 0.5f), 5).Object();
  templates.back()->Get<EffectCtrl>()->flags = Flag::WaitTime;
  SceneObject::Create("tween", &Add("tween", 0.1f).Object()).Add<TweenLocalPosition>().tween.duration = 0.75f;
  templates.back()->Get<EffectCtrl>()->Reset();

  // 0.5 seconds of emitting and a life of 0.45 make 0.95, or 1 in steps of a tenth. The next one
  // ends after its 0.5 although its particle could live for 5, and the last one waits 0.75 for its
  // tween, not 0.1.
  EXPECT_NEAR(LengthOf(manager.Create("particles")), 1, 0.11); // the last ones live on
  // It still ends with its particles once these were stopped, but doesn't wait for them.
  EXPECT_NEAR(LengthOf(manager.Create("only time")), 0.6, 0.11);
  EXPECT_NEAR(LengthOf(manager.Create("tween")), 0.8, 0.11);
}

TEST_F(EffectCtrlTest, LoopsUntilItIsStopped) {
  EffectCtrl& original = Add("ef_loop", 2);
  original.flags = Flag::WaitAll | Flag::IsLoop;
  original.loopStartTime = -1;
  SceneObject& after = SceneObject::Create("after", &original.Object());
  SceneObject& spark = SceneObject::Create("spark", &original.Object());
  original.loopEndObjects = {&after};
  original.objectInfos.push_back({{0.5f, 1.5f}, &spark, nullptr});
  const Ref<EffectCtrl> effect = manager.Create("ef_loop");
  // These are the parts of the created copy; the two objects above belong to the template.
  const SceneObject* seen[] = {effect->Object().FindChild("after"), effect->Object().FindChild("spark")};
  EXPECT_FALSE(seen[0]->IsActive() || seen[1]->IsActive());
  Pass(0.3);
  EXPECT_FALSE(seen[1]->IsActive());
  Pass(0.3);
  EXPECT_TRUE(seen[1]->IsActive());
  // Seven steps of 0.3 make 2.1, so the loop of 2 seconds is over and the spark, shown from 0.5 to
  // 1.5, is off again.
  for (int i = 0; i < 5; i++) Pass(0.3);
  EXPECT_NEAR(effect->progressTime(), -0.1, 1e-4); // late by 0.1, made up for in the next loop
  EXPECT_FALSE(seen[1]->IsActive());
  effect->Stop();
  EXPECT_TRUE(seen[0]->IsActive());
  Pass(0.1);
  EXPECT_FALSE(effect);
}

TEST_F(EffectCtrlTest, TweensThatLoopFadeOutWhenItIsStopped) {
  EffectCtrl& original = Add("ef_loop", 1);
  original.flags = Flag::WaitTween | Flag::IsLoop;
  original.loopEndTweenAlphaFadeOutTime = 0.4f;
  auto& tween = original.Object().Add<TweenRendererAlpha>().tween;
  tween.animType = Tween::AnimType::Loop;
  original.Reset();
  for (int life = 0; life < 2; life++) { // the second time as well
    const Ref<EffectCtrl> effect = manager.Create("ef_loop");
    // 1.5 seconds are more than the effect's own 1, so it is the loop that keeps it alive.
    for (int i = 0; i < 15; i++) Pass(0.1);
    ASSERT_TRUE(effect);
    EXPECT_EQ(effect->ProcessAlpha(0.5f), 0.5f);
    effect->Stop();
    Pass(0.2);
    ASSERT_TRUE(effect);
    // 0.2 of the 0.4 seconds leave half, so 0.5 becomes 0.25.
    EXPECT_NEAR(effect->ProcessAlpha(0.5f), 0.25, 1e-4);
    Pass(0.2);
    EXPECT_FALSE(effect);
  }
}

TEST_F(EffectCtrlTest, WaitsForItsAnimatorAndItsEnd) {
  engine::AnimationClip clip;
  clip.length = 0.5f;
  clip.loops = false;
  engine::StateMachine states;
  states.layers.emplace_back().states = {{.name = "START", .clip = &clip}, {.name = "END", .clip = &clip}};
  states.OnCreated();
  EffectCtrl& original = Add("ef_model", 0.1f);
  original.Object().Add<engine::Animator>().SetController(&states);
  original.flags = Flag::WaitAll | Flag::IsPlayLoopEndState;
  original.Reset();

  const Ref<EffectCtrl> effect = manager.Create("ef_model");
  Pass(0.1);
  Pass(0.1);
  ASSERT_TRUE(effect);
  effect->Stop(); // from here on the other state
  // The effect's own time of 0.1 is long over. The END clip lasts 0.5 from Stop() on, so 0.4 is
  // too early and 0.61 is enough.
  Pass(0.4);
  EXPECT_TRUE(effect);
  Pass(0.2);
  Pass(0.01);
  EXPECT_FALSE(effect);
}

TEST_F(EffectCtrlTest, FadesByWhatItsMaterialsHave) {
  struct Case {
    const char* property;
    float alpha;
    bool enable, isEnabled;
  };
  // Zero hides the renderer with _BaseAlpha if the flag is set, with the two colours even without
  // it, and with _Alpha not even with it. A property that SetAlpha() doesn't know keeps its 1.
  const Case cases[] = {{"_BaseAlpha", 0, true, false},  {"_BaseAlpha", 0, false, true}, {"_Alpha", 0, true, true},
                        {"_MainColor", 0, false, false}, {"_Color", 0, false, false},    {"_Color", 0.5f, false, true},
                        {"_Other", 0, true, true}};
  for (const Case& one : cases) {
    engine::Material material(static_cast<engine::Shader*>(nullptr));
    const int id = engine::PropertyId(one.property);
    material.SetVector(id, {1, 1, 1, 1});
    auto& renderer = SceneObject::Create("effect").Add<engine::MeshRenderer>();
    renderer.materials = {&material};
    auto& effect = renderer.Object().Add<EffectCtrl>();
    EffectCtrlEx::SetAlpha(effect, one.alpha, one.enable);
    EXPECT_EQ(renderer.IsEnabled(), one.isEnabled) << one.property;
    const engine::Vector4 value = renderer.OwnMaterial()->GetVector(id);
    const bool isColor = std::string_view(one.property).ends_with("Color");
    EXPECT_EQ(isColor ? value.w : value.x, one.property == std::string_view("_Other") ? 1 : one.alpha) << one.property;
  }
}
