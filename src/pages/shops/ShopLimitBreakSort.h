#pragma once

#include "shared/items/LimitBreakSort.h"

// How a shop lists the pieces that it sells.
class ShopLimitBreakSort : public LimitBreakSort {
  COMPONENT(ShopLimitBreakSort, LimitBreakSort)

 private:
  LimitBreakChoice Stored() const override;
  void Store(const LimitBreakChoice& choice) override;
  std::string FoundBy(const LimitBreakChoice& choice) const override;
};
