#pragma once

#include <memory>
#include <string>

#include "core/collections/Dictionary.h"
#include "core/events/AnimEventProcessor.h"
#include "engine/motion/AnimatorController.h"
#include "stage/effect/EffectManagerEx.h"
#include "stage/objects/PlayEffectEventFormat.h"

class EffectCtrl;
class InGameCharacterObject;

// Brings a model into an effect, often a character of the battle, and plays its motions there. Their events may show
// further effects and play sounds. The model lives as long as the effect plays.
class EffectModelLinker : public engine::Component,
                          public IEffectLoadComplete,
                          public IPlayEffectEventFormat,
                          public IProceduralEventProcessor {
 public:
  using EventInfo = ProceduralEventData::EventInfo;

  engine::Ref<engine::SceneObject> linkModel;
  engine::Ref<engine::SceneObject> linkNode;          // what it hangs on; the linker's own object without one
  engine::Ref<engine::AnimatorController> controller; // of its motions; the effect waits for these
  engine::Ref<AnimEventData> animEventData;
  bool isCharacterModel = true; // it becomes a character of the battle

  // While it plays; null for other models.
  engine::Ref<InGameCharacterObject> character;
  std::unique_ptr<AnimEventProcessor> animEventProcessor;

  void OnLoadComplete() override; // loads what the events will show

  // A node of the model, or its top object.
  engine::SceneObject* GetTransform(std::string_view name, bool isTargetEffect = false) override;
  virtual void PlayEventEffect(engine::SceneObject* target, const EventInfo& event);
  virtual void PlayEventEffectObj(const ProceduralEventData* data, engine::SceneObject* target, const EventInfo& event);
  virtual void DeleteEventEffect(const EventInfo& event, bool isImmediate);
  void OnProceduralEvent(ProceduralEventProcessor& processor, const EventInfo& event) override;

  void OnObjectEnabled() override;
  void OnPhysicsStep() override;
  void OnObjectDisabled() override;

 private:
  void Setup();
  void SetupCharacter();
  void SetupAnimator();
  void Keep(const engine::Ref<EffectCtrl>& effect, bool isLoop);

  engine::Ref<engine::SceneObject> modelInstance_;
  engine::Ref<engine::Animator> modelAnimator_;
  Kavik::Collections::Dictionary<std::string, engine::Ref<engine::SceneObject>> cacheTransform_; // null for no node
  PlayEffectEventFormat::EffectList loopEffectList_;

  COMPONENT_CLASS(EffectModelLinker, Component)
};
