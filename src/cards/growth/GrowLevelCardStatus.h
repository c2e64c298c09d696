#pragma once

#include <array>

#include "cards/growth/GrowLevelCardExpCondition.h"
#include "cards/growth/IGrowCardStatus.h"

// Proposes experience items for a card. It begins without any. Steps by level choose the items themselves and note them
// in useItemNums; steps by experience leave that to the caller.
class GrowLevelCardStatus final : public IGrowCardStatus {
 public:
  using ItemNums = std::array<int32_t, GrowLevelCardExpCondition::expItemCount>;

  explicit GrowLevelCardStatus(std::shared_ptr<const GrownCard> card);

  const std::shared_ptr<const GrowLevelCardExpCondition>& expCondition() const { return expCondition_; }
  ItemNums useItemNums{}; // of each experience item

  bool IncrementExp(int32_t exp);
  bool DecrementExp(int32_t exp);

  bool IsMax() const override;
  // One level, whatever the value.
  bool Increment(int32_t value = 1) override;
  bool Decrement(int32_t value = 1) override;
  // As far as the player's items reach.
  bool LimitMax() override;
  bool Reset() override;
  bool SetGrowValue(int32_t exp) override;
  void ResetExpItems() { useItemNums = {}; }
  // To the first level above the card's own.
  bool ResetLevel();

  // The levels that LimitMax and ResetLevel reach.
  int32_t GetLimitLevel() const;
  int32_t GetResetLevel() const;

  void Send(const Done& onComplete, const Done& onFailed) const override;
  void UpdateStatus() override;

 private:
  // The items that give so much experience, or a little more: large ones while they fit.
  struct Choice {
    int64_t exp = 0;
    ItemNums nums{};
  };
  static Choice ChooseItems(int64_t need);

  std::shared_ptr<const GrowCardConditionInfo> CreateInfo() const override;
  int32_t TotalExpOf(int32_t lv) const;
  int64_t GetReachableExp() const; // with all items that the player holds
  bool SetItems(const Choice& choice);
  bool GrowTo(int32_t lv);

  std::shared_ptr<const GrowLevelCardExpCondition> expCondition_;
};
