/*
 * Checks where effects started by events appear, what they follow, which side and size they have
 * and when they end. The fixture registers three effect templates with both the effect manager and
 * the event data, because some events look their effect up by name in the manager and others in
 * the data's own list. Tests call the play methods directly to inspect the returned effect, or put
 * events on a motion and let the action run.
 */
#include "engine/math/Rotations.h"
#include "stage/render/RenderManager.h"
#include "tests/stage/objects/ObjectStage.h"

namespace {

using PlayEffectEventFormat::Flags;

// Answers that it is left-handed, so that a test can tell this answer from the argument it passes.
class LeftHanded final : public StageObject {
 public:
  bool isLeftHanded = true;
  bool IsLeftHanded() const override { return isLeftHanded; }

  COMPONENT(LeftHanded, StageObject)
};

class EventEffectTest : public ObjectStage {
 protected:
  EventEffectTest() {
    for (const char* name : {"ef_a", "ef_b", "ef_c"}) {
      auto& effect = *templates.emplace_back(SceneObject::CreateTemplate(name));
      effect.Add<EffectCtrl>().time = 0.1f;
      manager.LoadAhead(name, &effect);
      data.objectDatas.push_back({name, &effect});
    }
  }

  // Joins flags into the integer form in which events carry them.
  static int32_t Is(std::initializer_list<Flags> flags) {
    Flags all{};
    for (const Flags flag : flags) all |= flag;
    return int32_t(all);
  }
  // Finds a live effect by its name, or gives null once it is gone, which is how the tests see
  // that an effect has ended.
  EffectCtrl* Shown(std::string_view name) {
    for (auto* effect : world.GetAll<EffectCtrl>()) {
      if (effect->Object().Name() == name) return effect;
    }
    return nullptr;
  }

