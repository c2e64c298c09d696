/*
 * Creates, sizes, places and ends the effects that hang on a battle character. Those that last are
 * kept in one map, with conditions under positive keys and battle parameters under negative ones,
 * and the sign decides which table and which scale apply. The warning and the area have one slot
 * each, while feel and heal effects are started and not kept. An effect gets its size before it is
 * made active. Create may give nothing, so its result is checked each time.
 */
#include "battle/stage/InGameCharacterEffects.h"

#include "battle/stage/InGameCharacterObject.h"
#include "battle/state/InGameCard.h"
#include "data/tables/SkillTables.h"
#include "stage/effect/EffectManager.h"
#include "stage/model/CharaLayer.h"
#include "stage/model/CharaModel.h"
#include "stage/model/CharaModelBattleData.h"
#include "stage/settings/InGameSettings.h"

using engine::Ref;
using engine::SceneObject;

namespace {

Ref<EffectCtrl> Create(const std::string& name, SceneObject* parent) {
  constexpr int asItIs = -1;
  if (name.empty() || !EffectManager::isValid()) return nullptr;
  return EffectManager::instance()->Create(name, parent, asItIs, asItIs, asItIs, true, true);
}

// -5 means battle parameter 5, and 5 means condition 5. 0 belongs to neither table.
const SkillConditionRow* RowOf(int32_t key) {
  if (key > 0) return SkillConditionContainer::Find(key);
  if (key < 0) return SkillConditionBattleParamContainer::Find(-key);
  return nullptr;
}

// One that nobody sees doesn't fade.
void End(const Ref<EffectCtrl>& effect) {
  if (!effect) return;
  effect->Object().IsActive() ? effect->Stop() : effect->Delete();
}

engine::Task<> EndAndWait(Ref<EffectCtrl> effect) {
  // This stops an effect that is showing. Once it has gone inactive, the second End below finds it
  // so and deletes it.
  End(effect);
  co_await engine::Until([&effect] { return !effect || !effect->Object().IsActive(); });
  End(effect);
}

} // namespace

// Conditions

void InGameCharacterEffects::StartConditionEffect(
    const std::vector<CommonMsgPackGen::BattleCondition>& battle_conditions) {
  for (const auto& condition : battle_conditions) StartConditionEffect(condition.battle_condition);
}

void InGameCharacterEffects::StartLasting(int32_t key) {
  const SkillConditionRow* row = RowOf(key);
  // Looking up the key leaves an empty entry behind if no effect can be created. The loops over
  // the map allow for that, and CheckEndCondition removes it.
  if (!row || lasting_[key]) return;
  const Ref<EffectCtrl> effect = Create(row->effectId, &character_.Object());
  if (!effect) return;
  // This replaces the scale and Enlarge multiplies it, so the order matters: 2 here and 1.5 there
  // make 3.
  effect->Object().SetLocalScale(engine::Vector3(ModelScaleOf(key)));
  Enlarge(*effect, EffectScale::Condition);
  effect->Object().SetActive(true);
  lasting_[key] = effect;
  // Moves it to its node at once, so that it isn't first seen at the character's origin.
  FollowNodes();
}

float InGameCharacterEffects::ModelScaleOf(int32_t key) const {
  const CharacterModelSetting* model = character_.characterModelSetting.Get();
  if (!model) return 1;
  return key > 0 ? model->GetScaleEffectNum(BattleConditionType(key)) : model->GetScaleEffectNum(BattleParamType(-key));
}

void InGameCharacterEffects::EndLasting(int32_t key) {
  // The entry leaves the map along with the effect, so the same key can start anew while the old
  // effect still fades. A key that isn't there does nothing.
  if (const auto node = lasting_.extract(key)) End(node.mapped());
}

void InGameCharacterEffects::EndConditionEffectAll() {
  for (const auto& [key, effect] : std::exchange(lasting_, {})) End(effect);
}

engine::Task<> InGameCharacterEffects::DoEndConditionLoopEffect(BattleConditionType type) {
  // Taken out during the call itself, not when the task is awaited. From then on the other methods
  // no longer touch this effect.
  const auto node = lasting_.extract(int32_t(type));
  return node ? EndAndWait(node.mapped()) : engine::Task<>();
}

engine::Task<> InGameCharacterEffects::DoEndBattleParamEffect(BattleParamType type) {
  const auto node = lasting_.extract(-int32_t(type));
  return node ? EndAndWait(node.mapped()) : engine::Task<>();
}

void InGameCharacterEffects::CheckEndCondition() {
  const InGameCard* card = character_.inGameCard.Get();
  std::erase_if(lasting_, [card](const auto& one) {
    const auto& [key, effect] = one;
    if (!effect) return true;
    // Battle parameters are never held by this test, so theirs stay only while they loop. A
    // condition's effect stays if it loops or the card still has the condition.
    const bool isHeld = key > 0 && card && card->FindBattleCondition(BattleConditionType(key));
    if (effect->isLoop() || isHeld) return false;
    End(effect);
    return true;
  });
}

void InGameCharacterEffects::EndGoneConditions() {
  const InGameCard* card = character_.inGameCard.Get();
  std::erase_if(lasting_, [card](const auto& one) {
    const auto& [key, effect] = one;
    // Stricter than CheckEndCondition: looping doesn't save an effect whose condition has gone.
    // Battle parameters are left alone, and without a card all conditions count as gone.
    if (key < 0 || (card && card->FindBattleCondition(BattleConditionType(key)))) return false;
    End(effect);
    return true;
  });
}

