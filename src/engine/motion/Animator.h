#pragma once

#include <memory>
#include <string_view>
#include <vector>

#include "engine/motion/BodyBones.h"
#include "engine/motion/MotionLayer.h"
#include "engine/objects/Component.h"

namespace engine {

// When an animator makes its steps: once a frame behind the tasks, or once a physics step behind its hook.
enum class AnimatorRate : int32_t { Frame, Physics };
ENUM_NAMES(AnimatorRate, Frame, Physics)

// Plays the states of a controller on its object and all below it. Begins anew whenever it is activated, with the first
// states and the parameters as they were at first.
//
// A step goes: states and fades; the pose; what behaviours, clips' events and root motion tell; hands and looks. What
// Play and CrossFade ask for counts from the next step on: Evaluate(0) makes one at once.
class Animator : public Component {
 public:
  float speed = 1;
  AnimatorRate rate = AnimatorRate::Frame;
  // Whether it moves its object as its clips say. Where an IRootMotionHandler stands beside it, that one does.
  bool appliesRootMotion = false;
  BodyBones body;

  AnimatorController* Controller() const { return controller_.Get(); }
  // Begins anew with it.
  void SetController(AnimatorController* controller);
  // Looks up again what the clips move, after objects got other places below it.
  void Rebind();

  // Layers are counted from the lowest, which is 0; one that isn't there has no state.
  int LayerCount() const { return int(Layers().size()); }
  std::string_view LayerName(int layer) const;
  void SetLayerWeight(int layer, float weight); // not of the lowest

  bool HasState(MotionName state, int layer = 0) const;
  // Goes over to the state within so many seconds; it starts at a time of its clip, in seconds.
  bool CrossFade(MotionName state, float fadeSeconds, int layer = 0, float startSeconds = 0);
  // At once, from a time in runs of the clip.
  bool Play(MotionName state, int layer = 0, float startTime = 0);
  void Evaluate(float seconds);
  float StepSeconds() const; // of the steps in which it goes on by itself

  StateMoment Current(int layer = 0) const;
  StateMoment Next(int layer = 0) const; // empty when no fade is under way
  bool IsFading(int layer = 0) const;
  float FadeShare(int layer = 0) const; // 0 to 1
  AnimationClip* CurrentClip(int layer = 0) const;

  // Parameters. Those that aren't there read 0 and can't be set.
  float GetFloat(MotionName name);
  int32_t GetInt(MotionName name) { return int32_t(GetFloat(name)); }
  bool GetBool(MotionName name) { return GetFloat(name) != 0; }
  void SetFloat(MotionName name, float value);
  void SetInt(MotionName name, int32_t value) { SetFloat(name, float(value)); }
  void SetBool(MotionName name, bool value) { SetFloat(name, value); }
  void SetTrigger(MotionName name) { SetFloat(name, 1); }
  void ResetTrigger(MotionName name) { SetFloat(name, 0); }

  // How the last step would move its object: in the world, and as a turn from where it stood.
  const Vector3& DeltaPosition() const { return deltaPosition_; }
  const Quaternion& DeltaRotation() const { return deltaRotation_; }

  // Goals count for one step: an IIkHandler sets them each time.
  bool IsHuman() const { return body.head && body.leftArm.hand && body.rightArm.hand; }
  HandGoal& GoalOf(Hand hand) { return hand == Hand::Left ? leftHand_ : rightHand_; }
  LookGoal& Look() { return look_; }

  template <class T>
  std::vector<T*> Behaviours() const;

  void OnObjectEnabled() override;
  void OnObjectDisabled() override;

 private:
  using Layer = MotionLayer;

  void Start();
  // None once the controller is gone.
  const std::vector<std::unique_ptr<Layer>>& Layers() const;
  Layer* LayerAt(int layer) const;
  void WritePose();
  void FindDeltas();
  void TellStates();
  void TellEvents(const std::vector<Layer::Played>& played);
  void MoveRoot();
  void SolveGoals();
  void LookAtGoal();
  void PutBackLook();

  Ref<AnimatorController> controller_;
  Ref<const StateMachine> states_; // that the layers come from
  std::vector<std::unique_ptr<Layer>> layers_;
  MotionParameters parameters_;
  Puppet puppet_;
  Pose pose_; // of all layers, where there are several
  Vector3 deltaPosition_;
  Quaternion deltaRotation_;
  HandGoal leftHand_, rightHand_;
  LookGoal look_;
  std::vector<std::pair<Ref<SceneObject>, Quaternion>> turnedByLook_; // and how they stood before
  bool isSolving_ = false;

  COMPONENT(Animator, Component, controller_, speed, rate, appliesRootMotion, body)
};

// Stands beside an animator and moves the object in its place.
class IRootMotionHandler {
 public:
  virtual void OnRootMotion(Animator& animator) = 0;

 protected:
  ~IRootMotionHandler() = default;
};

// Stands beside an animator and says where hands and looks go, after each pose. Called in the order of the components.
class IIkHandler {
 public:
  virtual void OnIKPass(Animator& animator) = 0;

 protected:
  ~IIkHandler() = default;
};

template <class T>
std::vector<T*> Animator::Behaviours() const {
  std::vector<T*> found;
  for (const auto& layer : Layers()) {
    layer->ForBehaviours([&](StateBehaviour& behaviour) {
      if (auto* fitting = dynamic_cast<T*>(&behaviour)) found.push_back(fitting);
    });
  }
  return found;
}

} // namespace engine
