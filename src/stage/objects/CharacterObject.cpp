/*
 * Adds to the actions what a character needs: fading together with its shadow and effects, running
 * at a given velocity, and moving or turning when the events of a motion say so. Those events work
 * from the target point and the start transform, and the trigger that they name is set when the
 * move or turn ends. EndAction clears the target point and the automatic rotation, so a new action
 * has to set them after the old one has ended.
 */
#include "stage/objects/CharacterObject.h"

#include <cmath>

#include "core/math/Math.h"
#include "engine/draw/Renderer.h"
#include "engine/math/Scalars.h"
#include "stage/effect/EffectCtrl.h"
#include "stage/objects/CharacterLoader.h"
#include "stage/objects/ProceduralEventFormat.h"
#include "stage/settings/InGameSettings.h"

using engine::Quaternion;
using engine::Vector3;
using Kavik::Math::NearEqual;

namespace {

// The ids are looked up once, during static initialization, and not at each change.
const int propertyAlpha = engine::PropertyId("_Alpha");
const int propertyBaseAlpha = engine::PropertyId("_BaseAlpha");
const int propertyColor = engine::PropertyId("_Color");
const int propertyOutlineScale = engine::PropertyId("_OutlineScaleZun");
const int propertyOutlineOffset = engine::PropertyId("_OutlineOffsetZun");

constexpr std::string_view sharedEventData = "anim_event"; // what all characters have in battles

// Ground is the plane at height 0. Applied to a direction this takes out the slope, so a character
// turns without tilting.
Vector3 OnGround(const Vector3& point) {
  return {point.x, 0, point.z};
}

void SetMaterialFloat(const StageObject::Renderers& renderers, int property, float value) {
  for (const engine::Ref<engine::Renderer>& renderer : renderers) {
    if (!renderer) continue;
    for (size_t i = 0; i < renderer->materials.size(); i++) {
      if (engine::Material* material = renderer->OwnMaterial(i)) material->SetFloat(property, value);
    }
  }
}

} // namespace

// Life

void CharacterObject::Initialize() {
  // A second run would replace the event processor and lose the callback that OnLoadComplete gave
  // it.
  if (!isInitialized) ActionObject::Initialize();
}

void CharacterObject::OnLoadComplete() {
  ActionObject::OnLoadComplete();
  // The base class has switched root motion on; a character goes without it until an event asks
  // for it.
  SetApplyRootMotion(false);
  // UpdateAlpha stops early while there is no property block, so an alpha set before then is
  // written now.
  if (propertyBlock) propertyBlock->SetFloat(propertyAlpha, alpha_);
  if (!shadowTransform) shadowTransform = GetTransform("shadow", false);
  if (!bodyTransform) bodyTransform = GetTransform("body", false);
}

CharacterLoader* CharacterObject::characterLoader() const {
  return dynamic_cast<CharacterLoader*>(loader.Get());
}

// How it looks

void CharacterObject::SetAlpha(float alpha) {
  alpha_ = alpha;
  UpdateAlpha();
}

void CharacterObject::SetEffectAlpha(float alpha) {
  effectAlpha_ = alpha;
  UpdateAlpha();
}

void CharacterObject::UpdateAlpha() {
  // Whoever has faded away casts no shadow either.
  const auto unseen = RendererOffFlag::Default;
  // This comes before the check of the property block, so the flag is right even without one.
  // effectAlpha_ has no part in it.
  alpha_ > 0 ? DisableRendererOffFlag(unseen) : EnableRendererOffFlag(unseen);
  if (!propertyBlock) return;
  propertyBlock->SetFloat(propertyAlpha, alpha_);
  // The factors multiply: 0.5 and 0.5 give 0.25 here and for the loop effects, while _Alpha and
  // the shadow get 0.5.
  propertyBlock->SetFloat(propertyBaseAlpha, effectAlpha_ * alpha_);
  UpdateMaterialProperty();
  if (engine::Material* shadow = shadowRenderer ? shadowRenderer->OwnMaterial() : nullptr) {
    engine::Color color = shadow->GetColor(propertyColor);
    color.a = alpha_;
    shadow->SetColor(propertyColor, color);
  }
  for (const engine::Ref<EffectCtrl>& effect : loopEffectList_) {
    if (effect) EffectCtrlEx::SetAlpha(*effect, alpha_ * effectAlpha_, false);
  }
}

void CharacterObject::UpdateRendererOff() {
  if (!isInitialized) return;
  ActionObject::UpdateRendererOff();
  // One flag of any kind is enough to hide the shadow.
  VisibleShadow(rendererOffFlag == RendererOffFlag::None);
}

void CharacterObject::VisibleShadow(bool enable) {
  if (shadowRenderer) shadowRenderer->SetEnabled(enable);
}

void CharacterObject::SetOutline(float value) {
  SetMaterialFloat(_renderers, propertyOutlineScale, value);
}

void CharacterObject::SetOutlineOffset(float value) {
  SetMaterialFloat(_renderers, propertyOutlineOffset, value);
}

// Actions

