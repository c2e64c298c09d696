/*
 * Ties the model of a battle character to the card it shows and drives what changes on it from
 * frame to frame. While files load, LoadCache asks for effects and voices ahead of time; once the
 * model is there, OnLoadComplete finds its nodes and sets up shadow, rim, gaze and collider. After
 * that, calls such as SetFade or SetLookAtTarget mostly leave a state in a member, and OnFrame
 * moves it on. Many parts of a model are optional, so the methods check for them and fall back or
 * do nothing.
 */
#include "battle/stage/InGameCharacterObject.h"

#include <algorithm>

#include "battle/stage/InGameCameraManager.h"
#include "battle/stage/InGameCardStageObjects.h"
#include "battle/stage/InGameCharacterLoader.h"
#include "battle/stage/InGameCharacterObjectSharedParam.h"
#include "battle/state/InGameCard.h"
#include "battle/state/InGameManager.h"
#include "battle/state/InGamePlayer.h"
#include "core/objects/TemplateLinker.h"
#include "engine/device/Clock.h"
#include "engine/draw/Renderer.h"
#include "game/session/GameManager.h"
#include "sound/SoundManagerEx.h"
#include "sound/SoundSettings.h"
#include "stage/effect/EffectManager.h"
#include "stage/model/CharaModel.h"
#include "stage/objects/IKEventCall.h"
#include "stage/rig/Swinger.h"
#include "stage/scene/GachaScene.h"
#include "stage/settings/InGameSettings.h"

using engine::SceneObject;
using engine::Vector3;

namespace {

constexpr int usualFrames = -1; // for what swings

} // namespace

// The parts get this object while it is still being built, so their constructors may keep the
// reference but not use it.
InGameCharacterObject::InGameCharacterObject()
    : InGameCharacterEffects(*this), InGameCharacterLight(*this), InGameCharacterVoice(*this) {}
InGameCharacterObject::~InGameCharacterObject() = default;

// Whom it shows

const BattleCardRow* InGameCharacterObject::cardRow() const {
  // The card of a running battle goes first; outerCardItem is for a character that is shown
  // without one. The result may be null.
  return inGameCard ? &inGameCard->cardItem : outerCardItem;
}

// Null without a loader and also with one of another kind, so each caller has to test it.
InGameCharacterLoader* InGameCharacterObject::battleLoader() const {
  return dynamic_cast<InGameCharacterLoader*>(loader.Get());
}

// With a card its player decides. Without one the side given to Load counts, and with neither the
// answer is false.
bool InGameCharacterObject::isSelf() const {
  if (inGameCard) return inGameCard->player.isSelf();
  return battleLoader() && battleLoader()->isSelf;
}

bool InGameCharacterObject::isFriendSide() const {
  return inGameCard ? inGameCard->player.isFriendSide() : isSelf();
}

bool InGameCharacterObject::isTeammate() const {
  return inGameCard && inGameCard->player.isTeammate();
}

bool InGameCharacterObject::isEnemyNpc() const {
  return inGameCard ? inGameCard->isEnemy() : isOpponentSide();
}

// The flag is read from the card that actorCard() gives, not from the character's own. If any link
// on the way is missing, it is false.
bool InGameCharacterObject::isPlayingSimpleDirection() const {
  const InGameCard* actor = inGameCard ? inGameCard->actorCard() : nullptr;
  return actor && actor->stageObjects && actor->stageObjects->isPlayingSimpleDirection;
}

// Life

void InGameCharacterObject::OnCreated() {
  // The target is a child of the character and so moves along with it. It stays inactive until
  // SetIKEnabled turns the gaze on.
  lookTarget_ = &SceneObject::Create("IKTarget", &Object());
  lookTarget_->SetActive(false);
  CharacterObject::OnCreated();
}

void InGameCharacterObject::OnObjectEnabled() {
  CharacterObject::OnObjectEnabled();
  CheckAnimatorFlag();
}

void InGameCharacterObject::Initialize() {
  if (isInitialized) return;
  CharacterObject::Initialize();
  // A SetModelActive(false) that came too early was only noted, and is carried out here. The
  // exchange clears the note, so it counts once.
  if (std::exchange(setInactiveOnInitialized_, false)) Object().SetActive(false);
  SceneObject& figure = loader && loader->model ? *loader->model : Object();
  modelExtension = &figure.GetOrAdd<InGameCharaModelExtension>();
  // A scale of 0 on the card means that it has none: 1.2 is taken as it is, while 0 leaves the
  // model's default.
  const float ofCard = inGameCard ? inGameCard->cardItem.modelScale : 0;
  SetModelScale(ofCard != 0 ? ofCard : modelExtension->modelSettings.defaultModelScale);
}

