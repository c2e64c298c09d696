/*
 * Shows a model as part of an effect and carries out the events of its animation. Enabling the
 * object clones the model, makes it a character if asked, and connects its animator. Physics steps
 * then drive the event processor, whose events arrive in OnProceduralEvent and become effects,
 * sounds or changes to the character. Disabling takes all of it down, so that the next enabling
 * starts from nothing.
 */
#include "battle/stage/EffectModelLinker.h"

#include <utility>

#include "battle/stage/InGameCharacterObject.h"
#include "engine/draw/Renderer.h"
#include "sound/SoundManagerEx.h"
#include "stage/effect/EffectCtrl.h"
#include "stage/model/CharaLayer.h"
#include "stage/objects/ProceduralEventFormat.h"
#include "stage/render/InGameQualitySettings.h"

using engine::SceneObject;

COMPONENT_FIELDS(EffectModelLinker, linkModel, linkNode, controller, animEventData, isCharacterModel)

void EffectModelLinker::OnLoadComplete() {
  // Prepares the effects of the events at loading, before the first of them is played.
  if (animEventData) PlayEffectEventFormat::CacheEffects(animEventData.Get());
}

// The model

void EffectModelLinker::OnObjectEnabled() {
  Setup();
  if (modelAnimator_) modelAnimator_->Evaluate(0); // shows its first pose at once
}

void EffectModelLinker::Setup() {
  // The instance doubles as the sign that everything is set up, so a repeated call does nothing.
  if (!linkModel || modelInstance_) return;
  // The cache holds nodes of the previous clone, which no longer belong to the model.
  cacheTransform_.Clear();
  modelInstance_ = &SceneObject::Clone(*linkModel, linkNode ? linkNode.Get() : &Object());
  if (isCharacterModel) SetupCharacter();
  if (controller) SetupAnimator();
}

// Does by hand what a character's loading would do. The model has to be cloned already, since the
// shadow is hung below it.
void EffectModelLinker::SetupCharacter() {
  character = &Object().Add<InGameCharacterObject>();
  character->model = modelInstance_; // there is no loader that would say so
  if (InGameQualitySettings::isValid()) {
    const InGameQualitySettings& quality = *InGameQualitySettings::instance();
    // A circle shadow is an object of its own and needs a template; with another shadow type none
    // is added.
    if (quality.setting().shadowType == InGameShadowType::Circle && quality.shadowTemplate) {
      SceneObject& shadow = SceneObject::Clone(*quality.shadowTemplate, modelInstance_.Get());
      character->shadowInstance = &shadow;
      character->shadowRenderer = shadow.GetBelow<engine::Renderer>();
    }
  }
  // Comes after the shadow is cloned, so that it gets the character's layer together with the
  // model.
  modelInstance_->SetLayerDeep(charaLayer);
  // Comes last, when the model, its shadow and the layer are in place.
  character->OnLoadCompleteBase();
}

void EffectModelLinker::SetupAnimator() {
  modelAnimator_ = modelInstance_->Get<engine::Animator>();
  // A model without an animator is still shown, but has no events: the processor is created
  // further down.
  if (!modelAnimator_) return;
  modelAnimator_->SetController(controller.Get());
  // The animator runs at the rate of the physics steps, the same in which OnPhysicsStep advances
  // the events.
  modelAnimator_->rate = engine::AnimatorRate::Physics;
  if (animEventData) {
    animEventProcessor = std::make_unique<AnimEventProcessor>();
    animEventProcessor->Initialize(this, animEventData.Get(), modelAnimator_.Get());
  }
  if (auto* effect = Get<EffectCtrl>()) effect->animator = modelAnimator_;
}

void EffectModelLinker::OnPhysicsStep() {
  if (animEventProcessor) animEventProcessor->OnUpdate();
}

// It may be enabled again in the same frame: then everything is new.
void EffectModelLinker::OnObjectDisabled() {
  // The processor works with the animator of the model, so it is cleared and dropped before the
  // model is destroyed.
  if (animEventProcessor) animEventProcessor->Clear();
  animEventProcessor.reset();
  // The member is emptied along with the call. Setup would otherwise take the old instance for a
  // finished one and build nothing when the object is enabled again.
  engine::Destroy(std::exchange(modelInstance_, nullptr).Get());
  engine::Destroy(std::exchange(character, nullptr).Get());
  modelAnimator_ = nullptr;
  PlayEffectEventFormat::DeleteEffects(loopEffectList_);
}

