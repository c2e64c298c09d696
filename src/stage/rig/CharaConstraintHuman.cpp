/*
 * Turns the bend of forearms, lower legs and thighs into the place, angles and scale of corrective
 * bones. OnCreated stores the starting pose of each target and the starting angle of each
 * reference; OnLateFrame always computes from these and not from the last frame's result, so
 * offsets do not add up. Elbows and knees need one number, from GetRefValue, while buttocks blend
 * a forward or backward part with a sideways one.
 */
#include "stage/rig/CharaConstraintHuman.h"

#include <algorithm>

#include "core/math/Math.h"
#include "engine/math/Scalars.h"
#include "engine/objects/FramePlace.h"
#include "stage/model/CharaModel.h"

using engine::LerpUnclamped;
using engine::SceneObject;
using engine::Vector3;

namespace {

using Param = CharaConstraintHuman::Param;

const engine::PlacedInFrame<CharaConstraintHuman> charaConstraintHumanPlace(engine::FramePlace::Bodies);

bool Moves(const Param& param) {
  return !Kavik::Math::NearEqual(param.move, Vector3(0));
}
bool Rotates(const Param& param) {
  return !Kavik::Math::NearEqual(param.rotate, Vector3(0));
}
bool Scales(const Param& param) {
  return !Kavik::Math::NearEqual(param.scale, Vector3(1));
}

// From -180 up to 180.
float Signed(float degrees) {
  return degrees >= 180 ? degrees - 360 : degrees;
}

} // namespace

void CharaConstraintHuman::OnCreated() {
  constexpr size_t count = size_t(TargetType::sizeOf);
  // Has and the Bend methods index both lists by TargetType without a bounds check, so lists of
  // another length switch the component off.
  if (targets.size() != count || references.size() != count) return SetEnabled(false);
  charaModel_ = Get<CharaModel>();
  for (size_t i = 0; i < count; i++) {
    DefaultValues& values = defaults_[i];
    if (const SceneObject* reference = references[i].Get()) {
      values.referenceAngle = Signed(reference->LocalEulerAngles().z);
    }
    if (const SceneObject* target = targets[i].Get()) {
      values.targetPosition = target->LocalPosition();
      values.targetAngles = target->LocalEulerAngles();
      values.targetScale = target->LocalScale();
    }
  }
}

void CharaConstraintHuman::OnLateFrame() {
  if (charaModel_ && !charaModel_->isVisible()) return;
  Bend(TargetType::L_Elbow_m, elbow);
  Bend(TargetType::R_Elbow_m, elbow);
  Bend(TargetType::L_Knee_m, knee);
  Bend(TargetType::R_Knee_m, knee);
  BendButtock(TargetType::L_Buttock_m);
  BendButtock(TargetType::R_Buttock_m);
}

bool CharaConstraintHuman::Has(TargetType type) const {
  return targets[int(type)] && references[int(type)];
}

// How far the joint is bent beyond the template's pose: 1 for 90 degrees.
float CharaConstraintHuman::GetRefValue(TargetType type) const {
  const Vector3 angles = references[int(type)]->LocalEulerAngles();
  // Angles of y 180 and z 280 give -80 + 180 = 100, the same bend as y 0 and z 100.
  float bend = Signed(angles.z);
  // The same rotation may be told with half a turn about y.
  if (angles.y >= 90 && angles.y <= 270) bend += angles.y;
  // With a reference angle of 10, a joint at 100 gives (100 - 10) / 90 = 1. Bending the other way
  // gives 0, and there is no upper limit.
  return std::max((bend - defaults_[int(type)].referenceAngle) / 90, 0.0f);
}

void CharaConstraintHuman::Bend(TargetType type, const Param& param) {
  if (!Has(type)) return;
  const DefaultValues& values = defaults_[int(type)];
  SceneObject& target = *targets[int(type)];
  const float bend = GetRefValue(type);
  if (Moves(param)) target.SetLocalPosition(values.targetPosition + param.move * bend);
  if (Rotates(param)) target.SetLocalEulerAngles(values.targetAngles + param.rotate * bend);
  if (Scales(param)) target.SetLocalScale(engine::Lerp(values.targetScale, param.scale, bend));
}

void CharaConstraintHuman::BendButtock(TargetType type) {
  if (!Has(type)) return;
  const DefaultValues& values = defaults_[int(type)];
  SceneObject& target = *targets[int(type)];

  // Where the thigh points; it hangs along its -x. Raised past the horizontal, it goes on to count.
  const Vector3 thigh = references[int(type)]->LocalRotation() * -engine::Right;
  // A thigh of (-0.8, 0, -0.6) gives 0.8, and (-0.8, 0, 0.6) gives 1.6; straight up gives 2.
  // Backwards the same numbers come out negative.
  float forward = -thigh.x;
  if (thigh.z > 0) forward = forward >= 0 ? thigh.z + 1 : -1 - thigh.z;
  // The y axis is mirrored between the two legs, and a thigh that swings to the other side counts
  // as 0.
  const float side = engine::Clamp01(type == TargetType::L_Buttock_m ? thigh.y : -thigh.y);

  const Param& along = forward >= 0 ? buttockForward : buttockBack;
  const float amount = std::abs(forward);
  // One Param that is not neutral is enough to write in each frame, whichever way the thigh
  // points. Otherwise the bone would keep its last offset once the thigh leaves that direction.
  const auto any = [this](bool (*does)(const Param&)) {
    return does(buttockForward) || does(buttockBack) || does(buttockSide);
  };
  if (any(Moves)) {
    // At side 0 the forward or backward part counts alone, at side 1 only buttockSide does.
    target.SetLocalPosition(values.targetPosition + LerpUnclamped(along.move * amount, buttockSide.move, side));
  }
  if (any(Rotates)) {
    target.SetLocalEulerAngles(values.targetAngles + LerpUnclamped(along.rotate * amount, buttockSide.rotate, side));
  }
  if (any(Scales)) {
    const Vector3 scale = engine::Lerp(values.targetScale, along.scale, amount);
    target.SetLocalScale(LerpUnclamped(scale, buttockSide.scale, side));
  }
}
