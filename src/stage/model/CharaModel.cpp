/*
 * Holds one character together: its nodes and renderers, weapons, face, materials, shadow and the
 * helpers that move it. OnCreated links the parts, then SetupBattle, SetupADV or SetupRoom fits
 * the model out for its place, and the frame callbacks keep weapons, swinging parts and the shine
 * of the hair up to date. Nodes and renderers are looked up by type and may be missing, so their
 * users test for null. Two lists are shared by the models: instanceList_ from creation to
 * teardown, activeList_ while enabled.
 */
#include "stage/model/CharaModel.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "core/math/Math.h"
#include "engine/device/Clock.h"
#include "engine/draw/Camera.h"
#include "engine/draw/SkinnedMeshRenderer.h"
#include "engine/math/Scalars.h"
#include "engine/objects/FramePlace.h"
#include "settings/OutGameSettings.h"
#include "stage/effect/EffectManagerEx.h"
#include "stage/model/CharaModelADVEffectCtrl.h"
#include "stage/model/CharaModelAdv.h"
#include "stage/model/CharaModelAnimationEventProcessor.h"
#include "stage/model/CharaModelBattleData.h"
#include "stage/model/CharaModelUtil.h"
#include "stage/model/HairShadowRenderer.h"
#include "stage/model/ModelParams.h"
#include "stage/rig/CharaModelTurnEyes.h"
#include "stage/rig/Swinger.h"
#include "stage/scene/RoomStageTimeZone.h"
#include "stage/scene/StageGroundManager.h"
#include "stage/scene/StageGroundSettings.h"
#include "ui/root/UIUtility.h"

using engine::KeepPlacement;
using engine::PropertyId;
using engine::Renderer;
using engine::SceneObject;
using engine::SkinnedMeshRenderer;
using engine::Vector3;
using Kavik::Math::NearEqual;

namespace {

const engine::PlacedInFrame<CharaModel> charaModelPlace(engine::FramePlace::Models);

const int mainTex = PropertyId("_MainTex");
constexpr int hairQueue = 2002; // behind the face in the depth buffer

// What the place in which the model stands gives all of them as their light.
engine::Texture* MatcapOfPlace() {
  // The time zone of a room goes before the settings of a stage. Null tells OnCreated to leave the
  // materials as they are.
  if (RoomStageTimeZone::isValid()) return RoomStageTimeZone::instance()->GetNowMatcapTex();
  if (!StageGroundManager::isValid() || !StageGroundManager::instance()->sceneSettings) return nullptr;
  return StageGroundManager::instance()->sceneSettings->charaLight.replacementMatcapTex.Get();
}

// As wide outlines and hair shadows as the settings of a place say.
void ApplyRates(CharaModel& model, const auto& settings) {
  model.SetOutlineWidthRate(settings.charaModelOutlineWidthRate);
  model.SetHairShadowOffsetRate(settings.charaModelHairShadowOffsetRate);
}

// The cell of a face in its sheet.
engine::Vector2 FaceCell(int face_tex_id) {
  const bool isLarge = face_tex_id >= 10; // 4 x 2 faces in place of 2 x 2
  // Small ids begin at 1 and large ones at 10. Id 4 is cell 3, at (0.5, 0.5); id 15 is cell 5 of
  // the large sheet, at (0.25, 0.5). Ids below 1 don't get here, as SetTexFace shows the modelled
  // face for them.
  const int cell = face_tex_id - (isLarge ? 10 : 1);
  if (isLarge) return {static_cast<float>(cell % 4) * 0.25f, cell & 4 ? 0.5f : 0.0f};
  return {cell & 1 ? 0.5f : 0.0f, cell & 2 ? 0.5f : 0.0f};
}

} // namespace

CharaModel::CharaModel() = default;
CharaModel::~CharaModel() = default;

SceneObject* CharaModel::GetTransform(TransformType type) const {
  // A negative type turns into a huge index, so it ends as null like one beyond the end.
  const auto index = static_cast<size_t>(type);
  return index < transforms.size() ? transforms[index].Get() : nullptr;
}

Renderer* CharaModel::GetRenderer(RendererType type) const {
  const auto index = static_cast<size_t>(type);
  return index < renderers.size() ? renderers[index].Get() : nullptr;
}

