/*
 * Proposes power levels for a card and adds up what the steps to them cost. A table row describes
 * the step up from its own level, so a proposal reads the rows from the card's level up to the one
 * before the proposed level. CreateInfo joins money, needed card level and items; Send reads the
 * amounts back from there, so that the request matches the condition.
 */
#include "cards/growth/GrowPowerCardStatus.h"

#include <map>

#include "cards/growth/SendGrowth.h"
#include "cards/info/ICardData.h"
#include "cards/status/CardStatus.h"
#include "records/methods/Cards.h"

int32_t GrowPowerCardEx::GetMaxPowerLv() {
  return CardStatus::CardStatusRankMax();
}
bool GrowPowerCardEx::IsMaxPowerLv(const ICardStatus& status) {
  return status.powerLv() == GetMaxPowerLv();
}
Found<CardPowerupRankRow> GrowPowerCardEx::GetPowerLvData(int32_t powerLv) {
  return CardPowerupRankContainer::Find(powerLv);
}
Found<CardPowerupRankRow> GrowPowerCardEx::GetPowerLvData(const ICardStatus& status) {
  return GetPowerLvData(status.powerLv());
}
// Ends in an underscore because the caller appends the power level: name "a", element 2 and level
// 3 give "a_2_3".
std::string GrowPowerCardEx::CostKey(std::string_view powerupCostName, ElementType element) {
  return std::string(powerupCostName) + "_" + std::to_string(static_cast<int32_t>(element)) + "_";
}

GrowPowerCardStatus::GrowPowerCardStatus(std::shared_ptr<const GrownCard> card) : GrowStepCardStatus(std::move(card)) {
  if (!Reset()) UpdateStatus();
}

std::shared_ptr<const GrowCardConditionInfo> GrowPowerCardStatus::CreateInfo() const {
  int32_t useMoney = 0;
  bool hasSteps = true;
  // From 3 to 5 this takes rows 3 and 4. A missing row adds no money but makes the whole proposal
  // impossible through hasSteps.
  for (int32_t from = Origin(); from < Edited(); from++) {
    const auto step = GrowPowerCardEx::GetPowerLvData(from);
    if (step) useMoney += IsBattle() ? step->battleUseMoney : step->assistUseMoney;
    hasSteps &= step != nullptr;
  }
  // Only the last step's needCardRank is compared, which covers the earlier steps as long as the
  // need never falls with rising power level.
  const auto lastStep = GrowPowerCardEx::GetPowerLvData(Edited() - 1);
  const auto info = std::make_shared<GrowCardConditionInfo>(
      IsMax(),
      GrowCardConditionInfo::Values{
          std::make_shared<GrowCardMoneyCondition>(useMoney),
          std::make_shared<GrowCardOriginCondition>(GrowCardCondition::Level, lastStep ? lastStep->needCardRank : 0,
                                                    originStatus().level())},
      CreateRewardConditions());
  if (!hasSteps) info->failureFlags |= GrowCardConditionFlags::CanNot;
  return info;
}

GrowCardConditionInfo::Rewards GrowPowerCardStatus::CreateRewardConditions() const {
  const std::string costKey = GrowPowerCardEx::CostKey(data().powerupCostName, data().element);
  // Merges the same item from several steps or columns into one condition, so that the held number
  // is compared with the whole need.
  std::map<int32_t, int32_t> nums; // by item
  for (int32_t from = Origin(); from < Edited(); from++) {
    const auto cost = CardPowerupRankCostContainer::Find(costKey + std::to_string(from));
    if (!cost) break;
    for (const auto& [itemid, num] : {std::pair(cost->itemId1, cost->num1), std::pair(cost->itemId2, cost->num2),
                                      std::pair(cost->itemId3, cost->num3), std::pair(cost->itemId4, cost->num4)}) {
      // An id of 0 or a number below 1 marks an unused column.
      if (itemid != 0 && num > 0) nums[itemid] += num;
    }
  }
  GrowCardConditionInfo::Rewards items;
  for (const auto& [itemid, num] : nums) items.push_back(std::make_shared<GrowCardItemCondition>(itemid, num));
  return items;
}

bool GrowPowerCardStatus::HasLevelFor(int32_t powerLv) const {
  const auto step = GrowPowerCardEx::GetPowerLvData(powerLv);
  // The row of powerLv holds the need for leaving that level; without a row there is no further
  // step.
  return step && originStatus().level() >= step->needCardRank;
}

bool GrowPowerCardStatus::LimitMax() {
  if (IsMax()) return false;
  // Proposes at least one step, even if the card's level is too low for it. With card level 15,
  // power level 2 and needs of 10 and 20 in rows 3 and 4, it passes 3 and stops at 4.
  int32_t powerLv = Origin() + 1;
  while (powerLv < GetHighest() && HasLevelFor(powerLv)) powerLv++;
  return SetGrowValue(powerLv);
}

bool GrowPowerCardStatus::IsCanPowerupSelectLevel() const {
  // Asks about the step beyond the present proposal, not beyond the card's own power level.
  return !IsMax() && Edited() < GetHighest() && HasLevelFor(Edited());
}

void GrowPowerCardStatus::Send(const Done& onComplete, const Done& onFailed) const {
  // The count is a number of steps, not a target: from 3 to 5 it is 2.
  proto::PowerupCardSendData request{.uniqid = growth_.uniqueId,
                                     .is_assist = !IsBattle(),
                                     .count = Edited() - Origin(),
                                     .use_money = moneyCondition().NeedValue()};
  for (const auto& item : conditionInfo()->rewardConditions) {
    request.items.push_back({item->NeedReward().id, item->NeedReward().num});
  }
  SendGrowth(request, onComplete, onFailed);
}