void InGameCharacterObject::LoadCache() {
  if (EffectManager::isValid()) {
    const auto& names = InGameSettings::Current().inGameCharacterObject;
    for (const std::string& name : {names.hitEffectName, names.guardEffectName, names.criticalEffectName}) {
      EffectManager::instance()->LoadAhead(name);
    }
  }
  if (const InGameCharacterLoader* files = battleLoader()) {
    // In the gacha scene the effects of these three sets are left out, but those of the special
    // skill below are still loaded.
    if (!GachaScene::isShown) {
      for (AnimEventData* events :
           {files->animEventDataCommon.Get(), files->animEventDataShared.get(), files->animEventDataInserted.get()}) {
        PlayEffectEventFormat::CacheEffects(events);
      }
    }
    PlayEffectEventFormat::CacheEffects(files->animEventDataSp.Get());
    if (cardRow() && SoundManagerEx::isValid() && !GachaScene::isSilent()) {
      const int32_t first = SoundSettings::Current().charaVoiceId.ingameAttackMiddle;
      // The voices are given the character's own asset loader, the one that DoLoad waits for
      // before it shows the model.
      SoundManagerEx::instance()->LoadVoiceCharaCard(cardRow(), first, SoundManagerEx::None, files->loader.Get());
    }
  }
  CharacterObject::LoadCache();
}

void InGameCharacterObject::OnLoadComplete() {
  if (const InGameCharacterLoader* files = battleLoader()) {
    animator = files->animator;
    animEventProcessor->Initialize(this, files->Events(), animator.Get());
  }
  // The model's parts have to be found first: ApplyShadow reads the shadow's size from them, and
  // the collider at the end its height from the head.
  FindModel();
  CharacterObject::OnLoadComplete();
  ApplyShadow();
  const std::string hitNode = modelExtension ? modelExtension->effectSettings.hitEffectNodeName : "";
  // Without a node of its own for hits this stays null, and GetDefaultTransform uses the usual
  // one.
  hitNode_ = hitNode.empty() ? nullptr : GetTransform(hitNode, false);
  if (charaModel && charaModel->swinger && modelScale_ != 1) charaModel->swinger->ForceInitialize(usualFrames);
  if (InGameManager::isValid()) {
    const InGameCharacterObjectSharedParam& shared = *InGameManager::instance()->characterObjectSharedParam;
    SwitchShader(shared.enableOutline, shared.enableZShift);
  }
  ReadDefaultRim();
  CheckAnimatorFlag();
  if (animator) {
    animator->rate = engine::AnimatorRate::Frame;
    // The animator's object calls back for the gaze. GetOrAdd keeps it to one such component if a
    // model is loaded again.
    animator->Object().GetOrAdd<IKEventCall>().onAnimatorIK = {this, &InGameCharacterObject::OnIKPass};
  }
  if (isSelf()) AddCameraCollider();
}

void InGameCharacterObject::FindModel() {
  characterModelSetting = Object().GetBelow<CharacterModelSetting>(true);
  charaModel = Object().GetBelow<CharaModel>(true);
  if (!charaModel) return;
  shadowTransform = &charaModel->shadowParent();
  headTransform = charaModel->GetTransform(CharaModel::TransformType::Head);
  // The head's place is read once, in the pose the model has at this moment, and doesn't follow
  // the motions.
  if (headTransform) headPosition = headTransform->Position();
  bodyTransform = charaModel->GetTransform(CharaModel::TransformType::Spine01);
  charaModel->SetupBattle(GameManager::instance() ? GameManager::instance()->ingameSection : InGameSection::None);
}

