/*
 * Checks what a growth needs against the player's money and items. Money and item conditions look
 * at the present holdings whenever they are asked, while GrowCardConditionInfo asks once, when it
 * is made, and keeps the answers as flags.
 */
#include "cards/growth/GrowCardConditions.h"

#include "data/player/DiffResultDataManagerGen.h"
#include "data/player/PlayerFinders.h"
#include "data/player/UserAccount.h"
#include "records/player/Items.h"

bool GrowCardMoneyCondition::IsComplete() const {
  // Without an account even a cost of 0 isn't met.
  return UserAccount::isValid() && UserAccount::instance()->money() >= useMoney_;
}

GrowCardItemCondition::GrowCardItemCondition(int32_t itemid, int32_t num)
    : rewardSimple_{.type = RewardType::Item, .id = itemid, .num = num} {}

GrowCardItemCondition::GrowCardItemCondition(int32_t itemid, int32_t cardId, int32_t num)
    : rewardSimple_{.type = RewardType::Item, .id = itemid, .num = num, .param1 = cardId} {}

int32_t GrowCardItemCondition::HaveRewardNum() const {
  // A param1 of 0 means that the item belongs to no card.
  return rewardSimple_.param1 != 0 ? HeldItemNum(rewardSimple_.id, rewardSimple_.param1)
                                   : HeldItemNum(rewardSimple_.id);
}

GrowCardConditionInfo::GrowCardConditionInfo(bool isMax, Values values, Rewards rewards)
    : GrowCardConditionInfo(isMax ? GrowCardConditionFlags::CounterStop : GrowCardConditionFlags::None,
                            std::move(values), std::move(rewards)) {
  // The other constructor has already moved the lists into the members, so those are read here.
  // Lacking money (4) and two items (1024 each) gives 1028: conditions of one kind share a bit.
  const auto ask = [this](const auto& conditions) {
    for (const auto& condition : conditions) {
      if (!condition->IsComplete()) failureFlags |= condition->condFlag;
    }
  };
  ask(valueConditions);
  ask(rewardConditions);
}

GrowCardConditionInfo::GrowCardConditionInfo(GrowCardConditionFlags failures, Values values, Rewards rewards)
    : failureFlags(failures), valueConditions(std::move(values)), rewardConditions(std::move(rewards)) {
  for (const auto& condition : valueConditions) conditionFlags |= condition->condFlag;
  for (const auto& condition : rewardConditions) conditionFlags |= condition->condFlag;
}

int32_t HeldItemNum(int32_t itemid) {
  const auto item = UserItemInfoListEx::FindItemByItemid(DiffResultDataManagerGen::Current().user_item(), itemid);
  // An item without an entry counts as none held.
  return item ? item->num : 0;
}

int32_t HeldItemNum(int32_t itemid, int32_t cardId) {
  const auto& player = DiffResultDataManagerGen::Current();
  const auto item = UserItemInfoListEx::FindItemByItemid(player.user_item(), itemid, cardId);
  return item ? item->num : 0;
}
