#pragma once

#include "stage/objects/ActionObject.h"

class CharacterLoader;

// An action object that is a character: it can be seen through, has a shadow, runs, and goes and turns to a target.
class CharacterObject : public ActionObject {
 public:
  struct CharacterActionID {
    static constexpr int32_t Move = ActionID::Max, Max = Move + 1;
  };
  enum class MoveType { None, Velocity, Max };
  struct CharacterMotionName {
    static constexpr std::string_view Run = "run";
  };

  static inline float speed = 1; // of the animator in every action

  engine::Vector3 targetPoint{}; // where it goes and looks, while it is enabled
  bool targetPointEnabled = false;
  engine::Ref<StageObject> targetObject; // each action begins with its place as the target point
  engine::Ref<engine::Renderer> shadowRenderer;
  engine::Ref<engine::SceneObject> shadowInstance;
  MoveType moveType = MoveType::None;
  bool moveAutoRotation = false; // looks where it runs
  bool alphaResetFlag = true;    // the end of an action makes it solid again
  engine::Ref<engine::SceneObject> shadowTransform;
  engine::Ref<engine::SceneObject> headTransform;
  engine::Vector3 headPosition{}; // when it was loaded
  engine::Ref<engine::SceneObject> bodyTransform;

  // 0 can't be seen. The effects that last have both.
  float alpha() const { return alpha_; }
  void SetAlpha(float alpha);
  float effectAlpha() const { return effectAlpha_; }
  void SetEffectAlpha(float alpha);
  virtual void UpdateAlpha();

  CharacterLoader* characterLoader() const; // null when another one loaded it

  // Runs on until the next action; x and z count. With a motion that moves it only the direction does.
  virtual void CallMoveVelocity(const engine::Vector3& moveVelocity, bool isAutoRotation = true);
  virtual void ActMoveVelocity(const engine::Vector3& moveVelocity, bool isAutoRotation = true);
  virtual void UpdateMoveVelocity(const engine::Vector3& moveVelocity);

  virtual void UpdateTargetPoint();
  virtual void SetTargetPoint(const engine::Vector3& position, bool enabled);
  virtual void SetTargetObject(StageObject* target) { targetObject = target; }
  virtual void LookAtTarget(bool smooth = false);
  virtual void LookAtTarget(const StageObject& target, bool smooth = false);

  void VisibleShadow(bool enable);
  void SetOutline(float value);
  void SetOutlineOffset(float value);
  // Hair and clothes come to rest after a leap to another place.
  virtual void RequestClearBonesMove() {}

  void Initialize() override;
  void OnLoadComplete() override;
  void EndMove() override;
  void EndRotate() override;
  void UpdateRendererOff() override;
  void EndAction() override;
  void ActBase(int32_t newActionID, std::string_view motionName, ActBaseFlag flag, float transitionDuration) override;
  void OnActBaseStart(std::string_view motionName, ActBaseFlag flag) override;
  void OnProceduralEvent(ProceduralEventProcessor& processor, const EventInfo& event) override;

 private:
  void StartMoveToTarget(const ProceduralEventProcessor& processor, const EventInfo& event);
  void StartRotateToTarget(const EventInfo& event);
  void AdjustDistance(bool isEnabled);
  void SyncPosition();

  float alpha_ = 1;
  float effectAlpha_ = 1;
  std::string moveTriggerName_;      // set in the animator when it has arrived,
  std::string rotateTriggerName_;    // when it has turned
  engine::Vector3 adjustPosition_{}; // what movements to the target point add to it

  COMPONENT(CharacterObject, ActionObject)
};
