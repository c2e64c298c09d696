#pragma once

#include "core/events/AnimEventProcessor.h"
#include "stage/objects/StageObject.h"

enum class ActBaseFlag : int32_t {
  None = 0,
  DontReplayMotion = 1,
  IsChangeableAction = 2,
  ResetTransformEndAction = 4
};
template <>
inline constexpr bool IsFlags<ActBaseFlag> = true;

// A stage object with an animator. It does one action at a time; to each belongs a motion, whose events it carries out.
// What an action changed is as before when it ends. When the animator comes to the state "idl_01" or "end" it idles:
// every state of an action has to lead to one of these.
class ActionObject : public StageObject, public engine::IRootMotionHandler {
 public:
  static constexpr float defaultMotionTransitionDuration = 0.1f; // seconds

  using ActBaseFlag = ::ActBaseFlag;
  // Derived classes count theirs on from Max.
  struct ActionID {
    static constexpr int32_t Dirty = -2, None = -1, Idle = 0, General = 1, Max = 2;
  };
  struct MotionName {
    static constexpr std::string_view End = "end", Idle = "idl_01";
  };

  ActionObject();
  ~ActionObject() override;

  engine::Ref<engine::Animator> animator;
  std::unique_ptr<AnimEventProcessor> animEventProcessor; // once it is initialized
  float animatorMoveRate = 1;                             // of the way that its motions go
  int32_t actionID = ActionID::Idle;
  bool isChangeableAction = false;         // any other action may follow,
  bool isCancelableToAll = false;          // or may break it off
  bool isResetPositionActionStart = false; // at the end it goes back to where it began
  bool isResetRotateActionStart = false;
  float resetRotateTime = 0; // seconds
  std::string idleMotionName{MotionName::Idle};

  void Initialize() override;
  void OnLoadComplete() override;

  // Motions are states of the animator's lowest layer.
  virtual bool IsPlayingMotion(std::string_view motionName) const; // or on its way to it
  virtual void PlayMotion(std::string_view motionName, float transitionDuration);
  virtual int32_t GetMotionHash(std::string_view motionName) const;

  virtual bool IsActable(int32_t newActionID) const;
  virtual bool IsActable_(int32_t /*newActionID*/) const { return isInitialized; }
  // Ends the action under way and begins another. Without a motion the last one goes on.
  virtual void ActBase(int32_t newActionID, std::string_view motionName, ActBaseFlag flag, float transitionDuration);
  virtual void OnActBaseStart(std::string_view motionName, ActBaseFlag flag);
  virtual void ActIdle(float transitionDuration = defaultMotionTransitionDuration);
  virtual void ActGeneral(std::string_view motionName);
  virtual void EndAction();
  // Where it goes back to.
  virtual void SetActionStartTransform(const engine::Vector3& position, const engine::Quaternion& rotation);
  const engine::Vector3& actionStartPosition() const { return actionStartPosition_; }
  const engine::Quaternion& actionStartRotation() const { return actionStartRotation_; }

  virtual void SetApplyRootMotion(bool enable);
  virtual bool IsApplyRootMotion() const;
  void OnRootMotion(engine::Animator& mover) override;

  // Until the action ends.
  virtual void SetAnimatorTrigger(std::string_view triggerName);
  virtual void SetAnimatorBool(std::string_view paramName, bool flag);

  virtual void UpdateMotion();
  virtual void OnChangeMotionCallback(int32_t stateNameHash, int layerIndex);
  virtual void OnEndMotion() { ActIdle(); }

  void OnProceduralEvent(ProceduralEventProcessor& processor, const EventInfo& event) override;
  void OnObjectEnabled() override;
  void OnPhysicsStep() override;

 protected:
  static float Yaw(const engine::Quaternion& rotation); // degrees

  engine::Vector3 actionStartPosition_{};
  engine::Quaternion actionStartRotation_;

 private:
  Kavik::Collections::List<std::string> triggerNameList_;
  Kavik::Collections::List<std::string> boolNameList_;
  int32_t prevStateNameHash_ = 0;

  COMPONENT(ActionObject, StageObject)
};
