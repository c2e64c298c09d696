/*
 * Carries an object through loading, movement, hiding, shader values and events.
 * OnLoadCompleteBase has to come first: it initializes, collects the renderers and catches up on
 * what was asked before. From then on OnFrame moves the timers, both kinds of rotation and the
 * movement on, each from its own small state that is empty when nothing is going on. Events start
 * and end these movements and fill two lists of effects, which the material functions go through
 * as well. A subclass can override many of the steps, so their order matters to it too.
 */
#include "stage/objects/StageObject.h"

#include <cmath>

#include "core/events/AnimEventProcessor.h"
#include "core/math/Math.h"
#include "engine/device/Clock.h"
#include "engine/draw/Renderer.h"
#include "engine/math/Scalars.h"
#include "sound/SoundManagerEx.h"
#include "stage/effect/EffectCtrl.h"
#include "stage/objects/ObjectLoader.h"
#include "stage/objects/ProceduralEventFormat.h"
#include "stage/objects/StageObjectManager.h"
#include "stage/scene/GachaScene.h"
#include "stage/settings/InGameSettings.h"

using engine::Quaternion;
using engine::Renderer;
using engine::SceneObject;
using engine::Vector3;
using Kavik::Math::NearEqual;

namespace {

bool HasMaterial(const Renderer& renderer, std::string_view name) {
  for (size_t i = 0; i < renderer.materials.size(); i++) {
    const engine::Material* material = renderer.MaterialAt(i);
    if (material && material->Name() == name) return true;
  }
  return false;
}

// The block belongs to the renderer as a whole: one material of that name is enough to replace it,
// also for the renderer's other materials.
void SetProperties(Renderer& renderer, std::string_view materialName, const engine::PropertyBlock& block) {
  if (HasMaterial(renderer, materialName)) renderer.properties = block;
}

void UseMaterials(Renderer& renderer, std::string_view name, const StageObject::UseMaterial& use) {
  for (size_t i = 0; i < renderer.materials.size(); i++) {
    const engine::Material* material = renderer.MaterialAt(i);
    // The own material is asked for only after the name has matched, so that other slots keep what
    // they have.
    if (material && material->Name() == name) use(*renderer.OwnMaterial(i));
  }
}

template <class Use>
void ForRenderers(const StageObject::EffectList& effects, Use use) {
  for (const engine::Ref<EffectCtrl>& effect : effects) {
    // An effect may have ended while its entry is still in the list.
    if (!effect) continue;
    for (Renderer* renderer : effect->Object().GetAllBelow<Renderer>(true)) use(*renderer);
  }
}

} // namespace

StageObject::StageObject() = default;
StageObject::~StageObject() = default;

// Life

void StageObject::OnObjectEnabled() {
  if (StageObjectManager::isValid()) StageObjectManager::instance()->AddObject(*this);
}

void StageObject::OnObjectDisabled() {
  if (StageObjectManager::isValid()) StageObjectManager::instance()->RemoveObject(*this);
}

void StageObject::DestroySelf() {
  // The whole scene object goes, not just this component.
  engine::Destroy(&Object());
}

void StageObject::SetLoader(ObjectLoader* newLoader) {
  loader = newLoader;
}

void StageObject::OnLoadCompleteBase() {
  isLoading = false;
  if (!isInitialized) Initialize();
  // Made before OnLoadComplete, so that overrides can already put values in it. Each load begins
  // with a new one.
  propertyBlock = std::make_unique<engine::PropertyBlock>();
  OnLoadComplete();
  if (rendererOffFlag != RendererOffFlag::None) UpdateRendererOff(); // it was hidden before it had anything to hide
  // Comes last because it copies the block to the renderers that OnLoadComplete has collected.
  UpdateMaterialProperty();
}

void StageObject::OnLoadComplete() {
  if (loader) model = loader->model;
  // A list that is already filled is kept, so a second load doesn't enter renderers twice.
  if (!_renderers.empty()) return;
  for (Renderer* renderer : Object().GetAllBelow<Renderer>(true)) _renderers.push_back(renderer);
}

void StageObject::LoadCache() {
  if (loader) PlayEffectEventFormat::CacheEffects(loader->animEventData.Get());
}

// Searches the nodes once for each name and remembers the result, even when nothing was found. A
// node that is added later under a name already asked for is therefore not seen, and the default
// stands in for it.
SceneObject* StageObject::GetTransform(std::string_view name, bool isTargetEffect) {
  if (!isInitialized) return nullptr;
  auto* known = cacheTransform_.Find(name);
  if (!known) {
    cacheTransform_.Add(name, Object().FindDeep(name));
    known = cacheTransform_.Find(name);
  }
  SceneObject* node = known->Get();
  return node ? node : GetDefaultTransform(isTargetEffect);
}