SceneObject* CharaModel::GetEffectTarget(EffectTarget target) const {
  switch (target) {
    case EffectTarget::Head:
      return GetTransform(TransformType::Head);
    case EffectTarget::L_Hand:
      return GetTransform(TransformType::L_Hand);
    case EffectTarget::R_Hand:
      return GetTransform(TransformType::R_Hand);
    case EffectTarget::R_Weapon:
      return GetTransform(TransformType::R_Weapon_d);
    case EffectTarget::L_Weapon:
      return GetTransform(TransformType::L_Weapon_d);
    // The accessory node is optional and the head stands in for it. The result is still null when
    // there is no head, as with the hands and weapons above; just the default case is sure to give
    // an object.
    case EffectTarget::H_Acc01: {
      SceneObject* head = GetTransform(TransformType::Head);
      SceneObject* top = head ? head->FindChild("H_Acc01_m") : nullptr;
      return top ? top : head;
    }
    default:
      return &Object();
  }
}

SceneObject& CharaModel::shadowParent() const {
  SceneObject* shadow = GetTransform(TransformType::Shadow);
  return shadow ? *shadow : Object();
}

Vector3 CharaModel::defaultHeadWorldPos() const {
  // Kept in the model's space, the point follows the model about but not the nodding of its head.
  return Object().ToWorld(defaultHeadLocalPos);
}

Vector3 CharaModel::defaultEyeWorldPos() const {
  return Object().ToWorld(defaultEyeLocalPos);
}

// Creation

void CharaModel::OnCreated() {
  instanceList_.push_back(this);
  CharaModelUtil::ApplyTemplateLinker(*this);
  materials_.Initialize(allRenderers);
  if (engine::Texture* matcap = MatcapOfPlace()) materials_.ReplaceMatcapTex(matcap);
  // Has to be known before AttachWeapons, which would otherwise skip the rebinding and the
  // mirroring.
  animator = Get<engine::Animator>();
  swinger = Get<Kavik::Swinger>();

  AttachWeapons();
  // Face 0 is the modelled one; this hides the painted face from the start.
  SetTexFace(0, true);
  // Measured in the pose the model has at its creation, with the weapons already in place.
  FindDefaultPoints();
  for (const RendererType type : {RendererType::Eye, RendererType::FaceEye, RendererType::FaceMouth}) {
    if (Renderer* part = GetRenderer(type)) part->castsShadow = engine::ShadowCasting::Off; // the head casts one
  }

  // A model whose mode is already chosen is set up with an empty load. A later call can still
  // bring what is missing, as SetupADVCommon makes its helpers just once but tests for them each
  // time.
  if (mode == Mode::Room) SetupRoom({});
  if (mode == Mode::ADV) SetupADV({});
}

// Hangs the first weapon on the right holder and the second on the left, or the other way round
// for a left-handed model. With noAttachWeapon the weapons keep their parents and the offsets
// aren't applied, but the mirroring still is.
void CharaModel::AttachWeapons() {
  SceneObject* right = GetTransform(TransformType::R_Weapon_d);
  SceneObject* left = GetTransform(TransformType::L_Weapon_d);
  if (leftHanded) {
    dummyWep01_m_ = &SceneObject::Create("Wep01_m", right ? right : &Object());
    std::swap(left, right);
  }
  SceneObject* const weapons[] = {GetTransform(TransformType::Wep01), GetTransform(TransformType::Wep02)};
  SceneObject* const holders[] = {right, left};
  for (int i = 0; i < 2; i++) {
    if (!weapons[i]) continue;
    // The local placement is kept, so the weapon moves along into the space of its holder.
    if (holders[i] && !noAttachWeapon) weapons[i]->SetParent(holders[i], KeepPlacement::Local);
    if (leftHanded) weapons[i]->SetLocalEulerAngles({0, 180, 0});
  }
  if (animator && !noAttachWeapon) animator->Rebind();
  if (animator && leftHanded) animator->SetBool("mirror", true);

  if (!noAttachWeapon) SetOverrideOffsetLocalPos(offsets);
  // Comes after the offsets, which would otherwise overwrite the same two nodes.
  if (leftHanded) CharaModelUtil::FlipPosRot(*this, TransformType::L_Weapon_o, TransformType::R_Weapon_o);
}

void CharaModel::SetOverrideOffsetLocalPos(const Offsets& override_offsets) {
  SetOffsetLocalPos(TransformType::R_Weapon_o, override_offsets.R_Weapon_o_Pos, override_offsets.R_Weapon_o_Rot);
  SetOffsetLocalPos(TransformType::L_Weapon_o, override_offsets.L_Weapon_o_Pos, override_offsets.L_Weapon_o_Rot);
}

