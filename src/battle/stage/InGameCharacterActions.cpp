// What a battle character does, and how the stage gets back what an action took from it.
#include "battle/stage/InGameCameraManager.h"
#include "battle/stage/InGameCharacterLoader.h"
#include "battle/stage/InGameCharacterObject.h"
#include "battle/stage/InGameCharacterObjectSharedParam.h"
#include "data/tables/SkillTables.h"
#include "engine/draw/Camera.h"
#include "engine/math/Random.h"
#include "stage/effect/EffectManager.h"
#include "stage/model/CharaModel.h"
#include "stage/model/CharaModelADVEffectCtrl.h"
#include "stage/render/InGameQualitySettings.h"
#include "stage/render/RenderManager.h"
#include "stage/rig/Swinger.h"
#include "stage/scene/StageGroundManager.h"
#include "stage/settings/InGameSettings.h"

namespace {

const InGameSettings::InGameCharacterObject& ActionSettings() {
  return InGameSettings::Current().inGameCharacterObject;
}

// Seconds in which the stage gets something back.
float Within(float InGameSettings::InGameBattle::*time) {
  return InGameSettings::Current().inGameBattle.*time;
}

// Those that a character may lack. The controller asks by the same names.
constexpr const char* optionalMotions[] = {"atk_in",    "atk_out",    "atk_inaer",    "atk_outaer",    "skl_01_set",
                                           "skl_01_in", "skl_01_out", "skl_01_inaer", "skl_01_outaer", "skl_02_set",
                                           "skl_02_in", "skl_02_out", "skl_02_inaer", "skl_02_outaer", "ceo_in",
                                           "ceo_out",   "ceo_inaer",  "ceo_outaer",   "skill_spX_out"};

} // namespace

// What its motions are

bool InGameCharacterObject::CheckOverrideClip(const std::string& motion) const {
  // Without files the answer is no, so those who ask fall back to their basic motions.
  const InGameCharacterLoader* files = battleLoader();
  return files && files->CheckOverrideClip(motion);
}

// Tells the controller which clips this character has, so that its transitions can pass over those
// it lacks. Without files or a controller the parameters stay as they are.
void InGameCharacterObject::CheckAnimatorFlag() {
  if (!battleLoader() || !animator || !animator->Controller()) return;
  // Counts the clips that follow without a gap from number 1 on: with _1, _2 and _4 the answer is
  // 2. Step 0 isn't counted, and the limit of 100 ends the search in any case.
  const auto count = [this](const std::string& steps) {
    constexpr int32_t most = 100;
    int32_t number = 0;
    while (number < most && CheckOverrideClip(steps + std::to_string(number + 1))) number++;
    return number;
  };
  animator->SetInt("skill_spX_end", count("skill_spX_"));
  animator->SetInt("enemy_entry_end", count("enemy_entry_"));
  animator->SetBool("stepin", CheckOverrideClip("atk_in"));
  animator->SetBool("stepout", CheckOverrideClip("atk_out"));
  // Asks for the absence of the second step, so a character without buff_1 stays with step 0.
  animator->SetBool("buff_0_only", !CheckOverrideClip("buff_1"));
  animator->SetBool("debuff_0_only", !CheckOverrideClip("debuff_1"));
  for (const char* motion : optionalMotions) animator->SetBool(motion, CheckOverrideClip(motion));
}

// Takes the earliest step there is: for the first skill that is set, then in, then atk. The last
// name is returned without a test, so a motion with neither lead-in starts right at the blow.
std::string_view InGameCharacterObject::GetSkillMotionName(SKILL_MOTION skill_motion) const {
  switch (skill_motion) {
    case SKILL_MOTION::ATTACK:
      return CheckOverrideClip("atk_in") ? "atk_in" : "atk_atk";
    case SKILL_MOTION::SKILL_BUFF:
      return engine::Random::instance().Int(0, 2) == 0 ? "buf_01_01" : "buf_02_01";
    case SKILL_MOTION::SKILL_DEBUFF:
    case SKILL_MOTION::SKILL_ATTACK:
    case SKILL_MOTION::SKILL_01:
      return CheckOverrideClip("skl_01_set")  ? "skl_01_set"
             : CheckOverrideClip("skl_01_in") ? "skl_01_in"
                                              : "skl_01_atk";
    case SKILL_MOTION::SKILL_02:
      return CheckOverrideClip("skl_02_set")  ? "skl_02_set"
             : CheckOverrideClip("skl_02_in") ? "skl_02_in"
                                              : "skl_02_atk";
    case SKILL_MOTION::SPECIAL:
      // Just the first step; how many follow is what CheckAnimatorFlag has told the controller as
      // skill_spX_end.
      return "skill_spX_0";
    default:
      return "";
  }
}

