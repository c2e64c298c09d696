/*
 * Passes what a story asks of one character on to its model, and keeps what has to outlast the
 * model's absence. Nearly all goes through charaModel(), which is null until the load is over, so
 * a command given earlier is dropped unless it concerns place or alpha. Initialize comes first,
 * then the load, then OnLoadEnd. The place a story knows and the place of the object differ by
 * positionOffset_, which SetPosition adds and GetPosition takes away.
 */
#include "stage/story/AdventureCharacterObject.h"

#include "engine/device/Clock.h"
#include "engine/math/Scalars.h"
#include "stage/effect/EffectManager.h"
#include "stage/model/CharaModel.h"
#include "stage/model/CharaModelAdv.h"
#include "stage/model/CharaModelAnimationEventProcessor.h"
#include "stage/model/ModelParams.h"
#include "stage/model/QuorinResourceUtility.h"
#include "stage/rig/Swinger.h"
#include "stage/story/IAdventureFacade.h"

using engine::SceneObject;
using engine::Vector3;

// Must run before the load, which takes modelID from here; ApplyHeightAdjust asks the facade for a
// height.
void AdventureCharacterObject::Initialize(const std::string& model_name, const std::string& talk_name,
                                          IAdventureFacade& facade) {
  modelID = QuorinResourceUtility::ToModelId(model_name);
  talkName = talk_name;
  facade_ = &facade;
}

CharaModel* AdventureCharacterObject::charaModel() const {
  // Searched for again on each call until it is found, so callers needn't know when the load ends.
  if (!charaModel_) charaModel_ = Object().GetBelow<CharaModel>();
  return charaModel_.Get();
}

void AdventureCharacterObject::OnLoadEnd() {
  SetFace(FaceType::Normal, false, 1);
  // Needs the head of the loaded model, so it can't be worked out sooner.
  ApplyHeightAdjust();
  ApplyAlpha(alpha_); // as it was told meanwhile
}

// Places

namespace {

// What swings begins anew where the character stands now.
void SettleSwinging(CharaModel* model) {
  if (!model || !model->swinger) return;
  model->swinger->data.ClearBonesMove();
  model->ClearSwingerBonesMove();
}

} // namespace

void AdventureCharacterObject::SetPosition(const Vector3& position) {
  constexpr float unseen = 1e-5f;
  const Vector3 target = position + positionOffset_;
  // A move too small to see is dropped, so that a command repeating the present place doesn't
  // start the swinging anew.
  if (distance(Object().Position(), target) < unseen) return;
  Object().SetPosition(target);
  SettleSwinging(charaModel());
}

void AdventureCharacterObject::SetPosAndRot(const SceneObject& place) {
  SetPosition(place.Position());
  Object().SetRotation(place.Rotation());
  // SetPosition settles before the turn, and not at all if the place is the same, so the turn
  // needs its own.
  SettleSwinging(charaModel());
}

// Who has no offset of its own is moved towards the height of all others.
void AdventureCharacterObject::ApplyHeightAdjust() {
  Vector3 offset = ModelParams::GetADVOffset(modelID);
  const CharaModel* model = charaModel();
  const bool isHuman =
      model && QuorinResourceUtility::TryGetCategory(modelID) == QuorinResourceUtility::ModelCategory::Chara;
  // Only a y of exactly 0 counts as no offset; x and z from the parameters stay either way.
  if (offset.y == 0 && isHuman && facade_) offset.y = facade_->CalcAutoAdjustHumanHeight(model->defaultHeadLocalPos.y);
  // Read before the offset is replaced, since GetPosition subtracts the offset in force. With y 0,
  // an old offset of 0.02 and a new one of -0.03, the object goes from 0.02 to -0.03 and
  // GetPosition still gives 0.
  const Vector3 position = GetPosition();
  positionOffset_ = offset;
  SetPosition(position);
}

// Motions and faces

bool AdventureCharacterObject::PlayMotion(int32_t motion_id, float param, const Done& on_complete) {
  const CharaModel* model = charaModel();
  if (!model || !model->adv) return false;
  model->adv->PlayAnim(motion_id, param, on_complete);
  return true;
}

void AdventureCharacterObject::SetFace(FaceType face, bool keep_lookat, float speed_scale) {
  if (const CharaModel* model = charaModel(); model && model->adv) model->adv->SetFace(face, keep_lookat, speed_scale);
}

void AdventureCharacterObject::SetRandomMouth(bool is_active, bool is_speaking) {
  if (const CharaModel* model = charaModel(); model && model->adv) model->adv->SetRandomMouth(is_active, is_speaking);
}

void AdventureCharacterObject::SetRandomMouthWeightScale(float scale) {
  if (const CharaModel* model = charaModel(); model && model->adv) model->adv->SetRandomMouthWeightScale(scale);
}

