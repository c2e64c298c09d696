#pragma once

#include <array>

#include "cards/growth/IGrowCardStatus.h"
#include "data/tables/CardGrowTables.h"

namespace GrowLimitBreakCardEx {

constexpr int32_t GetMaxLimitBreak() {
  return 6;
}
bool IsMaxLimitBreak(const ICardStatus& status);
// What each step raises, by the step that is reached; null where there is no row. 0 is the same as 1.
std::array<Found<CardLimitBreakGrow>, 7> GetLimitBreakGrowContainerItems(const ICardData& data);

} // namespace GrowLimitBreakCardEx

// Proposes to break a card's limit, for items of that very card.
class GrowLimitBreakCardStatus final : public GrowStepCardStatus {
 public:
  explicit GrowLimitBreakCardStatus(std::shared_ptr<const GrownCard> card);

  const IGrowCardRewardCondition& rewardCondition() const { return *conditionInfo()->rewardConditions[0]; }

  bool IsMax() const override;
  // One step.
  bool LimitMax() override { return Reset(); }
  void Send(const Done& onComplete, const Done& onFailed) const override;

 private:
  std::shared_ptr<const GrowCardConditionInfo> CreateInfo() const override;
  int32_t GetGrowValue(const ICardStatus& status) const override { return status.limitBreak(); }
  void Write(int32_t value) override { growth_.limitBreak = static_cast<int8_t>(value); }
  int32_t GetHighest() const override { return GrowLimitBreakCardEx::GetMaxLimitBreak(); }
};