// An inactive character counts as finished, so whoever waits for its end isn't held up by one that
// is hidden.
bool InGameCharacterObject::IsEndAction() const {
  return !Object().IsActive() || actionID == ActionID::None || actionID == ActionID::Idle;
}

bool InGameCharacterObject::IsMotionOver() const {
  if (!animator || IsEndAction()) return true;
  // While one motion fades into another it isn't over, whatever time the current one shows.
  return !animator->IsFading() && animator->Current().time >= 1;
}

bool InGameCharacterObject::IsPlayingSPSkillMotion() const {
  const engine::AnimationClip* clip = animator ? animator->CurrentClip() : nullptr;
  return clip && clip->Name().find("spl_") != std::string::npos;
}

// To act

void InGameCharacterObject::ActBase(int32_t newActionID, std::string_view motionName, ActBaseFlag flag,
                                    float transitionDuration) {
  // Takes back what the last action changed before a new one begins. isStepMotion_ is set after
  // it, because EndAction clears that too.
  EndAction();
  isStepMotion_ = motionName == "atk_in";
  CharacterObject::ActBase(newActionID, motionName, flag, transitionDuration);
}

void InGameCharacterObject::ActIdle(float transitionDuration) {
  // An inactive character only ends what it did and doesn't start to idle.
  if (!Object().IsActive()) return EndAction();
  idleMotionName = MotionName::Idle;
  CharacterObject::ActIdle(transitionDuration);
}

// In step with physics: such a motion goes far, or others must meet it.
void InGameCharacterObject::ActPhysical(int32_t action, std::string_view motion, ActBaseFlag flag, float transition) {
  ActBase(action, motion, flag, transition);
  // Must follow ActBase, whose EndAction puts the rate back to Frame.
  if (animator) animator->rate = engine::AnimatorRate::Physics;
}

void InGameCharacterObject::ActAttack(bool is_critical) {
  // Ends the last action here so that isCritical_ can be set for the next. ActBase calls EndAction
  // again, but that one returns at once when actionID is None; otherwise it would clear the flag.
  EndAction();
  isCritical_ = is_critical;
  ActPhysical(InGameActionID::Attack, GetSkillMotionName(SKILL_MOTION::ATTACK), ActBaseFlag::ResetTransformEndAction,
              ActionSettings().transitionDuration_Attack);
}

void InGameCharacterObject::ActSkill(SKILL_MOTION skill_motion, ActBaseFlag flag, bool is_critical) {
  EndAction();
  isCritical_ = is_critical;
  // A skill that names no motion is shown as a buff; ActSpecial takes SPECIAL in the same case.
  const SKILL_MOTION motion = skill_motion == SKILL_MOTION::NONE ? SKILL_MOTION::SKILL_BUFF : skill_motion;
  ActPhysical(InGameActionID::Skill, GetSkillMotionName(motion), flag, ActionSettings().transitionDuration_Skill);
}

void InGameCharacterObject::ActSpecial(SKILL_MOTION skill_motion) {
  specialSkillMotion_ = skill_motion;
  // Prepares the effects of the special events before the motion that uses them starts.
  if (const InGameCharacterLoader* files = battleLoader(); files && files->animEventDataSp) {
    PlayEffectEventFormat::CacheEffects(files->animEventDataSp.Get(), true);
  }
  if (charaModel) charaModel->ClearSwingerBonesMove();
  const SKILL_MOTION motion = skill_motion == SKILL_MOTION::NONE ? SKILL_MOTION::SPECIAL : skill_motion;
  ActPhysical(InGameActionID::Special, GetSkillMotionName(motion), ActBaseFlag::None,
              ActionSettings().transitionDuration_Special);
}

