/*
 * Answers from which point and in which direction the stage camera counts, for a point type and up
 * to two scene objects. Both switches work from their arguments and the in-game settings alone and
 * keep nothing between calls. The small helpers deal with a missing object, character or head and
 * answer zeros, so a type that lacks its target ends at the origin or at a yaw of 0.
 */
#include "stage/camera/StageCameraTargets.h"

#include "stage/objects/CharacterObject.h"
#include "stage/settings/InGameSettings.h"

namespace {

using engine::SceneObject;
using engine::Vector3;

// A character whose head transform isn't set counts as none, so callers may use headTransform
// without a check of their own.
const CharacterObject* CharacterOn(const SceneObject* object) {
  const auto* character = object ? object->Get<CharacterObject>() : nullptr;
  return character && character->headTransform ? character : nullptr;
}

Vector3 HeadOf(const SceneObject* object) {
  const CharacterObject* character = CharacterOn(object);
  return character ? character->headTransform->Position() : Vector3();
}

float FirstHeadHeightOf(const SceneObject* object) {
  const CharacterObject* character = CharacterOn(object);
  return character ? character->headPosition.y : 0;
}

Vector3 PositionOf(const SceneObject* object) {
  return object ? object->Position() : Vector3();
}

} // namespace

Vector3 StageCameraTargets::GetTargetPosition(CameraPointType type, const SceneObject* t1, const SceneObject* t2) {
  switch (type) {
    case CameraPointType::Character:
      return PositionOf(t1);
    case CameraPointType::CharacterHead:
    case CameraPointType::CharacterHeadInitY:
      // Only x and z follow the head transform; the height is the stored headPosition.y. A head
      // now at (1, 1.2, 2) with 1.5 stored gives (1, 1.5, 2).
      return {HeadOf(t1).x, FirstHeadHeightOf(t1), HeadOf(t1).z};
    case CameraPointType::CharacterHeadY:
      return {0, HeadOf(t1).y, 0};
    case CameraPointType::CharacterTargetCharacterHeadY:
      // Without the second character the height would fall to 0 while x and z still counted, so
      // both must be there.
      return CharacterOn(t1) && CharacterOn(t2) ? Vector3(HeadOf(t1).x, HeadOf(t2).y, HeadOf(t1).z) : Vector3();
    case CameraPointType::Target:
      return PositionOf(t2);
    case CameraPointType::TargetHead:
      return HeadOf(t2);
    case CameraPointType::TargetHeadY:
      return {0, HeadOf(t2).y, 0};
    case CameraPointType::PlayerEntry:
      return {0, FirstHeadHeightOf(t1), 0};
    case CameraPointType::EnemyEntry:
      return CharacterOn(t1) ? Vector3(0, FirstHeadHeightOf(t1), 3.6f) : Vector3();
    case CameraPointType::Attack:
      return t1 ? t1->Position() + InGameSettings::Current().model.camera.attackCamera.offset : Vector3();
    case CameraPointType::AttackAll:
      return t1 && t2 ? (t1->Position() + t2->Position()) * 0.5f : Vector3();
    default:
      return {};
  }
}

float StageCameraTargets::GetTargetRotationY(CameraPointType type, const SceneObject* t1, const SceneObject* t2) {
  const auto yawOf = [](const SceneObject* object) { return object ? engine::ToEuler(object->Rotation()).y : 0; };
  switch (type) {
    case CameraPointType::Character:
    case CameraPointType::CharacterHead:
    case CameraPointType::CharacterHeadInitY:
    case CameraPointType::CharacterTargetCharacterHeadY:
    case CameraPointType::EnemyEntry:
      return yawOf(t1);
    case CameraPointType::Target:
    case CameraPointType::TargetHead:
      return yawOf(t2);
    case CameraPointType::EnemyField:
      return 180;
    default:
      return 0;
  }
}
