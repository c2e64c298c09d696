/*
 * Projects skirt bones and leg points into a plane of the centre object, where the bones are the
 * corners of a closed ring. Each late frame first places the corners anew; then Follow looks for
 * edges crossed on the way from a point's base to the point, and Apply turns bones by the distance
 * beyond the edge. Bones that were not turned in this frame go to Relax. The steps share pos2D,
 * effecting and the two rotations in each Bone, so their order matters.
 */
#include "stage/rig/CharaConstraintLongSkirt.h"

#include <algorithm>
#include <cmath>

#include "core/math/HitUtility.h"
#include "engine/base/Log.h"
#include "engine/math/Scalars.h"
#include "engine/objects/FramePlace.h"

using engine::Quaternion;
using engine::SceneObject;
using engine::Vector2;
using engine::Vector3;

namespace {

const engine::PlacedInFrame<CharaConstraintLongSkirt> charaConstraintLongSkirtPlace(engine::FramePlace::LongSkirts);

// Follows the first children; ends early where there are none.
SceneObject* Below(SceneObject* object, int depth) {
  for (; object && depth > 0 && object->ChildCount() > 0; depth--) object = &object->Child(0);
  return object;
}

bool IsAxis(int index) {
  return index >= 0 && index < 3;
}

} // namespace

SceneObject* CharaConstraintLongSkirt::Data::GetBone(SceneObject* transform) const {
  return Below(transform, boneDepth);
}

SceneObject* CharaConstraintLongSkirt::Data::GetEffectBone(int index) const {
  return Below(bones[index].target.Get(), effectDepth);
}

Vector2 CharaConstraintLongSkirt::Data::To2DCenterAxis(const Vector3& local) const {
  return Vector2(local[centerAxisIdx.x], local[centerAxisIdx.y]) * centerAxisMul;
}

Vector2 CharaConstraintLongSkirt::Data::To2DInCenter(const Vector3& position) const {
  return To2DCenterAxis(center->ToLocal(position));
}

Vector2 CharaConstraintLongSkirt::Data::To2DInCenter(const Bone& bone) const {
  const Vector2 place = bone.lineTarget ? To2DInCenter(bone.lineTarget->Position()) : Vector2(0);
  // Without a lineTarget the corner is placed from the centre by offset alone. boneOffset is added
  // after the scaling, along the first axis only.
  return (place + bone.offset) * boneScale + Vector2(boneOffset, 0);
}

void CharaConstraintLongSkirt::OnCreated() {
  if (!data.center || !IsAxis(data.centerAxisIdx.x) || !IsAxis(data.centerAxisIdx.y)) {
    engine::LogError("stage", "the long skirt of " + Name() + " has no centre or no such axes");
    return SetEnabled(false);
  }
  // OnLateFrame only counts this down at first, so the skirt is left alone for 15 calls.
  disableFrame_ = 15;
  Init();
}

void CharaConstraintLongSkirt::Init() {
  // Zero, the default, stands for 1 here; left at zero it would cancel each turn in Apply.
  if (data.effectScale == Vector3(0)) data.effectScale = Vector3(1);
  for (size_t i = 0; i < data.bones.size(); i++) {
    Bone& bone = data.bones[i];
    bone.lineTarget = data.GetBone(int(i));
    bone.effectTarget = data.GetEffectBone(int(i));
    bone.effectRotate = Quaternion();
  }
}

void CharaConstraintLongSkirt::OnLateFrame() {
  if (disableFrame_ > 0) {
    disableFrame_--;
    return;
  }
  // All corners are placed before any point is followed, because each edge test needs the corner
  // of the next bone as well.
  for (Bone& bone : data.bones) {
    bone.pos2D = data.To2DInCenter(bone);
    bone.effecting = false;
  }
  for (const Point& point : data.points) {
    if (point.target) Follow(point);
  }
  for (Bone& bone : data.bones) {
    if (!bone.effecting) Relax(bone);
  }
}

