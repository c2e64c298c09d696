#include "pages/characters/CharaDetailSkill.h"

#include "cards/growth/GrowSkill1CardStatus.h"
#include "cards/info/CardInfos.h"
#include "data/tables/SkillTables.h"
#include "pages/characters/CharacterDetailTop.h"
#include "pages/characters/GrowthWidgets.h"
#include "shared/cards/CharacterDetailTopSkillDetail.h"
#include "shared/cards/ExpMaterialIcon.h"
#include "shared/icons/SkillIcon.h"
#include "ui/Widgets.h"
#include "ui/navigation/PageManager.h"

COMPONENT_FIELDS(CharaDetailSkill, cmp_SkillIcon, txt_SkillLabel, txt_SkillLevelLabel, go_SkillMaxLabel, cmp_SkilInfo,
                 texts, cmp_SkillMaterials, go_SkillButtonDisable)

bool CharaDetailSkill::HasNews() const {
  return card()->grow().skill1.condition().IsSuccess();
}

void CharaDetailSkill::Show() {
  growStatus_ = card()->grow().skill1.CreateEditStatus();
  const SkillRow* skill = GrowingSkillOf(*card());
  SetText(txt_SkillLabel, skill ? skill->name : "");
  SetNumber(txt_SkillLevelLabel, card()->status()->skillRank1());
  ::Show(go_SkillMaxLabel, GrowSKill1CardEx::IsMaxSkill1Lv(*card()->status()));
  if (cmp_SkillIcon) cmp_SkillIcon->LoadImage(skill, card().get(), SkillDetailCategory::Special, false);
  ShowPanel();
  const GrowCardConditionInfo::Rewards none;
  ExpMaterialIconEx::Set(cmp_SkillMaterials,
                         growStatus_->IsMax() ? none : growStatus_->conditionInfo()->rewardConditions);
  ::Show(go_SkillButtonDisable, !card()->isHave() || !HasNews() || IsGrowthClosed());
  ShowTexts();
}

void CharaDetailSkill::ShowPanel() {
  if (!cmp_SkilInfo) return;
  if (CardInfoEx::IsBattle(*card())) {
    using enum BattleCardSkillCategory;
    cmp_SkilInfo->Set(card(), isMaxStatus(), std::vector{Special, Normal});
  } else if (CardInfoEx::IsAssist(*card())) {
    cmp_SkilInfo->Set(card(), isMaxStatus(), std::vector{AssistCardSkillCategory::Special});
  } else {
    cmp_SkilInfo->SetEmpty();
  }
}

void CharaDetailSkill::ShowTexts() {
  texts.Show(*card(), *growStatus_, growStatus_->IsMax(), isDrawTrigger_);
}

bool CharaDetailSkill::OnEvent(PageEvent& ev) {
  if (ev.name == "Skill") {
    if (cmp_SkilInfo) cmp_SkilInfo->Switch(ev.id - 1);
  } else if (ev.name == "ChangeSkillInfo") {
    isDrawTrigger_ = !isDrawTrigger_;
    ShowTexts();
  } else if (ev.name == "SkillLevelup") {
    SkillUp();
    return true;
  }
  return false;
}

void CharaDetailSkill::SkillUp() {
  if (HasNews()) {
    page->Send(*growStatus_, CharacterDetailTop::Grown::Skill);
  } else {
    ShowBelt("card_skillup_warning", GrowSKill1CardEx::IsMaxSkill1Lv(*card()->status()) ? 2 : 1);
  }
}
