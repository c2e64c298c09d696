/*
 * Proposes one more rune slot and judges it by the card's limit breaks and the items that the
 * slot's row asks for. CreateInfo looks up the row by the proposed number of slots, and Send
 * copies the items from the resulting info into the request.
 */
#include "cards/growth/GrowOpenRuneSlotCardStatus.h"

#include "cards/growth/GrowLimitBreakCardStatus.h"
#include "cards/growth/SendGrowth.h"
#include "data/tables/CardGrowTables.h"
#include "records/methods/Cards.h"

bool GrowOpenRuneSlotCardEx::IsIsMaxLevel(const ICardStatus& status) {
  return status.openRuneSlot() == GetMaxOpenRuneSlot();
}

GrowOpenRuneSlotCardStatus::GrowOpenRuneSlotCardStatus(std::shared_ptr<const GrownCard> card)
    : GrowStepCardStatus(std::move(card)) {
  if (!Reset()) UpdateStatus();
}

std::shared_ptr<const GrowCardConditionInfo> GrowOpenRuneSlotCardStatus::CreateInfo() const {
  const auto slot = CardOpenRuneSlotContainer::Find(Edited());
  // Without a row the highest limit break is demanded.
  const int32_t need = slot ? slot->needLimitBreakCount : GrowLimitBreakCardEx::GetMaxLimitBreak();
  GrowCardConditionInfo::Rewards items;
  // A card with all slots open asks for no items.
  if (slot && !IsMax()) items.push_back(std::make_shared<GrowCardItemCondition>(slot->itemid, slot->num));
  return std::make_shared<GrowCardConditionInfo>(
      IsMax(),
      GrowCardConditionInfo::Values{std::make_shared<GrowCardOriginCondition>(GrowCardCondition::LimitBreakCount, need,
                                                                              originStatus().limitBreak())},
      std::move(items));
}

void GrowOpenRuneSlotCardStatus::Send(const Done& onComplete, const Done& onFailed) const {
  // Calls onFailed before returning; nothing is sent.
  if (IsMax()) return onFailed();
  // The count is the new total and not the number added: a card with one open slot sends 2.
  proto::OpenRuneSlotCardSendData request{.battle_card_uniqid = growth_.uniqueId,
                                          .open_rune_slot_count = int8_t(Origin() + 1)};
  for (const auto& item : conditionInfo()->rewardConditions) {
    request.items.push_back({item->NeedReward().id, item->NeedReward().num});
  }
  SendGrowth(request, onComplete, onFailed);
}