void CharaModel::SetOffsetLocalPos(TransformType type, const Vector3& pos, const Vector3& rot) {
  SceneObject* node = GetTransform(type);
  if (!node) return;
  // A zero vector means that nothing is set, so the node keeps its own value; position and
  // rotation are judged apart.
  if (!NearEqual(pos, Vector3(0))) node->SetLocalPosition(pos);
  if (!NearEqual(rot, Vector3(0))) node->SetLocalEulerAngles(rot);
}

void CharaModel::FindDefaultPoints() {
  const SceneObject* head = GetTransform(TransformType::Head);
  const SceneObject* eyes[] = {GetTransform(TransformType::L_Eye), GetTransform(TransformType::R_Eye)};
  if (head) defaultHeadLocalPos = Object().ToLocal(head->Position());
  // Serves as the eye point of a model that lacks one of its eyes.
  defaultEyeLocalPos = defaultHeadLocalPos;
  if (head && eyes[0] && eyes[1]) {
    constexpr float beforeTheFace = 0.05f; // heads look along their y
    const Vector3 middle = (eyes[0]->Position() + eyes[1]->Position()) * 0.5f;
    defaultEyeLocalPos = Object().ToLocal(middle + head->Up() * beforeTheFace);
  }
  const SceneObject* hip = GetTransform(TransformType::Hip);
  // World up as the hip sees it in this pose, as long as hipUp. Turned by the hip's rotation it
  // points up again, and leans with the hip once that moves.
  if (hip) hipUpVec = conjugate(hip->Rotation()) * engine::Up * offsets.hipUp;
}

void CharaModel::OnTeardown() {
  materials_.Clear();
  // Without this ReplaceMatcapTexAll would reach a model that is gone.
  std::erase(instanceList_, this);
}

// Set-ups

void CharaModel::SetupBattle(InGameSection section) {
  CharaModelUtil::ApplyInGameRenderingSettings(*this, section);
  idl2.Setup(*this);
  ik.SetupBattle(*this);
  // Data of another kind gives null here, and the model then gets no effect of its own.
  const auto* battleData = dynamic_cast<const CharaModelBattleData*>(data.Get());
  if (battleData && battleData->attachEffect) AttachEffect(*battleData->attachEffect);
}

void CharaModel::AttachEffect(SceneObject& effect) {
  if (!EffectManagerEx::isValid()) return;
  const auto manager = EffectManagerEx::instance();
  // The object goes in under its own name first, because Create asks for it by that name.
  manager->LoadAhead(effect.Name(), &effect);
  const engine::Ref<EffectCtrl> created = manager->Create(effect.Name());
  if (!created) return;
  if (const auto* settings = created->Get<EffectSettings>()) {
    settings->data.Setup(*created, nullptr, this);
    settings->data.Apply(*this, true);
  }
  // Kept so that IsManaged can tell the model's own effects from others.
  attachedEffects_.push_back(created);
}

void CharaModel::SetupADVCommon(const CharaModelAdvLoad& load) {
  if (ModelParams::GetSex(load.modelID) == ModelSex::Female) CreateTurnEyes();
  ModelParams::ApplyHandScale(load.modelID, *this);
  // Face data alone is enough for adv, but the event processor needs something that plays motions.
  const bool moves = load.loAnimCtrl || load.loMotionLinker;
  if (!adv && (moves || load.loFaceData)) {
    adv = &Object().Add<CharaModelAdv>();
    adv->Setup(*this, load);
  }
  if (!animationEventProcessor && moves) {
    animationEventProcessor = &Object().Add<CharaModelAnimationEventProcessor>();
    animationEventProcessor->Initilaize(this, load.effectListener.Get());
  }
}

void CharaModel::SetupADV(const CharaModelAdvLoad& load) {
  mode = Mode::ADV;
  SetupADVCommon(load);
  ApplyRates(*this, OutGameSettings::Current().advSettings);
  ApplyOption();
  ik.SetupAdv(*this);
}

void CharaModel::SetupRoom(const CharaModelAdvLoad& load) {
  mode = Mode::Room;
  SetupADVCommon(load);
  ApplyRates(*this, OutGameSettings::Current().room3DSettings);
  // Has to be set before ApplyOption, which makes the round shadow just for models that want one.
  needShadowInstance_ = true;
  SetWeaponVisible(false);
  ApplyOption();
  ik.SetupAdv(*this);
}