void InGameCharacterEffects::SetVisibleConditionEffect(bool isVisible) {
  for (const auto& [key, effect] : lasting_) {
    // Hiding keeps the entry. If it ends while hidden, it is deleted instead of stopped.
    if (effect) effect->Object().SetActive(isVisible);
  }
}

void InGameCharacterEffects::FollowNodes() {
  for (const auto& [key, effect] : lasting_) {
    // Only conditions can name a node. Effects of battle parameters stay where their parent
    // carries them.
    const SkillConditionRow* row = effect && key > 0 ? SkillConditionContainer::Find(key) : nullptr;
    if (!row || row->effectNode.empty()) continue;
    if (const SceneObject* node = character_.GetTransform(row->effectNode, true)) {
      effect->Object().SetPosition(node->Position());
    }
  }
}

bool InGameCharacterEffects::IsLasting(const EffectCtrl& effect) const {
  return std::ranges::any_of(lasting_, [&](const auto& one) { return one.second.Get() == &effect; });
}

// For a moment

void InGameCharacterEffects::PlayFeelConditionEffect(std::string_view feel) {
  const InGameSettings::Effect& names = InGameSettings::Current().effect;
  // Any other word gives an empty name, for which Create returns nothing.
  const std::string name = feel == "GOOD" ? names.charaFeelGood : feel == "BAD" ? names.charaFeelBad : "";
  const Ref<EffectCtrl> effect = Create(name, &character_.Object());
  if (!effect) return;
  Enlarge(*effect, EffectScale::Feel);
  effect->Object().SetActive(true);
}

void InGameCharacterEffects::ShowHealEffect() {
  const InGameSettings& settings = InGameSettings::Current();
  SceneObject* node = character_.GetTransform(settings.inGameBattle.healEffectNodeName, true);
  const Ref<EffectCtrl> effect = Create(settings.effect.healEffectName, node);
  if (!effect) return;
  effect->Object().SetParent(&EffectManager::instance()->Object()); // it stays where the character was
  Enlarge(*effect, EffectScale::Heal);
  effect->Object().SetActive(true);
}

// The warning

void InGameCharacterEffects::StartWarningEffect() {
  // One warning at a time: starting again while it is there changes nothing.
  if (warningEffect_) return;
  const InGameSettings& settings = InGameSettings::Current();
  SceneObject* node = character_.GetTransform(settings.inGameCharacterObject.warningEffectNodeName, false);
  warningEffect_ = Create(settings.effect.charaWarning, node);
  if (!warningEffect_) return;
  Enlarge(*warningEffect_, EffectScale::Warning);
  warningEffect_->Object().SetActive(true);
}

void InGameCharacterEffects::StopWarningEffect() {
  // The slot is emptied before the stop, so a new warning can start while this one fades.
  if (const auto effect = std::exchange(warningEffect_, nullptr)) effect->Stop();
}

void InGameCharacterEffects::SetVisibleWarningEffect(bool isVisible) {
  if (warningEffect_) warningEffect_->Object().SetActive(isVisible);
}

// The area

void InGameCharacterEffects::AtachAreaEffect(Ref<EffectCtrl> effect) {
  // The old area goes first, even when the new effect is null, so attaching null simply removes
  // it.
  DeleteAreaEffect();
  if (!effect) return;
  SceneObject& area = effect->Object();
  area.SetPosition(character_._position());
  area.SetParent(&character_.Object());
  area.SetLocalRotation(engine::AngleAxis(90, engine::Right)); // it lies on the ground
  effect->SetRenderersLayer(charaLayer);
  area.SetActive(true);
  areaEffect_ = effect;
}

void InGameCharacterEffects::DeleteAreaEffect() {
  if (const auto effect = std::exchange(areaEffect_, nullptr)) effect->Delete();
}

void InGameCharacterEffects::DetachAreaEffect() {
  const auto effect = std::exchange(areaEffect_, nullptr);
  // The effect lives on under the manager, but the slot is empty, so a later DeleteAreaEffect
  // won't reach it.
  if (effect) effect->Object().SetParent(&EffectManager::instance()->Object());
}

// Sizes

// They are as large in the world whatever the scale of the model.
float InGameCharacterEffects::GetEffectScaleSetting(EffectScale type) const {
  const InGameCharaModelExtension* extension = character_.modelExtension.Get();
  float scale = extension ? extension->effectSettings.scaleSettings.hit : 1;
  const CharaModel* model = character_.charaModel.Get();
  const auto* data = model ? dynamic_cast<const CharaModelBattleData*>(model->data.Get()) : nullptr;
  const bool hasOwn = type != EffectScale::Hit && data && InGameSettings::Current().feature.fixHitEffectScale;
  // The list has no place for Hit and starts with value 1. A value of 0 would wrap round to a huge
  // index and fail the size test.
  const size_t index = size_t(type) - 1;
  // A negative entry means none of its own, and the hit scale stays.
  if (hasOwn && index < data->effectScaleSettingsEx.size() && data->effectScaleSettingsEx[index] >= 0) {
    scale = data->effectScaleSettingsEx[index];
  }
  // A scale of 1.5 on a model at 0.5 gives 3, which the parent's scale brings back to 1.5.
  return scale / character_.modelScale();
}

void InGameCharacterEffects::Enlarge(EffectCtrl& effect, EffectScale type) const {
  // Multiplies what is there, so calling it twice on one effect would enlarge it twice.
  effect.Object().SetLocalScale(effect.Object().LocalScale() * GetEffectScaleSetting(type));
}
