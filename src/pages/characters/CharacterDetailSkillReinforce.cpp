/*
 * Lets the player choose a higher rank for a card's growing skill and sends the choice. The
 * proposal in growStatus_ is moved by Change and drawn by ShowProposal next to the card's present
 * rank. How far it can go depends on the card's limit breaks, so the page also leads to these.
 * isDrawTrigger_ affects only how the skill's texts are drawn, never the proposal.
 */
#include "pages/characters/CharacterDetailSkillReinforce.h"

#include "cards/growth/GrowLimitBreakCardStatus.h"
#include "cards/growth/GrowSkill1CardStatus.h"
#include "cards/info/ICardInfo.h"
#include "data/tables/SkillTables.h"
#include "data/tables/TextTables.h"
#include "shared/cards/ExpMaterialIcon.h"
#include "ui/Widgets.h"
#include "ui/navigation/PageManager.h"
#include "ui/widgets/ButtonEx.h"

COMPONENT_FIELDS(CharacterDetailSkillReinforce, cmp_Level, txt_BeforeLevel, txt_AfterLevel, items, txt_SkillLabel,
                 txt_SkillLevelLabel, txt_SkillLevelupTitle, skillLevelLabelColor, texts, txt_Annotation,
                 btn_ToBreakLimit)

void CharacterDetailSkillReinforce::Propose() {
  // Each call starts afresh, so a rank chosen before is dropped.
  growStatus_ = card()->grow().skill1.CreateEditStatus();
}

void CharacterDetailSkillReinforce::ShowProposal() {
  const int32_t now = card()->status()->skillRank1(), then = growStatus_->skillRank1();
  const bool isMax = growStatus_->IsMax();
  // With a card at 3 and a limit of 5, a proposal of 4 can only go up and one of 5 only down.
  cmp_Level->Set(then, !isMax && then != now + 1, !isMax && then < growStatus_->GetLimitLevel());
  SetNumber(txt_BeforeLevel, now);
  SetNumber(txt_AfterLevel, then);
  // At the maximum the icons get an empty set of conditions, so none of the former ones stay.
  ExpMaterialIconEx::Set(items,
                         isMax ? ExpMaterialIconEx::Conditions() : growStatus_->conditionInfo()->rewardConditions);

  const bool isMissing = growStatus_->conditionInfo()->IsFailure();
  // Two ends are told apart: growStatus_->IsMax() is treated as a limit that a limit break can
  // lift, IsMaxSkill1Lv as the final one. Only at the latter is the reason left out.
  ShowMissing(isMissing, isMissing && !GrowSKill1CardEx::IsMaxSkill1Lv(*card()->status()) ? Missing() : "");
  const ICardStatus& status = *card()->status();
  const int32_t cap = GrowSKill1CardEx::GetSkillRankMax(status.limitBreak());
  // The first cap is for the card's present limit breaks, the second for the skill at all. With 8
  // against 10 the note is shown.
  Show(txt_Annotation, cap < GrowSKill1CardEx::GetSkillRankMax()); // the last limits may not raise it
  Show(btn_ToBreakLimit, !GrowLimitBreakCardEx::IsMaxLimitBreak(status));
  ShowSkill();
}

std::string CharacterDetailSkillReinforce::Missing() const {
  const GrowCardConditionFlags failures = growStatus_->conditionInfo()->failureFlags;
  std::vector<std::string> parts;
  const bool isAtLimit = growStatus_->IsMax(); // then it asks for nothing
  // Reasons come in a fixed order, limit break before material, and text 0 closes the sentence.
  if (isAtLimit || Has(failures, GrowCardConditionFlags::LimitBreakCount))
    parts.push_back(Words("skill_up_caution", 1));
  if (Has(failures, GrowCardConditionFlags::Reward)) parts.push_back(Words("skill_up_caution", 2));
  return Joined(parts) + Words("skill_up_caution", 0);
}

void CharacterDetailSkillReinforce::ShowSkill() {
  const int32_t levels[] = {card()->status()->skillRank1(), growStatus_->skillRank1()};
  const SkillRow* skill = GrowingSkillOf(*card());
  for (const auto& label : txt_SkillLabel) SetText(label, skill ? skill->name : "");
  // Label 0 takes the present rank and label 1 the proposed one; a layout with fewer labels just
  // shows fewer.
  for (size_t i = 0; i < std::min(txt_SkillLevelLabel.size(), std::size(levels)); i++) {
    SetNumber(txt_SkillLevelLabel[i], levels[i]);
  }
  const bool isRisen = levels[1] > levels[0];
  SetColor(txt_SkillLevelupTitle, skillLevelLabelColor, isRisen);
  if (txt_SkillLevelLabel.size() > 1) SetColor(txt_SkillLevelLabel[1], skillLevelLabelColor, isRisen);
  texts.Show(*card(), *growStatus_, growStatus_->IsMax(), isDrawTrigger_);
}

bool CharacterDetailSkillReinforce::Change(Step step) {
  // The limit holds back only the two steps upwards. At 5 of 5, More and the jump to the top
  // answer false, while Less and Least still work.
  const bool isAtLimit = growStatus_->skillRank1() >= growStatus_->GetLimitLevel();
  switch (step) {
    case Step::Less:
      return growStatus_->Decrement();
    case Step::More:
      return !isAtLimit && growStatus_->Increment();
    case Step::Least:
      return growStatus_->Reset();
    default:
      return !isAtLimit && growStatus_->LimitMax();
  }
}

bool CharacterDetailSkillReinforce::OnEvent(PageEvent& ev) {
  // ShowSkill reads the proposal, so the switch is ignored until there is one.
  if (ev.name == "ChangeSkillInfo" && growStatus_) {
    isDrawTrigger_ = !isDrawTrigger_;
    ShowSkill();
  } else if (ev.name == "ToBreakLimit") {
    ev.Give(Growth{.card = card()});
  }
  return GrowthPage::OnEvent(ev);
}

bool CharacterDetailSkillReinforce::Refuses() const {
  if (growStatus_->conditionInfo()->IsSuccess()) return false;
  // Text 2 is for a skill at its final rank. One that is held back by limit breaks or material
  // gets text 1.
  ShowBelt("card_skillup_warning", GrowSKill1CardEx::IsMaxSkill1Lv(*card()->status()) ? 2 : 1);
  return true;
}

void CharacterDetailSkillReinforce::Send(const Done& onComplete, const Done& onFailed) const {
  growStatus_->Send(onComplete, onFailed);
}
