/*
 * Holds chosen components of an object's position, rotation and scale at given values, in the
 * world or relative to a traced object, and does so anew at each update. The first update keeps
 * the local pose from before; ResetTransform gives it back, and the update after that keeps a new
 * one.
 */
#include "stage/rig/TransformConstraint.h"

#include "core/math/Math.h"
#include "engine/objects/FramePlace.h"

namespace Kavik {

using engine::Vector3;

namespace {

const engine::PlacedInFrame<TransformConstraint> transformConstraintPlace(engine::FramePlace::Held);

// The vector with the held components changed: `change` gets the value and the index of each.
Vector3 Keep(const VectorKeepParam& held, Vector3 vector, auto change) {
  if (held.enableX) vector.x = change(held.x, 0);
  if (held.enableY) vector.y = change(held.y, 1);
  if (held.enableZ) vector.z = change(held.z, 2);
  return vector;
}

} // namespace

void TransformConstraint::OnUpdate() {
  engine::SceneObject& object = Object();
  if (!std::exchange(isSetuped_, true)) {
    beforePosition_ = object.LocalPosition();
    beforeRotation_ = object.LocalRotation();
    beforeScale_ = object.LocalScale();
  }
  const engine::SceneObject* trace = traceTransform.Get();
  // What is there already isn't written: rounding errors would add up.
  if (position.enableSome()) {
    const Vector3 origin = trace ? trace->Position() : Vector3(0), now = object.Position();
    // With x held at 2 and the traced object at x 5, x becomes 7; components that aren't held stay
    // as they are.
    const Vector3 kept = Keep(position, now, [&](float value, int i) { return value + origin[i]; });
    if (!Math::NearEqual(kept, now)) object.SetPosition(kept);
  }
  if (rotation.enableSome()) {
    const Vector3 origin = trace ? engine::ToEuler(trace->Rotation()) : Vector3(0),
                  now = engine::ToEuler(object.Rotation());
    // Angles are added axis by axis, not as one turn after another.
    const Vector3 kept = Keep(rotation, now, [&](float value, int i) { return value + origin[i]; });
    if (!Math::NearEqual(kept, now)) object.SetRotation(engine::FromEuler(kept));
  }
  if (scale.enableSome()) {
    const Vector3 factor = trace ? trace->LossyScale() : Vector3(1);
    const Vector3 above = object.Parent() ? object.Parent()->LossyScale() : Vector3(1);
    // Dividing by the parent's scale makes the value hold in the world: 3 under a parent of 2,
    // traced at 4, gives 6 here and 12 in the world. A parent scale of 0 gives 0 instead of a
    // division by it.
    const Vector3 kept = Keep(scale, object.LocalScale(),
                              [&](float value, int i) { return above[i] != 0 ? value / above[i] * factor[i] : 0; });
    if (!Math::NearEqual(kept, object.LocalScale())) object.SetLocalScale(kept);
  }
}

void TransformConstraint::ResetTransform() {
  // Without an update since the last reset no pose is kept, so nothing is written.
  if (!std::exchange(isSetuped_, false)) return;
  Object().SetLocalPosition(beforePosition_);
  Object().SetLocalRotation(beforeRotation_);
  Object().SetLocalScale(beforeScale_);
}

} // namespace Kavik