  // Owns the templates; the manager and the event data are handed plain pointers to them.
  std::vector<std::unique_ptr<SceneObject>> templates;
  EffectManagerEx& manager = SceneObject::Create("effects").Add<EffectManagerEx>();
};

TEST_F(EventEffectTest, EffectsLieWhereTheirEventSays) {
  auto& object = Load<StageObject>({"hand"});
  object.Set_position({10, 0, 0});
  object.Set_rotationOrigin(engine::FromEuler({0, 90, 0}));
  object.GetTransform("hand", false)->SetLocalPosition({0, 1, 0});
  // Three values each for position, rotation and scale: 2 forward, a yaw of 30 and a size of 3.
  const std::vector<float> floats{0, 0, 2, 0, 30, 0, 3, 3, 3};
  // The object stands at x = 10 and faces +x, so 2 forward is x = 12, and its yaw of 90 plus 30
  // gives 120. An event without flags still uses its position, while one with flags uses just the
  // values they name. An unknown node falls back to the object itself, and only an attached effect
  // goes along when the object moves.
  struct {
    std::vector<int32_t> flags;
    const char* node;
    Vector3 position;
    float yaw, scale;
    Vector3 moved; // after the object has gone on
  } const cases[] = {
      {{}, "", {12, 0, 0}, 90, 1, {12, 0, 0}},
      {{Is({Flags::Position, Flags::Attach})}, "hand", {12, 1, 0}, 90, 1, {12, 1, 5}},
      {{Is({Flags::Rotation, Flags::Scale})}, "hand", {10, 1, 0}, 120, 3, {10, 1, 0}},
      {{Is({Flags::Rotation, Flags::UseRootRotation})}, "nowhere", {10, 0, 0}, 120, 1, {10, 0, 0}},
      {{Is({Flags::UseRootRotation})}, "", {10, 0, 0}, 90, 1, {10, 0, 0}},
  };
  for (const auto& test : cases) {
    const auto effect = object.PlayEventEffect(
        object.model.Get(), Event(Id::PLAY_EFFECT, test.flags, floats, {"ef_a", test.node}), &object, true);
    ASSERT_TRUE(effect && effect->IsRunning());
    ExpectNear(effect->Object().Position(), test.position);
    EXPECT_NEAR(engine::ToEuler(effect->Object().Rotation()).y, test.yaw, 0.01f);
    EXPECT_NEAR(effect->Object().LossyScale().x, test.scale, 1e-4f);
    object.Set_position({10, 0, 5});
    ExpectNear(effect->Object().Position(), test.moved);
    object.Set_position({10, 0, 0});
  }
  const auto play = [&](std::vector<int32_t> flags, const char* name, bool isSelf) {
    return bool(object.PlayEventEffect(object.model.Get(), Event(Id::PLAY_EFFECT, flags, {}, {name}), &object, isSelf));
  };
  // An event without a name, or with one that nobody registered, yields no effect instead of
  // failing.
  EXPECT_FALSE(play({}, "", true));
  EXPECT_FALSE(play({}, "ef_unknown", true));
  EXPECT_FALSE(play({Is({Flags::Target})}, "ef_a", true)); // only targets have it
}

TEST_F(EventEffectTest, EffectsOfTargetsHaveTheirOwnSize) {
  auto& object = Load<StageObject>();
  // An effect hung on the model would inherit this factor of 4. It has to come out at 1, attached
  // or not, and without a change to the model's own scale.
  object.model->SetLocalScale({4, 4, 4});
  for (const Flags attached : {Flags::None, Flags::Attach}) {
    const auto effect = object.PlayEventEffect(
        object.model.Get(), Event(Id::PLAY_EFFECT, {Is({Flags::Target, attached})}, {}, {"ef_a"}), &object, false);
    ASSERT_TRUE(effect);
    EXPECT_NEAR(effect->Object().LossyScale().x, 1, 1e-4f);
    EXPECT_EQ(object.model->LocalScale(), Vector3(4));
  }
}

TEST_F(EventEffectTest, EffectsAtTheCameraStayUnlessTheyAreAttached) {
  SceneObject& camera = *SceneObject::Create("render").Add<RenderManager>().mainCameraTransform();
  auto& object = Load<StageObject>();
  for (const Flags attached : {Flags::None, Flags::Attach}) {
    // Set anew in each round, since the round before has moved the camera up.
    camera.SetPosition({0, 1, 0});
    camera.SetRotation(engine::FromEuler({0, 90, 0}));
    const auto event = Event(Id::PLAY_EFFECT, {Is({Flags::Camera, Flags::Position, attached})}, {0, 0, 2}, {"ef_a"});
    const auto effect = object.PlayEventEffect(object.model.Get(), event, &object, true);
    ASSERT_TRUE(effect);
    // The camera faces +x, so an offset of 2 forward from (0, 1, 0) gives (2, 1, 0).
    ExpectNear(effect->Object().Position(), {2, 1, 0});
    camera.SetPosition({0, 5, 0});
    ExpectNear(effect->Object().Position(), {2, attached == Flags::Attach ? 5.f : 1.f, 0});
  }
}

TEST_F(EventEffectTest, LeftHandedOnesHaveTheirEffectsOnTheOtherSide) {
  AddState("idl_01", 1, {}, true);
  auto& object = Load<LeftHanded>({"L_Weapon_d", "R_Weapon_d", "L_Foot", "R_Foot", "Spine"});
  // A node with a side is swapped for its counterpart and mirrored in z; one in the middle stays
  // the same and is mirrored in x.
  struct {
    const char *named, *node;
    Vector3 scale;
  } const nodes[] = {
      {"L_Weapon_d", "R_Weapon_d", {1, 1, -1}}, {"R_Foot", "L_Foot", {1, 1, -1}}, {"Spine", "Spine", {-1, 1, 1}}};
  for (const auto& test : nodes) {
    // The argument decides, for the object itself answers that it is left-handed in both rounds.
    for (const bool isLeftHanded : {true, false}) {
      const auto event = Event(Id::PLAY_EFFECT_OBJ, {Is({Flags::Attach})}, {}, {"ef_a", test.named});
      const auto effect = object.PlayEventEffectObj(&data, object.model.Get(), event, &object, true, isLeftHanded);
      ASSERT_TRUE(effect);
      const SceneObject& parent = *effect->Object().Parent();
      // A mirrored effect hangs one level deeper: a node in between carries the mirroring scale,
      // and that node's parent is the one looked for.
      EXPECT_EQ((isLeftHanded ? *parent.Parent() : parent).Name(), isLeftHanded ? test.node : test.named);
      if (isLeftHanded) EXPECT_EQ(parent.LocalScale(), test.scale);
    }
  }
}

TEST_F(EventEffectTest, EffectsThatLastEndByEventOrWithTheAction) {
  AddState("idl_01", 1, {}, true);
  AddState("atk_atk", 9, {});
  const int32_t lasts = Is({Flags::Position}), once = Is({Flags::OneShot});
  // Three ways to end: ef_a is deleted by an event at 0.05 s, ef_b goes when the action ends, and
  // ef_c is a one-shot that the action leaves alone.
  AddEvents("atk_atk", {Event(Id::PLAY_EFFECT, {lasts}, {}, {"ef_a"}),
                        Event(Id::PLAY_EFFECT_OBJ, {lasts}, {}, {"ef_b"}), Event(Id::PLAY_EFFECT, {once}, {}, {"ef_c"}),
                        Event(Id::DELETE_EFFECT_IMMEDIATE, {}, {}, {"ef_a"}, 0.05f)});
  // Changed before anything is played, because the effects are made from these templates.
  for (auto& effect : templates) effect->Get<EffectCtrl>()->flags = EffectFlag::WaitTime | EffectFlag::IsLoop;
  auto& object = Load<ActionObject>();
  object.ActGeneral("atk_atk");
  Pass(0.02);
  EXPECT_TRUE(Shown("ef_a") && Shown("ef_b") && Shown("ef_c"));
  Pass(0.08);
  EXPECT_FALSE(Shown("ef_a"));
  EXPECT_TRUE(Shown("ef_b") && Shown("ef_c"));
  object.EndAction();
  // By now 0.3 s have passed, well beyond the 0.1 s set on the templates, and ef_c is still there.
  Pass(0.2);
  EXPECT_FALSE(Shown("ef_b"));
  EXPECT_TRUE(Shown("ef_c")); // ends by itself
}

TEST_F(EventEffectTest, EffectsOfEventsAreThereBeforeTheyAreWanted) {
  auto& fresh = *templates.emplace_back(SceneObject::CreateTemplate("ef_new"));
  // The event knows the effect as "new", the manager by the template's own name. Unlike the
  // fixture's three it has not been loaded ahead, so it can be created only after LoadCache has
  // gone through the events. The event with an empty name must not get in the way.
  data.objectDatas.push_back({"new", &fresh});
  AddEvents("atk_atk", {Event(Id::PLAY_EFFECT_OBJ, {}, {}, {"new"}), Event(Id::PLAY_EFFECT, {}, {}, {""})});
  auto& object = Load<StageObject>();
  EXPECT_FALSE(manager.Create("ef_new"));
  object.LoadCache();
  EXPECT_TRUE(manager.Create("ef_new"));
}

TEST_F(EventEffectTest, TheEffectOfAnOfferGoesByItsLevel) {
  auto& object = Load<StageObject>();
  const auto event = Event(Id::PLAY_EFFECT_OBJ_CEO_LV, {}, {}, {"ef_a", "", "ef_b", "ef_c"});
  // The level is shared beyond this test, so a guard holds it for the scope.
  const engine::ScopedValue level(PlayEffectEventFormat::lastOfferLevel, 0);
  // The level picks the string of the same index. Level 1 finds an empty one and gets ef_a, and
  // level 4 is past the end and gets the last, ef_c.
  const char* const names[] = {"ef_a", "ef_a", "ef_b", "ef_c", "ef_c"};
  for (int i = 0; i < 5; i++) {
    PlayEffectEventFormat::lastOfferLevel = i;
    const auto effect = object.PlayEventEffectObj(&data, object.model.Get(), event, &object, true, false);
    ASSERT_TRUE(effect);
    EXPECT_EQ(effect->Object().Name(), names[i]) << i;
  }
}

} // namespace
