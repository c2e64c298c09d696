#pragma once

#include <array>

#include "cards/growth/IGrowCardStatus.h"

namespace GrowSKill1CardEx {

// The highest rank of the first skill at a limit break, and the highest at all. 0 before the server has told them.
int32_t GetSkillRankMax(int32_t limitBreakCount);
int32_t GetSkillRankMax();
bool IsMaxSkill1Lv(const ICardStatus& status);
bool IsLimitMaxSkill1Lv(const ICardStatus& status);

} // namespace GrowSKill1CardEx

// Proposes ranks of a card's first skill, for items. More than the card's limit break allows can be proposed; the
// conditions then tell what that needs.
class GrowSkill1CardStatus final : public GrowStepCardStatus {
 public:
  explicit GrowSkill1CardStatus(std::shared_ptr<const GrownCard> card);

  int32_t skillIdi() const;

  bool IsMax() const override;
  bool LimitMax() override { return !IsMax() && SetGrowValue(GetLimitLevel()); }
  // The highest rank that the player can pay for now.
  int32_t GetLimitLevel() const;
  void Send(const Done& onComplete, const Done& onFailed) const override;

 private:
  std::shared_ptr<const GrowCardConditionInfo> CreateInfo() const override;
  int32_t GetGrowValue(const ICardStatus& status) const override { return status.skillRank1(); }
  void Write(int32_t value) override { growth_.skillRank1 = value; }
  int32_t GetHighest() const override { return GrowSKill1CardEx::GetSkillRankMax(); }
  // How many of each item it takes to reach a rank.
  std::array<int32_t, 3> CostUpTo(int32_t rank) const;
};
