/*
 * Checks how a StageObject is hidden and shown, blinks, moves, turns, finds its nodes and
 * materials, and is found by its ID. The objects come from Load, so they are past loading and have
 * had one frame when a test gets them. What takes time is stepped with Pass, in frames whose
 * length the test picks to make the expected values exact fractions of the whole way.
 */
#include "engine/draw/Material.h"
#include "engine/math/Rotations.h"
#include "tests/stage/objects/ObjectStage.h"

namespace {

using StageObjectTest = ObjectStage;

TEST_F(StageObjectTest, IsSeenWhileNoReasonIsLeftNotToBe) {
  auto& object = Load<StageObject>({"body", "face_mouth", "eye"});
  const auto isSeen = [&](int i) { return object._renderers[i]->IsEnabled() && object._renderers[i]->IsRunning(); };
  object.EnableRendererOffFlag(RendererOffFlag::Damage);
  EXPECT_FALSE(isSeen(0) || isSeen(1) || isSeen(2));
  EXPECT_TRUE(object._renderers[0]->Object().IsActive());
  EXPECT_FALSE(object._renderers[1]->Object().IsActive()); // with all that hangs on it
  // Raises Event and clears Damage in one call. That Damage is gone shows below, where taking away
  // Event alone makes everything visible.
  object.SetRendererOffFlag(RendererOffFlag::Event, RendererOffFlag::Damage);
  EXPECT_FALSE(isSeen(0));
  object.DisableRendererOffFlag(RendererOffFlag::Event);
  EXPECT_TRUE(isSeen(0) && isSeen(1) && isSeen(2));

  // The flag is raised before loading is complete and must still hold afterwards.
  const auto hide = [](StageObject& unloaded) { unloaded.EnableRendererOffFlag(RendererOffFlag::Default); };
  EXPECT_FALSE(Load<StageObject>({"body"}, hide)._renderers[0]->IsEnabled());
}

TEST_F(StageObjectTest, BlinksForAWhileAfterDamage) {
  auto& object = Load<StageObject>({"body"});
  const auto blink = [&](int frames) {
    std::string seen;
    for (int i = 0; i < frames; i++) {
      // Noted before the frame passes, so the first sign shows the state right after the call that
      // starts the blinking.
      seen += object._renderers[0]->IsEnabled() ? '+' : '-';
      Pass(0.05, 0.05);
    }
    return seen;
  };
  object.SetDamageInvincible(0.42f, 0.1f);
  EXPECT_EQ(blink(5), "-+--+");
  // 0.25 seconds have passed, so 0.17 of the first 0.42 are left. The pattern starts afresh with
  // hidden and its last hidden sample is at 0.15.
  object.SetDamageInvincible(0.22f, 0.1f); // in place of the first
  EXPECT_EQ(blink(7), "-+--+++");
  object.SetDamageInvincible(0.1f, 0); // no interval to blink in
  EXPECT_EQ(blink(3), "-++");
}

TEST_F(StageObjectTest, MovesAndTurnsInItsTime) {
  auto& object = Load<StageObject>();
  object.MoveToTarget({4, 0, 2}, 0.5f);
  Pass(0.25, 0.05);
  // Half of the 0.5 seconds is half of the way.
  ExpectNear(object._position(), {2, 0, 1});
  Pass(0.3, 0.05);
  // The frames go on past the end of the move, yet the object stands on the target exactly,
  // without a tolerance.
  EXPECT_EQ(object._position(), Vector3(4, 0, 2));
  EXPECT_FALSE(object.IsMoveToTargetEnabled());
  // With no duration the object is there at once, before a frame passes.
  object.MoveToTarget({1, 0, 0}, 0);
  EXPECT_EQ(object._position(), Vector3(1, 0, 0));

  struct {
    float angle, speed, soon, late;
  } const turns[] = {{90, 45, 22.5f, 90}, {90, -45, 337.5f, 270}, {30, 0, 30, 30}, {-30, 60, 330, 330}, {0, 9, 0, 0}};
  for (const auto& turn : turns) {
    object.Set_rotationOrigin({});
    object.RotateAngle(turn.angle, turn.speed);
    Pass(0.5, 0.1);
    EXPECT_NEAR(engine::ToEuler(object._rotation()).y, turn.soon, 0.01f) << turn.angle;
    Pass(2, 0.1);
    EXPECT_NEAR(engine::ToEuler(object._rotation()).y, turn.late, 0.01f) << turn.angle;
  }
}

TEST_F(StageObjectTest, TurnsSmoothlyTheShorterWay) {
  auto& object = Load<StageObject>();
  object.Set_rotationOrigin(engine::FromEuler({0, 350, 0}));
  const engine::Quaternion target = engine::FromEuler({0, 30, 0});
  object.SetRotationSmooth(target);
  // The rotation asked for is reported at once, while the origin follows over the next frames.
  EXPECT_EQ(object._rotation(), target);
  Pass(0.04, 0.04);
  // At 720 degrees per second a frame of 0.04 turns 28.8, from 350 through 0 to 18.8. The whole
  // way is 40, so the second frame would overshoot and stops at 30.
  EXPECT_NEAR(engine::ToEuler(object._rotationOrigin()).y, 350 + 720 * 0.04f - 360, 0.01f);
  Pass(0.04, 0.04);
  EXPECT_NEAR(engine::ToEuler(object._rotationOrigin()).y, 30, 0.01f);
  object.Set_forward({1, 0, 0});
  ExpectNear(object.Object().Forward(), {1, 0, 0});
}

TEST_F(StageObjectTest, FindsNodesAndShaderValuesByName) {
  StageObject& unready = SceneObject::Create("unready").Add<StageObject>();
  // Before loading a missing node is null; after it, an unknown name gives the object itself.
  EXPECT_EQ(unready.GetTransform("body", false), nullptr);
  auto& object = Load<StageObject>({"body", "hair"});
  EXPECT_EQ(object.GetTransform("body", false)->Name(), "body");
  EXPECT_EQ(object.GetTransform("tail", false), &object.Object());

  engine::Material skin(nullptr), cloth(nullptr);
  skin.SetName("skin");
  object._renderers[0]->materials = {&cloth, &skin};
  object._renderers[1]->materials = {&cloth};
  const int id = engine::PropertyId("_Value");
  object.propertyBlock->SetFloat(id, 1);
  object.UpdateMaterialProperty();
  engine::PropertyBlock block;
  block.SetFloat(id, 2);
  // The block with a name reaches just the renderer that uses that material; the other keeps the
  // value 1 from the object's own block.
  object.UpdateMaterialProperty("skin", block);
  EXPECT_EQ(object._renderers[0]->properties.GetFloat(id), 2);
  EXPECT_EQ(object._renderers[1]->properties.GetFloat(id), 1);
  // The callback gets the renderer's own copy, in slot 1 where skin was, so the shared skin keeps
  // 0.
  object.FindMaterial("skin", [&](engine::Material& own) { own.SetFloat(id, 3); });
  EXPECT_EQ(object._renderers[0]->MaterialAt(1)->GetFloat(id), 3);
  EXPECT_EQ(skin.GetFloat(id), 0); // others have it too
}

TEST_F(StageObjectTest, TheManagerKnowsThoseThatAreActive) {
  auto& manager = *StageObjectManager::instance();
  auto& first = Load<StageObject>();
  auto& second = Load<CharacterObject>();
  second.SetID(7);
  EXPECT_EQ(manager.GetStageObject(7), &second);
  // Both now have ID 7, and the one that comes first in the list is found. Looking among
  // characters passes over the first, which is none.
  first.SetID(7);
  EXPECT_EQ(manager.GetStageObject(7), &first);
  EXPECT_EQ(manager.GetCharacterObject(7), &second);
  first.Object().SetActive(false);
  EXPECT_EQ(manager.GetStageObject(7), &second);
  // Coming back puts the object at the end of the list, so the second is still found first.
  first.Object().SetActive(true);
  EXPECT_EQ(manager.GetStageObject(7), &second);
  EXPECT_EQ(manager.stageObjectList.Count(), 2);
  second.DestroySelf();
  world.Frame();
  EXPECT_EQ(manager.GetStageObject(7), &first);
  EXPECT_EQ(manager.characterObjectList.Count(), 0);
}

} // namespace
