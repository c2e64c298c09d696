/*
 * Works out the world positions of the sphere centres at the first request after a physics step
 * and keeps them until the next one.
 */
#include "stage/rig/SwingerSphereCollider.h"

#include "engine/objects/FramePlace.h"

namespace Kavik {
namespace {

// Before the chains that ask in their own physics step.
const engine::PlacedInFrame<SwingerSphereCollider> swingerSphereColliderPlace(engine::FramePlace::Colliders);

} // namespace

void SwingerSphereCollider::UpdateParams() {
  if (std::exchange(isCalcd_, true)) return;
  for (Data& data : datas) {
    data.worldPosList.clear();
    for (const engine::Vector3& offset : data.offsets) {
      data.worldPosList.push_back(data.transform ? data.transform->ToWorld(offset) : Object().Position());
    }
  }
}

void SwingerSphereCollider::UpdateScaledRaduis() {
  for (Data& data : datas) {
    // Only the z scale counts: radius 0.5 under a scale of 2 gives 1.
    data.scaledRaduis = data.radius * (data.transform ? *data.transform : Object()).LossyScale().z;
  }
}

} // namespace Kavik
