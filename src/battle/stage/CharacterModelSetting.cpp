/*
 * Equips a character's model once its component is created: it clones the linked effects and adds
 * colliders from the settings shared by all models. It also answers how large the effect of a
 * condition is to be shown on this model.
 */
#include "battle/stage/CharacterModelSetting.h"

#include "engine/physics/ObjectCollider.h"
#include "stage/settings/InGameSettings.h"

using engine::SceneObject;

void CharacterModelSetting::Initialize() {
  // A second run would clone the effects and add the colliders again.
  if (isInitialized_) return;
  isInitialized_ = true;
  for (const LinkEffectSettings& link : linkEffectSettings) {
    if (!link.linkEffect) continue;
    // Without a node of its own the effect hangs on the model itself.
    effectList.push_back(&SceneObject::Clone(*link.linkEffect, link.linkNode ? link.linkNode.Get() : &Object()));
  }
  if (disableAutoConstructCollider) return;
  for (const ModelColliderSetting& setting : InGameSettings::Current().defaultModelCollider) AddCollider(setting);
}

void CharacterModelSetting::AddCollider(const ModelColliderSetting& setting) {
  SceneObject* node = Object().FindPath(setting.linkNode);
  // The settings name nodes by path, and one that this model lacks is skipped.
  if (!node) return;
  SceneObject& object = SceneObject::Create("collider", node);
  // The collider sits at the node but takes the model's rotation, so its centre and shape follow
  // the model's axes and not the bone's.
  object.SetRotation(Object().Rotation());
  engine::ObjectCollider* collider = nullptr;
  switch (setting.colliderType) {
    case ModelColliderType::Box: {
      auto& box = object.Add<engine::BoxCollider>();
      // A box has no size of its own in the settings; the radius serves for it.
      box.size = engine::Vector3(setting.radius);
      collider = &box;
      break;
    }
    case ModelColliderType::Sphere: {
      auto& sphere = object.Add<engine::SphereCollider>();
      sphere.radius = setting.radius;
      collider = &sphere;
      break;
    }
    case ModelColliderType::Capsule: {
      auto& capsule = object.Add<engine::CapsuleCollider>();
      const SceneObject* top = Object().FindPath(setting.heightNode);
      capsule.radius = setting.radius;
      // The height follows the model's build: nodes 1.5 apart with a rate of 1.2 give 1.8. Without
      // the upper node it is 0.
      capsule.height = top ? distance(node->Position(), top->Position()) * setting.heightRate : 0;
      collider = &capsule;
      break;
    }
  }
  if (!collider) return;
  collider->isTrigger = true;
  collider->center = setting.center;
}

// The three kinds of zero damage share one switch. With a scale of 1.5, Poison gives 1.5 while its
// switch is on and 1 while it is off; conditions not named here give 1.
float CharacterModelSetting::GetScaleEffectNum(BattleConditionType type) const {
  using enum BattleConditionType;
  const EffectScaleSetting& setting = effectScaleSetting;
  const auto scaleIf = [&setting](bool isScaled) { return isScaled ? setting.effectScaleNum : 1; };
  switch (type) {
    case VoidSpecial:
      return scaleIf(setting.VOID_SPECIAL_OR_COLLABO);
    case DamageZero:
    case DamageZeroSkill:
    case DamageZeroDot:
      return scaleIf(setting.DAMAGE_ZERO);
    case Paralysis:
      return scaleIf(setting.PARALYSIS);
    case Faint:
      return scaleIf(setting.FAINT);
    case Silence:
      return scaleIf(setting.SILENCE);
    case Seal:
      return scaleIf(setting.SEAL);
    case VoidDamageAndCounter:
      return scaleIf(setting.VOID_DAMAGE_AND_COUNTER);
    case Poison:
      return scaleIf(setting.POISON);
    case Bleed:
      return scaleIf(setting.BLEED);
    default:
      return 1;
  }
}

float CharacterModelSetting::GetScaleEffectNum(BattleParamType type) const {
  const bool isScaled = type == BattleParamType::DamageCutSupport && effectScaleSetting.DAMAGE_CUT_SUPPORT;
  return isScaled ? effectScaleSetting.effectScaleNum : 1;
}
