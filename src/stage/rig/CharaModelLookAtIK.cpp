/*
 * Eases a character's look from one goal to the next and hands the result to the animator and to
 * the eyes. SetLook and Reset put a goal into two eased values, the angles and the weights; Update
 * moves both on, and ApplyIK turns the present angles into a point of the world. Update has to
 * come before ApplyIK in a frame, or the look is a step behind. Goals given as a point are changed
 * into angles at the call, so a moving target is followed only by calling SetLook again.
 */
#include "stage/rig/CharaModelLookAtIK.h"

#include <algorithm>

#include "core/math/Math.h"
#include "engine/math/Rotations.h"
#include "engine/math/Scalars.h"
#include "engine/motion/Animator.h"
#include "stage/model/CharaModel.h"
#include "stage/rig/CharaModelTurnEyes.h"

using engine::Quaternion;
using engine::Vector3;
using Kavik::Math::NearEqual;

namespace {

LookAtIKWeigths Between(const LookAtIKWeigths& a, const LookAtIKWeigths& b, float t) {
  return LookAtIKWeigths::Lerp(a, b, t);
}
Vector3 Between(const Vector3& a, const Vector3& b, float t) {
  return a + (b - a) * t;
}

// Eyes don't turn further than to the side.
float Limited(float degrees) {
  // Angles from 180 up count as turns the other way: 350 becomes -10, and 200 becomes -160 and is
  // then held at -90.
  return std::clamp(degrees >= 180 ? degrees - 360 : degrees, -90.0f, 90.0f);
}

} // namespace

LookAtIKWeigths LookAtIKWeigths::Lerp(const LookAtIKWeigths& a, const LookAtIKWeigths& b, float t) {
  const auto between = [t](float from, float to) { return from + (to - from) * t; };
  return {between(a.weight, b.weight), between(a.bodyWeight, b.bodyWeight), between(a.headWeight, b.headWeight),
          between(a.eyesWeight, b.eyesWeight), between(a.clampWeight, b.clampWeight)};
}

template <class T>
void EasedMove<T>::Set(const T& value, float time) {
  // A time of 0 or less leaves targetTime at 0, so isMoving() is false and the value jumps to its
  // goal. Otherwise the move begins at the present value, even halfway through an earlier move, so
  // there is no jump.
  targetTime = std::max(time, 0.0f);
  nowTime = 0;
  if (isMoving()) {
    from = now;
    to = value;
  } else {
    now = value;
  }
}

template <class T>
void EasedMove<T>::Update(float dt) {
  if (!isMoving()) return;
  nowTime += dt;
  if (nowTime < targetTime) {
    const float x = engine::Clamp01(nowTime / targetTime);
    // Slow at both ends: a quarter of the time gives 0.0625 * 2.5 = 0.156 of the way, half of the
    // time gives half.
    now = Between(from, to, x * x * (3 - 2 * x));
  } else {
    // Lands exactly on the goal; targetTime = 0 is what ends the move.
    now = to;
    targetTime = 0;
  }
}

CharaModelLookAtIK::CharaModelLookAtIK(CharaModel* model, IListener* listener, const LookAtIKWeigths& default_weigths,
                                       const LookAtIKWeigths& look_weigths, bool look_at_mode)
    : model_(model),
      listener_(listener),
      defaultWeigths_(default_weigths),
      lookWeigths_(look_weigths),
      lookAtMode_(look_at_mode) {}

void CharaModelLookAtIK::MoveTo(const Vector3& angles, float time) {
  moveAngles_.Set({Limited(angles.x), Limited(angles.y), Limited(angles.z)}, time);
}

void CharaModelLookAtIK::SetDefaultAngles(const engine::Vector2& angles, float time, bool keep) {
  defaultAngles_ = {angles.x, angles.y, 0};
  // With default angles near zero the look has no weight, so the motion's own head pose stays.
  // This replaces the weight given to the constructor.
  defaultWeigths_.weight = NearEqual(defaultAngles_, Vector3(0)) ? 0 : 1;
  if (!isLooking_ && !keep) Reset(time == -1 ? DefaultTime : time);
}

