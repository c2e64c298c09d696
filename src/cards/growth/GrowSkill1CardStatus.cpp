/*
 * Proposes a higher rank for a card's first skill and works out its price in three kinds of item.
 * Construction puts the proposal one rank above the card; an accepted change goes through
 * SetGrowValue, which writes the rank and has CreateInfo make new conditions. Send then passes the
 * difference to the server. Rank limits and item ids come from the server constants: until these
 * are there the maximum is 0, so a card counts as fully grown and stepping is refused.
 */
#include "cards/growth/GrowSkill1CardStatus.h"

#include <algorithm>

#include "cards/growth/GrowLimitBreakCardStatus.h"
#include "cards/growth/SendGrowth.h"
#include "cards/info/ICardData.h"
#include "data/player/ServerConstants.h"
#include "data/tables/CardGrowTables.h"
#include "records/methods/Cards.h"
#include "records/player/ServerConst.h"

namespace {

std::array<int32_t, 3> CostItems() {
  if (!ServerConstants()) return {};
  const proto::ServerConstInfo& items = *ServerConstants();
  return {items.card_active_skill_rankup_cost_item1, items.card_active_skill_rankup_cost_item2,
          items.card_active_skill_rankup_cost_item3};
}

} // namespace

// Limit breaks 0 and 1 share the first maximum, so the table has seven entries for 0 to 6. The
// clamp keeps the index inside it, as long as GetMaxLimitBreak stays within that range.
int32_t GrowSKill1CardEx::GetSkillRankMax(int32_t limitBreakCount) {
  if (!ServerConstants()) return 0;
  const proto::ServerConstInfo& ranks = *ServerConstants();
  const int32_t skillRankMaxs[] = {ranks.card_skill_rank_max_limit_break_1, ranks.card_skill_rank_max_limit_break_1,
                                   ranks.card_skill_rank_max_limit_break_2, ranks.card_skill_rank_max_limit_break_3,
                                   ranks.card_skill_rank_max_limit_break_4, ranks.card_skill_rank_max_limit_break_5,
                                   ranks.card_skill_rank_max_limit_break_6};
  return skillRankMaxs[std::clamp(limitBreakCount, 0, GrowLimitBreakCardEx::GetMaxLimitBreak())];
}
int32_t GrowSKill1CardEx::GetSkillRankMax() {
  return GetSkillRankMax(GrowLimitBreakCardEx::GetMaxLimitBreak());
}
bool GrowSKill1CardEx::IsMaxSkill1Lv(const ICardStatus& status) {
  return status.skillRank1() >= GetSkillRankMax();
}
bool GrowSKill1CardEx::IsLimitMaxSkill1Lv(const ICardStatus& status) {
  return status.skillRank1() == GetSkillRankMax(status.limitBreak());
}

GrowSkill1CardStatus::GrowSkill1CardStatus(std::shared_ptr<const GrownCard> card)
    : GrowStepCardStatus(std::move(card)) {
  // Reset does nothing for a card at its maximum; UpdateStatus then has to run here, or
  // conditionInfo would stay null.
  if (!Reset()) UpdateStatus();
}

int32_t GrowSkill1CardStatus::skillIdi() const {
  return data().skillid1;
}

bool GrowSkill1CardStatus::IsMax() const {
  return GrowSKill1CardEx::IsMaxSkill1Lv(originStatus()) || GrowSKill1CardEx::IsLimitMaxSkill1Lv(originStatus());
}

// A row holds the price of the step up from its rank: going from 2 to 4 adds rows 2 and 3. The sum
// ends at the first missing row, and is zero for the card's present rank.
std::array<int32_t, 3> GrowSkill1CardStatus::CostUpTo(int32_t rank) const {
  std::array<int32_t, 3> nums{};
  for (int32_t from = Origin(); from < rank; from++) {
    const auto cost = CardSkillRankCostContainer::Find(from);
    if (!cost) break;
    nums[0] += cost->itemNum1;
    nums[1] += cost->itemNum2;
    nums[2] += cost->itemNum3;
  }
  return nums;
}

std::shared_ptr<const GrowCardConditionInfo> GrowSkill1CardStatus::CreateInfo() const {
  int32_t needLimitBreak = 0;
  // Finds the lowest limit break that allows the proposed rank. With maxima of 5, 5, 6 and 7 for 0
  // to 3, rank 7 needs 3 and rank 5 needs 0.
  while (needLimitBreak < GrowLimitBreakCardEx::GetMaxLimitBreak() &&
         GrowSKill1CardEx::GetSkillRankMax(needLimitBreak) < Edited()) {
    needLimitBreak++;
  }
  GrowCardConditionInfo::Rewards items;
  const auto itemids = CostItems();
  const auto nums = CostUpTo(Edited());
  for (size_t i = 0; i < nums.size(); i++) {
    if (nums[i] > 0) items.push_back(std::make_shared<GrowCardItemCondition>(itemids[i], nums[i]));
  }
  return std::make_shared<GrowCardConditionInfo>(
      IsMax(),
      GrowCardConditionInfo::Values{std::make_shared<GrowCardOriginCondition>(
          GrowCardCondition::LimitBreakCount, needLimitBreak, originStatus().limitBreak())},
      std::move(items));
}

// Tries ranks downwards from what the limit break allows until the held items cover all three
// sums. The present rank costs nothing, so a player without items gets that one, which
// SetGrowValue then refuses as no change.
int32_t GrowSkill1CardStatus::GetLimitLevel() const {
  const int32_t limit = GrowSKill1CardEx::GetSkillRankMax(originStatus().limitBreak());
  if (IsMax()) return limit;
  std::array<int32_t, 3> held;
  std::ranges::transform(CostItems(), held.begin(), [](int32_t itemid) { return HeldItemNum(itemid); });
  for (int32_t rank = limit; rank >= Origin(); rank--) {
    const auto nums = CostUpTo(rank);
    if (std::ranges::equal(held, nums, std::ranges::greater_equal())) return rank;
  }
  return limit;
}

void GrowSkill1CardStatus::Send(const Done& onComplete, const Done& onFailed) const {
  // The request carries the number of steps, not the target: from rank 3 to 5 it sends 2.
  const proto::SkillRankupCardSendData request{
      .uniqid = growth_.uniqueId, .is_assist = !IsBattle(), .skill_up_ranks = {Edited() - Origin()}};
  SendGrowth(request, onComplete, onFailed);
}
