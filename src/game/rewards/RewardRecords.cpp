/*
 * Compares, copies and converts rewards in the two forms that carry them. The comparison and the
 * conversion are templates, so that both forms follow the same rules. Only WhatComes asks what the
 * player owns; the rest works from the records and, when comparing items, from the item table.
 */
#include "game/rewards/RewardRecords.h"

#include "cards/CardManager.h"
#include "data/tables/ItemTables.h"
#include "game/items/ItemManager.h"

namespace {

// Amount, rarity and the way of showing don't count. Limit-break items can share an id and carry
// their card in param1, so one with param1 7 doesn't match one with param1 8.
bool IsSame(const auto& a, const auto& b) {
  if (a.type != b.type || a.id != b.id) return false;
  const bool hasCard = a.type == RewardType::Item && ItemContainerEx::IsCardLimitBreak(ItemContainer::Find(a.id));
  return !hasCard || a.param1 == b.param1;
}

// Leaves view_type out, so the result has the default of its own record and not the value of the
// source.
template <class Reward>
Reward Converted(const auto& reward) {
  return {.type = reward.type,
          .id = reward.id,
          .num = reward.num,
          .param1 = reward.param1,
          .param2 = reward.param2,
          .param3 = reward.param3,
          .rarity = reward.rarity};
}

} // namespace

bool RewardCommonEx::IsSameReward(const cache::RewardCommon& a, const cache::RewardCommon& b) {
  return IsSame(a, b);
}

cache::RewardCommon RewardCommonEx::Clone(const cache::RewardCommon& reward) {
  cache::RewardCommon copy = reward;
  copy.view_type = RewardViewType::Normal;
  return copy;
}

cache::RewardSimple RewardCommonEx::ConvertSimple(const cache::RewardCommon& reward) {
  return Converted<cache::RewardSimple>(reward);
}

bool RewardSimpleEx::IsSameReward(const cache::RewardSimple& a, const cache::RewardSimple& b) {
  return IsSame(a, b);
}

cache::RewardSimple RewardSimpleEx::Clone(const cache::RewardSimple& reward) {
  cache::RewardSimple copy = reward;
  copy.view_type = RewardViewType::Normal;
  return copy;
}

cache::RewardCommon RewardSimpleEx::convertCommon(const cache::RewardSimple& reward) {
  return Converted<cache::RewardCommon>(reward);
}

// A reward that is no card comes back unchanged, and so does a card that the manager can't find or
// the player doesn't have.
cache::RewardSimple RewardSimpleEx::WhatComes(const cache::RewardSimple& reward) {
  const bool isCard = reward.type == RewardType::BattleCard || reward.type == RewardType::AssistCard;
  std::shared_ptr<ICardInfo> card;
  if (!isCard || !CardManager::instance()->GetCard(reward.id, card) || !card->isHave()) return reward;
  // An owned card with id 7 and num 2 becomes 2 items with param1 7, the field by which IsSame
  // keeps the items of different cards apart.
  return {.type = RewardType::Item, .id = ItemManager::GetLimitBreakItemID(), .num = reward.num, .param1 = reward.id};
}

bool RewardSimpleEx::IsTitleReward(const cache::RewardSimple& reward) {
  using enum RewardType;
  return reward.type == UserTitle || reward.type == UserTitleRanking || reward.type == UserTitleWithChara ||
         reward.type == UserTitleStepupParam || IsGuildTitleReward(reward);
}

bool RewardSimpleEx::IsGuildTitleReward(const cache::RewardSimple& reward) {
  return reward.type == RewardType::GuildTitle || reward.type == RewardType::GuildTitleRanking;
}
