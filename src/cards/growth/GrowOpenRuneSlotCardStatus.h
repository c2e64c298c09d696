#pragma once

#include "cards/growth/IGrowCardStatus.h"

namespace GrowOpenRuneSlotCardEx {

constexpr int32_t GetMaxOpenRuneSlot() {
  return 2;
}
bool IsIsMaxLevel(const ICardStatus& status);

} // namespace GrowOpenRuneSlotCardEx

// Proposes to open a further rune slot of a battle card.
class GrowOpenRuneSlotCardStatus final : public GrowStepCardStatus {
 public:
  explicit GrowOpenRuneSlotCardStatus(std::shared_ptr<const GrownCard> card);

  bool IsMax() const override { return GrowOpenRuneSlotCardEx::IsIsMaxLevel(originStatus()); }
  // Slots are opened one at a time.
  bool LimitMax() override { return false; }
  void Send(const Done& onComplete, const Done& onFailed) const override;

 private:
  std::shared_ptr<const GrowCardConditionInfo> CreateInfo() const override;
  int32_t GetGrowValue(const ICardStatus& status) const override { return status.openRuneSlot(); }
  void Write(int32_t value) override { growth_.openRuneSlot = static_cast<int8_t>(value); }
  int32_t GetHighest() const override { return GrowOpenRuneSlotCardEx::GetMaxOpenRuneSlot(); }
};