void CharaConstraintLongSkirt::Follow(const Point& point) {
  const Vector2 position = data.To2DInCenter(point.target->Position());
  for (size_t i = 0; i < data.bones.size(); i++) {
    const Bone& from = data.bones[i];
    // The last bone's edge leads back to the first one and closes the ring.
    const Bone& to = data.bones[(i + 1) % data.bones.size()];
    Vector2 hit;
    if (!Crosses(point, position, from, to, hit)) continue;
    const float beyond = distance(position, hit);
    const auto own = std::ranges::find(point.effects, int32_t(i), &PointEffects::hitBoneIndex);
    // The point's own effects for this edge replace those of both corners and get the full
    // distance.
    if (own != point.effects.end()) {
      Apply(1, own->effects, beyond);
      continue;
    }
    // The nearer corner turns more.
    const float edge = distance(from.pos2D, to.pos2D);
    // With corners 4 apart and a hit 1 away from the first, the share is 3 / 4: the first corner's
    // effects get 0.75 and the second's 0.25. Corners in the same place give everything to the
    // first and avoid a division by zero.
    const float share = edge == 0 ? 1 : distance(hit, to.pos2D) / edge;
    Apply(share, from.effects, beyond);
    Apply(1 - share, to.effects, beyond);
  }
}

bool CharaConstraintLongSkirt::Crosses(const Point& point, const Vector2& position, const Bone& from, const Bone& to,
                                       Vector2& hit) const {
  // Overwrites hit; the second call takes its start from the hit of the first, moved 0.01 away
  // from the point.
  const auto meets = [&](const Vector2& start) {
    return HitUtility::CalcHitPosLineToLine(hit, start, position, from.pos2D, to.pos2D, false);
  };
  // Once more from close by, since the first answer is rough for a long way.
  return meets(point.basePos) && meets(hit + engine::Normalized(hit - position) * 0.01f);
}

void CharaConstraintLongSkirt::Apply(float t, const std::vector<Effect>& effects, float beyond) {
  for (const Effect& effect : effects) {
    // The cast turns a negative index into a huge one, so a single comparison catches both ends.
    if (effect.angleFactor == Vector3(0) || size_t(effect.boneIndex) >= data.bones.size()) continue;
    Bone& bone = data.bones[effect.boneIndex];
    SceneObject* target = bone.effectTarget.Get();
    if (!target) continue;
    // A point 0.02 beyond the ring with a share of 0.5 and a factor of 3 turns the bone by 3
    // degrees, at an effectScale of 1.
    Quaternion turn = engine::FromEuler(beyond * t * effect.angleFactor * 100.0f * data.effectScale);
    // The first effect in a frame takes the bone's present rotation as its base; later ones are
    // put on top of the turn so far. So effectRotate holds the whole turn over baseRotate, and
    // several points or edges can act on one bone.
    if (std::exchange(bone.effecting, true)) {
      turn = turn * bone.effectRotate;
    } else {
      bone.baseRotate = target->LocalRotation();
    }
    bone.effectRotate = turn;
    target->SetLocalRotation(turn * bone.baseRotate);
    bone.pos2D = data.To2DInCenter(bone); // points that come later meet the ring as it is now
  }
}

// A quarter of the way back in each frame.
void CharaConstraintLongSkirt::Relax(Bone& bone) const {
  if (bone.effectRotate == Quaternion()) return;
  // A turn of 40 degrees goes to 30, then to 22.5.
  bone.effectRotate = engine::Slerp(bone.effectRotate, Quaternion(), 0.25f);
  SceneObject* target = bone.effectTarget.Get();
  if (engine::AngleBetween(bone.effectRotate, Quaternion()) <= 1) {
    // Quarter steps only creep towards no turn, so the rest is dropped at one degree; the test at
    // the top then ends the work for this bone.
    bone.effectRotate = Quaternion();
  } else if (target) {
    target->SetLocalRotation(bone.effectRotate * target->LocalRotation());
  }
}
