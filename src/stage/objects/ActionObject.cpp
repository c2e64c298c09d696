/*
 * Runs a stage object's actions one after another on its animator. ActBase ends the action under
 * way, records where the new one starts and fades to its motion; the event processor then reports
 * state changes to OnChangeMotionCallback, which leads back to ActIdle through OnEndMotion.
 * Physics steps drive the processor, and procedural events can set animator parameters, root
 * motion or a turn back. EndAction undoes all of these, so whatever else an action is made to
 * change needs its undoing there.
 */
#include "stage/objects/ActionObject.h"

#include "core/collections/KavikListEx.h"
#include "engine/device/Clock.h"
#include "engine/math/Scalars.h"
#include "stage/effect/EffectCtrl.h"
#include "stage/objects/AnimatorMoveTransfer.h"
#include "stage/objects/ObjectLoader.h"
#include "stage/objects/ProceduralEventFormat.h"

using engine::Quaternion;
using engine::Vector3;

namespace {

// A name is kept once however often an action sets it, so EndAction undoes each parameter a single
// time.
void Remember(Kavik::Collections::List<std::string>& names, std::string_view name) {
  if (!KavikListEx::Contains(names, std::string(name))) names.Add(std::string(name));
}

} // namespace

ActionObject::ActionObject() = default;
ActionObject::~ActionObject() = default;

// Life

void ActionObject::Initialize() {
  StageObject::Initialize();
  animEventProcessor = std::make_unique<AnimEventProcessor>();
}

void ActionObject::OnLoadComplete() {
  StageObject::OnLoadComplete();
  AnimEventData* events = nullptr;
  if (loader) {
    animator = loader->animator;
    events = loader->animEventData.Get();
  }
  if (animator) {
    animator->rate = engine::AnimatorRate::Physics;
    animator->appliesRootMotion = true;
    // An animator beside this component tells it by itself.
    if (&animator->Object() != &Object()) animator->Object().GetOrAdd<Kavik::AnimatorMoveTransfer>().SetOwner(this);
  }
  if (animEventProcessor && animator) {
    // A processor that already has event data is not set up again, but the callback is set either
    // way.
    if (animEventProcessor->animEventDataList.Count() == 0)
      animEventProcessor->Initialize(this, events, animator.Get());
    animEventProcessor->onChangeMotionCallback = {this, &ActionObject::OnChangeMotionCallback};
  }
  // The id starts out as Idle, for which ActIdle would return without playing anything. Dirty gets
  // past that check and past the one for None in EndAction.
  actionID = ActionID::Dirty;
  EndAction();
  ActIdle();
}

void ActionObject::OnObjectEnabled() {
  StageObject::OnObjectEnabled();
  if (animEventProcessor && animator) animEventProcessor->OnObjectEnabled();
}

// The animator goes by the physics steps, and so do its events.
void ActionObject::OnPhysicsStep() {
  if (animator && animator->Controller()) UpdateMotion();
}

void ActionObject::UpdateMotion() {
  if (animEventProcessor && animator) animEventProcessor->OnUpdate();
}

// Motions

int32_t ActionObject::GetMotionHash(std::string_view motionName) const {
  return engine::MotionHash(motionName);
}

bool ActionObject::IsPlayingMotion(std::string_view motionName) const {
  if (!isInitialized || !animator || !animator->Controller() || !animator->IsRunning()) return false;
  const int32_t changing = animEventProcessor ? animEventProcessor->GetChangingStateHash(0) : 0;
  // The state that the processor is changing to counts first, then the target of a running fade,
  // then the current state.
  const int32_t playing = changing != 0           ? changing
                          : animator->IsFading(0) ? animator->Next(0).nameHash
                                                  : animator->Current(0).nameHash;
  return playing == GetMotionHash(motionName);
}

// One that the animator lacks ends at once: the processor sees the state before it again.
void ActionObject::PlayMotion(std::string_view motionName, float transitionDuration) {
  if (!animator || !animator->Controller()) return;
  const int32_t hash = GetMotionHash(motionName);
  animator->CrossFade(hash, transitionDuration);
  // A step of no time lets the animator take up the fade before the processor is told of the new
  // state.
  animator->Evaluate(0);
  if (animEventProcessor) animEventProcessor->OnChangeMotion(hash);
}

void ActionObject::OnChangeMotionCallback(int32_t stateNameHash, int /*layerIndex*/) {
  // Repeated reports of one state are dropped, so the end of a motion is handled once per arrival.
  if (std::exchange(prevStateNameHash_, stateNameHash) == stateNameHash) return;
  if (stateNameHash == GetMotionHash(MotionName::Idle) || stateNameHash == GetMotionHash(MotionName::End)) {
    OnEndMotion();
  }
}

// Actions

float ActionObject::Yaw(const Quaternion& rotation) {
  return engine::ToEuler(rotation).y;
}

bool ActionObject::IsActable(int32_t newActionID) const {
  // The condition of the class has to hold in any case. Beyond it, a running action gives way only
  // if one of the two flags is set.
  return IsActable_(newActionID) && (isChangeableAction || isCancelableToAll || actionID == ActionID::None);
}

