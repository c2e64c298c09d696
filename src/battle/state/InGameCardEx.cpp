/*
 * Answers questions about a card by combining its current battle values with rows of the data
 * tables, and keeps nothing between calls. The gauge questions build on one ratio of points held
 * to points one use costs. The icon questions try the tension icon first and then fall back to the
 * skill's row. Those about enemies with parts rest on one test of whether two cards belong
 * together.
 */
#include "battle/state/InGameCardEx.h"

#include <cmath>

#include "battle/state/InGameActionsvPackGenExtension.h"
#include "battle/state/InGameEntities.h"
#include "battle/state/InGamePlayer.h"
#include "data/tables/BattleTables.h"
#include "data/tables/SkillTables.h"

namespace {

int32_t IconOfSkill(int32_t skillid, int32_t error) {
  const auto row = SkillContainer::Find(skillid);
  return row ? row->iconid : error;
}

} // namespace

namespace InGameCardEx {

// A card whose use costs 0 gets 0 instead of a division by zero, so it never counts as charged for
// a use. With 150 points and a cost of 100 the rate is 1.5, which gives level 1.
float GetSpRateUse(const InGameCard& card) {
  const int32_t use = card.spGaugeUse();
  return use == 0 ? 0 : float(card.param().sp_now) / float(use);
}

// Multiplies before the integer division to keep the fraction: 50 points of 80 give 62. The result
// isn't capped and passes 100 once more than one use is saved up.
int32_t GetSpPercent(const InGameCard& card) {
  const int32_t use = card.spGaugeUse();
  return use == 0 ? 0 : card.param().sp_now * 100 / use;
}

int32_t GetSpChargeLevel(const InGameCard& card) {
  return int32_t(std::floor(GetSpRateUse(card)));
}

bool IsChargedSpUse(const InGameCard& card) {
  return GetSpRateUse(card) >= 1;
}

bool IsChargedSpFull(const InGameCard& card) {
  return card.param().sp_now >= card.param().sp_max;
}

bool CanSelectSkillCard(const InGameCard* card) {
  return card && card->player.isSelf() && !card->FindBattleCondition(BattleConditionType::Paralysis);
}

bool IsEnemyAssistSkillCutin(const InGameCard& card, int32_t skillid) {
  const auto row = SkillContainer::Find(skillid);
  return card.isEnemy() && EnemySkillCutinContainer::Find(row ? row->cutinid : 0);
}

InGameCardImageLoadData GetAssistCardImageLoadData(const InGameCard& card, int32_t assist_cardid) {
  const GameCardSelectSkill command = InGameSkillOrder::GetCommandFromAssistCardId(&card, assist_cardid);
  // An unknown command has no place to look up, so this must come before the conversion to an
  // index.
  if (command == GameCardSelectSkill::Unknown) return card.imageLoadData();
  return InGameSkillOrder::GetImageLoadDataFromCommand(&card, InGameActionsvPackGenExtension::ToIndex(command));
}

int32_t GetSkillIconId(const InGameCard& card, GameCardSelectSkill command, bool isTension, int32_t error) {
  const int32_t tensionIcon = card.cardItem.skillTensionIconid;
  if (isTension && tensionIcon != 0 && BattleCardContainerEx::IsValidSkillTension(&card.cardItem)) return tensionIcon;
  return IconOfSkill(InGameSkillOrder::GetSkillIdFromCommand(&card, command), error);
}

int32_t GetPredictSkillIconId(const InGameCard& card, int32_t skillid, bool isTension, int32_t error) {
  if (isTension && BattleCardContainerEx::IsValidSkillTension(&card.cardItem)) return card.cardItem.skillTensionIconid;
  return IconOfSkill(skillid, error);
}

bool IsEnabledPredictSkill(const InGameCard* card) {
  if (!card || !card->isEnemy()) return card != nullptr;
  const InGameCard* first = nullptr;
  for (const InGameCard* one : card->player.party()) {
    // Only working cards of the same group compete. The strict comparison keeps the earlier one in
    // party order on a tie, so no two parts show a prediction at once.
    if (one->isWorking() && IsSameOrParts(one, card) && InGameEntities::CompNextActionTime(one, first) < 0) first = one;
  }
  return first == card;
}

bool IsSameOrParts(const InGameCard* p, const InGameCard* target) {
  if (!p || !target) return false;
  if (p == target) return true;
  const InGameCard* main = p->partsMainCard();
  const InGameCard* targetMain = target->partsMainCard();
  // Two parts match through a shared main card, and a part matches its main card in either order.
  // Without the null check on the first main, two unrelated cards with no main would compare
  // equal.
  return (main && main == targetMain) || main == target || targetMain == p;
}

bool IsFestivalPassive(const InGameCard::ActionSkill& skill) {
  const auto row = CardSkilltagContainer::Find(skill.skilltag_name);
  return row && row->cutin == SkilltagCutinType::Festival;
}

std::string ToModalName(const InGameCard* card, std::string_view prefix) {
  if (!card) return "";
  const std::string_view side = engine::EnumName(card->side());
  return std::string(prefix) + ':' + std::string(side) + std::to_string(card->posIndex() + 1);
}

bool isAlways(InGame::Cond cond) {
  if (cond.isCondition()) {
    const auto row = SkillConditionContainer::Find(cond.val);
    return row && row->always != 0;
  }
  // A value that is neither a condition nor a parameter has no table to search and ends as false,
  // as does a missing row.
  const auto row = cond.isParam() ? SkillConditionBattleParamContainer::Find(cond.val) : nullptr;
  return row && row->always != 0;
}

} // namespace InGameCardEx
