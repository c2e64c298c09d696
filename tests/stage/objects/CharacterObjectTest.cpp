/*
 * Checks how a character moves, turns, runs and fades, mostly as procedural events tell it to. A
 * test starts an action, sets the start transform and target point that the events refer to, sends
 * an event and compares the character partway and at the end. States last long enough that no
 * action ends by itself in between.
 */
#include "engine/draw/Material.h"
#include "engine/math/Rotations.h"
#include "tests/stage/objects/ObjectStage.h"

namespace {

using ProceduralEventFormat::MoveToTargetStart_SetType;
using ProceduralEventFormat::MoveToTargetStart_TargetType;
using ProceduralEventFormat::RotateToTargetStart_SetType;
using ProceduralEventFormat::RotateToTargetStart_TargetType;

class CharacterObjectTest : public ObjectStage {
 protected:
  CharacterObjectTest() {
    machine.parameters = {{"arrived", engine::ParameterKind::Bool, 0}, {"turned", engine::ParameterKind::Bool, 0}};
    AddState("idl_01", 1, {}, true);
    AddState("run", 1, {}, true);
    AddState("atk_atk", 9, {});
  }

  // Builds a move or turn event. The value is a speed or a duration, depending on how, and the
  // string names the animator parameter that is set on arrival.
  template <class How, class Where>
  static EventInfo Go(Id id, How how, Where where, float value, float offset = 0) {
    return Event(id, {int(how), int(where)}, {value, offset}, {id == Id::MOVE_TO_TARGET_START ? "arrived" : "turned"});
  }
  float Yaw(const StageObject& object) const { return engine::ToEuler(object._rotationOrigin()).y; }
};

TEST_F(CharacterObjectTest, EventsMoveItToItsTarget) {
  using enum MoveToTargetStart_SetType;
  using enum MoveToTargetStart_TargetType;
  auto& character = Load<CharacterObject>();
  // The height of a point is dropped, so the way from (0, 1, 0) to the target ends at (0, 0, 5)
  // and is sqrt(26) long. Twice that as speed takes 0.5 s, which puts the character halfway at
  // 0.25 s. A speed or time of 0 arrives at once, and an offset of minus half the way stops it in
  // the middle.
  struct {
    EventInfo event;
    bool hasTarget;
    Vector3 soon, late;
  } const moves[] = {
      {Go(Id::MOVE_TO_TARGET_START, Speed, TargetPoint, 2 * std::sqrt(26.f)), true, {0, 0.5f, 2.5f}, {0, 0, 5}},
      {Go(Id::MOVE_TO_TARGET_START, Time, TargetPoint, 0.5f), true, {0, 0.5f, 2.5f}, {0, 0, 5}},
      {Go(Id::MOVE_TO_TARGET_START, Speed, TargetPoint, 0), true, {0, 0, 5}, {0, 0, 5}},
      {Go(Id::MOVE_TO_TARGET_START, Time, TargetPoint, 0.5f), false, {0, 1, 0}, {0, 1, 0}},
      {Go(Id::MOVE_TO_TARGET_START, Time, StartPoint, 0), true, {-2, 0, 0}, {-2, 0, 0}},
      // Stops a little before the point, on the way to it.
      {Go(Id::MOVE_TO_TARGET_START, Time, TargetPoint, 0, -0.5f * std::sqrt(26.f)),
       true,
       {0, 0.5f, 2.5f},
       {0, 0.5f, 2.5f}},
  };
  for (const auto& move : moves) {
    // A new action also clears the "arrived" of the round before, which would otherwise spoil the
    // check halfway.
    character.ActBase(CharacterObject::CharacterActionID::Max, "atk_atk", ActBaseFlag::None, 0);
    character.SetActionStartTransform({-2, 3, 0}, {});
    character.Set_position({0, 1, 0});
    character.SetTargetPoint({0, 2, 5}, move.hasTarget);
    character.OnProceduralEvent(other, move.event);
    Pass(0.25, 0.05);
    ExpectNear(character._position(), move.soon);
    // Without a target the character stays where it is and no arrival is told, although soon and
    // late are equal there as well.
    EXPECT_EQ(character.animator->GetBool("arrived"), move.soon == move.late && move.soon != Vector3(0, 1, 0));
    Pass(0.3, 0.05);
    ExpectNear(character._position(), move.late);
  }
}

// Some events come for every character and for one: its own counts.
TEST_F(CharacterObjectTest, SharedEventsDontDisturbAMoveUnderWay) {
  using enum MoveToTargetStart_SetType;
  using enum MoveToTargetStart_TargetType;
  for (const char* name : {"anim_event", "anim_event_chr_001"}) {
    data.SetName(name);
    data.stateInfos.clear();
    AddEvents("atk_atk", {Go(Id::MOVE_TO_TARGET_START, Time, StartPoint, 0)});
    auto& character = Load<CharacterObject>();
    character.MoveToTarget({0, 0, 9}, 1);
    character.animEventProcessor->OnChangeMotion("atk_atk");
    // The event would jump to the start point at once and so end the move. Under the shared name
    // it is passed over while a move is under way; under the character's own name it takes effect.
    EXPECT_EQ(character.IsMoveToTargetEnabled(), data.Name() == "anim_event");
  }
}

TEST_F(CharacterObjectTest, EventsTurnItToItsTarget) {
  using enum RotateToTargetStart_SetType;
  using enum RotateToTargetStart_TargetType;
  auto& character = Load<CharacterObject>();
  // Seen from the origin the target lies towards -x, at a yaw of 270, and its height does not
  // matter. The shorter way from 0 is 90 degrees down, so half the time gives 315. A speed of -180
  // counts by its size: 90 / 180 = 0.5 s. The start point at -z gives 180, and ResetPoint the 45
  // of the start rotation.
  struct {
    EventInfo event;
    float soon, late;
  } const turns[] = {
      {Go(Id::ROTATE_TO_TARGET_START, Time, TargetPoint, 0.5f), 315, 270}, // the shorter way
      {Go(Id::ROTATE_TO_TARGET_START, Speed, TargetPoint, -180), 315, 270},
      {Go(Id::ROTATE_TO_TARGET_START, Time, TargetPoint, 0), 270, 270},
      {Go(Id::ROTATE_TO_TARGET_START, Speed, StartPoint, 0), 180, 180},
      {Go(Id::ROTATE_TO_TARGET_START, Speed, ResetPoint, 0), 45, 45},
  };
  for (const auto& turn : turns) {
    character.ActBase(CharacterObject::CharacterActionID::Max, "atk_atk", ActBaseFlag::None, 0);
    character.SetActionStartTransform({0, 0, -3}, engine::FromEuler({0, 45, 0}));
    character.Set_rotationOrigin({});
    character.SetTargetPoint({-4, 7, 0}, true);
    character.OnProceduralEvent(other, turn.event);
    Pass(0.25, 0.05);
    EXPECT_NEAR(Yaw(character), turn.soon, 0.1f);
    EXPECT_EQ(character.animator->GetBool("turned"), turn.soon == turn.late);
    Pass(0.3, 0.05);
    EXPECT_NEAR(Yaw(character), turn.late, 0.1f);
  }
}

TEST_F(CharacterObjectTest, StandsWhereItsMotionsStrike) {
  auto& character = Load<CharacterObject>();
  character.SetActionStartTransform({0, 0, 10}, {});
  character.Set_position({0, 0, 10});
  character.SetTargetPoint({0, 0, 0}, true);
  character.OnProceduralEvent(other, Event(Id::ADJUST_DISTANCE_ENABLE, {1}));
  // The adjustment shifts the character by 4.3 along its way to the target, from 10 to 5.7. The
  // same shift applies to where a later move ends, which is therefore 4.3 past the target.
  ExpectNear(character._position(), {0, 0, 5.7f});
  character.OnProceduralEvent(other, Go(Id::MOVE_TO_TARGET_START, MoveToTargetStart_SetType::Time,
                                        MoveToTargetStart_TargetType::TargetPoint, 0));
  ExpectNear(character._position(), {0, 0, -4.3f});
}

TEST_F(CharacterObjectTest, FollowsWhereAMotionHasCarriedItsModel) {
  // The clip has Shadow_m at z = 1 and the test moves it to z = 4, so the character has to follow
  // by the difference of 3.
  clips[0]->places = {{"Shadow_m", {{0, 0.5f, 1}}, {}, {}}};
  auto& character = Load<CharacterObject>({"Shadow_m"});
  character.Set_position({1, 0, 0});
  character.model->FindChild("Shadow_m")->SetLocalPosition({0, 0.5f, 4});
  character.OnProceduralEvent(other, Event(Id::SYNC_POSITION_SPX_SPXOUT));
  ExpectNear(character._position(), {1, 0, 3});
}

TEST_F(CharacterObjectTest, RunsUntilItsNextAction) {
  auto& character = Load<CharacterObject>();
  character.CallMoveVelocity({2, 5, 0});
  EXPECT_TRUE(character.IsPlayingMotion("run"));
  Pass(0.2);
  // The vertical part of the velocity is dropped, and the character faces the way it runs.
  EXPECT_EQ(character._velocity, Vector3(2, 0, 0));
  EXPECT_NEAR(Yaw(character), 90, 0.1f);
  // The sum covers both motions of a crossfade, so it holds wherever the fade has got to. It stays
  // the same if a new velocity does not start the run again.
  const float time = character.animator->Next().time + character.animator->Current().time;
  character.CallMoveVelocity({0, 0, 1});
  EXPECT_EQ(character.animator->Next().time + character.animator->Current().time, time);
  EXPECT_EQ(character._velocity, Vector3(0, 0, 1));
  character.ActIdle();
  // The velocity is compared after a frame has passed in idle, not right after the call.
  Pass(0.02);
  EXPECT_EQ(character._velocity, Vector3(0));
}

TEST_F(CharacterObjectTest, ItsShadowAndEffectsFadeWithIt) {
  auto& character = Load<CharacterObject>({"body", "shadow"});
  engine::Material material(nullptr);
  // The second renderer plays the shadow and the first remains the body, whose properties are read
  // below.
  character.shadowRenderer = character._renderers[1];
  character.shadowRenderer->materials = {&material};
  character.SetAlpha(0.5f);
  character.SetEffectAlpha(0.5f);
  const engine::PropertyBlock& values = character._renderers[0]->properties;
  EXPECT_EQ(values.GetFloat(engine::PropertyId("_Alpha")), 0.5f);
  // Both alphas count here: 0.5 * 0.5 = 0.25.
  EXPECT_EQ(values.GetFloat(engine::PropertyId("_BaseAlpha")), 0.25f);
  EXPECT_EQ(character.shadowRenderer->MaterialAt()->GetColor(engine::PropertyId("_Color")).a, 0.5f);
  character.EnableRendererOffFlag(RendererOffFlag::Event);
  // Hiding the character's renderers has to take the shadow along, though it is set apart from
  // them.
  EXPECT_FALSE(character.shadowRenderer->IsEnabled());
}

} // namespace
