/*
 * Turns a stored position and angles in degrees into a position and a quaternion, and sets them as
 * an object's local place. Get and GetZXY differ only in the order of the turns, so angles made
 * for one give another pose in the other.
 */
#include "stage/model/PosRot.h"

#include <algorithm>

#include "engine/objects/SceneObject.h"

using engine::AngleAxis;
using engine::Quaternion;
using engine::Vector3;

void PosRot::Get(Vector3& position, Quaternion& rotation) const {
  position = pos;
  rotation = engine::FromEuler(rot);
}

void PosRot::GetZXY(Vector3& position, Quaternion& rotation) const {
  position = pos;
  // In a quaternion product the rightmost factor acts first.
  rotation = AngleAxis(rot.x, engine::Right) * AngleAxis(rot.z, engine::Forward) * AngleAxis(rot.y, engine::Up);
}

void PosRot::Apply(engine::SceneObject& object) const {
  Vector3 position;
  Quaternion rotation;
  Get(position, rotation);
  object.SetLocalPosition(position);
  object.SetLocalRotation(rotation);
}

void PosRot::ApplyZXY(engine::SceneObject& object) const {
  Vector3 position;
  Quaternion rotation;
  GetZXY(position, rotation);
  object.SetLocalPosition(position);
  object.SetLocalRotation(rotation);
}

int NamedPosRot::IndexOf(const std::vector<NamedPosRot>& array, std::string_view name) {
  // Of several entries with the same name, the first is found.
  const auto found = std::ranges::find(array, name, &NamedPosRot::name);
  return found == array.end() ? -1 : static_cast<int>(found - array.begin());
}