void InGameCharacterObject::ActSkillAction(SkillType skillType, SKILL_MOTION skillMotion, int32_t opponentCount,
                                           bool isCritical, bool isCover) {
  // Chooses between the two skill motions: one opponent without cover gives SKILL_01, two
  // opponents or any cover SKILL_02. The choice counts only for SKILL_ATTACK; other motions pass
  // through as they are.
  const SKILL_MOTION attack = opponentCount < 2 && !isCover ? SKILL_MOTION::SKILL_01 : SKILL_MOTION::SKILL_02;
  const bool isAttack = skillMotion == SKILL_MOTION::SKILL_ATTACK;
  if (skillType == SkillType::Special) return ActSpecial(isAttack ? attack : skillMotion);
  // Other types of skills have no motion here, and the running action goes on.
  if (skillType != SkillType::Normal) return;
  // After a blow the transform isn't reset by the end of the action; after other motions it is.
  const bool staysThere = isAttack || skillMotion == SKILL_MOTION::ATTACK;
  ActSkill(isAttack ? attack : skillMotion, staysThere ? ActBaseFlag::None : ActBaseFlag::ResetTransformEndAction,
           isCritical);
}

void InGameCharacterObject::ActCEOSet() {
  // No transition, so the pose is there at once instead of blending in. The same holds for the
  // attack that has this motion's counterpart.
  ActBase(InGameActionID::Attack, "ceo_set", ActBaseFlag::ResetTransformEndAction, 0);
}

void InGameCharacterObject::ActCEOAttack() {
  ActBase(InGameActionID::Attack, "ceo_atk", ActBaseFlag::ResetTransformEndAction, 0);
}

void InGameCharacterObject::ActEntry() {
  ActBase(InGameActionID::Entry, "ent_01", ActBaseFlag::None, ActionSettings().transitionDuration_Entry);
  // Only opponents enter in step with physics, and again the rate has to be set after ActBase.
  if (animator && isOpponentSide()) animator->rate = engine::AnimatorRate::Physics;
}

void InGameCharacterObject::ActEnemyEntry() {
  EndAction();
  // After EndAction, which clears it.
  isVoicePickup = true;
  // An entry in several steps returns here and leaves the camera alone. Only the plain entry below
  // starts the camera clip, with this character as its object.
  if (CheckOverrideClip("enemy_entry_0")) {
    return ActPhysical(InGameActionID::Entry, "enemy_entry_0", ActBaseFlag::None, defaultMotionTransitionDuration);
  }
  ActPhysical(InGameActionID::Entry, "ent_01", ActBaseFlag::None, ActionSettings().transitionDuration_Entry);
  if (auto* camera = InGameCameraManager::instance()) camera->Play("battle_start_enemy", &Object());
}

void InGameCharacterObject::ActEntryIdle() {
  const float transition = ActionSettings().transitionDuration_Entry;
  // Without a clip for waiting after the entry it goes straight to idling, with the same
  // transition.
  if (!CheckOverrideClip("entry_idle")) return ActIdle(transition);
  ActBase(InGameActionID::Entry, "entry_idle", ActBaseFlag::None, transition);
  if (animator && isOpponentSide()) animator->rate = engine::AnimatorRate::Physics;
}

void InGameCharacterObject::ActDamage(DamageType damage_type, bool is_critical) {
  // Runs while alphaResetFlag is still as it was, so a fade left by the last action can be undone
  // before a fall switches the flag off.
  EndAction();
  isCritical_ = is_critical;
  // A guard shows an effect but no motion, though the action before it has been ended all the
  // same.
  if (damage_type == DamageType::Guard) return PlayHitEffect(ActionSettings().guardEffectName);
  if (damage_type == DamageType::Down) alphaResetFlag = false; // it stays as faded as it falls
  // The effect goes by is_critical alone, the motion by the kind of damage, so a critical blow
  // that fells shows both.
  PlayHitEffect(is_critical ? ActionSettings().criticalEffectName : ActionSettings().hitEffectName);
  const std::string_view motion = damage_type == DamageType::Down     ? "dth_01"
                                  : damage_type == DamageType::Strong ? "dmg_02"
                                                                      : "dmg_01";
  ActBase(InGameActionID::Damage, motion, ActBaseFlag::ResetTransformEndAction,
          ActionSettings().transitionDuration_Damage);
}