// Looks

Vector3 AdventureCharacterObject::GetEyesPosition() const {
  if (const CharaModel* model = charaModel()) return model->defaultEyeWorldPos();
  const SceneObject* head = Object().FindDeep("Head");
  return head ? head->Position() : Object().Position();
}

void AdventureCharacterObject::SetLookAtPosition(const Vector3& position, float time, const Done& on_end) {
  const CharaModel* model = charaModel();
  if (model && model->adv && model->adv->faceCtrl) model->adv->faceCtrl->lookAtIK.SetLook(position, time);
  // The wait runs beside the look and doesn't depend on it, so on_end comes after the time even
  // when there is no model to turn.
  StartTask(EndLook(time, on_end));
}

void AdventureCharacterObject::SetLookAtAngles(const engine::Vector2& angles, float time, const Done& on_end,
                                               bool is_only_eyes) {
  const CharaModel* model = charaModel();
  if (model && model->adv && model->adv->faceCtrl) {
    CharaModelLookAtIK& look = model->adv->faceCtrl->lookAtIK;
    if (is_only_eyes) {
      // Eyes alone turn by new default angles and a reset, both with time 0; the time given counts
      // only for on_end.
      look.SetDefaultAngles(angles, 0);
      look.Reset(0);
    } else {
      look.SetLook(angles.x, angles.y, time);
    }
  }
  StartTask(EndLook(time, on_end));
}

engine::Task<> AdventureCharacterObject::EndLook(float time, Done on_end) {
  if (time > 0) co_await engine::Seconds(time);
  on_end();
}

// Alpha

void AdventureCharacterObject::SetAlpha(float start, float end, float time) {
  // An older fade would go on writing its own values over this one.
  fade_.Stop();
  fadeEnd_ = end;
  if (time <= 0) return ApplyAlpha(end);
  fade_ = StartTask(Fade(start, end, time));
}

engine::Task<> AdventureCharacterObject::Fade(float start, float end, float time) {
  for (float passed = 0; passed < time; passed += engine::Clock::Current().FrameTime()) {
    // From 0 to 1 in 0.5 seconds, a passed time of 0.25 gives an alpha of 0.5. Here passed stays
    // below time, so the exact end is set after the loop.
    ApplyAlpha(engine::Lerp(start, end, passed / time));
    co_await engine::NextFrame();
  }
  ApplyAlpha(end);
}

void AdventureCharacterObject::ApplyAlpha(float alpha) {
  // Kept also without a model, for OnLoadEnd to apply.
  alpha_ = alpha;
  CharaModel* model = charaModel();
  if (!model) return;
  // What shows a feeling doesn't fade with its owner.
  const bool beginsToFade = model->alpha() >= 1 && alpha < 1;
  // Both look at the alpha before it is changed below: 1 to 0.9 begins a fade, 0.4 to 0 vanishes,
  // 0.9 to 0.8 is neither.
  const bool vanishes = model->alpha() > 0 && alpha == 0;
  if (model->adv && (beginsToFade || vanishes)) model->adv->PlayEmotionEffect("");
  model->SetAlpha(alpha);
  if (model->animationEventProcessor) model->animationEventProcessor->SetLoopEffectAlpha(alpha);
}

// Effects

void AdventureCharacterObject::PlayEmotionEffect(const std::string& effect) {
  if (const CharaModel* model = charaModel(); model && model->adv) model->adv->PlayEmotionEffect(effect);
}

void AdventureCharacterObject::PlayEffect(const std::string& effect) {
  const CharaModel* model = charaModel();
  if (model && model->animationEventProcessor) model->animationEventProcessor->FX_PLAY(effect);
}

void AdventureCharacterObject::StopEffect(const std::string& effect) {
  const CharaModel* model = charaModel();
  if (model && model->animationEventProcessor) model->animationEventProcessor->FX_STOP(effect);
}

SceneObject* AdventureCharacterObject::GetEffectTarget(EffectSettingsData::Target target) {
  const CharaModel* model = charaModel();
  if (!model) return target == EffectSettingsData::Target::Head ? Object().FindDeep("Head") : &Object();
  if (target == EffectSettingsData::Target::Root) return &model->Object();
  if (target == EffectSettingsData::Target::Head) return model->GetTransform(CharaModel::TransformType::Head);
  return model->GetEffectTarget(target);
}

engine::Ref<EffectCtrl> AdventureCharacterObject::CreateEffect(const std::string& name) {
  return EffectManager::isValid() ? EffectManager::instance()->Create(name) : nullptr;
}

void AdventureCharacterObject::GetAttachInfo(std::string& key, bool& is_mirror) {
  // Without a model, key and is_mirror keep what the caller put in.
  if (const CharaModel* model = charaModel(); model && model->adv) model->adv->GetAttachInfo(key, is_mirror);
}
