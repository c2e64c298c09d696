/*
 * Moves and turns the two eye bones towards a point by mixing a few fixed poses. OnCreated notes
 * how the eyes rest and, as seen from the head, where their middle, up and left are. Apply
 * measures how far up and to the left the point lies from there, mixes the poses by these two
 * numbers and sets the eyes. The offsets are added to the noted rest pose, not to the last
 * frame's, so they don't pile up.
 */
#include "stage/rig/CharaModelTurnEyes.h"

#include "engine/math/Scalars.h"
#include "engine/objects/FramePlace.h"
#include "stage/model/CharaModel.h"

using engine::Normalized;
using engine::SceneObject;
using engine::Vector3;

namespace {

const engine::PlacedInFrame<CharaModelTurnEyes> charaModelTurnEyesPlace(engine::FramePlace::Eyes);

} // namespace

// The numbers stand in the order of CharaModelTurnEyesData's fields. Poses to the right come from
// these through Swapped().
const CharaModelTurnEyes::Settings CharaModelTurnEyes::s_settings = {
    .lookUp = {{-0.007f, 0, 0, 0, -7}, {-0.007f, 0, 0, 0, -7}},
    .lookDown = {{0.006f, -0.001f, 0, 0, 5}, {0.006f, -0.001f, 0, 0, 5}},
    .lookLeft = {{0, -0.001f, 0.004f, -5, 0}, {0, -0.001f, 0.004f, -5, 0}},
    .lookLeftUp = {{-0.007f, 0, 0.004f, -10, -5}, {-0.007f, 0, 0.004f, -10, -5}},
    .lookLeftDown = {{0.006f, -0.0015f, 0.002f, -5, -2}, {0.006f, -0.001f, 0.004f, -5, -2}},
};

CharaModelTurnEyesData CharaModelTurnEyesData::Lerp(const CharaModelTurnEyesData& to, float t) const {
  using engine::LerpUnclamped;
  return {LerpUnclamped(moveUD, to.moveUD, t), LerpUnclamped(moveFB, to.moveFB, t), LerpUnclamped(moveLR, to.moveLR, t),
          LerpUnclamped(rotLR, to.rotLR, t), LerpUnclamped(rotUD, to.rotUD, t)};
}

CharaModelTurnEyesData CharaModelTurnEyesData::Scaled(float s) const {
  return {moveUD * s, moveFB * s, moveLR * s, rotLR * s, rotUD * s};
}

CharaModelTurnEyes::DataLR CharaModelTurnEyes::DataLR::Swapped() const {
  const auto mirror = [](const Data& eye) { return Data{eye.moveUD, eye.moveFB, -eye.moveLR, -eye.rotLR, eye.rotUD}; };
  // The eyes change places as well as sides: looking right, the right eye does what the left one
  // does when looking left. A left eye's moveLR of 0.002 and rotLR of -5 become -0.002 and 5 for
  // the right eye.
  return {mirror(eyeR), mirror(eyeL)};
}

void CharaModelTurnEyes::Eye::Take(SceneObject& eye) {
  bone = &eye;
  defaultPos = eye.LocalPosition();
  defaultRot = eye.LocalEulerAngles();
}

void CharaModelTurnEyes::Eye::Set(const Data& data) const {
  SceneObject* eye = bone.Get();
  if (!eye) return;
  // In the eye bone's own axes, x is up and down, y forward and back, z sideways; turning sideways
  // is about x, up and down about z.
  eye->SetLocalPosition(defaultPos + Vector3(data.moveUD, data.moveFB, data.moveLR));
  eye->SetLocalEulerAngles(defaultRot + Vector3(data.rotLR, 0, data.rotUD));
}

void CharaModelTurnEyes::OnCreated() {
  const CharaModel* model = Get<CharaModel>();
  SceneObject* head = model ? model->GetTransform(CharaModel::TransformType::Head) : nullptr;
  SceneObject* left = model ? model->GetTransform(CharaModel::TransformType::L_Eye) : nullptr;
  SceneObject* right = model ? model->GetTransform(CharaModel::TransformType::R_Eye) : nullptr;
  // Without these three bones head_ stays empty, so a direct call of Apply does nothing either.
  if (!head || !left || !right) return SetEnabled(false);

  head_ = head;
  eyeL_.Take(*left);
  eyeR_.Take(*right);
  // Kept in the head's frame, the middle and the directions go with the head however it turns
  // later.
  const engine::Quaternion toHead = conjugate(head->Rotation());
  eyeLocalPos_ = head->ToLocal((left->Position() + right->Position()) * 0.5f);
  eyeLocalUp_ = toHead * Normalized(left->Up() + right->Up());
  eyeLocalLeft_ = toHead * -Normalized(left->Forward() + right->Forward());
}

void CharaModelTurnEyes::SetDefault() {
  eyeL_.Set({});
  eyeR_.Set({});
}

void CharaModelTurnEyes::Apply(const Settings& settings) {
  const SceneObject* head = head_.Get();
  if (weight <= 0 || !head) return;
  const Vector3 way = (target ? target->Position() : targetPos) - head->ToWorld(eyeLocalPos_);
  const float up = dot(Normalized(way), head->Rotation() * eyeLocalUp_);
  // Height is taken out first, so this tells the heading alone, from -1 at the right to 1 at the
  // left.
  const float left = dot(Normalized(Vector3(way.x, 0, way.z)), head->Rotation() * eyeLocalLeft_);

  const DataLR& vertical = up >= 0 ? settings.lookUp : settings.lookDown;
  DataLR diagonal = up >= 0 ? settings.lookLeftUp : settings.lookLeftDown;
  DataLR side = settings.lookLeft;
  if (left < 0) {
    diagonal = diagonal.Swapped();
    side = side.Swapped();
  }
  const DataLR sideways = side.Scaled(std::abs(left));
  // With up 0.5 and left 0.6, rotLR is -5 * 0.6 = -3 sideways and -10 * 0.6 = -6 between up and
  // the corner; halfway between them is -4.5.
  DataLR look = sideways.Lerp(vertical.Lerp(diagonal, std::abs(left)), std::abs(up));
  // Less weight brings the eyes nearer to their rest pose, not to the pose of the motion.
  if (weight < 1) look = look.Scaled(weight);
  eyeL_.Set(look.eyeL);
  eyeR_.Set(look.eyeR);
}
