/*
 * Fills the number parts of the growth panels from two statuses, the present one and the one
 * proposed. Larger parts pass both down to smaller ones, and ChangeColors does the colouring for
 * the level numbers. Where a part has SetAfter, that is enough when only the proposal has changed.
 */
#include "pages/characters/GrowthNumbers.h"

#include <algorithm>

#include "cards/growth/GrowBulkCardStatus.h"
#include "cards/info/CardInfos.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/graphics/Text.h"
#include "shared/cards/LevelupBeforeAfterParam.h"
#include "shared/icons/SkillDetail.h"
#include "ui/Widgets.h"
#include "ui/widgets/SwitcherGroup.h"

COMPONENT_FIELDS(ChangeColors, targets, targetColors, targetChangeColors)
COMPONENT_FIELDS(LevelupChangeColorNum, txt_Num)
COMPONENT_FIELDS(PowerupBonus, txt_Label)
COMPONENT_FIELDS(CharacterDetailLevelupStatus, cmp_Hp, cmp_Attack, cmp_Deffence, cmp_Support)
COMPONENT_FIELDS(CharacterDetailReleaseStatus, cmp_Bounus)
COMPONENT_FIELDS(CharacterDetailSkillUpStatus, cmp_SkillDetail)
COMPONENT_FIELDS(CharacterDetailBulkLevelNumbers1, cmp_CardLevel, cmp_PowerLevel)
COMPONENT_FIELDS(CharacterDetailBulkLevelNumbers2, cmp_SkillLevel)
COMPONENT_FIELDS(CharacterDetailBulkLevel, swi_SkillCheckBox, swi_Switcher, cmp_LevelList1, cmp_LevelList2)
COMPONENT_FIELDS(CharacterDetailBulkRun, txt_Message, go_Disable)
COMPONENT_FIELDS(CharacterDetailBulkStatus, swi_Switcher, cmp_PowerUpStatus, cmp_SkillLvUpStatus, swi_Tab)

void ChangeColors::SetEnable(bool isChanged) {
  // isChanged_ starts false, so a first call with false leaves the graphics in the colours they
  // came with.
  if (isChanged == isChanged_) return;
  isChanged_ = isChanged;
  const std::vector<engine::Color>& colors = isChanged ? targetChangeColors : targetColors;
  // The shorter list sets the end; graphics without a colour of their own keep what they have.
  for (size_t i = 0; i < std::min(targets.size(), colors.size()); i++) {
    if (targets[i]) targets[i]->SetColor(colors[i]);
  }
}

void LevelupChangeColorNum::Set(int32_t number, int32_t before) {
  SetNumber(txt_Num, number);
  // With 10 before, 12 gets the normal colours and 10 the changed ones.
  SetEnable(before >= number);
}

void PowerupBonus::Set(const std::string& text) {
  SetText(txt_Label, text);
}

void CharacterDetailLevelupStatus::Set(const ICardStatus& now, const ICardStatus& then) const {
  cmp_Hp->Set(now.hp());
  cmp_Attack->Set(now.atk());
  cmp_Deffence->Set(now.def());
  cmp_Support->Set(now.support());
  SetAfter(then);
}

void CharacterDetailLevelupStatus::SetAfter(const ICardStatus& then) const {
  cmp_Hp->SetAfter(then.hp());
  cmp_Attack->SetAfter(then.atk());
  cmp_Deffence->SetAfter(then.def());
  cmp_Support->SetAfter(then.support());
}

void CharacterDetailSkillUpStatus::Set(const std::shared_ptr<ICardInfo>& card, const ICardStatus& then) const {
  // A card of neither kind gets only the difference.
  if (CardInfoEx::IsBattle(*card)) {
    cmp_SkillDetail->Set(card, BattleCardSkillCategory::Special, true, false);
  } else if (CardInfoEx::IsAssist(*card)) {
    cmp_SkillDetail->Set(card, AssistCardSkillCategory::Special, true, false);
  }
  SetAfter(then);
}

void CharacterDetailSkillUpStatus::SetAfter(const ICardStatus& then) const {
  cmp_SkillDetail->SetDiff(then.skillRank1());
}

void CharacterDetailBulkLevelNumbers1::Set(const ICardStatus& now, const ICardStatus& then) const {
  // The later value goes first: it is the one shown, and the present one is only compared with it.
  cmp_CardLevel->Set(then.level(), now.level());
  cmp_PowerLevel->Set(then.powerLv(), now.powerLv());
}

void CharacterDetailBulkLevelNumbers2::Set(const ICardStatus& now, const ICardStatus& then) const {
  // The class name is needed: a plain Set would call this override again without end.
  CharacterDetailBulkLevelNumbers1::Set(now, then);
  cmp_SkillLevel->Set(then.skillRank1(), now.skillRank1());
}

void CharacterDetailBulkLevel::Set(const GrowBulkCardStatus& growth, bool hasSkill) const {
  for (const auto& switcher : {swi_SkillCheckBox, swi_Switcher}) switcher->SetOn(hasSkill);
  // Only the list in use is filled. Set is virtual, so the second list adds the skill through the
  // same call.
  const CharacterDetailBulkLevelNumbers1* numbers = hasSkill ? cmp_LevelList2.Get() : cmp_LevelList1.Get();
  // The growth is itself the status afterwards, and its originStatus() the one before.
  if (numbers) numbers->Set(growth.originStatus(), growth);
}

void CharacterDetailBulkRun::Set(const GrowBulkCardStatus& growth) const {
  const bool isMissing = growth.conditionInfo().IsFailure();
  // At the maximum the panel is disabled without a message.
  Show(txt_Message, isMissing && !growth.isMax());
  Show(go_Disable, isMissing);
}

void CharacterDetailBulkStatus::EnableTab(bool isShown) const {
  Show(swi_Tab, isShown);
  // Without tabs the player couldn't leave the second sheet, so the first one is brought back.
  if (!isShown) SelectTab(0);
}

void CharacterDetailBulkStatus::SelectTab(int32_t index) const {
  swi_Tab->SetActiveSwitcherIndex(index);
  swi_Switcher->SetCurrentIndex(index);
}