// Movement

void StageObject::Set_rotationOrigin(const Quaternion& rotation) {
  // A smooth rotation still under way would turn the object back to its old target in the next
  // frames.
  rotationSmooth_ = {};
  Object().SetRotation(rotation);
}

Quaternion StageObject::_rotation() const {
  // During a smooth rotation this is where it will end, not how the object stands now. Callers
  // that add a turn thus build on the end.
  return rotationSmooth_.enabled ? rotationSmooth_.rotation : _rotationOrigin();
}

void StageObject::Set_forward(const Vector3& direction) {
  Set_rotationOrigin(engine::LookRotation(direction));
}

void StageObject::SetRotationSmooth(const Quaternion& rotation) {
  constexpr float same = 0.999999f;
  // For unit quaternions the dot product is the cosine of half the angle between them, so turns
  // below about 0.16 degrees are ignored. The comparison is with the present target, so asking for
  // the same one every frame changes nothing.
  if (dot(rotation, _rotation()) <= same) rotationSmooth_ = {true, rotation};
}

void StageObject::MoveToTarget(const Vector3& target, float time) {
  EndMove();
  // Filled even when the move ends at once, so that an override of EndMove can still ask for the
  // target.
  moveToTargetInfo_ = {true, target, time};
  if (time > 0 && !NearEqual(_position(), target)) return;
  Set_position(target);
  EndMove();
}

void StageObject::EndMove() {
  _velocity = {};
  moveToTargetInfo_ = {};
}

bool StageObject::GetMoveToTarget(Vector3& target) const {
  // The target is written in any case; only the result tells whether it means something.
  target = moveToTargetInfo_.target;
  return moveToTargetInfo_.enabled;
}

// The sign of the speed gives the direction and its size the degrees per second: angle 90 with
// speed -180 turns by -90 within half a second. Speed 0 turns at once, and angle 0 only ends the
// turn that was going on.
void StageObject::RotateAngle(float angle, float speed) {
  EndRotate();
  if (angle == 0) return;
  rotationSmooth_ = {};
  rotateAngleInfo_ = {true, speed < 0 ? -angle : angle, std::abs(speed)};
  if (speed != 0) return;
  Turn(std::abs(angle));
  EndRotate();
}

void StageObject::EndRotate() {
  rotateAngleInfo_ = {};
}

// Turns by at most so many degrees around the object's own up axis. With -90 left and 30 allowed
// it turns by -30 and keeps -60; with -10 left it turns by exactly that and ends, so it doesn't go
// too far.
void StageObject::Turn(float most) {
  const float left = rotateAngleInfo_.angle;
  const bool isLast = most >= std::abs(left);
  const float turn = isLast ? left : std::copysign(most, left);
  rotateAngleInfo_.angle -= turn;
  Set_rotationOrigin(_rotation() * engine::AngleAxis(turn, engine::Up));
  if (isLast) EndRotate();
}

void StageObject::TurnSmoothly(float most) {
  const Vector3 target = engine::ToEuler(rotationSmooth_.rotation);
  Vector3 angles = engine::ToEuler(_rotationOrigin());
  for (int axis = 0; axis < 3; axis++) {
    // The shorter way round: from 350 to 10 it is 20, not -340, so a step of 5 leads to 355.
    const float way = engine::DeltaAngle(angles[axis], target[axis]);
    // An axis that arrives takes the target's own number, 10 and not 370, or the comparison at the
    // end would fail.
    angles[axis] = std::abs(way) < most ? target[axis] : angles[axis] + std::clamp(way, -most, most);
  }
  // Not through Set_rotationOrigin, which would throw away the target of this rotation.
  Object().SetRotation(engine::FromEuler(angles));
  if (NearEqual(angles, target)) rotationSmooth_ = {};
}

