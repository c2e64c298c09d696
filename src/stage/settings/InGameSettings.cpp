/*
 * Works out values from the battle settings: lists of effect names, the height of a damage number
 * and the text for a skill's cool time. Each is computed from the current fields on every call, so
 * a changed setting counts from the next call on.
 */
#include "stage/settings/InGameSettings.h"

#include <algorithm>

#include "data/tables/SkillTables.h"
#include "data/tables/TextTables.h"
#include "engine/draw/Shader.h"

DESCRIPTION_OF(InGameSettings::Shader, depthTestUIImage, depthTestUIFont)
COMPONENT_FIELDS(InGameSettings, effect, ui, model, network, times, config, feature, shader, defaultModelCollider,
                 inGameBattle, stageObject, inGameCharacterObject, characterObject)

InGameSettings::Effect::Names InGameSettings::Effect::specialCutinFxNames() const {
  return {specialCutinAttr1, specialCutinAttr2, specialCutinAttr3, specialCutinAttr4, specialCutinAttr5};
}

std::vector<InGameSettings::Effect::Names> InGameSettings::Effect::preloadFx() const {
  // With the default names multiSPAttack and multiSPHeal are equal, so the first list can hold a
  // name twice.
  return {{resultWinEffectName,
           healEffectName,
           charaTargetMarker,
           charaFeelGood,
           charaFeelBad,
           charaBarrier,
           charaWarning,
           ceoLineEffectName,
           ceoLetterBoxEffectName,
           multiSPAttack,
           multiSPHeal,
           triggerSkillActive,
           triggerSkillScreen,
           triggerSkillIcon,
           triggerSkillSlide,
           AreaGood,
           AreaBad,
           AreaHeal,
           AllGood,
           AllBad,
           AllHeal,
           resultDrop,
           resultWinLogo,
           getOrderTp},
          ceoStartEffectNames,
          specialCutinFxNames(),
          assistSkillAttackEffects,
          telopScreenEffects};
}

float InGameSettings::GetDamagePopTextOffsetY(int32_t number) const {
  const int32_t wrap = model.popTextNumberOffsetYWrap;
  // With the defaults, number 3 stands at 1.8 + 3 * 0.2 = 2.4, and number 16 is back at 1.8. The
  // check also keeps a wrap of 0 out of the modulo.
  return inGameBattle.damageHeight + model.popTextNumberOffsetY * float(wrap > 0 ? number % wrap : number);
}

std::string SkillContainerEx::GetCoolTimeType(const SkillRow& self) {
  const std::vector<int32_t>& thresholds = InGameSettings::Current().ui.waitTimeThresholds;
  // Takes the first threshold that is not below the cool time, so the list has to ascend.
  const auto reached = std::ranges::find_if(thresholds, [&](int32_t threshold) { return threshold >= self.coolTime; });
  // With 2200 and 3000, a cool time of 2200 gives 1, 2500 gives 2 and 3001 gives 3. The texts thus
  // need one id more than there are thresholds.
  const auto id = static_cast<int32_t>(reached - thresholds.begin()) + 1;
  return Words("ingame_quorin_cool_turn_type", id);
}
