/*
 * Places an effect on a character's bone and switches parts of the face while it plays. Setup
 * finds the bone, applies the placement for the character's build, attaches the effect and
 * restarts it; Apply is called with true at the beginning and false at the end.
 */
#include "stage/effect/EffectSettings.h"

#include "stage/effect/EffectCtrl.h"
#include "stage/model/CharaModel.h"

using engine::KeepPlacement;
using engine::SceneObject;

void EffectSettings::OnCreated() {
  const auto* placements = Get<EffectAttachSettings>();
  if (placements && !placements->datas.empty()) data.attachDatas = placements->datas;
}

namespace {

EffectTarget OtherHand(EffectTarget target) {
  if (target == EffectTarget::L_Hand) return EffectTarget::R_Hand;
  return target == EffectTarget::R_Hand ? EffectTarget::L_Hand : target;
}

} // namespace

void EffectSettingsData::Setup(EffectCtrl& effect, IListener* listener, CharaModel* model) const {
  const auto find = [&](Target wanted) {
    // A listener takes precedence: if it returns null, the model isn't asked.
    return listener ? listener->GetEffectTarget(wanted) : model ? model->GetEffectTarget(wanted) : nullptr;
  };
  SceneObject* bone = find(target);
  if (!bone) return;
  SceneObject& object = effect.Object();
  if (noAttach) {
    object.SetParent(find(Target::Root), KeepPlacement::Local);
    // Set after the change of parent, which keeps the local placement and would otherwise move the
    // effect away from the bone.
    object.SetPosition(bone->Position());
    return effect.ResetPlay();
  }

  std::string key;
  bool isMirror = false;
  if (listener && !attachDatas.empty()) listener->GetAttachInfo(key, isMirror);
  if (!key.empty()) {
    engine::Vector3 position, angles, scale;
    EffectAttachSettings::Get(attachDatas, key, position, angles, scale, isMirror);
    object.SetLocalPosition(position);
    object.SetLocalEulerAngles(angles);
    object.SetLocalScale(scale);
  }
  // A mirrored pose swaps hands, so an effect for L_Hand goes to R_Hand; other targets stay.
  if (isMirror) bone = find(OtherHand(target));
  if (!bone) return;
  if (auto* owner = overrideOffsetEnabled ? bone->GetAbove<CharaModel>() : nullptr) {
    owner->SetOverrideOffsetLocalPos(overrideOffset);
  }
  // Keeping the local placement makes the values set above count relative to the bone.
  object.SetParent(bone, KeepPlacement::Local);
  effect.ResetPlay();
}

void EffectSettingsData::Apply(CharaModel& model, bool is_active) const {
  using Part = CharaModel::RendererType;
  if (texture) model.SetFaceTexture(is_active ? texture.Get() : nullptr);
  constexpr std::pair<ProcessMode, Part> hidden[] = {{ProcessMode::HideEye, Part::Eye},
                                                     {ProcessMode::HideFace, Part::Face},
                                                     {ProcessMode::HideFaceEye, Part::FaceEye},
                                                     {ProcessMode::HideFaceMouth, Part::FaceMouth}};
  // Modes combine: HideEye with HideFaceMouth is 9 and switches both parts, leaving the others
  // untouched.
  for (const auto& [mode, part] : hidden) {
    if (Has(processMode, mode)) SetVisible(model.GetRenderer(part), !is_active);
  }
  if (Has(processMode, ProcessMode::HideEyeBrow)) model.SetEyebrowsZShift(!is_active);
}

void EffectSettingsData::SetVisible(engine::Renderer* renderer, bool is_visible) {
  if (renderer) renderer->Object().SetActive(is_visible);
}