// Finds the node that an effect is to hang on. A character resolves the name itself;
// isTargetEffect matters only there. For a plain model the search runs once for a name, and a
// failed one is remembered too. A name that isn't found gives the model's root, and null comes
// back only when there is no model.
SceneObject* EffectModelLinker::GetTransform(std::string_view name, bool isTargetEffect) {
  if (!modelInstance_) return nullptr;
  if (character) return character->GetTransform(name, isTargetEffect);
  if (!cacheTransform_.ContainsKey(name)) cacheTransform_.Add(name, modelInstance_->FindDeep(name));
  SceneObject* node = cacheTransform_.Item(name).Get();
  return node ? node : modelInstance_.Get();
}

// Its events

void EffectModelLinker::Keep(const engine::Ref<EffectCtrl>& effect, bool isLoop) {
  // Effects that don't loop are left out of the list, so a delete event, which works on this list,
  // doesn't reach them.
  if (effect && isLoop) loopEffectList_.Add(effect);
}

void EffectModelLinker::PlayEventEffect(SceneObject* target, const EventInfo& event) {
  bool isLoop = false;
  Keep(PlayEffectEventFormat::OnProceduralEvent_PLAY_EFFECT(isLoop, event, target, -1, this), isLoop);
}

void EffectModelLinker::PlayEventEffectObj(const ProceduralEventData* data, SceneObject* target,
                                           const EventInfo& event) {
  bool isLoop = false;
  Keep(PlayEffectEventFormat::OnProceduralEvent_PLAY_EFFECT_OBJ(data, isLoop, event, target, -1, this), isLoop);
}

void EffectModelLinker::DeleteEventEffect(const EventInfo& event, bool isImmediate) {
  PlayEffectEventFormat::OnProceduralEvent_DELETE_EFFECT(event, loopEffectList_, isImmediate);
}

// Carries out one event of the animation. Ids that aren't handled here are ignored, and so are
// sounds while there is no sound manager.
void EffectModelLinker::OnProceduralEvent(ProceduralEventProcessor& processor, const EventInfo& event) {
  using enum ProceduralEventFormat::ID;
  const ProceduralEventData* data = processor.eventData();
  const auto sounds = SoundManagerEx::instance();
  switch (ProceduralEventFormat::ID(event.enumValue)) {
    case PLAY_EFFECT:
      return PlayEventEffect(modelInstance_.Get(), event);
    case PLAY_EFFECT_OBJ:
    case PLAY_EFFECT_OBJ_CEO_LV:
      // The objects of these events come with the processor's event data, so nothing can be played
      // without it.
      if (data) PlayEventEffectObj(data, modelInstance_.Get(), event);
      return;
    case DELETE_EFFECT:
    case DELETE_EFFECT_IMMEDIATE:
      return DeleteEventEffect(event, event.enumValue == int32_t(DELETE_EFFECT_IMMEDIATE));
    case PLAY_SE:
      if (sounds) sounds->PlaySE(event.GetStringParamSafe(0));
      return;
    case PLAY_SE_OBJ:
      if (engine::Object* clip = event.GetObjectParamSafe(0, processor); clip && sounds) sounds->PlaySE(clip);
      return;
    case SET_ALPHA:
    case SET_ALPHA_FADE:
      // Fading is left to the character; a plain model ignores it.
      if (character) character->OnProceduralEvent(processor, event);
      return;
    case SET_MODEL_VISIBLE:
      // Events meant for something other than the model itself are passed over.
      if (!character || event.GetIntParamSafe(0) != int32_t(ProceduralEventFormat::SetModelVisible_Type::Self)) return;
      // The flag means off, so true clears it and false sets it. Just the Event flag changes, and
      // reasons to hide the model that are kept under other flags stay as they are.
      if (event.GetBoolParamSafe(1)) {
        character->DisableRendererOffFlag(RendererOffFlag::Event);
      } else {
        character->EnableRendererOffFlag(RendererOffFlag::Event);
      }
      return;
    default:
      return;
  }
}
