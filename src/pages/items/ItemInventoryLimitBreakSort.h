#pragma once

#include "shared/items/LimitBreakSort.h"

// How the inventory lists the pieces that break limits.
class ItemInventoryLimitBreakSort : public LimitBreakSort {
  COMPONENT(ItemInventoryLimitBreakSort, LimitBreakSort)

 private:
  LimitBreakChoice Stored() const override;
  void Store(const LimitBreakChoice& choice) override;
  std::string FoundBy(const LimitBreakChoice& choice) const override;
};