void StageObject::OnFrame() {
  const float time = engine::Clock::Current().FrameTime();
  UpdateChangeTimers(time);
  if (rotationSmooth_.enabled) TurnSmoothly(InGameSettings::Current().stageObject.rotationSmoothAngleSpeedMax * time);
  if (rotateAngleInfo_.enabled) Turn(rotateAngleInfo_.speed * time);
  if (moveToTargetInfo_.enabled) {
    const auto [enabled, target, restTime] = moveToTargetInfo_;
    if (restTime <= time) {
      Set_position(target);
      EndMove();
    } else {
      // Goes the share of the rest that this frame has of the remaining time, which gives an even
      // speed. With 10 units and 1 second left, a frame of 0.25 goes 2.5; the next goes 7.5 * 0.25
      // / 0.75, again 2.5.
      Set_position(_position() + (target - _position()) * (time / restTime));
      moveToTargetInfo_.restTime -= time;
    }
  }
  // A velocity holds for one frame unless this is switched off, so whoever wants to go on must set
  // it again.
  if (!disableVelocityReset) _velocity = {};
}

// To be seen or not

void StageObject::SetRendererOffFlag(RendererOffFlag on, RendererOffFlag off) {
  const bool wasSeen = rendererOffFlag == RendererOffFlag::None;
  // A flag that is in both ends up off. The renderers are touched only when the first reason to
  // hide comes or the last one goes, so two reasons can overlap without showing the object in
  // between.
  rendererOffFlag = (rendererOffFlag | on) & ~off;
  if (wasSeen != (rendererOffFlag == RendererOffFlag::None)) UpdateRendererOff();
}

void StageObject::UpdateRendererOff() {
  // The flag is kept all the same, and OnLoadCompleteBase applies it later.
  if (!isInitialized) return;
  const bool isSeen = rendererOffFlag == RendererOffFlag::None;
  for (const engine::Ref<Renderer>& renderer : _renderers) {
    if (!renderer) continue;
    const std::string& name = renderer->Name();
    if (name.starts_with("face_") || name.starts_with("eye")) { // with all that belongs to them
      renderer->Object().SetActive(isSeen);
    } else {
      renderer->SetEnabled(isSeen);
    }
  }
}

void StageObject::AddChangeTimer(ChangeTimerType type, float timeLength, RendererOffFlag flag, float param) {
  // There is one timer for each flag. A new one replaces the old and starts from 0, so the times
  // don't add up.
  const auto same = std::ranges::find(changeTimerList_.datas, flag, &ChangeTimer::flag);
  if (same != changeTimerList_.datas.end()) changeTimerList_.datas.erase(same);
  changeTimerList_.Add({type, timeLength, 0, flag, param});
  // Hidden at once; a blinking timer decides anew with each update.
  EnableRendererOffFlag(flag);
}

void StageObject::SetDamageInvincible(float timeLength, float switchInterval) {
  AddChangeTimer(ChangeTimerType::RendererOffBlink, timeLength, RendererOffFlag::Damage, switchInterval);
}

void StageObject::UpdateChangeTimers(float time) {
  for (int i = 0; i < changeTimerList_.Count(); i++) {
    ChangeTimer& timer = changeTimerList_.datas[i];
    timer.nowTime += time;
    if (timer.nowTime >= timer.timeLength) {
      // Copied first, because removing the timer leaves the reference to it without an object.
      const RendererOffFlag flag = timer.flag;
      // The next timer moves to this index, so the step back keeps the loop from passing over it.
      changeTimerList_.RemoveAt(i--);
      DisableRendererOffFlag(flag);
    } else if (timer.type == ChangeTimerType::RendererOffBlink) {
      // Without an interval it is seen.
      const bool isOff = std::fmod(std::floor(timer.nowTime / timer.param), 2.0f) == 1;
      // With an interval of 0.1 it is seen at 0.05, hidden at 0.15 and seen again at 0.25. An
      // interval of 0 leads to a remainder that is not a number, which never equals 1.
      isOff ? EnableRendererOffFlag(timer.flag) : DisableRendererOffFlag(timer.flag);
    }
  }
}

// Shader values

void StageObject::UpdateMaterialProperty() {
  // There is no block before the first load. Each renderer gets a copy, so changes to the block
  // show only after another call.
  if (!propertyBlock) return;
  for (const engine::Ref<Renderer>& renderer : _renderers) {
    if (renderer) renderer->properties = *propertyBlock;
  }
}

void StageObject::UpdateMaterialProperty(std::string_view materialName, const engine::PropertyBlock& block) {
  // Without a name the object's own block goes to all renderers, and the one passed in is not
  // used.
  if (materialName.empty()) return UpdateMaterialProperty();
  for (const engine::Ref<Renderer>& renderer : _renderers) {
    if (renderer) SetProperties(*renderer, materialName, block);
  }
}

