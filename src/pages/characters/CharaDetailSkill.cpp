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

COMPONENT_FIELDS(CharaDetailSkill, cmp_SkillIcon, txt_SkillLabel, txt_SkillLevelLabel, go_SkillMaxLabel, go_AfterLevel,
                 txt_AfterLevel, cmp_SkilInfo, texts, cmp_SkillMaterials, go_SkillButtons, go_SkillButtonDisable,
                 go_SkillBadge)

bool CharaDetailSkill::HasNews() const {
  return card()->grow().skill1.condition().IsSuccess();
}

void CharaDetailSkill::Show() {
  const auto growth = card()->grow().skill1.CreateEditStatus();
  const bool isHighest = GrowSKill1CardEx::IsMaxSkill1Lv(*card()->status());
  const SkillRow* skill = GrowingSkillOf(*card());
  SetText(txt_SkillLabel, skill ? skill->name : "");
  SetNumber(txt_SkillLevelLabel, card()->status()->skillRank1());
  SetNumber(txt_AfterLevel, growth->skillRank1());
  ::Show(go_AfterLevel, !growth->IsMax());
  ::Show(go_SkillMaxLabel, isHighest);
  cmp_SkillIcon->LoadImage(skill, card().get(), SkillDetailCategory::Special, false);
  ShowPanel();
  const GrowCardConditionInfo::Rewards none;
  ExpMaterialIconEx::Set(cmp_SkillMaterials, growth->IsMax() ? none : growth->conditionInfo()->rewardConditions);
  ::Show(go_SkillButtons, card()->isHave() && !isMaxStatus() && !isHighest);
  ::Show(go_SkillButtonDisable, !HasNews() || IsGrowthClosed());
  for (const auto& badge : go_SkillBadge) ::Show(badge, HasNews());
  ShowTexts();
}

void CharaDetailSkill::ShowPanel() {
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
  const auto growth = card()->grow().skill1.CreateEditStatus();
  texts.Show(*card(), *growth, growth->IsMax(), isDrawTrigger_);
}

bool CharaDetailSkill::OnEvent(PageEvent& ev) {
  if (ev.name == "Skill") {
    cmp_SkilInfo->Switch(ev.id - 1);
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
    page->Send(*card()->grow().skill1.CreateEditStatus(), CharacterDetailTop::Grown::Skill);
  } else {
    ShowBelt("card_skillup_warning", GrowSKill1CardEx::IsMaxSkill1Lv(*card()->status()) ? 2 : 1);
  }
}
