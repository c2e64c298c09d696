#pragma once

#include <cstdint>
#include <memory>
#include <span>
#include <string_view>
#include <vector>

#include "core/collections/List.h"
#include "core/events/AnimEventData.h"
#include "core/events/ProceduralEventProcessor.h"
#include "engine/base/Callback.h"
#include "engine/motion/Animator.h"

class AnimEventStateHook;

// Fires the events of an animator's states and clips in step with it, layer by layer: those at the start of a motion
// when it begins, the others when their time has come, in each run of a looping one, and those at the end when the
// next one begins or ExecuteEndEvent says so. Its owner steps it, or the states do where they have AnimEventStateHooks.
class AnimEventProcessor final : public ProceduralEventProcessor {
 public:
  AnimEventProcessor();
  ~AnimEventProcessor() override;

  Kavik::Collections::List<engine::Ref<AnimEventData>> animEventDataList; // events of later ones fire first
  engine::Ref<engine::Animator> animator;
  bool singleEventMode = false; // of several data with events for a state only the last counts
  // Told of each state that it follows, after the end of the one before and before its first events.
  engine::Callback<void(int32_t stateNameHash, int layerIndex)> onChangeMotionCallback;
  engine::Ref<AnimEventData> currentAnimEventData; // that the event comes from, while the owner is told

  // Layers are followed as told, without a list only the lowest.
  void Initialize(IProceduralEventProcessor* newOwner, AnimEventData* data, engine::Animator* newAnimator,
                  std::span<const int> eventLayers = {});
  void Initialize(IProceduralEventProcessor* newOwner, std::span<AnimEventData* const> datas,
                  engine::Animator* newAnimator, std::span<const int> eventLayers = {}, bool isSingleEventMode = false);
  void Clear() override;

  void OnUpdate() override;
  void OnUpdateStateMachine() { OnUpdateEvent(); }
  void OnObjectEnabled() override { AttachHooks(); }

  // Fades to a state and follows it at once. It starts at a time of its motion, in seconds: of the events before that
  // only those at the very start fire.
  void ChangeMotion(engine::MotionName state, float transitionDuration, int layerIndex = 0, float fixedTime = 0);
  // The same for a fade that the caller has begun.
  void OnChangeMotion(engine::MotionName state, int layerIndex = 0, float fixedTime = 0);
  // Where such a change leads, until the animator has gone on from there; 0 without one.
  int32_t GetChangingStateHash(int layerIndex) const;

  // Silences a layer until the next such change; -1 for all layers.
  void SetDisableToNextChangeMotion(int layerIndex) { SetDisabled(layerIndex, true); }
  void ResetDisableToNextChangeMotion(int layerIndex) { SetDisabled(layerIndex, false); }
  // Ends the motion as far as events go, with those at its end; -1 for all layers. One that is just about to begin goes
  // on.
  void ExecuteEndEvent(int layerIndex, bool isDisableToNextChange);

  ProceduralEventData* eventData() const override { return currentAnimEventData.Get(); }
  engine::Object* GetObject(std::string_view name) const override;

 private:
  struct LayerInfo;

  void AddLayer(int layerIndex);
  void AttachHooks();
  void SetDisabled(int layerIndex, bool isDisabled);
  void OnUpdateEvent();
  void UpdateLayer(LayerInfo& layer);

  // These answer false when the owner has meanwhile changed what they are at work on.
  bool ChangeState(LayerInfo& layer, int32_t stateHash, bool isByCode, float fixedTime);
  bool FinishState(LayerInfo& layer);
  bool ProgressState(LayerInfo& layer, const engine::StateMoment& state, float addedSeconds);
  bool ExecuteEvents(LayerInfo& layer, float time, int loop);

  void CollectEvents(LayerInfo& layer) const;
  const engine::AnimationClip* ClipOf(const LayerInfo& layer) const;

  std::vector<std::shared_ptr<LayerInfo>> layerInfos_; // shared by who is at work on one while it is replaced
  engine::Ref<AnimEventStateHook> hook_;               // one of those that drive it
  bool isExistStateMachine_ = false;                   // there are some
};

// Stands on states of a controller whose events are to fire within the animator's own steps.
class AnimEventStateHook final : public engine::StateBehaviour {
 public:
  engine::Ref<AnimEventProcessor> animEventProcessor;

  void OnStateEntered(engine::Animator& animator, const engine::StateMoment& moment, int layer) override;
  void OnStateUpdated(engine::Animator& animator, const engine::StateMoment& moment, int layer) override;
};
