// What the stage camera sees in each frame: its place, shaken, for the screen's shape.
#include <algorithm>

#include "engine/device/Clock.h"
#include "engine/math/Scalars.h"
#include "stage/camera/CameraAddAnimProcessor.h"
#include "stage/camera/CameraAngles.h"
#include "stage/camera/StageCameraManager.h"
#include "stage/camera/StageCameraTargets.h"
#include "stage/render/RenderManager.h"
#include "stage/settings/InGameSettings.h"
#include "ui/root/UIManager.h"

using engine::Quaternion;
using engine::Vector3;

namespace {

Vector3 OffsetFor(float rate, const RateDiff& min, const RateDiff& max) {
  if (min.targetRate == 0 || max.targetRate == 0) return {};
  return engine::Lerp(min.offset, max.offset, engine::InverseLerp(min.targetRate, max.targetRate, rate));
}

void Move(engine::Camera* camera, const Vector3& position, const Quaternion& rotation, float fieldOfView) {
  if (!camera) return;
  camera->fieldOfView = fieldOfView;
  camera->Object().SetPosition(position);
  camera->Object().SetRotation(rotation);
}

} // namespace

bool StageCameraManager::IsGazeMode(CameraPointType type) {
  return type == CameraPointType::Gaze || type == CameraPointType::GazeSelectOpponent;
}

// The clips look backwards.
Vector3 StageCameraManager::RigAngles() const {
  return engine::ToEuler(animatorTransform->Rotation() * engine::AngleAxis(180, engine::Up));
}

float StageCameraManager::RigFieldOfView() const {
  return animatorTransform->LocalScale().z;
}

StageCameraManager::View StageCameraManager::NowView() const {
  View view{{settings.angleV, settings.angleH, settings.angleZ}, settings.fieldOfView, settings.distance};
  // On its way the camera goes by the settings alone. Once there, a clip adds the rig's angles and
  // field of view to them: 5 in the settings and a z scale of 40 make 45. The distance comes from
  // the settings in both cases.
  if (isPlaying_ || !settings.isAnime || !animatorTransform) return view;
  view.angles += RigAngles();
  view.fieldOfView += RigFieldOfView();
  return view;
}

Vector3 StageCameraManager::NowBasePoint() const {
  // Goes by the same cases as NowView, so that the point and the angles come from one source, on
  // the way as well as on the rig.
  if (isPlaying_) return settings.basePosition;
  if (settings.isAnime && animatorTransform) return animatorTransform->Position();
  return TargetPosition(settings.type);
}

Vector3 StageCameraManager::TargetPosition(CameraPointType type) const {
  if (type == CameraPointType::PlayerField) return GetFieldCenter(true);
  if (type == CameraPointType::EnemyField) return GetFieldCenter(false);
  return StageCameraTargets::GetTargetPosition(type, target_.Get(), target2_.Get());
}

void StageCameraManager::SetView(const View& view) {
  settings.angleV = view.angles.x;
  settings.angleH = view.angles.y;
  settings.angleZ = view.angles.z;
  settings.fieldOfView = view.fieldOfView;
  settings.distance = view.distance;
}

void StageCameraManager::OnLateFrame() {
  if (!RenderManager::isValid() || !UISystemManager::isValid() || !animatorTransform) return;
  Lerp();
  const View view = NowView();
  const Vector3 pivot = settings.position + NowBasePoint();
  Vector3 angles = view.angles;
  if (IsGazeMode(settings.type)) {
    // The direction is taken from the pivot, not from the camera. Since the camera is then set
    // back from the pivot along that same line, it sees the pivot and the target one behind the
    // other, apart from shakes and offsets.
    const Vector3 way = engine::Normalized(cameraGazeTarget->Position() - pivot);
    angles = engine::ToEuler(engine::LookRotation(way));
    // A direction says nothing about the roll, so that one still comes from the settings.
    angles.z = settings.angleZ;
  }
  Quaternion rotation = engine::FromEuler(angles);
  // Has to come before Shake, which changes the rotation it is given: this way the camera tilts
  // where it stands instead of swinging around the pivot.
  const Vector3 behind = rotation * Vector3(0, 0, -view.distance);
  const Vector3 shaken = Shake(rotation);

  const engine::RenderTexture* picture = RenderManager::instance()->renderTex();
  const float rate = picture ? float(picture->Width()) / float(picture->Height()) : 1;
  float fieldOfView = view.fieldOfView;
  if (settings.fovType == FOVType::FitOut) fieldOfView = FitOut(fieldOfView, rate);
  const Vector3 offset = OffsetFor(rate, settings.rateDiffMin, settings.rateDiffMax);
  Show(offset + shaken + pivot + behind, rotation, std::max(fieldOfView, 1.0f));
}

