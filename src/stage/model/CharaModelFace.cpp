/*
 * Joins lids, eyes, mouth, blinks, gaze and one effect into the face of a story character.
 * SetActive hands new targets to the parts, and Update moves them frame by frame until they
 * arrive. Initialize must come first, since Update returns without a model. Lids and blinks share
 * one renderer, which makes their order in Update matter.
 */
#include "stage/model/CharaModelFace.h"

#include <algorithm>

#include "engine/draw/SkinnedMeshRenderer.h"
#include "stage/effect/EffectManager.h"
#include "stage/model/CharaModel.h"

void CharaModelFace::Initialize(CharaModel* model, const std::vector<int32_t>& random_mouth_ids,
                                EffectSettingsData::IListener* effect_listener,
                                CharaModelLookAtIK::IListener* lookat_listener, bool lookat_mode) {
  listener_ = effect_listener;
  model_ = model;
  if (!model) return;
  using Type = CharaModel::RendererType;
  // A renderer that is missing or has no skin gives null, and the blend shapes made from it do
  // nothing.
  const auto skinned = [&](Type type) { return dynamic_cast<engine::SkinnedMeshRenderer*>(model->GetRenderer(type)); };
  blendShapeFaceEye_ = CharaModelBlendShape(skinned(Type::FaceEye));
  blendShapeEye_ = CharaModelBlendShape(skinned(Type::Eye));
  mouth_ = CharaModelMouth(skinned(Type::FaceMouth), random_mouth_ids);
  blink_ = CharaModelBlink(skinned(Type::FaceEye));
  const LookAtIKWeigths byItself{.weight = 1, .eyesWeight = 0.2f},
      looking{.weight = 1, .headWeight = 0.2f, .eyesWeight = 0.2f};
  lookAtIK = CharaModelLookAtIK(model, lookat_listener, byItself, looking, lookat_mode);
}

void CharaModelFace::SetActive(const Expression& expression, bool keep_eye_angles, float speed_scale) {
  blendShapeFaceEye_.SetActive(expression.faceEye);
  mouth_.SetActive(expression.faceMouth);
  blendShapeEye_.SetActive(expression.eye);
  blink_.SetIndex(expression.blink);
  lookAtIK.SetDefaultAngles(expression.eyeAngles, -1, keep_eye_angles);
  // Zero or less counts as 1, and small values are raised to 0.01, so that a change never stands
  // still.
  speedScale_ = std::max(speed_scale > 0 ? speed_scale : 1, 0.01f);
  if (listener_) PlayEffect(expression.effectName);
}

void CharaModelFace::PlayEffect(const std::string& effect_name) {
  // Otherwise a late load could put the old effect over the new one.
  effectLoading_.Stop(); // of the look before
  if (effect_name.empty()) {
    effect_.StopLoop(model_.Get());
  } else if (EffectManager::isValid()) {
    effectLoading_ = StartTask(DoPlayEffect(effect_name));
  }
}

// The name is taken by value, because the task may outlive the caller's string.
engine::Task<> CharaModelFace::DoPlayEffect(std::string effect_name) {
  const engine::Ref<EffectManager> effects = EffectManager::instance();
  if (!effects->IsLoaded(effect_name)) {
    effects->LoadAhead(effect_name);
    co_await engine::Until([&] { return !effects || !effects->isLoading(); });
  }
  effect_.Play(listener_.Get(), effect_name, model_.Get());
}

void CharaModelFace::Update(float base_dt) {
  if (!model_) return;
  const float dt = speedScale_ * base_dt;
  const bool isSpeaking = mouth_.IsRandom();
  // Speed makes a full change take 0.1 seconds, or 0.2 at a speed scale of 0.5.
  const bool lidsMove = blendShapeFaceEye_.Update(dt * Speed);
  // Speech keeps its own pace, however slowly the expression changes.
  const bool mouthMoves = mouth_.Update((isSpeaking ? base_dt : dt) * Speed);
  const bool eyesMove = blendShapeEye_.Update(dt * Speed);
  // The lids' update has just written all weights of this renderer, so the blink must write after
  // it. While lids move, the blink is reset to keep out of their way.
  if (lidsMove) {
    blink_.Stop();
  } else {
    blink_.Update(base_dt, model_->animator ? model_->animator->speed : 1);
  }
  const bool lookMoves = lookAtIK.Update(dt);
  // A speaking mouth keeps moving, so waiting for it would hold the speed scale until the speech
  // ends.
  const bool isDone = !lidsMove && !eyesMove && !lookMoves && (!mouthMoves || isSpeaking);
  if (isDone) speedScale_ = 1; // it counted for one change of looks
}

void CharaModelFace::UpdateMouthOnly(float base_dt) {
  if (mouth_.IsRandom()) mouth_.Update(base_dt * Speed);
}