void CharaModel::CreateTurnEyes() {
  if (turnEyes) return;
  turnEyes = &Object().Add<CharaModelTurnEyes>();
  turnEyes->weight = 0; // until a look says where
}

void CharaModel::CreateHandDummies(bool need_l, bool need_r) {
  SceneObject *left = GetTransform(TransformType::L_Hand), *right = GetTransform(TransformType::R_Hand);
  // A hand that already has its node is passed over, so asking twice makes no second one.
  if (need_l && !dummyL_Hand && left) dummyL_Hand = &SceneObject::Create("L_Hand_d", left);
  if (need_r && !dummyR_Hand && right) dummyR_Hand = &SceneObject::Create("R_Hand_d", right);
}

void CharaModel::CreateADVEffectCtrl() {
  if (!advEffectCtrl) advEffectCtrl = std::make_unique<CharaModelADVEffectCtrl>(*this);
}

bool CharaModel::IsManaged(const EffectCtrl& effect) const {
  const auto isIt = [&](const engine::Ref<EffectCtrl>& attached) { return attached.Get() == &effect; };
  return std::ranges::any_of(attachedEffects_, isIt) || (advEffectCtrl && advEffectCtrl->IsManaged(effect));
}

// How it looks

void CharaModel::SetAlpha(float value) {
  materials_.SetAlpha(value);
  // An alpha of 0 switches the renderers off as well, and a greater one switches them on again.
  SetVisible(value > 0);
  if (adv) {
    if (adv->faceCtrl) adv->faceCtrl->SetAlpha(value);
    adv->SetEmotionEffectAlpha(value);
  }
  if (advEffectCtrl) advEffectCtrl->SetAlpha(value);
}

bool CharaModel::isVisible() const {
  const Renderer* body = GetRenderer(RendererType::Body);
  // Without a body there is nothing to ask, and the model counts as visible.
  return !body || body->IsEnabled();
}

void CharaModel::SetVisible(bool visible) {
  // The early return needs a body to judge by; without one the renderers are set at each call.
  if (GetRenderer(RendererType::Body) && isVisible() == visible) return;
  for (const auto& renderer : allRenderers) {
    if (renderer) renderer->SetEnabled(visible);
  }
  if (visible) SetTexFace(lastFaceTexID_, true); // one of its two faces stays hidden
  if (shadowRenderer_) shadowRenderer_->SetEnabled(visible);
}

void CharaModel::SetRendererEnabled(RendererType type, bool enabled) {
  if (Renderer* renderer = GetRenderer(type)) renderer->SetEnabled(enabled);
}

void CharaModel::SetWeaponVisible(bool visible) {
  for (const auto& renderer : wepRenderers) {
    // Switches the objects and not the renderers, so that SetVisible, which enables renderers,
    // doesn't bring hidden weapons back.
    if (renderer) renderer->Object().SetActive(visible);
  }
  for (const auto type : {TransformType::Wep01, TransformType::Wep02}) {
    if (SceneObject* weapon = GetTransform(type)) weapon->SetActive(visible);
  }
}

void CharaModel::SetTexFace(int face_tex_id, bool is_force) {
  // Noted even while the model is hidden, as SetVisible puts this face on when it shows the model
  // again.
  lastFaceTexID_ = face_tex_id;
  if (!is_force && !isVisible()) return;
  const bool isPainted = face_tex_id >= 1;
  for (const auto type : {RendererType::FaceMouth, RendererType::FaceEye, RendererType::Eye}) {
    SetRendererEnabled(type, !isPainted);
  }
  Renderer* painted = GetRenderer(RendererType::FaceTex);
  if (!painted) return;
  painted->SetEnabled(isPainted);
  engine::Material* material = isPainted ? painted->OwnMaterial() : nullptr;
  if (material) material->SetTextureOffset(mainTex, FaceCell(face_tex_id));
}

void CharaModel::SetFaceTexture(engine::Texture* texture) {
  const Renderer* lids = GetRenderer(RendererType::FaceEye);
  // The material in the renderer's list still has the first texture, which is put back when the
  // argument is null. Lids and mouth both take it from the lids.
  const engine::Material* own = lids && !lids->materials.empty() ? lids->materials[0].Get() : nullptr;
  for (const auto type : {RendererType::FaceEye, RendererType::FaceMouth}) {
    Renderer* renderer = GetRenderer(type);
    engine::Material* material = renderer ? renderer->OwnMaterial() : nullptr;
    if (material && own) material->SetTexture(mainTex, texture ? texture : own->GetTexture(mainTex));
  }
}

