/*
 * Turns a condition or a changed parameter into a rim colour and an effect on a character's model.
 * Begin colours the rim, Play starts the effect, and End takes both back unless the condition is
 * lasting. Resume rebuilds the lasting looks from what the card holds. They share the model's
 * nowAlwaysRimCondition, which records whose lasting colour the rim has.
 */
#include "battle/stage/InGameConditionLook.h"

#include "battle/stage/InGameCharacterObject.h"
#include "battle/state/InGameCardEx.h"

namespace InGameCardEx {

void BeginCondEffect(InGameCharacterObject& model, InGame::Cond cond, bool isAlways) {
  const bool isSet = cond.isCondition() ? model.SetConditionRimColor(cond.condition())
                                        : cond.isParam() && model.SetBattleParamRimColor(cond.param());
  // The sign keeps the two kinds apart in one number: condition 12 is stored as 12, parameter 3 as
  // -3. If setting the colour returned false, the old record stays.
  if (isSet && isAlways) model.nowAlwaysRimCondition = cond.isParam() ? -cond.val : cond.val;
}

void PlayCondEffect(InGameCharacterObject& model, InGame::Cond cond) {
  if (cond.isCondition()) model.StartConditionEffect(cond.condition());
  if (cond.isParam()) model.StartBattleParamEffect(cond.param());
}

void EndCondEffect(InGameCharacterObject& model, InGame::Cond cond, bool isAlways) {
  if (isAlways) return;
  if (cond.isCondition()) {
    model.SetConditionRimColor(BattleConditionType::None);
    model.EndConditionEffect(cond.condition());
  }
  if (cond.isParam()) {
    model.SetBattleParamRimColor(BattleParamType::None);
    model.EndBattleParamEffect(cond.param());
  }
}

void ResumeCondEffects(const InGameCard& card) {
  InGameCharacterObject& model = *card.characterObject();
  model.EndGoneConditions();
  const int32_t lasting = model.nowAlwaysRimCondition;
  // Positive means a condition, so the colour of a lasting parameter is not taken away here.
  if (lasting > 0 && !card.FindBattleCondition(BattleConditionType(lasting))) {
    model.nowAlwaysRimCondition = 0;
    model.SetConditionRimColor(BattleConditionType::None);
  }
  for (const InGameCard::BattleCondition& held : card.param().battle_conditions) {
    const InGame::Cond cond(held.battle_condition);
    if (!isAlways(cond)) continue;
    PlayCondEffect(model, cond);
    BeginCondEffect(model, cond, true);
  }
}

} // namespace InGameCardEx
