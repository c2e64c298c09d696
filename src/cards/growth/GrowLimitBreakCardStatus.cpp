/*
 * Proposes limit break steps and prices them in items tied to the card's own id. CreateInfo adds
 * up the cost of the steps between the card and the proposal, and Send takes its number from that
 * same info, so the request matches the condition on show.
 */
#include "cards/growth/GrowLimitBreakCardStatus.h"

#include "cards/growth/SendGrowth.h"
#include "cards/info/ICardData.h"
#include "data/player/ServerConstants.h"
#include "records/methods/Cards.h"
#include "records/player/ServerConst.h"

bool GrowLimitBreakCardEx::IsMaxLimitBreak(const ICardStatus& status) {
  return status.limitBreak() == GetMaxLimitBreak();
}

std::array<Found<CardLimitBreakGrow>, 7> GrowLimitBreakCardEx::GetLimitBreakGrowContainerItems(const ICardData& data) {
  std::array<Found<CardLimitBreakGrow>, 7> items;
  // The array has room for steps 0 to 6, so a higher GetMaxLimitBreak() needs a larger array.
  for (int32_t i = 0; i <= GetMaxLimitBreak(); i++) {
    items[i] = CardLimitBreakGrowContainerEx::Get(CardLimitBreakGrowContainer::instance(), data.limitBreakGrowName,
                                                  std::max(i, 1));
  }
  return items;
}

GrowLimitBreakCardStatus::GrowLimitBreakCardStatus(std::shared_ptr<const GrownCard> card)
    : GrowStepCardStatus(std::move(card)) {
  // rewardCondition() dereferences the info, so one has to be built even when Reset returns false.
  if (!Reset()) UpdateStatus();
}

bool GrowLimitBreakCardStatus::IsMax() const {
  return GrowLimitBreakCardEx::IsMaxLimitBreak(originStatus());
}

std::shared_ptr<const GrowCardConditionInfo> GrowLimitBreakCardStatus::CreateInfo() const {
  const int32_t itemid = ServerConstants() ? ServerConstants()->item_card_limit_break_itemid : 0;
  const auto cost = CardLimitBreakCostContainer::Find(static_cast<int32_t>(data().rarity));
  int32_t num = 0;
  // The step from 0 to 1 costs nothing here. From 0 to 3 the sum is needNum1 + needNum2. The cap
  // by GetHighest() keeps from at 5 or less, within the array.
  for (int32_t from = std::max(Origin(), 1); cost && from < std::min(Edited(), GetHighest()); from++) {
    const int32_t needNums[] = {cost->needNum1, cost->needNum2, cost->needNum3, cost->needNum4, cost->needNum5};
    num += needNums[from - 1];
  }
  const auto info = std::make_shared<GrowCardConditionInfo>(
      IsMax(), GrowCardConditionInfo::Values(),
      GrowCardConditionInfo::Rewards{std::make_shared<GrowCardItemCondition>(itemid, growth_.cardId, num)});
  // Without a cost row num is 0, which would otherwise look like a free step.
  if (!cost) info->failureFlags |= GrowCardConditionFlags::CanNot;
  return info;
}

void GrowLimitBreakCardStatus::Send(const Done& onComplete, const Done& onFailed) const {
  const proto::LimitBreakCardSendData request{
      .uniqid = growth_.uniqueId, .is_assist = !IsBattle(), .need_num = rewardCondition().NeedReward().num};
  SendGrowth(request, onComplete, onFailed);
}
