/*
 * Checks how the manager hands out effects, takes them back and forgets them. An ended or deleted
 * effect empties the Refs to it while its object may wait in a pool, and a later Create() of that
 * name gets the object with its state set back. The tests compare object addresses to tell reuse
 * from new copies, and count the manager's children to see what is kept.
 */
#include "core/objects/InactiveObject.h"
#include "engine/math/Rotations.h"
#include "tests/stage/effect/EffectStage.h"

using engine::Ref;
using engine::SceneObject;

using EffectManagerTest = EffectStage;

TEST_F(EffectManagerTest, AnEffectEndsForItsUserAndServesTheNext) {
  Add("ef_hit", 0.1f);
  EXPECT_TRUE(manager.IsLoaded("ef_hit"));
  SceneObject& hand = SceneObject::Create("hand");
  hand.SetLocalPosition({1, 2, 3});
  const Ref<EffectCtrl> first = manager.Create("ef_hit", &hand);
  ASSERT_TRUE(first && first->isPlaying());
  EXPECT_EQ(first->Object().Position(), engine::Vector3(1, 2, 3));
  EXPECT_EQ(first->Object().Name(), "ef_hit");
  const SceneObject* object = &first->Object();
  int ends = 0;
  first->OnEnd = {&manager, [&](EffectCtrl&) { ends++; }};
  first->SetSpeed(2);
  // At speed 2 this is 0.08 of the effect's 0.1 seconds; the next 0.04 bring it to 0.16 and end
  // it.
  Pass(0.04);
  EXPECT_TRUE(first);
  Pass(0.04); // at twice the speed
  EXPECT_FALSE(first);
  EXPECT_EQ(ends, 1);

  // One object is free by now, so the first of these two gets it and the other needs a new one.
  const Ref<EffectCtrl> next = manager.Create("ef_hit"), other = manager.Create("ef_hit");
  ASSERT_TRUE(next && other);
  EXPECT_EQ(&next->Object(), object);
  EXPECT_NE(&other->Object(), object);
  EXPECT_EQ(next->speed(), 1);
  EXPECT_FALSE(first); // is no name for the next one
  other->OnEnd = {&manager, [&](EffectCtrl&) { ends++; }};
  other->Delete();
  EXPECT_FALSE(other);
  // Delete() ends an effect without calling OnEnd, so the count stays at 1.
  EXPECT_EQ(ends, 1);
}

TEST_F(EffectManagerTest, CallbacksMayDeleteAndCreateEffects) {
  Add("ef_hit", 0.1f);
  Add("ef_aura", 9);
  const Ref<EffectCtrl> aura = manager.Create("ef_aura"), hit = manager.Create("ef_hit");
  Ref<EffectCtrl> followUp;
  hit->OnEnd = {&manager, [&](EffectCtrl& effect) {
                  aura->Delete();
                  // The effect is already ending here; going back to the pool twice would give one
                  // object to two effects.
                  effect.Delete();
                  followUp = manager.Create("ef_hit"); // the same object again
                }};
  Pass(0.2);
  EXPECT_FALSE(hit || aura);
  ASSERT_TRUE(followUp);
  // Created during the frame, it must not be moved on by what is left of that frame.
  EXPECT_EQ(followUp->progressTime(), 0);
  // It lies in the pool only once: the next two are different ones.
  followUp->Delete();
  const Ref<EffectCtrl> a = manager.Create("ef_hit"), b = manager.Create("ef_hit");
  EXPECT_NE(&a->Object(), &b->Object());
}

TEST_F(EffectManagerTest, WithoutATemplateThereIsNoEffect) {
  EXPECT_FALSE(manager.Create("ef_unknown"));
  manager.PlayOneShot({0, 0, 0}, "ef_unknown");
  manager.LoadAhead("");
  EXPECT_FALSE(manager.IsLoaded(""));

  // The name of the template counts, and whoever brought it may take it along.
  Add("ef_hit");
  manager.LoadAhead("ef_other", &templates.back()->Get<EffectCtrl>()->Object());
  EXPECT_FALSE(manager.IsLoaded("ef_other"));
  // This destroys the template; the manager must notice, and accept a new one under the same name.
  templates.clear();
  EXPECT_FALSE(manager.IsLoaded("ef_hit"));
  EXPECT_FALSE(manager.Create("ef_hit"));
  Add("ef_hit");
  EXPECT_TRUE(manager.Create("ef_hit"));
}

TEST_F(EffectManagerTest, GivesBackMemoryWhenAsked) {
  Add("ef_hit", 0.1f);
  manager.PreInstantiate("ef_hit");
  manager.PreInstantiate("ef_hit");
  const auto copies = [&] { return manager.Object().ChildCount(); };
  // The second call adds no copy while one already waits.
  EXPECT_EQ(copies(), 1u);
  manager.DestroyInstances();
  Pass(0.1);
  EXPECT_EQ(copies(), 0u);

  manager.SetDisableEffectRecycling(true);
  // Without recycling the copy is destroyed at its end instead of being kept for later.
  manager.PlayOneShot({0, 0, 0}, "ef_hit");
  Pass(0.2);
  EXPECT_EQ(copies(), 0u);
  manager.SetDisableEffectRecycling(false);

  // One that still plays when everything is forgotten must not keep its name from being loaded anew.
  manager.PlayOneShot({0, 0, 0}, "ef_hit");
  manager.ClearPools();
  Pass(0.2);
  Add("ef_hit");
  EXPECT_TRUE(manager.IsLoaded("ef_hit"));

  const Ref<EffectCtrl> playing = manager.Create("ef_hit");
  manager.Clear();
  Pass(0.1);
  EXPECT_FALSE(playing);
  EXPECT_FALSE(manager.IsLoaded("ef_hit"));
  EXPECT_FALSE(manager.isLoading());
}

TEST_F(EffectManagerTest, AnInactiveOneBeginsWhenItIsActivatedAndMayGoWithThePhysics) {
  Add("ef_hit", 0.1f);
  const Ref<EffectCtrl> effect = manager.Create("ef_hit", nullptr, -1, -1, -1, true, true);
  // Twice its length goes by, but the time of an inactive effect doesn't run.
  Pass(0.2);
  ASSERT_TRUE(effect);
  effect->Object().SetActive(true);
  clock.SetFixedStep(0.03f);
  Pass(0.03);
  ASSERT_TRUE(effect);
  EXPECT_FLOAT_EQ(effect->progressTime(), 0.03f);

  effect->isActivateOnUpdate = true; // and once more, at the next step
  effect->Object().SetActive(false);
  Pass(0.03);
  // Running on from before would give 0.06.
  EXPECT_FLOAT_EQ(effect->progressTime(), 0.03f);
}
