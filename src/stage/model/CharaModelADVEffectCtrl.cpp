/*
 * Keeps the looping effects that motion events start on one model, any number side by side. A play
 * event has the model make its controller first; a delete event does nothing while there is none.
 * The controller is itself the listener that creates the effects and tells them where to attach.
 */
#include "stage/model/CharaModelADVEffectCtrl.h"

#include <algorithm>

#include "stage/effect/EffectManager.h"
#include "stage/model/CharaModel.h"
#include "stage/model/ModelParams.h"
#include "stage/model/QuorinResourceUtility.h"

namespace {

// Cuts the name from "(Clone)" on before it is turned into an id, as instances carry that suffix.
int32_t ModelIdOf(std::string name) {
  if (const size_t clone = name.find("(Clone)"); clone != std::string::npos) name.erase(clone);
  return QuorinResourceUtility::ToModelId(name);
}

// An event without an object gives an empty name, which Play ignores but Stop takes to mean all
// effects.
std::string EffectNameOf(const ProceduralEventData& data, const ProceduralEventData::EventInfo& event_info) {
  const engine::Object* effect = event_info.GetObjectParamSafe(0, data);
  return effect ? effect->Name() : "";
}

} // namespace

CharaModelADVEffectCtrl::CharaModelADVEffectCtrl(CharaModel& model)
    : charaModel_(model), modelID_(ModelIdOf(model.Name())) {}

void CharaModelADVEffectCtrl::ADV_PLAY_EFFECT(CharaModel* model, const ProceduralEventData& data,
                                              const ProceduralEventData::EventInfo& event_info) {
  if (!model) return;
  model->CreateADVEffectCtrl();
  model->advEffectCtrl->Play(EffectNameOf(data, event_info));
}

void CharaModelADVEffectCtrl::ADV_DELETE_EFFECT(CharaModel* model, const ProceduralEventData& data,
                                                const ProceduralEventData::EventInfo& event_info) {
  if (model && model->advEffectCtrl) model->advEffectCtrl->Stop(EffectNameOf(data, event_info));
}

void CharaModelADVEffectCtrl::EndAction(CharaModel& model) {
  if (model.advEffectCtrl) model.advEffectCtrl->Stop();
}

void CharaModelADVEffectCtrl::Play(const std::string& name) {
  if (name.empty()) return;
  // A fresh holder for each call means that no effect replaces another. The same looping name
  // played twice gives two entries, and Stop ends both.
  CharaModelADVEffect effect;
  effect.Play(this, name, &charaModel_);
  if (effect.loopEffect) effects_.push_back(std::move(effect));
}

void CharaModelADVEffectCtrl::Stop(const std::string& name) {
  std::erase_if(effects_, [&](CharaModelADVEffect& effect) {
    const bool isMeant = name.empty() || effect.loopEffectName == name;
    // This has to happen before the entry is erased, since it needs the entry's effect to switch
    // the settings off.
    if (isMeant) effect.StopLoop(&charaModel_);
    return isMeant;
  });
}

void CharaModelADVEffectCtrl::SetAlpha(float alpha) {
  for (CharaModelADVEffect& effect : effects_) effect.SetLoopEffectAlpha(alpha, true);
}

bool CharaModelADVEffectCtrl::IsManaged(const EffectCtrl& effect) const {
  return std::ranges::any_of(effects_, [&](const auto& managed) { return managed.loopEffect.Get() == &effect; });
}

engine::SceneObject* CharaModelADVEffectCtrl::GetEffectTarget(EffectSettingsData::Target target) {
  return charaModel_.GetEffectTarget(target);
}

engine::Ref<EffectCtrl> CharaModelADVEffectCtrl::CreateEffect(const std::string& name) {
  return EffectManager::isValid() ? EffectManager::instance()->Create(name) : nullptr;
}

void CharaModelADVEffectCtrl::GetAttachInfo(std::string& key, bool& is_mirror) {
  const ModelPhysique physique = ModelParams::GetPhysique(modelID_);
  // An unknown physique gives an empty key here, whereas CharaModelAdv falls back to f16.
  key = physique == ModelPhysique::Unknown ? "" : engine::EnumName(physique);
  is_mirror = false;
}
