/*
 * Reads a card's numbers from its growth, in two ways. Level, experience and the like come
 * straight from growth_ and show a change at once, while the main values are worked out together
 * on the first read and then kept. UpdateStatus drops what was kept, so it must follow each change
 * of growth_, or the old values stay beside the new level. The power is kept for battle cards, but
 * worked out again at each read for assist cards.
 */
#pragma once

#include <optional>

#include "cards/status/CardGrowth.h"
#include "cards/status/ICardStatus.h"
#include "records/data/Common.h"

// The numbers of a card as it has grown. Values and power are worked out when somebody first reads them.
class LiveCardStatus : public ICardStatus {
 public:
  explicit LiveCardStatus(CardGrowth growth) : growth_(std::move(growth)) {}

  const CardGrowth& growth() const { return growth_; }

  int32_t level() const override { return growth_.level; }
  int32_t exp() const override { return growth_.exp; }
  int32_t powerLv() const override { return growth_.powerLv; }
  int8_t limitBreak() const override { return growth_.limitBreak; }
  int32_t limitBreakBuyTotal() const override { return growth_.limitBreakBuyTotal; }
  int32_t skillRank1() const override { return growth_.skillRank1; }
  int32_t openRuneSlot() const override { return growth_.openRuneSlot; }
  int32_t hp() const override { return Values().hp; }
  int32_t atk() const override { return Values().atk; }
  int32_t def() const override { return Values().def; }
  int32_t support() const override { return Values().support; }
  int32_t agi() const override { return Values().agi; }
  // Growth brings no rates, so all four are 0 here.
  int32_t criticalHitRate() const override { return 0; }
  int32_t criticalCutRate() const override { return 0; }
  int32_t timebackAtk() const override { return 0; }
  int32_t timebackDef() const override { return 0; }
  int32_t totalPower() const override;

  // After a change of the growth.
  virtual void UpdateStatus();

 protected:
  // Open to derived classes, which have to call UpdateStatus after they change it.
  CardGrowth growth_;

 private:
  const cache::CardStatusCommon& Values() const;

  // Empty means not worked out yet. Mutable, because the const getters fill them.
  mutable std::optional<cache::CardStatusCommon> values_;
  mutable std::optional<int32_t> totalPower_;
};