void CharaModel::ClearBlendShapeWeights() {
  for (const auto type : {RendererType::Eye, RendererType::FaceMouth, RendererType::FaceEye}) {
    ClearBlendShapeWeights(type);
  }
}

void CharaModel::ClearBlendShapeWeights(RendererType type) {
  if (auto* skinned = dynamic_cast<SkinnedMeshRenderer*>(GetRenderer(type))) {
    // Sets the weights to zero but keeps their number, so the indices of the shapes still fit.
    std::ranges::fill(skinned->blendShapeWeights, 0.0f);
  }
}

void CharaModel::SetEyebrowsZShift(bool is_active) {
  materials_.SetEyebrowsZShiftActivity(GetRenderer(RendererType::FaceEye), is_active);
}

void CharaModel::ReplaceMatcapTexAll(engine::Texture* texture) {
  // Goes through the created models, so those that are disabled at the moment change too.
  for (CharaModel* model : instanceList_) model->materials_.ReplaceMatcapTex(texture);
}

void CharaModel::SetOutlineWidthRate(float rate) {
  static const int scale = PropertyId("_OutlineScale"), offset = PropertyId("_OutlineOffset");
  // The exchange stores the new rate and gives back the old one, so the walk over the materials is
  // made just when the rate changes.
  if (rate != std::exchange(outlineWidthRate_, rate)) ScaleMaterials(scale, offset, rate);
}

void CharaModel::SetHairShadowOffsetRate(float rate) {
  static const int u = PropertyId("_HairShadowOffsetU"), v = PropertyId("_HairShadowOffsetV");
  if (rate != std::exchange(hairShadowOffsetRate_, rate)) ScaleMaterials(u, v, rate);
}

// Sets two properties to a share of what the template's materials say, wherever these have the first.
void CharaModel::ScaleMaterials(int property, int otherProperty, float rate) {
  for (Renderer* renderer : Object().GetAllBelow<Renderer>(true)) {
    for (size_t i = 0; i < renderer->materials.size(); i++) {
      const engine::Material* shared = renderer->materials[i].Get();
      if (!shared || !shared->Has(property)) continue;
      engine::Material* own = renderer->OwnMaterial(i);
      // Worked out from the shared material each time, so rates don't pile up: a value of 4
      // becomes 2 at a rate of 0.5, and then 8 at a rate of 2, not 4.
      own->SetFloat(property, shared->GetFloat(property) * rate);
      own->SetFloat(otherProperty, shared->GetFloat(otherProperty) * rate);
    }
  }
}

void CharaModel::ApplyOption() {
  materials_.ApplyOption();
  if (needShadowInstance_) ApplyCircleShadow();
}

void CharaModel::ApplyCircleShadow() {
  using Quality = InGameQualitySettings;
  const bool isCircle = Quality::isValid() && Quality::instance()->setting().shadowType == InGameShadowType::Circle;
  const SceneObject* shadow = isCircle ? Quality::instance()->shadowTemplate.Get() : nullptr;
  // Also reached when the option is changed later, which takes away a shadow made before.
  if (!shadow) {
    engine::Destroy(shadowInstance_.Get());
    shadowInstance_ = nullptr;
    shadowRenderer_ = nullptr;
    return;
  }
  if (!shadowInstance_) {
    shadowInstance_ = &SceneObject::Clone(*shadow, &shadowParent());
    shadowRenderer_ = shadowInstance_->GetBelow<Renderer>();
  }
  // SetVisible returns early when nothing changes, so a shadow made while the model is hidden has
  // to take its state here.
  if (shadowRenderer_) shadowRenderer_->SetEnabled(isVisible());
}

// While it is enabled

void CharaModel::OnObjectEnabled() {
  activeList_.push_back(this);
  if (HairShadowRenderer::isValid()) HairShadowRenderer::instance()->SetDirty();
  Renderer* hair = GetRenderer(RendererType::Hair);
  if (!hair) return;
  for (size_t i = 0; i < hair->materials.size(); i++) {
    // Set on the model's own copy, so the others that share the material keep their queue.
    if (engine::Material* material = hair->OwnMaterial(i)) material->SetQueue(hairQueue);
  }
  // Just the hair depends on the camera, so a model without hair returns above and never listens.
  // OnObjectDisabled ends the connection.
  cameras_ =
      engine::Camera::onBeforeRender.Connect({this, [this](engine::Camera& camera) { OnCameraPreRender(camera); }});
}