void StageObject::UpdateEffectMaterialProperty(std::string_view materialName, const engine::PropertyBlock& block) {
  const auto set = [&](Renderer& renderer) { SetProperties(renderer, materialName, block); };
  ForRenderers(loopEffectList_, set);
  ForRenderers(oneshotEffectList_, set);
}

void StageObject::FindMaterial(std::string_view materialName, const UseMaterial& use) {
  if (materialName.empty()) return UpdateMaterialProperty();
  for (const engine::Ref<Renderer>& renderer : _renderers) {
    if (renderer) UseMaterials(*renderer, materialName, use);
  }
}

void StageObject::FindEffectMaterial(std::string_view materialName, const UseMaterial& use) {
  const auto find = [&](Renderer& renderer) { UseMaterials(renderer, materialName, use); };
  ForRenderers(loopEffectList_, find);
  ForRenderers(oneshotEffectList_, find);
}

// Events

engine::Ref<EffectCtrl> StageObject::PlayEventEffect(SceneObject* target, const EventInfo& event,
                                                     IPlayEffectEventFormat* format, bool isSelf) {
  // Set by the call and then decides the list: lasting effects go where delete events look for
  // them.
  bool isLoop = false;
  const auto effect =
      PlayEffectEventFormat::OnProceduralEvent_PLAY_EFFECT(isLoop, event, target, -1, format, isSelf, &Object());
  KeepEffect(effect, isLoop);
  return effect;
}

engine::Ref<EffectCtrl> StageObject::PlayEventEffectObj(const ProceduralEventData* data, SceneObject* target,
                                                        const EventInfo& event, IPlayEffectEventFormat* format,
                                                        bool isSelf, bool isLefthand) {
  bool isLoop = false;
  const auto effect = PlayEffectEventFormat::OnProceduralEvent_PLAY_EFFECT_OBJ(data, isLoop, event, target, -1, format,
                                                                               isSelf, &Object(), isLefthand);
  KeepEffect(effect, isLoop);
  return effect;
}

void StageObject::KeepEffect(const engine::Ref<EffectCtrl>& effect, bool isLoop) {
  EffectList& effects = isLoop ? loopEffectList_ : oneshotEffectList_;
  // Also done when no effect was made, but only for the list chosen here.
  std::erase(effects.datas, nullptr); // those that have ended
  if (effect) effects.Add(effect);
}

void StageObject::DeleteEventEffect(const EventInfo& event, bool isImmediate) {
  // Only lasting effects can be ended by an event; the others end by themselves.
  PlayEffectEventFormat::OnProceduralEvent_DELETE_EFFECT(event, loopEffectList_, isImmediate);
}

void StageObject::OnProceduralEvent(ProceduralEventProcessor& processor, const EventInfo& event) {
  using enum ProceduralEventFormat::ID;
  const auto id = static_cast<ProceduralEventFormat::ID>(event.enumValue);
  // Only events of motions bring objects.
  const auto* ofAnimator = dynamic_cast<const AnimEventProcessor*>(&processor);
  // For other processors this stays null, and the events that need an object are passed over.
  const ProceduralEventData* data = ofAnimator ? ofAnimator->eventData() : nullptr;
  // Null while the gacha is silent, so each sound below has to ask first.
  const auto sounds = GachaScene::isSilent() ? nullptr : SoundManagerEx::instance();
  switch (id) {
    case PLAY_EFFECT:
      // True says that the object plays this on itself, so effects meant for targets are not made
      // here.
      PlayEventEffect(model.Get(), event, this, true);
      break;
    case PLAY_EFFECT_OBJ:
    case PLAY_EFFECT_OBJ_CEO_LV:
      if (data) PlayEventEffectObj(data, model.Get(), event, this, true, IsLeftHanded());
      break;
    case DELETE_EFFECT:
    case DELETE_EFFECT_IMMEDIATE:
      DeleteEventEffect(event, id == DELETE_EFFECT_IMMEDIATE);
      break;
    case MOVE_END:
      EndMove();
      break;
    case ROTATE_ANGLE_START:
      RotateAngle(event.GetFloatParamSafe(0), event.GetFloatParamSafe(1));
      break;
    case ROTATE_END:
      EndRotate();
      break;
    case PLAY_SE:
      if (sounds) sounds->PlaySE(event.GetStringParamSafe(0));
      break;
    case PLAY_SE_OBJ:
      if (data && sounds) sounds->PlaySE(event.GetObjectParamSafe(0, *data));
      break;
    default:
      // Other events have no effect at this level; a subclass such as CharacterObject overrides
      // this method for its own.
      break;
  }
}
