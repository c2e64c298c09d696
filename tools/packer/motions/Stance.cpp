#include "Stance.h"

#include <algorithm>
#include <limits>

#include "engine/math/Rotations.h"

using engine::AngleAxis;
using engine::Quaternion;
using engine::Vector3;

namespace figures {
namespace {

constexpr float armsAtRest = 35; // degrees that they stand off the body in the rig

Turns TurnsOf(const MotionPose& pose, std::string_view bone) {
  const auto found = pose.bones.find(bone);
  return found == pose.bones.end() ? Turns() : found->second;
}

// How a bone turns away from its rest, in the directions of the figure.
Quaternion TurnOf(const std::string& bone, const MotionPose& pose) {
  const bool isLeft = bone.starts_with("L_"), isLimb = isLeft || bone.starts_with("R_");
  Turns turns = TurnsOf(pose, bone);
  float share = 1;
  if (bone.starts_with("Spine")) { // the back bends as a whole
    turns = TurnsOf(pose, "Spine");
    share = bone == "Spine" ? 0.4f : 0.3f;
  } else if (bone.starts_with("Skirt")) { // lies on the thighs
    const float right = TurnsOf(pose, "R_UpLeg").forward, left = TurnsOf(pose, "L_UpLeg").forward;
    turns.forward = bone == "SkirtFront" ? -std::max({right, left, 0.0f}) : -std::min({right, left, 0.0f});
  }
  if (!isLimb) {
    return AngleAxis(-turns.turn * share, engine::Up) * AngleAxis(turns.forward * share, engine::Right) *
           AngleAxis(-turns.lean * share, engine::Forward);
  }
  const float side = isLeft ? -1.0f : 1.0f;
  const Quaternion told = AngleAxis(-turns.turn, engine::Up) * AngleAxis(-turns.forward, engine::Right) *
                          AngleAxis(side * turns.out, engine::Forward);
  // The turns of arms are told for hanging ones.
  const Quaternion hanging = AngleAxis(-armsAtRest * side, engine::Forward);
  if (bone.ends_with("_Arm")) return told * hanging;
  if (bone.ends_with("_ForeArm") || bone.ends_with("_Hand")) return inverse(hanging) * told * hanging;
  return told;
}

} // namespace

Stance::Stance(const Rig& rig, const MotionPose& pose) {
  std::vector<Quaternion> turned; // against the rest, in the directions of the figure
  std::vector<Vector3> places;
  for (const Bone& bone : rig.bones) {
    const auto parent = size_t(std::max(bone.parent, 0));
    const bool isTop = bone.parent < 0;
    const Quaternion above = isTop ? Quaternion() : turned[parent], own = TurnOf(bone.name, pose);
    places.push_back(isTop ? bone.place : places[parent] + above * (bone.place - rig.bones[parent].place));
    turned.push_back(above * own);
    const Quaternion parentAxes = isTop ? Quaternion() : rig.bones[parent].axes;
    rotations.push_back(inverse(parentAxes) * own * bone.axes);
  }

  // The lowest sole or knee touches the ground.
  float lowest = std::numeric_limits<float>::max();
  const auto touch = [&](const std::string& name, Vector3 point) {
    const auto bone = size_t(rig.Find(name));
    if (name.starts_with("L_")) point.x = -point.x;
    lowest = std::min(lowest, (places[bone] + turned[bone] * (point - rig.bones[bone].place)).y);
  };
  for (const std::string side : {"L", "R"}) {
    touch(side + "_Foot", {0.07f, 0, -0.06f});     // heel
    touch(side + "_Foot", {0.072f, 0, 0.12f});     // toes
    touch(side + "_Leg", {0.066f, 0.38f, 0.055f}); // knee
  }
  const int hipBone = rig.Find("Hip");
  hip = rig.PlaceInParent(hipBone) + Vector3(0, pose.air - lowest, 0);
}

} // namespace figures
