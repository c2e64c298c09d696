#pragma once

#include <string>
#include <string_view>

#include "cards/growth/IGrowCardStatus.h"
#include "data/tables/CardGrowTables.h"

namespace GrowPowerCardEx {

int32_t GetMaxPowerLv();
bool IsMaxPowerLv(const ICardStatus& status);
// What the step from that power level on takes; null when there is none.
Found<CardPowerupRankRow> GetPowerLvData(int32_t powerLv);
Found<CardPowerupRankRow> GetPowerLvData(const ICardStatus& status);
// The start of the keys of a card's costs; the power level follows it.
std::string CostKey(std::string_view powerupCostName, ElementType element);

} // namespace GrowPowerCardEx

// Proposes power levels, for money and items.
class GrowPowerCardStatus final : public GrowStepCardStatus {
 public:
  explicit GrowPowerCardStatus(std::shared_ptr<const GrownCard> card);

  const IGrowCardValueCondition& moneyCondition() const { return *conditionInfo()->valueConditions[0]; }
  const IGrowCardValueCondition& levelCondition() const { return *conditionInfo()->valueConditions[1]; }

  bool IsMax() const override { return GrowPowerCardEx::IsMaxPowerLv(originStatus()); }
  // As far as the card's level allows.
  bool LimitMax() override;
  // One more step can be added.
  bool IsCanPowerupSelectLevel() const;
  void Send(const Done& onComplete, const Done& onFailed) const override;

 private:
  std::shared_ptr<const GrowCardConditionInfo> CreateInfo() const override;
  GrowCardConditionInfo::Rewards CreateRewardConditions() const;
  int32_t GetGrowValue(const ICardStatus& status) const override { return status.powerLv(); }
  void Write(int32_t value) override { growth_.powerLv = value; }
  int32_t GetHighest() const override { return GrowPowerCardEx::GetMaxPowerLv(); }
  bool HasLevelFor(int32_t powerLv) const;
};