void InGameCharacterObject::OnFrame() {
  CharacterObject::OnFrame();
  if (isInitialized) {
    if (shadowInstance && shadowTransform) {
      const Vector3 place = shadowTransform->Position();
      // Height is dropped, so the shadow stays on the ground in a jump: a node at (1.5, 2, 3) puts
      // it at (1.5, 0, 3).
      shadowInstance->SetPosition({place.x, 0, place.z});
    }
    FollowNodes();
  }
  UpdateVoice();
  // These run before the initialization too; only the shadow and the followed nodes above have to
  // wait for it.
  UpdateFade(fade_, alpha(), &CharacterObject::SetAlpha);
  UpdateFade(effectFade_, effectAlpha(), &CharacterObject::SetEffectAlpha);
  UpdateRim();
  if (lookTween_.isPlaying()) lookTween_.Update();
}

// Where the camera is inside of the own character, that isn't seen.

void InGameCharacterObject::AddCameraCollider() {
  if (modelBoxCollider_) return;
  auto& box = Object().Add<engine::BoxCollider>();
  // A trigger reports the camera without stopping it.
  box.isTrigger = true;
  // With a radius of 0.4 and the head at 1.5 the box is 0.2 wide and 1.65 high around 0.9, so it
  // reaches from 0.075 to 1.725, a little above the head.
  box.size = {modelRadius() * 0.5f, headPosition.y * 1.1f, modelRadius() * 0.5f};
  box.center = {0, headPosition.y * 0.6f, 0};
  modelBoxCollider_ = &box;
}

void InGameCharacterObject::OnTriggerEntered(engine::ObjectCollider& /*own*/, engine::ObjectCollider& other) {
  const auto* camera = InGameCameraManager::instance();
  // Other colliders pass through without effect; only that of the main camera counts.
  if (camera && camera->mainCameraCollider.Get() == &other) EnableRendererOffFlag(RendererOffFlag::Event);
}

void InGameCharacterObject::OnTriggerLeft(engine::ObjectCollider& /*own*/, engine::ObjectCollider& other) {
  const auto* camera = InGameCameraManager::instance();
  if (camera && camera->mainCameraCollider.Get() == &other) DisableRendererOffFlag(RendererOffFlag::Event);
}

// How it looks

void InGameCharacterObject::SetModelScale(float scale) {
  if (scale == modelScale_) return;
  modelScale_ = scale;
  Object().SetLocalScale(Vector3(scale));
}

float InGameCharacterObject::modelRadius() const {
  return (modelExtension ? modelExtension->modelSettings.modelRadius : 1) * modelScale_;
}

// The other's place is given by the caller rather than read from it, so a place can be tried
// before anyone moves. With radii of 0.6 and 0.5 there is contact below 1.1, but not at exactly
// 1.1.
bool InGameCharacterObject::IsContactModel(const InGameCharacterObject& other, const Vector3& position) const {
  return distance(_position(), position) < modelRadius() + other.modelRadius();
}

// Before the initialization the wish is only noted, and the last one wins. Later a real change
// ends the running effects, makes the character opaque again and starts it from its idle motion,
// so nothing of an interrupted action stays on it.
void InGameCharacterObject::SetModelActive(bool active) {
  if (!isInitialized) {
    setInactiveOnInitialized_ = !active;
    return;
  }
  if (Object().IsActiveSelf() == active) return;
  PlayEffectEventFormat::DeleteEffects(oneshotEffectList_, true);
  PlayEffectEventFormat::DeleteEffects(loopEffectList_, true);
  Object().SetActive(active);
  SetAlpha(1);
  if (active) PlayMotion(idleMotionName, 0);
  ActIdle(0);
  DeleteStrayEffects();
}

// What came from elsewhere and lies on it would begin anew.
void InGameCharacterObject::DeleteStrayEffects() {
  const auto isOwn = [this](const EffectCtrl& effect) {
    const SceneObject* parent = effect.Object().Parent();
    auto* linker = parent ? parent->Get<TemplateLinker>() : nullptr;
    // Four kinds of effects stay: lasting ones, those the model manages, those listed in its
    // settings, and those that a TemplateLinker above them has made. All others that still run are
    // deleted.
    return IsLasting(effect) || (charaModel && charaModel->IsManaged(effect)) ||
           (characterModelSetting && std::ranges::count(characterModelSetting->effectList, &effect.Object()) > 0) ||
           (linker && linker->isInstantiated() && linker->instantiatedObject() == &effect.Object());
  };
  for (EffectCtrl* effect : Object().GetAllBelow<EffectCtrl>(true)) {
    if (!effect->isEnd() && !isOwn(*effect)) effect->Delete();
  }
}