void ActionObject::ActBase(int32_t newActionID, std::string_view motionName, ActBaseFlag flag,
                           float transitionDuration) {
  // The old action has to end first: after OnActBaseStart, EndAction would wipe the flags that the
  // new one has just set.
  EndAction();
  actionID = newActionID;
  OnActBaseStart(motionName, flag);
  // With DontReplayMotion the action changes, but a motion that already plays is not started
  // afresh.
  if (motionName.empty() || (Has(flag, ActBaseFlag::DontReplayMotion) && IsPlayingMotion(motionName))) return;
  PlayMotion(motionName, transitionDuration);
}

void ActionObject::OnActBaseStart(std::string_view /*motionName*/, ActBaseFlag flag) {
  if (Has(flag, ActBaseFlag::IsChangeableAction)) isChangeableAction = true;
  // The start is recorded even without the reset flag, because a ROTATE_RESET_TIME event can ask
  // for a turn back later in the action.
  SetActionStartTransform(_position(), _rotation());
  if (Has(flag, ActBaseFlag::ResetTransformEndAction)) isResetPositionActionStart = isResetRotateActionStart = true;
}

void ActionObject::SetActionStartTransform(const Vector3& position, const Quaternion& rotation) {
  actionStartPosition_ = position;
  actionStartRotation_ = rotation;
}

void ActionObject::ActIdle(float transitionDuration) {
  if (actionID == ActionID::Idle) return;
  ActBase(ActionID::Idle, idleMotionName, ActBaseFlag::DontReplayMotion | ActBaseFlag::IsChangeableAction,
          transitionDuration);
}

void ActionObject::ActGeneral(std::string_view motionName) {
  ActBase(ActionID::General, motionName, ActBaseFlag::ResetTransformEndAction, 0);
}

// A second call in a row does nothing, since the id is None by then. CharacterObject relies on
// that when it begins to run.
void ActionObject::EndAction() {
  if (!isInitialized || actionID == ActionID::None) return;
  if (animEventProcessor) animEventProcessor->ExecuteEndEvent(-1, true);
  isChangeableAction = isCancelableToAll = disableVelocityReset = false;
  animatorMoveRate = 1;
  actionID = ActionID::None;
  EndMove();
  EndRotate();
  SetApplyRootMotion(true);
  PlayEffectEventFormat::DeleteEffects(loopEffectList_);

  if (animator) {
    // EndMove and EndRotate of a CharacterObject may have set triggers just above. Their names are
    // in the list by now, so they are reset with the rest and none stays pending for the next
    // action.
    for (const std::string& name : triggerNameList_) animator->ResetTrigger(name);
    for (const std::string& name : boolNameList_) animator->SetBool(name, false);
  }
  triggerNameList_.Clear();
  boolNameList_.Clear();

  // Each request is cleared as it is read, so it holds for one action only.
  if (std::exchange(isResetPositionActionStart, false)) Set_position(actionStartPosition_);
  const float time = std::exchange(resetRotateTime, 0);
  if (!std::exchange(isResetRotateActionStart, false)) return;
  if (time > 0) {
    const float turn = engine::DeltaAngle(Yaw(_rotationOrigin()), Yaw(actionStartRotation_));
    // The turn is spread over the given time: 90 degrees in 0.5 seconds make 180 degrees per
    // second. EndRotate has to come before this, or it would end this turn as well.
    RotateAngle(turn, std::abs(turn) / time);
  } else {
    Set_rotationOrigin(actionStartRotation_);
  }
}

// The animator

void ActionObject::SetApplyRootMotion(bool enable) {
  if (animator) animator->appliesRootMotion = enable;
}

bool ActionObject::IsApplyRootMotion() const {
  return animator && animator->appliesRootMotion;
}

void ActionObject::OnRootMotion(engine::Animator& mover) {
  if (!IsApplyRootMotion()) return;
  // The way of one physics step becomes a speed: 0.1 units in a step of 0.02 seconds add 5 per
  // second at a rate of 1, and 2.5 at a rate of 0.5.
  _velocity += mover.DeltaPosition() * (animatorMoveRate / engine::Clock::Current().FixedStep());
  SetRotationSmooth(_rotation() * mover.DeltaRotation());
}

void ActionObject::SetAnimatorTrigger(std::string_view triggerName) {
  if (!animator) return;
  // The name is noted so that EndAction can reset a trigger which no transition has used up.
  Remember(triggerNameList_, triggerName);
  animator->SetTrigger(triggerName);
}

void ActionObject::SetAnimatorBool(std::string_view paramName, bool flag) {
  if (!animator) return;
  Remember(boolNameList_, paramName);
  animator->SetBool(paramName, flag);
}

void ActionObject::OnProceduralEvent(ProceduralEventProcessor& processor, const EventInfo& event) {
  using enum ProceduralEventFormat::ID;
  switch (static_cast<ProceduralEventFormat::ID>(event.enumValue)) {
    case ROTATE_RESET_TIME:
      // Nothing turns yet: EndAction reads both values, and with a time of 0 it sets the start
      // rotation at once.
      isResetRotateActionStart = true;
      resetRotateTime = event.GetFloatParamSafe(0);
      break;
    case APPLY_ROOT_MOTION:
      SetApplyRootMotion(event.GetBoolParamSafe(0));
      break;
    case SET_ANIMATOR_TRIGGER:
      SetAnimatorTrigger(event.GetStringParamSafe(0));
      break;
    case SET_ANIMATOR_BOOL:
      SetAnimatorBool(event.GetStringParamSafe(0), event.GetBoolParamSafe(0));
      break;
    default:
      StageObject::OnProceduralEvent(processor, event);
  }
}
