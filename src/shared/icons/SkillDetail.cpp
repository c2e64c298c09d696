/*
 * Turns a card and a choice of skill into one Data record and fills the enabled parts of the panel
 * from it. The Set overloads find row, category and level in their own ways and meet in Show,
 * which stores them and calls __Set. That fills the parts that don't depend on the level, then
 * leaves the rest to __SwitchMax. SetMax and SetDiff work on the stored record, so they change the
 * parts only after a Set that found a skill.
 */
#include "shared/icons/SkillDetail.h"

#include "cards/growth/GrowSkill1CardStatus.h"
#include "cards/info/ICardInfo.h"
#include "data/tables/CardId.h"
#include "data/tables/SkillTables.h"
#include "shared/icons/SkillIcon.h"

COMPONENT_FIELDS(SkillDetail, EnableFlags, cmp_SkillIcon, cmp_SkillName, cmp_TpSp, cmp_CooltimeChargeturn,
                 cmp_RoomDispatchType, cmp_SkillText, cmp_TriggerExplanation, cmp_ConditionGroup, cmp_StatusMaxMsg)

using Category = SkillDetailCategory;

// What is shown

void SkillDetail::Set(std::shared_ptr<const ICardInfo> cardInfo, BattleCardSkillCategory skillCategory, bool isDetail,
                      bool isMax, int32_t skillLevel) {
  Data data{.cardInfo = std::move(cardInfo), .skillLv = skillLevel};
  // The result can be ignored: a missing row leaves skillData null, isEnable() is then false, and
  // Show empties the panel. The card is read through data because the parameter has been moved
  // from.
  GetSkillData(data.cardInfo.get(), skillCategory, data.skillData, data.category);
  Show(std::move(data), isDetail, isMax);
}

void SkillDetail::Set(std::shared_ptr<const ICardInfo> cardInfo, AssistCardSkillCategory skillCategory, bool isDetail,
                      bool isMax, int32_t skillLevel) {
  Data data{.cardInfo = std::move(cardInfo), .skillLv = skillLevel};
  GetSkillData(data.cardInfo.get(), skillCategory, data.skillData, data.category);
  Show(std::move(data), isDetail, isMax);
}

// The row comes straight from skillId, and the command decides only the category. A command
// outside these four gives None, which empties the panel even if the row exists.
void SkillDetail::Set(std::shared_ptr<const ICardInfo> card, int32_t skillId, int32_t skillLevel,
                      GameCardSelectSkill command) {
  const Category category = command == GameCardSelectSkill::Attack ? Category::BattleNormal
                            : command == GameCardSelectSkill::Assist1 || command == GameCardSelectSkill::Assist2
                                ? Category::AssistNormal
                            : command == GameCardSelectSkill::Special ? Category::Special
                                                                      : Category::None;
  Show({std::move(card), SkillContainer::Find(skillId), category, skillLevel}, false, false);
}

void SkillDetail::Show(Data data, bool isDetail, bool isMax) {
  data_ = std::move(data);
  // OwnLevel is resolved here, before anything is drawn, so that the later steps work with the
  // card's level instead of -1.
  if (data_.skillLv == OwnLevel) data_.skillLv = GetLevel(data_.category, data_.cardInfo.get());
  isDetail_ = isDetail;
  isMax_ = isMax;
  __Set();
}

// With the record cleared, a later SetMax only remembers its flag and SetDiff does nothing.
void SkillDetail::SetEmpty() {
  data_ = {};
  __SetEmpty();
}

void SkillDetail::SetMax(bool isMax) {
  if (isMax == isMax_) return;
  isMax_ = isMax;
  if (data_.isEnable()) __SwitchMax();
}

// Compares with the stored level even while the highest one is shown. The comparison isn't kept:
// the next __SwitchMax draws a single level again.
void SkillDetail::SetDiff(int32_t afterSkillLv) {
  if (data_.isEnable()) ShowAtLevel(data_.skillLv, afterSkillLv);
}

// The parts

std::string SkillDetail::TensionName() const {
  return data_.cardInfo ? data_.cardInfo->GetSkillTensionName(GetTensionSkillTypeBySkillCategory(data_.category)) : "";
}

void SkillDetail::__Set() {
  if (!data_.isEnable()) return __SetEmpty();
  const ICardInfo* card = data_.cardInfo.get();
  const SkillRow& skill = *data_.skillData;
  // Enabled gives null both for a part whose flag is off and for one that isn't attached, so one
  // test covers both.
  if (auto* icon = Enabled(SkillIcon, cmp_SkillIcon)) icon->LoadImage(&skill, card, data_.category, false);
  if (auto* cost = Enabled(TpSp, cmp_TpSp)) cost->Set(data_.category, card);
  if (auto* time = Enabled(CooltimeChargeturn, cmp_CooltimeChargeturn)) time->Set(data_.category, skill);
  cmp_RoomDispatchType->SetEmpty();
  __SwitchMax();
}

