#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/describe/Description.h"

namespace engine {
class SceneObject;
}

// Where something lies in its parent.
struct PosRot {
  engine::Vector3 pos{0, 0, 0};
  engine::Vector3 rot{0, 0, 0}; // degrees

  void Get(engine::Vector3& position, engine::Quaternion& rotation) const;
  // The same with angles that turn about y first, then z, then x.
  void GetZXY(engine::Vector3& position, engine::Quaternion& rotation) const;
  void Apply(engine::SceneObject& object) const;
  void ApplyZXY(engine::SceneObject& object) const;

  DESCRIBE(PosRot, pos, rot)
};

struct NamedPosRot {
  std::string name;
  PosRot posRot;

  // -1 when there is none of that name.
  static int IndexOf(const std::vector<NamedPosRot>& array, std::string_view name);

  DESCRIBE(NamedPosRot, name, posRot)
};