void CharaModelLookAtIK::Reset(float time) {
  isLooking_ = false;
  MoveTo(defaultAngles_, time);
  // A look that fades out takes as long as the angles do; one that has weight gets it within the
  // fixed short time.
  moveWeigths_.Set(defaultWeigths_, defaultWeigths_.weight != 0 ? WeigthsAnimTime : time);
}

void CharaModelLookAtIK::SetLook(float x, float y, float time) {
  // Zero angles lead to the default angles, which need not be straight ahead.
  if (NearEqual({x, y, 0}, Vector3(0))) {
    Reset(time);
    return;
  }
  MoveTo({x, y, 0}, time);
  moveWeigths_.Set(lookWeigths_, WeigthsAnimTime);
}

void CharaModelLookAtIK::SetLook(const Vector3& position, float time) {
  if (!model_) return;
  const Quaternion look = engine::LookRotation(position - model_->defaultEyeWorldPos());
  // Until now the angles may have been counted from the head; from here on they count from the
  // model. So the move starts at zero, and this has to come before the next line, which eases from
  // the present value.
  if (!isLooking_) MoveTo({0, 0, 0}, 0);
  // Taking out the model's own rotation leaves angles as seen from the model; GetNowLookAtPos puts
  // the rotation back, so the look turns along with the model.
  MoveTo(engine::ToEuler(conjugate(model_->Object().Rotation()) * look), time);
  moveWeigths_.Set(lookWeigths_, WeigthsAnimTime);
  isLooking_ = true;
}

void CharaModelLookAtIK::SetLook(int id, float time) {
  if (id < 0) {
    Reset(time);
  } else if (listener_) {
    SetLook(listener_->GetLookAtPos(id), time);
  }
}

void CharaModelLookAtIK::SetLook(const std::string& name, float time) {
  if (name.empty()) {
    Reset(time);
  } else if (listener_) {
    SetLook(listener_->GetLookAtPos(name), time);
  }
}

bool CharaModelLookAtIK::Update(float dt) {
  moveAngles_.Update(dt);
  moveWeigths_.Update(dt);
  return moveAngles_.isMoving() || moveWeigths_.isMoving();
}

Vector3 CharaModelLookAtIK::GetNowLookAtPos() const {
  if (!model_) return Vector3(0);
  const engine::SceneObject* head = model_->GetTransform(CharaModel::TransformType::Head);
  const engine::SceneObject* root = model_->GetTransform(CharaModel::TransformType::Root);
  const Vector3& angles = moveAngles_.now;
  Vector3 direction;
  if (lookAtMode_ && !isLooking_ && head) { // heads look along their y
    // In the head's axes, sideways is a turn about x and up and down a turn about z, hence the
    // swapped places.
    direction = head->Rotation() * engine::FromEuler({-angles.y, 0, -angles.x}) * engine::Up;
  } else {
    direction = model_->Object().Rotation() * engine::FromEuler(angles) * engine::Forward;
  }
  const engine::SceneObject& origin = head ? *head : root ? *root : model_->Object();
  return origin.Position() + direction * TargetDistance;
}

void CharaModelLookAtIK::ApplyIK(engine::Animator& animator) {
  const LookAtIKWeigths& weigths = moveWeigths_.now;
  animator.Look() = {GetNowLookAtPos(),  weigths.weight,     weigths.bodyWeight,
                     weigths.headWeight, weigths.eyesWeight, weigths.clampWeight};
  // The eyes get the whole look's weight, not eyesWeight, and the same point as the animator.
  if (!model_ || !model_->turnEyes) return;
  model_->turnEyes->targetPos = animator.Look().position;
  model_->turnEyes->weight = weigths.weight;
}

Vector3 CharaModelLookAtIK::GetLookAtPos(const CharaModel* model) {
  return model ? model->defaultEyeWorldPos() : Vector3(0);
}