void CharacterObject::ActBase(int32_t newActionID, std::string_view motionName, ActBaseFlag flag,
                              float transitionDuration) {
  ActionObject::ActBase(newActionID, motionName, flag, transitionDuration);
  // This must follow the base call, in which EndAction may set the speed back to 1.
  if (animator) animator->speed = speed;
}

void CharacterObject::OnActBaseStart(std::string_view motionName, ActBaseFlag flag) {
  ActionObject::OnActBaseStart(motionName, flag);
  // EndAction may have cleared the target point. With a target object its position is taken anew
  // here, before the motion is played.
  UpdateTargetPoint();
}

void CharacterObject::EndAction() {
  // The base class makes the same check, but the lines after its call need it too: with no action
  // under way they would clear the moveAutoRotation that ActMoveVelocity sets just before ActBase.
  if (!isInitialized || actionID == ActionID::None) return;
  ActionObject::EndAction();
  if (animator) animator->speed = 1;
  // The base class has just switched root motion on, so this has to come after it.
  SetApplyRootMotion(false);
  SetTargetPoint(Vector3(0), false);
  moveAutoRotation = false;
}

// Running

void CharacterObject::CallMoveVelocity(const Vector3& moveVelocity, bool isAutoRotation) {
  // Later calls only change the velocity, so the running motion does not start over, and
  // isAutoRotation counts only in the call that begins the run.
  if (actionID == CharacterActionID::Move) {
    UpdateMoveVelocity(moveVelocity);
  } else {
    ActMoveVelocity(moveVelocity, isAutoRotation);
  }
}

void CharacterObject::ActMoveVelocity(const Vector3& moveVelocity, bool isAutoRotation) {
  // This leaves the id at None, so the EndAction inside ActBase returns at once. Otherwise it
  // would wipe moveAutoRotation and disableVelocityReset, which are set in between.
  EndAction();
  moveType = MoveType::Velocity;
  moveAutoRotation = isAutoRotation;
  UpdateMoveVelocity(moveVelocity);
  ActBase(CharacterActionID::Move, CharacterMotionName::Run, ActBaseFlag::IsChangeableAction,
          defaultMotionTransitionDuration);
}

void CharacterObject::UpdateMoveVelocity(const Vector3& moveVelocity) {
  // A velocity near zero does not stop the run: it is ignored and changes neither heading nor
  // speed.
  if (moveType != MoveType::Velocity || NearEqual(moveVelocity, Vector3(0))) return;
  const Vector3 way = OnGround(moveVelocity);
  if (moveAutoRotation) SetRotationSmooth(engine::LookRotation(way));
  if (IsApplyRootMotion()) return;
  // The length of the given velocity counts as well: (0.6, 2, 0.8) at a moveSpeed of 5 gives (3,
  // 0, 4).
  _velocity = way * InGameSettings::Current().characterObject.moveSpeed;
  disableVelocityReset = true;
}

// The target

void CharacterObject::UpdateTargetPoint() {
  if (targetObject) SetTargetPoint(targetObject->_position(), true);
}

void CharacterObject::SetTargetPoint(const Vector3& position, bool enabled) {
  targetPoint = position;
  targetPointEnabled = enabled;
}

void CharacterObject::LookAtTarget(bool smooth) {
  if (!targetPointEnabled) return;
  const Quaternion rotation = engine::LookRotation(OnGround(targetPoint - _position()));
  smooth ? SetRotationSmooth(rotation) : Set_rotationOrigin(rotation);
}

void CharacterObject::LookAtTarget(const StageObject& target, bool smooth) {
  // The point stays set after the turn, so later events of the same action can aim at it.
  SetTargetPoint(target._position(), true);
  LookAtTarget(smooth);
}

void CharacterObject::EndMove() {
  // The base call ends the move, so this has to be asked before it. Taking the name out of its
  // field sets the trigger once only.
  if (animator && IsMoveToTargetEnabled() && !moveTriggerName_.empty()) {
    SetAnimatorTrigger(std::exchange(moveTriggerName_, {}));
  }
  ActionObject::EndMove();
}

void CharacterObject::EndRotate() {
  if (animator && rotateAngleInfo_.enabled && !rotateTriggerName_.empty()) {
    SetAnimatorTrigger(std::exchange(rotateTriggerName_, {}));
  }
  ActionObject::EndRotate();
}

// Events

void CharacterObject::OnProceduralEvent(ProceduralEventProcessor& processor, const EventInfo& event) {
  using enum ProceduralEventFormat::ID;
  switch (static_cast<ProceduralEventFormat::ID>(event.enumValue)) {
    case MOVE_TO_TARGET_START:
      StartMoveToTarget(processor, event);
      break;
    case ROTATE_TO_TARGET_START:
      StartRotateToTarget(event);
      break;
    case ADJUST_DISTANCE_ENABLE:
      AdjustDistance(event.GetBoolParamSafe(0));
      break;
    case SYNC_POSITION_SPX_SPXOUT:
      SyncPosition();
      break;
    default:
      ActionObject::OnProceduralEvent(processor, event);
  }
}