void CharaModel::OnObjectDisabled() {
  std::erase(activeList_, this);
  if (HairShadowRenderer::isValid()) HairShadowRenderer::instance()->SetDirty();
  cameras_.Disconnect();
}

void CharaModel::OnRootMotion(engine::Animator& moved) {
  // In battle the animation picks the painted face through TxU and TxV. Elsewhere that would
  // overwrite the offset which SetTexFace has set.
  if (mode != Mode::Ingame) return;
  Renderer* painted = GetRenderer(RendererType::FaceTex);
  if (engine::Material* material = painted ? painted->OwnMaterial() : nullptr) {
    material->SetTextureOffset(mainTex, {moved.GetFloat("TxU"), moved.GetFloat("TxV")});
  }
  materials_.SetTxUV2(moved);
}

void CharaModel::OnIKPass(engine::Animator& moved) {
  const engine::StateMoment current = moved.Current(), next = moved.Next();
  ik.OnAnimatorIK(current.nameHash, current.tagHash, next.nameHash, next.tagHash);
}

void CharaModel::OnLateFrame() {
  idl2.Update();
  // While a blend runs, it writes the rate in each frame over whatever was there.
  if (swinger && swingerBlend_.isMoving()) {
    swinger->blendRate = swingerBlend_.Update(engine::Clock::Current().FrameTime());
  }
  if (!leftHanded) return;
  if (animator) animator->SetBool("mirror", true); // a controller that came later begins without it
  SceneObject* weapon = GetTransform(TransformType::Wep01);
  if (weapon && dummyWep01_m_) weapon->SetLocalScale(dummyWep01_m_->LocalScale());
}

void CharaModel::ClearSwingerBonesMove() {
  if (swinger) swinger->RequestStabilize(-1);
}

void CharaModel::SetSwingerBlend(float rate, float time) {
  if (!swinger) return;
  rate = engine::Clamp01(rate);
  if (time > 0 && swinger->blendRate != rate) {
    // The last value is a speed: a time of 0.5 seconds gives 2. The test for a time above zero
    // keeps the division sound.
    swingerBlend_ = {swinger->blendRate, rate, 1 / time};
  } else {
    swinger->blendRate = rate;
    // Drops a blend that still runs, as OnLateFrame would otherwise overwrite the rate just set.
    swingerBlend_ = {};
  }
}

// The shine of its hair goes with the side from which a camera sees it.
void CharaModel::OnCameraPreRender(const engine::Camera& camera) {
  const int frame = engine::Clock::Current().FrameNumber();
  // Mirrors draw in the midst of another camera's picture, which needs the shine as it is.
  if (camera.ownView || camera.layers & 1u << UIUtility::uiLayer) return;
  // One pass for each camera in a frame is enough, but another camera needs its own value right
  // before it draws.
  if (lastCamera_.Get() == &camera && lastFrameCount_ == frame) return;
  lastCamera_ = &camera;
  lastFrameCount_ = frame;
  const SceneObject* head = GetTransform(TransformType::Head);
  Renderer* hair = GetRenderer(RendererType::Hair);
  if (InGameQualitySettings::isQualityLow() || !head || !hair) return;

  // The direction of the back of the head in the camera's space, as heads look along their y.
  const Vector3 back = conjugate(camera.Object().Rotation()) * -head->Up();
  const engine::Rect seen = camera.PixelRect();
  // Where the head stands across the picture: 0 at the left edge, 0.5 in the middle, 1 at the
  // right.
  const float x = (camera.WorldToScreen(head->Position()).x - seen.x) / seen.width;
  // The angle as a share of half a turn, from -1 to 1: a back of the head that points straight
  // along the camera's z gives 0, one along its x gives -0.5.
  const float turn = std::atan2(back.x, back.z) * -std::numbers::inv_pi_v<float>;
  static const int offsetU = PropertyId("_MatcapHighlightOffsetU");
  for (size_t i = 0; i < hair->materials.size(); i++) {
    // With a turn of 0 the offset is 1 for a head in the middle of the picture and 1.25 for one at
    // the right edge.
    if (engine::Material* material = hair->OwnMaterial(i)) material->SetFloat(offsetU, turn + 1 + (x - 0.5f) * 0.5f);
  }
}