// With isMax_ on, a normal battle skill is shown at level 0, since GetMaxLevel knows no levels for
// it. The 0 passed as the second level means that nothing is compared.
void SkillDetail::__SwitchMax() {
  ShowAtLevel(ShownLevel(), 0);
  if (IsEnableFlags(Conditions)) cmp_ConditionGroup.SetEmpty();
  if (auto* message = Enabled(StatusMaxMsg, cmp_StatusMaxMsg)) {
    message->Set(data_.category, isMax_, data_.cardInfo.get());
  }
}

// Needs a skill row, so callers check isEnable() first. With level 3 and after 5, the name shows
// 5, the text describes the change from 3 to 5, and the tension text is that of 5. With after 0,
// all three use level.
void SkillDetail::ShowAtLevel(int32_t level, int32_t after) {
  const SkillRow& skill = *data_.skillData;
  if (auto* name = Enabled(SkillName, cmp_SkillName)) name->Set(data_.category, skill, level, after);
  if (auto* text = Enabled(SkillText, cmp_SkillText)) text->Set(data_.category, skill, isDetail_, level, after);
  if (auto* tension = Enabled(TriggerExplanation, cmp_TriggerExplanation)) {
    tension->Set(data_.category, skill, isDetail_, TensionName(), after > 0 ? after : level);
  }
}

void SkillDetail::__SetEmpty() {
  // Handled apart from the table below, which holds only parts derived from SkillDetailPart.
  if (auto* icon = Enabled(SkillIcon, cmp_SkillIcon)) icon->SetEmpty();
  const std::pair<ObjFlags, SkillDetailPart*> parts[] = {{SkillName, cmp_SkillName.Get()},
                                                         {TpSp, cmp_TpSp.Get()},
                                                         {CooltimeChargeturn, cmp_CooltimeChargeturn.Get()},
                                                         {SkillText, cmp_SkillText.Get()},
                                                         {TriggerExplanation, cmp_TriggerExplanation.Get()},
                                                         {StatusMaxMsg, cmp_StatusMaxMsg.Get()}};
  for (const auto& [flag, part] : parts) {
    if (part && IsEnableFlags(flag)) part->SetEmpty();
  }
  if (IsEnableFlags(Conditions)) cmp_ConditionGroup.SetEmpty();
}

// Skills and levels

bool SkillDetail::GetSkillData(const ICardInfo* card, BattleCardSkillCategory category, const SkillRow*& skill,
                               SkillCategory& skillCategory) {
  const auto* row = card && card->data() ? card->data()->battleCard : nullptr;
  skill = row ? SkillContainer::Find(BattleCardContainerEx::GetSkillId(*row, category)) : nullptr;
  // The category follows from the card's row and the request, not from whether the skill was
  // found. Other requests give None even if a skill exists, so isEnable() tells more than the
  // returned value.
  skillCategory = !row                                           ? Category::None
                  : category == BattleCardSkillCategory::Normal  ? Category::BattleNormal
                  : category == BattleCardSkillCategory::Special ? Category::Special
                                                                 : Category::None;
  return skill != nullptr;
}

bool SkillDetail::GetSkillData(const ICardInfo* card, AssistCardSkillCategory category, const SkillRow*& skill,
                               SkillCategory& skillCategory) {
  const auto* row = card && card->data() ? card->data()->assistCard : nullptr;
  // An assist card offers only its Special request here, and that one is reported as AssistNormal,
  // the category under which its level is looked up.
  const bool isThere = row && category == AssistCardSkillCategory::Special;
  skill = isThere ? SkillContainer::Find(row->skillid1) : nullptr;
  skillCategory = isThere ? Category::AssistNormal : Category::None;
  return skill != nullptr;
}

int32_t SkillDetail::GetLevel(SkillCategory category, const ICardInfo* card) {
  if (!card || !card->status()) return 0;
  // Both kinds of card keep the level in skillRank1, so the category must fit the card: a battle
  // card asked for BattleNormal or AssistNormal gives 0.
  const bool grows = (CardId::IsBattle(card->cardId()) && category == Category::Special) ||
                     (CardId::IsAssist(card->cardId()) && category == Category::AssistNormal);
  return grows ? card->status()->skillRank1() : 0;
}

int32_t SkillDetail::GetMaxLevel(SkillCategory category) {
  return category == Category::AssistNormal || category == Category::Special ? GrowSKill1CardEx::GetSkillRankMax() : 0;
}

// Assist skills fall to None here, as do all categories other than the two battle ones.
SkillType SkillDetail::GetTensionSkillTypeBySkillCategory(SkillCategory category) {
  switch (category) {
    case Category::BattleNormal:
      return SkillType::Normal;
    case Category::Special:
      return SkillType::Special;
    default:
      return SkillType::None;
  }
}