void CharacterObject::StartMoveToTarget(const ProceduralEventProcessor& processor, const EventInfo& event) {
  using SetType = ProceduralEventFormat::MoveToTargetStart_SetType;
  using TargetType = ProceduralEventFormat::MoveToTargetStart_TargetType;
  const ProceduralEventData* data = processor.eventData();
  const bool isShared = data && data->Name() == sharedEventData;
  // The shared event set does not interrupt a move under way. Any other set does, and the old move
  // ends first.
  if (isShared && IsMoveToTargetEnabled()) return;
  EndMove();

  Vector3 destination{};
  switch (event.GetEnumParamSafe<TargetType>(1)) {
    case TargetType::TargetPoint:
      // Without a target no new move begins, though the old one has ended already.
      if (!targetPointEnabled) return;
      destination = OnGround(targetPoint + adjustPosition_);
      break;
    case TargetType::StartPoint:
      destination = OnGround(actionStartPosition());
      break;
  }
  const Vector3 way = destination - _position();
  const float offset = event.GetFloatParamSafe(1);
  if (std::abs(offset) >= 1e-4f && !NearEqual(way, Vector3(0))) {
    // The way grows or shrinks along its line: 4 units with an offset of -1 give a factor of 0.75,
    // so it stops one unit short. The check above keeps a length of zero out of the division.
    destination = _position() + way * ((length(way) + offset) / length(way));
  }

  const float given = event.GetFloatParamSafe(0);
  float time = 0;
  switch (event.GetEnumParamSafe<SetType>(0)) {
    case SetType::Speed:
      // 6 units at a speed of 3 take 2 seconds; a speed of 0 leaves the time at 0.
      if (given != 0) time = distance(destination, _position()) / given;
      break;
    case SetType::Time:
      time = given;
      break;
  }
  // Stored only after EndMove, which would otherwise set this trigger for the old move.
  moveTriggerName_ = event.GetStringParamSafe(0);
  MoveToTarget(destination, time);
}

void CharacterObject::StartRotateToTarget(const EventInfo& event) {
  using SetType = ProceduralEventFormat::RotateToTargetStart_SetType;
  using TargetType = ProceduralEventFormat::RotateToTargetStart_TargetType;
  EndRotate();
  Vector3 direction{};
  switch (event.GetEnumParamSafe<TargetType>(1)) {
    case TargetType::TargetPoint:
      // Without a target the direction stays zero, and the check below returns before anything
      // turns.
      if (targetPointEnabled) direction = targetPoint + adjustPosition_ - _position();
      break;
    case TargetType::StartPoint:
      direction = actionStartPosition() - _position();
      break;
    case TargetType::ResetPoint:
      direction = actionStartRotation() * engine::Forward;
      break;
  }
  direction = OnGround(direction);
  if (NearEqual(direction, Vector3(0))) return;

  const float angle = engine::DeltaAngle(Yaw(_rotationOrigin()), Yaw(engine::LookRotation(direction)));
  const float given = event.GetFloatParamSafe(0);
  float turnSpeed = 0; // at once
  switch (event.GetEnumParamSafe<SetType>(0)) {
    case SetType::Speed:
      turnSpeed = std::abs(given);
      break;
    case SetType::Time:
      // A turn of -90 degrees in 0.5 seconds gives 180 per second: the speed is positive and the
      // sign stays in the angle.
      if (given > 0) turnSpeed = std::abs(angle) / given;
      break;
  }
  rotateTriggerName_ = event.GetStringParamSafe(0);
  RotateAngle(angle, turnSpeed);
}

// Goes to where motions that strike an opponent fit, on the line from that one to where the action began, and stops
// there too when it comes back.
void CharacterObject::AdjustDistance(bool isEnabled) {
  constexpr float strikingDistance = 5.7f;
  adjustPosition_ = {};
  if (!isEnabled) return;
  const Vector3 way = actionStartPosition() - targetPoint;
  // The shift lies on the line from the target to the start: 4 units apart it is 1.7 away from the
  // target, 7.7 apart it is 2 towards it. Later moves and turns to the target point add the same
  // shift.
  adjustPosition_ = engine::Normalized(way) * (strikingDistance - length(way));
  Set_position(_position() + adjustPosition_);
}

// The motion has carried the model away from its root: the root follows, and the next motion begins there.
void CharacterObject::SyncPosition() {
  EndMove();
  adjustPosition_ = {};
  const engine::SceneObject* node = model ? model->FindDeep("Shadow_m") : nullptr;
  // Without the node the root stays where it is, but the move has ended and the shift is gone.
  if (!node) return;
  // The place has to be read before the root moves and takes the node along.
  const Vector3 place = OnGround(node->Position());
  MoveToTarget(place, 0);
  if (animator) animator->Evaluate(0);
  // The root goes back by the offset which the node has after the evaluation: a place of (3, 0, 5)
  // and an offset of (0, 0, 1) put it at (3, 0, 4).
  MoveToTarget(place - OnGround(node->LocalPosition()), 0);
  RequestClearBonesMove();
}
