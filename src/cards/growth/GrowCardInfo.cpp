/*
 * Keeps, for one card, the judgement of which kinds of growth are possible now. A full update
 * makes a short-lived proposal for a kind and copies its flags; a partial update does so just
 * where the changed things match the kind's own condition flags. Bulk growth stores no condition,
 * so neither update touches it.
 */
#include "cards/growth/GrowCardInfo.h"

#include "cards/growth/GrowBulkCardStatus.h"
#include "cards/growth/GrowLimitBreakCardStatus.h"
#include "cards/growth/GrowOpenRuneSlotCardStatus.h"
#include "data/tables/CardId.h"

template <class Status>
std::shared_ptr<Status> GrowCard<Status>::CreateEditStatus() const {
  return card_ ? std::make_shared<Status>(card_) : nullptr;
}

template <class Status>
void GrowCard<Status>::OnDiffReceiveAll() {
  // A kind made without a card keeps the flags of its default constructor, None and CanNot.
  if (!card_) return;
  const auto next = CreateEditStatus()->conditionInfo();
  condition_ = {next->conditionFlags, next->failureFlags};
}

// The member templates are defined in this source file, so other files can link only to the kinds
// instantiated here.
template class GrowCard<GrowLevelCardStatus>;
template class GrowCard<GrowLimitBreakCardStatus>;
template class GrowCard<GrowOpenRuneSlotCardStatus>;
template class GrowCard<GrowPowerCardStatus>;
template class GrowCard<GrowSkill1CardStatus>;

std::shared_ptr<const GrowLevelCardExpCondition> GrowLevelCard::GetNextLevelInfo() const {
  const auto status = CreateEditStatus();
  return status ? status->expCondition() : nullptr;
}

std::shared_ptr<GrowBulkCardStatus> GrowBulkCard::CreateEditStatus(const BulkGrowth& growth) const {
  return card_ ? std::make_shared<GrowBulkCardStatus>(card_, growth) : nullptr;
}

GrowCardInfo::GrowCardInfo(const std::shared_ptr<const GrownCard>& card)
    : level(card), limitBreak(card), power(card), skill1(card), bulk(card) {
  // The card must not be null. For other cards openRuneSlot stays without a card and makes no
  // proposals.
  if (CardId::IsBattle(card->status->growth().cardId)) openRuneSlot = GrowCard<GrowOpenRuneSlotCardStatus>(card);
}

void GrowCardInfo::OnDiffReceiveAll() {
  level.OnDiffReceiveAll();
  limitBreak.OnDiffReceiveAll();
  power.OnDiffReceiveAll();
  skill1.OnDiffReceiveAll();
  openRuneSlot.OnDiffReceiveAll();
}

void GrowCardInfo::OnDiffReceive(GrowCardConditionFlags flags) {
  level.OnDiffReceive(flags);
  limitBreak.OnDiffReceive(flags);
  power.OnDiffReceive(flags);
  skill1.OnDiffReceive(flags);
  openRuneSlot.OnDiffReceive(flags);
}
