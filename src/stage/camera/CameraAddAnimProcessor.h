#pragma once

#include "engine/base/Ref.h"
#include "engine/math/Vectors.h"
#include "stage/camera/CameraAddAnimData.h"

// Plays a CameraAddAnimData for the stage camera that owns it.
class CameraAddAnimProcessor {
 public:
  // A length of 0 or less is the data's own. Null ends what plays.
  void Play(const CameraAddAnimData* data, float change_length = 0);
  bool isPlaying() const { return bool(data_); }

  // Once a frame: moves the pose that the camera is about to take.
  void Update(float dt, engine::Vector3& position, engine::Quaternion& rotation, float& fieldOfView);

 private:
  engine::Ref<const CameraAddAnimData> data_;
  float time_ = 0;
  float length_ = 0;
};