void InGameCharacterObject::SetVisibleByAction(bool isVisible) {
  // Action is a flag apart from Event, which the camera's collider uses, so each cause of hiding
  // is set and taken back by itself.
  isVisible ? DisableRendererOffFlag(RendererOffFlag::Action) : EnableRendererOffFlag(RendererOffFlag::Action);
  SetVisibleConditionEffect(isVisible);
  SetVisibleWarningEffect(isVisible);
}

void InGameCharacterObject::SetMirror(bool enable) {
  Vector3 scale = Object().LocalScale();
  // The sign is set from the absolute value, so a repeated call doesn't turn the model back: -1.2
  // stays -1.2 when enabled and becomes 1.2 when disabled.
  scale.x = enable ? -std::abs(scale.x) : std::abs(scale.x);
  Object().SetLocalScale(scale);
}

void InGameCharacterObject::SwitchShader(bool outline, bool Zshift) {
  if (charaModel) charaModel->SwitchShader(outline, Zshift);
}

void InGameCharacterObject::ApplyShadow() {
  if (!shadowInstance) return;
  const ShadowSize size = characterModelSetting ? characterModelSetting->shadowSize : ShadowSize::M;
  const std::vector<float>& scales = InGameSettings::Current().inGameCharacterObject.shadowScale;
  // The size is the index into the table of scales. Where the table is too short, the scale is 1.
  const float scale = size_t(size) < scales.size() ? scales[size_t(size)] : 1;
  shadowInstance->SetLocalScale({scale, 1, scale});
}

void InGameCharacterObject::HideNode(const std::string& node, bool isHidden) {
  const SceneObject* object = Object().FindDeep(node);
  auto* renderer = object ? object->Get<engine::Renderer>() : nullptr;
  if (!renderer) return;
  renderer->SetEnabled(!isHidden);
  // The name is taken out before it may be added, so a node hidden twice is listed once and a
  // shown one not at all.
  std::erase(hiddenNodes_, node);
  if (isHidden) hiddenNodes_.push_back(node);
}

void InGameCharacterObject::SetIdle2(bool isActive) {
  if (charaModel) charaModel->idl2.SetActive(isActive);
}

void InGameCharacterObject::RequestClearBonesMove() {
  if (charaModel && charaModel->swinger) charaModel->swinger->RequestStabilize(usualFrames);
}

bool InGameCharacterObject::IsLeftHanded() const {
  return charaModel && charaModel->leftHanded;
}

SceneObject* InGameCharacterObject::GetDefaultTransform(bool isTargetEffect) {
  return isTargetEffect && hitNode_ ? hitNode_.Get() : CharacterObject::GetDefaultTransform(isTargetEffect);
}

// Tried in this order: the head known from the model, a node "Head", a node "face". Null if there
// is none.
SceneObject* InGameCharacterObject::GetFaceTransform() {
  if (headTransform) return headTransform.Get();
  SceneObject* head = Object().FindDeep("Head");
  return head ? head : Object().FindDeep("face");
}

// Fades

InGameCharacterObject::Fade InGameCharacterObject::StartFade(bool fade_in, float alpha_speed,
                                                             const std::string& trigger_name,
                                                             engine::Callback<void()> onEnd) {
  // A speed of 0 or less asks for the usual one, which makes a full fade last a third of a second.
  // The sign of the stored speed carries the direction, and a speed of 0 means that no fade runs.
  constexpr float usual = 3; // a second
  const float speed = alpha_speed > 0 ? alpha_speed : usual;
  return {fade_in ? speed : -speed, trigger_name, std::move(onEnd)};
}

void InGameCharacterObject::SetFade(bool fade_in, float alpha_speed, const std::string& trigger_name,
                                    engine::Callback<void()> onEnd) {
  // A fade still under way is replaced, and its trigger and callback don't come any more. The same
  // holds for ResetFade.
  fade_ = StartFade(fade_in, alpha_speed, trigger_name, std::move(onEnd));
  SetAlpha(fade_in ? 0 : 1);
}

void InGameCharacterObject::SetEffectFade(bool fade_in, float alpha_speed, const std::string& trigger_name,
                                          engine::Callback<void()> onEnd) {
  effectFade_ = StartFade(fade_in, alpha_speed, trigger_name, std::move(onEnd));
  SetEffectAlpha(fade_in ? 0 : 1);
}

