#include "stage/rig/SwingerPlaneCollider.h"

#include "engine/objects/FramePlace.h"

namespace Kavik {
namespace {

// Before the chains that ask in their own physics step.
const engine::PlacedInFrame<SwingerPlaneCollider> swingerPlaneColliderPlace(engine::FramePlace::Colliders);

} // namespace

void SwingerPlaneCollider::GetParam(engine::Vector3& position, engine::Vector3& normal) {
  if (!std::exchange(isCalcd_, true)) {
    calcdNormal_ = Object().Rotation() * engine::Normalized(localNormal);
    calcdPosition_ = Object().Position() + calcdNormal_ * (localOffset * Object().LossyScale().x);
  }
  position = calcdPosition_;
  normal = calcdNormal_;
}

} // namespace Kavik
