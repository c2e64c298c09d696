/*
 * Steps through up to three pose lists, one entry for each late frame, and writes the entries to
 * the object's local transform. An empty list leaves its part alone.
 */
#include "stage/rig/TransformFrameAnim.h"

#include "engine/objects/FramePlace.h"

namespace Kavik {
namespace {

const engine::PlacedInFrame<TransformFrameAnim> transformFrameAnimPlace(engine::FramePlace::Held);

} // namespace

void TransformFrameAnim::Clear() {
  positionFrame_ = rotationFrame_ = scaleFrame_ = 0;
  UpdateAnim(0);
}

void TransformFrameAnim::UpdateAnim(int increment) {
  engine::SceneObject& object = Object();
  if (UpdateAnim(positionAnimDatas, positionFrame_, increment)) {
    object.SetLocalPosition(positionAnimDatas[positionFrame_]);
  }
  if (UpdateAnim(rotationAnimDatas, rotationFrame_, increment)) {
    object.SetLocalEulerAngles(rotationAnimDatas[rotationFrame_]);
  }
  if (UpdateAnim(scaleAnimDatas, scaleFrame_, increment)) object.SetLocalScale(scaleAnimDatas[scaleFrame_]);
}

bool TransformFrameAnim::UpdateAnim(const std::vector<engine::Vector3>& datas, int& frame, int increment) {
  if (datas.empty()) return false;
  frame += increment;
  // Each list wraps by itself, so lengths may differ: with 3 poses, frame 2 plus 1 gives 3 and
  // goes to 0, as would a negative frame.
  if (frame < 0 || static_cast<size_t>(frame) >= datas.size()) frame = 0;
  return true;
}

} // namespace Kavik