void InGameCharacterObject::ResetFade() {
  fade_ = {};
  SetAlpha(1);
}

void InGameCharacterObject::ResetEffectFade() {
  effectFade_ = {};
  SetEffectAlpha(1);
}

// Moves one fade on by a frame: from 0.5 at a speed of 3, a frame of 0.1 seconds leads to 0.8. The
// alpha is kept within 0 and 1, and the fade is over when it reaches its end.
void InGameCharacterObject::UpdateFade(Fade& fade, float now, void (CharacterObject::*set)(float alpha)) {
  if (fade.speed == 0) return;
  const float next = now + fade.speed * engine::Clock::Current().FrameTime();
  const bool isOver = fade.speed > 0 ? next >= 1 : next <= 0;
  (this->*set)(std::clamp(next, 0.0f, 1.0f));
  if (!isOver) return;
  // The fade is emptied before its trigger and callback, so a new one that the callback starts
  // isn't wiped out afterwards.
  const Fade ended = std::exchange(fade, {});
  if (!ended.trigger.empty()) SetAnimatorTrigger(ended.trigger);
  ended.onEnd();
}

// Models that bring effects are seen through with these.
void InGameCharacterObject::UpdateAlpha() {
  CharacterObject::UpdateAlpha();
  if (!characterModelSetting || characterModelSetting->effectList.empty()) return;
  for (EffectCtrl* effect : Object().GetAllBelow<EffectCtrl>(true)) {
    // Both alphas count together: 0.5 for the character and 0.5 for its effects give 0.25.
    EffectCtrlEx::SetAlpha(*effect, alpha() * effectAlpha(), false);
  }
}

// Where it looks

void InGameCharacterObject::SetIKEnabled(bool enabled) {
  if (isLookEnabled_ == enabled) return;
  // The settings may forbid the gaze. Then it stays off, and a later call with true checks them
  // again.
  isLookEnabled_ = enabled && InGameSettings::Current().model.ikSettings.enabled;
  lookTarget_->SetActive(isLookEnabled_);
  if (isLookEnabled_) {
    // The gaze starts straight ahead, 10 along the z axis for the friend's side and 10 the other
    // way for the opponent's. The flag above must be set by now, or SetLookAtTarget would refuse.
    const Vector3 ahead(0, 1.5f, isFriendSide() ? 10 : -10);
    SetLookAtTarget(_position() + ahead, 0);
  } else {
    lookTween_.Stop();
  }
}

bool InGameCharacterObject::SetLookAtTarget(Vector3 targetPoint, float duration) {
  if (!isLookEnabled_ || !animator || !animator->IsHuman()) return false;
  const InGameSettings::Model& settings = InGameSettings::Current().model;
  const auto& gaze = settings.camera.gazeTargetSettings;
  // The height is capped by one of two limits. With a border of 3 and limits of 4 for giants and
  // 1.6 for others, a height of 5 becomes 4, 2 becomes 1.6, and 1 stays.
  const bool isGiant = targetPoint.y >= gaze.giantBorderHeight;
  targetPoint.y =
      std::min(targetPoint.y, isGiant ? gaze.heightLimit.selectOpponentGiant : gaze.heightLimit.selectOpponent);
  lookTween_.Stop();
  // A duration of 0 puts the target there at once, one below 0 takes the usual duration from the
  // settings.
  if (duration == 0) {
    lookTarget_->SetPosition(targetPoint);
    return true;
  }
  const Tween& usual = settings.ikSettings.moveIKTargetAction;
  lookTween_.Tween::CopyParams(usual);
  lookTween_.targetObject = lookTarget_;
  // Start and goal are local to the character, the target's parent, so the gaze keeps its course
  // even if the character moves meanwhile.
  lookTween_.Play(lookTarget_->LocalPosition(), Object().ToLocal(targetPoint),
                  duration < 0 ? usual.duration : duration);
  return true;
}

void InGameCharacterObject::OnIKPass() {
  if (!isLookEnabled_ || !animator || !animator->IsHuman()) return;
  const IKSettings::Weight& weight = InGameSettings::Current().model.ikSettings.weight;
  // Written anew at each pass, since the tween or the character may have moved the target.
  animator->Look() = {lookTarget_->Position(), weight.all, weight.body, weight.head, weight.eye, weight.clamp};
}
