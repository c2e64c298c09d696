/*
 * Lays the curves of one CameraAddAnimData over the pose that is handed in each frame. Play starts
 * at time 0; Update moves the time on, turns it into progress by the time curve, adds movement,
 * roll and shake in that order, and drops the data once the length is reached.
 */
#include "stage/camera/CameraAddAnimProcessor.h"

#include <cmath>
#include <numbers>

#include "engine/math/Rotations.h"

void CameraAddAnimProcessor::Play(const CameraAddAnimData* data, float change_length) {
  data_ = data;
  time_ = 0;
  if (data) length_ = change_length > 0 ? change_length : data->time.value;
}

void CameraAddAnimProcessor::Update(float dt, engine::Vector3& position, engine::Quaternion& rotation, float&) {
  if (!data_) return;
  time_ += dt;
  if (length_ <= time_) {
    data_ = nullptr;
    return;
  }
  const CameraAddAnimData& data = *data_;
  const float progress = data.time.Evaluate(time_ / length_);
  position += rotation * engine::Forward * data.moveZ.GetValue(progress);
  position += rotation * engine::Up * data.moveY.GetValue(progress);
  position += rotation * engine::Right * data.moveX.GetValue(progress);
  const engine::Vector3 ahead = rotation * engine::Forward;
  if (data.rollZ.value != 0) rotation = engine::AngleAxis(data.rollZ.GetValue(progress), ahead) * rotation;

  if (data.shakeFrequency.value == 0 || data.shakeStrength.value == 0) return;
  // The 90 degrees turn the camera's right onto its vertical axis, so that an angle of 0 shakes up
  // and down.
  const engine::Quaternion turn = engine::AngleAxis(data.shakeAngle.GetValue(progress) + 90, ahead);
  // Seconds drive the wave, not progress: at a frequency of 2, a time of 0.125 gives the sine of a
  // quarter turn, the full strength.
  const float wave = std::sin(time_ * 2 * std::numbers::pi_v<float> * data.shakeFrequency.GetValue(progress));
  position += turn * (rotation * engine::Right) * (wave * data.shakeStrength.GetValue(progress));
}
