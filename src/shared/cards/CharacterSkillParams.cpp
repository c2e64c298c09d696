/*
 * Writes a skill's numbers into the page's texts and reads them back from there, as they are
 * stored nowhere else. PARAM is the index into both the labels and the values.
 */
#include "shared/cards/CharacterSkillParams.h"

#include "core/collections/ItemAt.h"
#include "data/tables/TextTables.h"
#include "engine/text/Numbers.h"
#include "engine/ui/graphics/Text.h"
#include "ui/Widgets.h"
#include "ui/images/SplitAlphaImage.h"

COMPONENT_FIELDS(CharacterSkillParams, txt_Labels, txt_Values)
COMPONENT_FIELDS(CharacterSkillOutline, txt_ItemName, txt_DescText, img_Icon, skillParams)

engine::Text* CharacterSkillParams::GetLabelObj(PARAM param) const {
  return ItemAt(txt_Labels, param).Get();
}
engine::Text* CharacterSkillParams::GetValueObj(PARAM param) const {
  return ItemAt(txt_Values, param).Get();
}

void CharacterSkillParams::InitValues(bool is_battle_card) {
  const std::string_view labels = is_battle_card ? "skill_battle_param_name" : "skill_assist_param_name";
  for (int32_t param = RANK; param <= END; param++) {
    SetValue(PARAM(param), 0, false);
    // The texts are numbered from 1: COST_SP, which is 1, takes text 2.
    SetLabel(PARAM(param), Words(labels, param + 1));
  }
}

void CharacterSkillParams::SetValue(PARAM param, int32_t val, bool isNoneValue) {
  // Without isNoneValue a 0 or a negative number is written as it is.
  SetText(GetValueObj(param), val < 1 && isNoneValue ? Words("skill_param_none", 1) : std::to_string(val));
}
void CharacterSkillParams::SetLabel(PARAM param, const std::string& label) {
  SetText(GetLabelObj(param), label);
}
int32_t CharacterSkillParams::GetValue(PARAM param) const {
  const engine::Text* value = GetValueObj(param);
  // A missing text reads as 0, and so does one that isn't a number, such as the dash.
  return value ? engine::ParseInt(value->GetText()).value_or(0) : 0;
}

void CharacterSkillParams::SetVisible(PARAM param, bool isVisible) {
  for (const engine::Text* text : {GetLabelObj(param), GetValueObj(param)}) {
    engine::SceneObject* around = text ? text->Object().Parent() : nullptr;
    // Ends at the first parent found, the label's if there is one. A value under another parent
    // would stay as it was.
    if (around) return around->SetActive(isVisible);
  }
}