// It stays where the blow was.
void InGameCharacterObject::PlayHitEffect(const std::string& name) {
  constexpr int asItIs = -1;
  if (!EffectManager::isValid()) return;
  EffectManager& effects = *EffectManager::instance();
  // A node of the character's own goes first; otherwise the one named in the settings is looked
  // up.
  engine::SceneObject* node = hitNode_ ? hitNode_.Get() : GetTransform(ActionSettings().hitEffectNodeName, false);
  const auto effect = effects.Create(name, node, asItIs, asItIs, asItIs, true, true);
  if (!effect) return;
  effect->Object().SetParent(&effects.Object());
  effect->Object().SetRotation(_rotationOrigin());
  // Multiplies the scale that the effect brings: 2 with a setting of 1.5 becomes 3.
  effect->Object().SetLocalScale(effect->Object().LocalScale() * GetEffectScaleSetting(EffectScale::Hit));
  effect->Object().SetActive(true);
}

void InGameCharacterObject::ActDotDamage(DamageType damage_type) {
  // Indexed by the value of the damage type, so the order here must match the enum: normal,
  // strong, guard, down. Unlike ActDamage, this shows no hit effect.
  constexpr std::string_view motions[] = {"dmg_01", "dmg_02", "guard", "dth_01"};
  ActBase(InGameActionID::Damage, motions[size_t(damage_type)], ActBaseFlag::ResetTransformEndAction,
          ActionSettings().transitionDuration_Damage);
}

void InGameCharacterObject::ActDebuffInfluence() {
  ActBase(InGameActionID::Damage, "rcv_01", ActBaseFlag::ResetTransformEndAction,
          ActionSettings().transitionDuration_DebuffInfluence);
}

void InGameCharacterObject::ActResult(GameResult result) {
  const bool isWin = result == GameResult::Win;
  // No result at all leaves it idling; whatever isn't a win gets the motion of the losers.
  const std::string_view motion = isWin ? "win_01" : result == GameResult::None ? "idl_01" : "ltg_01";
  if (isWin && charaModel) charaModel->ClearSwingerBonesMove();
  ActBase(InGameActionID::Result, motion, ActBaseFlag::ResetTransformEndAction,
          ActionSettings().transitionDuration_Result);
  if (!isWin) return;
  // Has to come after ActBase: the EndAction in it restores the stage and would take the focus
  // away again. The next EndAction does just that.
  EnableDof(true);
  if (animator) animator->rate = engine::AnimatorRate::Physics;
}

// Swaps the motion within the running action: nothing is ended and actionID stays. Evaluating with
// 0 applies the change at once without moving time on.
void InGameCharacterObject::ChangeMotion(std::string_view motion_name, float transition_duration) {
  if (!animator || !animator->Controller()) return;
  animator->CrossFade(motion_name, transition_duration);
  animator->Evaluate(0);
}

void InGameCharacterObject::ExecuteEndEvent() {
  if (animEventProcessor) animEventProcessor->ExecuteEndEvent(0, true);
}

void InGameCharacterObject::AddActionTarget(InGameCharacterObject* target) {
  if (target && std::ranges::count(targetList, target) == 0) targetList.push_back(target);
}

// The end

void InGameCharacterObject::EndDirection() {
  // The end of a direction happens once per action; EndAction clears the flag. While idle or dirty
  // there is no direction to end.
  if (isDirectionOver_ || IsEndAction() || actionID == ActionID::Dirty) return;
  auto* camera = InGameCameraManager::instance();
  if (shakesAtEnd_ && camera) camera->ShakeCamera(InGameSettings::Current().inGameBattle.defaultShakeCameraSettings);
  HideSpecialBackground();
  isDirectionOver_ = true;
}

void InGameCharacterObject::HideSpecialBackground() {
  // Clears the mark as it reads it, so EndDirection and EndAction can both call this and the
  // background fades once.
  if (!std::exchange(changes_.specialBackground, false)) return;
  const float time = Within(&InGameSettings::InGameBattle::specialBackGroundFadeTimet);
  InGameMediator::PlaySpecialBG(false, time, time);
}