void StageCameraManager::Show(Vector3 position, Quaternion rotation, float fieldOfView) {
  if (mainCamera) {
    if (addAnimProcessor_) {
      addAnimProcessor_->Update(engine::Clock::Current().FrameTime(), position, rotation, fieldOfView);
    }
    Move(mainCamera.Get(), position, rotation, fieldOfView);
  }
  // Bound anew each time: the pictures change with the quality.
  charaCamera->target = RenderManager::instance()->renderTex();
  charaCamera->depthTarget = RenderManager::instance()->depthBuffer();
  // The character camera has its pictures by now even if the others don't follow; its place is set
  // only below, while they do.
  if (!traceUICameraEnable) return;
  const UIManager& ui = *UIManager::instance();
  Move(ui.uiCamera.Get(), position, rotation, fieldOfView);
  Move(ui.effectScreen ? ui.effectScreen->camera.Get() : nullptr, position, rotation, fieldOfView);
  Move(ui.skitCamera.Get(), position, rotation, fieldOfView);
  // The character camera takes its clipping planes from the one of the user interface, so without
  // that one it stays where it was.
  if (!ui.uiCamera || !charaCamera->IsEnabled()) return;
  charaCamera->nearPlane = ui.uiCamera->nearPlane;
  charaCamera->farPlane = ui.uiCamera->farPlane;
  Move(charaCamera.Get(), position, rotation, fieldOfView);
}

// Shakes

void StageCameraManager::ShakeCamera(const ShakeCameraSettings& shake) {
  shake_ = shake;
  // Starts the count anew, so a second call replaces a running shake and begins at the middle
  // again.
  shakeTimeCount_ = 0;
}

void StageCameraManager::ShakeCamera(float time, float cycle, float pos_amplitude, float rot_amplitude) {
  ShakeCamera({time, cycle, pos_amplitude, rot_amplitude});
}

void StageCameraManager::ShakeAction(const ShakeActionSettings& shake, float delay) {
  const float constant = InGameSettings::Current().inGameBattle.shakeActionIntervalConstant;
  shakeAction_.emplace(shake.duration, shake.val, shake.num, delay, constant);
}

void StageCameraManager::ShakeAction(float duration, float val, int num, float delay) {
  ShakeAction({duration, val, num}, delay);
}

void StageCameraManager::PlayAddAnim(CameraAddAnimData* data, float change_length) {
  if (!addAnimProcessor_) addAnimProcessor_ = std::make_unique<CameraAddAnimProcessor>();
  addAnimProcessor_->Play(data, change_length);
}

// Tilts the camera, and tells how far it is moved.
Vector3 StageCameraManager::Shake(Quaternion& rotation) {
  const float dt = engine::Clock::Current().FrameTime();
  Vector3 moved;
  // The time moves on before it is compared, so the frame that reaches cameraShakeTime shows no
  // wave any more.
  if (shakeTimeCount_ && (*shakeTimeCount_ += dt) >= shake_.cameraShakeTime) shakeTimeCount_.reset();
  if (shakeTimeCount_ && shake_.cameraShakeCycle > 0) {
    // Up from the middle, then down and back, at a constant speed.
    const float wave = 1 - 2 * engine::PingPong(*shakeTimeCount_ * 2 / shake_.cameraShakeCycle - 0.5f, 1);
    // With a cycle of 1 second the wave is 0 at the start, 1 after 0.25 seconds, 0 after 0.5 and
    // -1 after 0.75. The shift goes along the camera's own up axis as it was before the tilt, so
    // it must be taken before the next line.
    moved = rotation * Vector3(0, wave * shake_.cameraShakePosAmplitude, 0);
    rotation = rotation * engine::AngleAxis(wave * shake_.cameraShakeRotAmplitude, engine::Right);
  }
  if (!shakeAction_) return moved;
  moved = shakeAction_->Advance(dt);
  if (shakeAction_->IsOver()) shakeAction_.reset();
  return moved;
}
