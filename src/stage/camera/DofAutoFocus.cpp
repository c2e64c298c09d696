/*
 * Hands the render manager a focus distance late in each frame, measured from the camera to the
 * target, or the largest float if either is missing.
 */
#include "stage/camera/DofAutoFocus.h"

#include <algorithm>
#include <limits>

#include "engine/objects/FramePlace.h"
#include "stage/render/RenderManager.h"

static const engine::PlacedInFrame<DofAutoFocus> dofAutoFocusPlace(engine::FramePlace::Focus);

void DofAutoFocus::OnCreated() {
  if (RenderManager::isValid()) targetCamera = RenderManager::instance()->mainCamera;
}

void DofAutoFocus::OnLateFrame() {
  if (!RenderManager::isValid()) return;
  float distance = std::numeric_limits<float>::max();
  if (focusTarget && targetCamera) {
    const engine::Vector3 point = focusTarget->Position() + focusOffsetVec;
    // The offset may bring the focus nearer but not behind the camera: 5 away with an offset of -7
    // gives 0.
    distance = std::max(targetCamera->DistanceTo(point) + focusOffsetDistance, 0.0f);
  }
  RenderManager::instance()->SetDepthOfFieldFocusDistance(distance);
}
