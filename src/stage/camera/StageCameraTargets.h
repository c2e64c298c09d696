#pragma once

#include "engine/objects/SceneObject.h"
#include "stage/camera/CameraSettings.h"

// From where the stage camera counts: points and directions by two targets, of which either may be missing.
namespace StageCameraTargets {

engine::Vector3 GetTargetPosition(CameraPointType type, const engine::SceneObject* t1, const engine::SceneObject* t2);
float GetTargetRotationY(CameraPointType type, const engine::SceneObject* t1, const engine::SceneObject* t2);

} // namespace StageCameraTargets
