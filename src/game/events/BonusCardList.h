#pragma once

#include "cards/lists/CardList.h"

// The cards that earn more in the event on the screen.
class BonusCardList final : public CardList {
 public:
  explicit BonusCardList(int32_t count);
  std::shared_ptr<CardList> Clone() const override { return std::make_shared<BonusCardList>(*this); }

 private:
  CardArray DoCreateOriginalCards() const override;
};