void InGameCharacterObject::EndAction() {
  // With no action there is nothing to take back. This also lets an action call EndAction, set its
  // flags and then go through ActBase without losing them.
  if (!isInitialized || actionID == ActionID::None) return;
  // Before the base class ends the action, because EndDirection looks at actionID and does nothing
  // once that says None. An action whose direction hasn't ended yet gets its shake here.
  EndDirection();
  CharacterObject::EndAction();
  if (animator) animator->rate = engine::AnimatorRate::Frame;
  if (hasTemporaryRim_) ResetRimSettings(Within(&InGameSettings::InGameBattle::rimColorChangeTime));
  EndCharaLight(Within(&InGameSettings::InGameBattle::charaLightChangeTime));
  // Before RestoreStage, which empties changes_, while this still reads weaponIk from it.
  ResetModelMotion();
  HideSpecialBackground(); // one that came after the direction's end
  RestoreStage();

  // Goes over a copy, so that HideNode may change hiddenNodes_ during the loop.
  for (const std::string& node : std::vector(hiddenNodes_)) HideNode(node, false);
  DisableRendererOffFlag(RendererOffFlag::Event);
  if (modelBoxCollider_) modelBoxCollider_->SetEnabled(true);
  // Skipped for those who fell or were faded out on purpose, who would otherwise appear again.
  if (alphaResetFlag) ResetFade();
  // Cleared only now, as EndDirection above still reads the first two.
  isDirectionOver_ = shakesAtEnd_ = isStepMotion_ = isCritical_ = false;
  isVoicePickup = disableActionEventCamera = false;
  disabledBaseEvents_ = 0;
  targetList.clear();
  SetIKEnabled(false);
  captured_ = nullptr;
}

void InGameCharacterObject::ResetModelMotion() {
  if (!charaModel) return;
  charaModel->SetTexFace(0);
  charaModel->ClearBlendShapeWeights();
  charaModel->SetSwingerBlend(0, 0);
  if (charaModel->swinger) charaModel->swinger->cycleWind.enable = false;
  CharaModelADVEffectCtrl::EndAction(*charaModel);
  if (changes_.weaponIk) charaModel->ik.ClearWepAtIK();
}

void InGameCharacterObject::RestoreStage() {
  // Takes the marks and empties them in one step, so a second call restores nothing. Only what
  // this character's action changed is undone; what others did to the stage stays.
  const StageChanges changes = std::exchange(changes_, {});
  StageGroundManager* ground = StageGroundManager::instance().Get();
  if (ground) {
    // Asks the ground too, since someone else may have shown it again already.
    if (changes.isStageHidden && !ground->stageVisible) ground->SetVisible(true);
    if (changes.ambient) {
      ground->SetSettingsCharaAmbient(Within(&InGameSettings::InGameBattle::charaAmbientColorChangeTime));
    }
    if (changes.color) ground->ResetColor(Within(&InGameSettings::InGameBattle::stageColorChangeTime));
    if (changes.lensFlare) ground->TurnOffLensFlare(false);
    if (changes.blur) ground->DisableDofEvent();
    if (changes.focus) ground->DisableDof();
  }
  // Holds the near plane to go back to, and 0 means that it wasn't changed: a kept 0.3 is written
  // back as 0.3.
  if (changes.cameraNear > 0 && RenderManager::isValid()) {
    RenderManager::instance()->mainCamera->nearPlane = changes.cameraNear;
  }
  if (changes.shader) InGameMediator::ResetCharacterObjectSheder();
  if (changes.bloom) InGameMediator::ResetBloomParam(0);
}

void InGameCharacterObject::EnableDof(bool enable) {
  StageGroundManager* ground = StageGroundManager::instance().Get();
  if (!ground) return;
  // Without quality settings the focus is allowed.
  const bool isAllowed = !InGameQualitySettings::isValid() || !InGameQualitySettings::instance()->setting().disableDof;
  // Marked only when it is really on, so RestoreStage doesn't switch off what never started. If
  // the quality forbids it, asking for it switches it off instead.
  changes_.focus = enable && isAllowed;
  changes_.focus ? ground->EnableDof(headTransform.Get()) : ground->DisableDof();
}
