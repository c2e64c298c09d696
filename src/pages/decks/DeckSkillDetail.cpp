/*
 * Shows one skill of a card, with a button for its trigger if it has one. Both SetSkillInfo
 * overloads write the category, let the base class take the skill or clear it, and then settle the
 * button from what the base class holds.
 */
#include "pages/decks/DeckSkillDetail.h"

#include "cards/info/ICardInfo.h"
#include "data/tables/TextTables.h"
#include "engine/ui/graphics/Text.h"
#include "shared/icons/SkillIcon.h"
#include "ui/Widgets.h"
#include "ui/widgets/ButtonEx.h"

COMPONENT_FIELDS(DeckSkillDetail, txt_SkillType, go_TriggerBtn, btn_TriggerBtn, cmp_TriggerSkillIcon, go_SkillText,
                 go_TriggerText)

void DeckSkillDetail::SetSkillInfo(const std::shared_ptr<const ICardInfo>& card, BattleCardSkillCategory category) {
  SetText(txt_SkillType, Words("battle_skill_category", category));
  card ? Set(card, category, false, false) : SetEmpty();
  ShowTriggerButton();
}
void DeckSkillDetail::SetSkillInfo(const std::shared_ptr<const ICardInfo>& card, AssistCardSkillCategory category) {
  SetText(txt_SkillType, Words("assist_skill_category", category));
  card ? Set(card, category, false, false) : SetEmpty();
  ShowTriggerButton();
}

// Must run after Set or SetEmpty, as it reads data(). It also turns back to the skill's own text,
// so a new card doesn't open on the trigger.
void DeckSkillDetail::ShowTriggerButton() {
  const SkillType type = GetTensionSkillTypeBySkillCategory(data().category);
  // isEnable() comes first, so that cardInfo isn't touched for an empty place.
  const bool hasTrigger = data().isEnable() && !data().cardInfo->GetSkillTensionName(type).empty();
  ::Show(go_TriggerBtn, hasTrigger);
  if (hasTrigger) cmp_TriggerSkillIcon->LoadImage(data().skillData, data().cardInfo.get(), data().category, true);
  SetViewSkillText(true);
}

void DeckSkillDetail::SetViewSkillText(bool isView) {
  isViewSkillText_ = isView;
  ::Show(go_SkillText, isView);
  ::Show(go_TriggerText, !isView);
  ::Show(cmp_TriggerSkillIcon, !isView);
  ::Show(cmp_SkillIcon, isView);
}

void DeckSkillDetail::SetTriggerButtonEventID(int32_t id) {
  btn_TriggerBtn->clickEventID = id;
}
