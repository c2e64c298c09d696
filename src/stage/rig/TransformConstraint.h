#pragma once

#include "stage/rig/TransformModifierBase.h"

namespace Kavik {

// Which components of a vector are held, and at which value.
struct VectorKeepParam {
  bool enableX = false;
  float x = 0;
  bool enableY = false;
  float y = 0;
  bool enableZ = false;
  float z = 0;

  VectorKeepParam() = default;
  VectorKeepParam(float x, float y, float z) : x(x), y(y), z(z) {}

  bool enableSome() const { return enableX || enableY || enableZ; }

  DESCRIBE(VectorKeepParam, enableX, x, enableY, y, enableZ, z)
};

// Holds its object at a place, an angle or a size in the world, whatever it hangs on.
class TransformConstraint : public TransformModifierBase {
 public:
  using VectorKeepParam = Kavik::VectorKeepParam;

  VectorKeepParam position;
  VectorKeepParam rotation; // degrees
  VectorKeepParam scale{1, 1, 1};
  engine::Ref<engine::SceneObject> traceTransform; // the values count from this one's

  void OnUpdate() override;
  void ResetTransform() override;

  COMPONENT(TransformConstraint, TransformModifierBase, position, rotation, scale, traceTransform)

 private:
  bool isSetuped_ = false;
  engine::Vector3 beforePosition_{0, 0, 0};
  engine::Quaternion beforeRotation_;
  engine::Vector3 beforeScale_{1, 1, 1};
};

} // namespace Kavik
