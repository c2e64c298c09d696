#pragma once

#include "engine/objects/SceneObject.h"

namespace Kavik {

// Gives its object the next pose of a list in each frame, over and over.
class TransformFrameAnim : public engine::Component {
 public:
  std::vector<engine::Vector3> positionAnimDatas; // in its parent, as are the others
  std::vector<engine::Vector3> rotationAnimDatas; // degrees
  std::vector<engine::Vector3> scaleAnimDatas;

  // Back to the first pose.
  void Clear();
  void UpdateAnim(int increment);

  void OnCreated() override { Clear(); }
  void OnLateFrame() override { UpdateAnim(1); }

  COMPONENT(TransformFrameAnim, Component, positionAnimDatas, rotationAnimDatas, scaleAnimDatas)

 private:
  // Whether there is a pose for that frame; the frame begins anew behind the last one.
  static bool UpdateAnim(const std::vector<engine::Vector3>& datas, int& frame, int increment);

  int positionFrame_ = 0;
  int rotationFrame_ = 0;
  int scaleFrame_ = 0;
};

} // namespace Kavik
