/*
 * Keeps a proposal and its conditions in step: SetGrowValue writes an accepted number, then
 * UpdateStatus refreshes the status and replaces the conditions. Derived constructors have to
 * start this themselves, since CreateInfo is still pure virtual while this base is built.
 */
#include "cards/growth/IGrowCardStatus.h"

#include <algorithm>

#include "data/tables/CardId.h"

namespace {

// Only the growth of rune slots proposes a number of them.
CardGrowth WithoutRuneSlots(CardGrowth growth) {
  growth.openRuneSlot = 0;
  return growth;
}

} // namespace

IGrowCardStatus::IGrowCardStatus(std::shared_ptr<const GrownCard> card)
    : LiveCardStatus(WithoutRuneSlots(card->status->growth())), card_(std::move(card)) {}

void IGrowCardStatus::UpdateStatus() {
  LiveCardStatus::UpdateStatus();
  conditionInfo_ = CreateInfo();
}

bool IGrowCardStatus::IsBattle() const {
  return CardId::IsBattle(growth_.cardId);
}

bool GrowStepCardStatus::Increment(int32_t value) {
  return !IsMax() && SetGrowValue(std::min(Edited() + value, GetHighest()));
}

// Stops one step above the card: from rank 3, a proposal of 5 lowered by 4 becomes 4, and lowering
// it again returns false.
bool GrowStepCardStatus::Decrement(int32_t value) {
  return !IsMax() && SetGrowValue(std::max(Edited() - value, Origin() + 1));
}

bool GrowStepCardStatus::Reset() {
  return !IsMax() && SetGrowValue(Origin() + 1);
}

// Has no upper bound of its own; Increment caps the value before it comes here.
bool GrowStepCardStatus::SetGrowValue(int32_t value) {
  if (value == Edited() || value <= Origin()) return false;
  Write(value);
  UpdateStatus();
  return true;
}
