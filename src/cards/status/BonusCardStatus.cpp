/*
 * Builds changed copies of a card's status, either with the pair bonus or with runes. Both start
 * from a CloneCardStatus, change its numbers in place and hand it out as const, so the status they
 * began with stays untouched. The total power is a stored number in such a copy and doesn't follow
 * the values by itself, so UpdateTotalPower has to run after the last change.
 */
#include "cards/status/BonusCardStatus.h"

#include "cards/CardManager.h"
#include "cards/CardUses.h"
#include "cards/info/ActiveSkillTags.h"
#include "cards/info/CardInfos.h"
#include "cards/status/CardGrowth.h"
#include "cards/status/CardStatus.h"
#include "cards/status/CloneCardStatus.h"
#include "records/data/Common.h"

namespace {

// Sends the five main values through CalcBonusParam, which decides for each type whether it gains.
// Even without a match this isn't a plain copy, since values below 1 become 0. totalPower still
// holds the copied number on return.
std::shared_ptr<CloneCardStatus> WithPairBonus(const ICardStatus& cardStatus, bool is_match_element) {
  const auto status = std::make_shared<CloneCardStatus>(cardStatus);
  const auto raise = [&](int32_t& value, StatusType type) {
    value = CardStatus::CalcBonusParam(value, type, is_match_element);
  };
  raise(status->numbers.hp, StatusType::Hp);
  raise(status->numbers.atk, StatusType::Atk);
  raise(status->numbers.def, StatusType::Def);
  raise(status->numbers.support, StatusType::Support);
  raise(status->numbers.agi, StatusType::Agi);
  return status;
}

// Takes the level and the values from the numbers, but the skill rank and the skill tags from the
// growth. The result is 0 while the server's constants are missing.
void UpdateTotalPower(CloneCardStatus::Numbers& numbers, const CardGrowth& card) {
  const cache::CardStatusCommon values = {
      .hp = numbers.hp, .atk = numbers.atk, .support = numbers.support, .def = numbers.def, .agi = numbers.agi};
  numbers.totalPower =
      CardStatus::CalcTotalPower(numbers.level, values, {&card.skillRank1, 1}, CountActiveSkillTags(card));
}

} // namespace

std::shared_ptr<const ICardStatus> BonusCardStatus::CreatePairBonusCardStatus(const ICardStatus& cardStatus,
                                                                              bool is_match_element) {
  return WithPairBonus(cardStatus, is_match_element);
}

std::shared_ptr<const ICardStatus> BonusCardStatus::CreatePairBonusCardStatus(const ICardStatus& cardStatus,
                                                                              const CardGrowth& card,
                                                                              bool is_match_element) {
  const auto status = WithPairBonus(cardStatus, is_match_element);
  UpdateTotalPower(status->numbers, card);
  return status;
}

std::shared_ptr<const ICardStatus> RuneValueCardStatus::CreateStatus(const ICardInfo& cardInfo,
                                                                     std::span<const int64_t> runeUniqIds) {
  std::shared_ptr<BattleCardInfo> owned;
  // The lookup goes by unique id and fills owned, which is read further down only after a hit.
  const bool isHave = CardManager::isValid() && CardManager::instance()->GetCard(cardInfo.uniqueId(), owned);
  if (!isHave) return cardInfo.status();
  const auto status = std::make_shared<CloneCardStatus>(*cardInfo.status());
  CloneCardStatus::Numbers& numbers = status->numbers;
  // The copy may carry rates from the status it was made of, so they start again from 0.
  numbers.criticalHitRate = numbers.criticalCutRate = numbers.timebackAtk = numbers.timebackDef = 0;
  const auto add = [&](int32_t& value, int32_t own, StatusType type) {
    // The rune's share is worked out from the owned card's value but added to the value of the
    // status passed in. The two can differ when cardInfo shows other numbers than the player's own
    // card.
    value += CardUses::Current().GetRuneStatus(own, runeUniqIds, type);
  };
  const ICardStatus& own = *owned->status();
  add(numbers.hp, own.hp(), StatusType::Hp);
  add(numbers.atk, own.atk(), StatusType::Atk);
  add(numbers.support, own.support(), StatusType::Support);
  add(numbers.def, own.def(), StatusType::Def);
  add(numbers.agi, own.agi(), StatusType::Agi);
  UpdateTotalPower(numbers, *owned->userCardInfo);
  return status;
}
