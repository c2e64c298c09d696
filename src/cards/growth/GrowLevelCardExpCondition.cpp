/*
 * Converts between experience and levels by the level table, scaled by the card's rarity, and
 * works out what is missing to the next level. The static functions read the table, the player's
 * rank and the held items. The constructor uses them to take a snapshot of an edited status beside
 * its origin, so a changed status needs a new object.
 */
#include "cards/growth/GrowLevelCardExpCondition.h"

#include <algorithm>

#include "cards/status/CardStatus.h"
#include "cards/status/ICardStatus.h"
#include "data/player/ServerConstants.h"
#include "data/player/UserAccount.h"
#include "data/tables/ItemTables.h"
#include "engine/math/Scalars.h"
#include "records/player/ServerConst.h"
#include "records/player/User.h"

int32_t GrowLevelCardEx::GetMaxLevel() {
  const auto levels = CardRankContainer::instance();
  // Takes the last row for the highest level, so the rows must be in rising order of key.
  return levels && !levels->items.empty() ? levels->items.back().key : 0;
}
bool GrowLevelCardEx::IsMaxLevel(const ICardStatus& status) {
  return status.level() == GetMaxLevel();
}
int32_t GrowLevelCardEx::GetLimitMaxLevel() {
  const auto user = UserAccount::isValid() ? UserAccount::instance()->status : nullptr;
  // Without a user the table's highest level stands in for the rank.
  return user ? user->rank : GetMaxLevel();
}
bool GrowLevelCardEx::IsLimitMaxLevel(const ICardStatus& status) {
  return status.level() == GetLimitMaxLevel();
}

int32_t GrowLevelCardExpCondition::GetItemExp(int32_t index) {
  const auto item = ItemContainer::Find(expItemIds.at(index));
  return item ? item->value1 : 0;
}

float GrowLevelCardExpCondition::ExpRate(Rarity rarity) {
  if (!ServerConstants() || rarity < Rarity::N || rarity > Rarity::Ur) return 1;
  const proto::ServerConstInfo& rates = *ServerConstants();
  const int32_t rateOf[] = {rates.card_rank_exp_rate_rarity_n, rates.card_rank_exp_rate_rarity_r,
                            rates.card_rank_exp_rate_rarity_sr, rates.card_rank_exp_rate_rarity_ssr,
                            rates.card_rank_exp_rate_rarity_ur};
  // The constants are percentages: 120 gives a rate of 1.2.
  return static_cast<float>(rateOf[static_cast<int32_t>(rarity) - 1]) / 100.0f;
}

int32_t GrowLevelCardExpCondition::GetLvTotalExp(int32_t lv, Rarity rarity) {
  const auto level = CardRankContainer::Find(lv);
  return level ? engine::ToWhole(ExpRate(rarity) * static_cast<float>(level->totalExp)) : 0;
}

Found<CardRankRow> GrowLevelCardExpCondition::GetCardRankData(int32_t exp, Rarity rarity) {
  Found<CardRankRow> reached;
  // Keeps the last level whose total is covered and stops at the first that is not, so totals must
  // rise with the level. With totals of 0, 100 and 250, an exp of 120 reaches level 2.
  for (int32_t lv = 1, max = CardStatus::CardRankMax(); lv <= max; lv++) {
    const auto level = CardRankContainer::Find(lv);
    if (!level) continue;
    if (exp < GetLvTotalExp(lv, rarity)) break;
    reached = level;
  }
  return reached;
}

int32_t GrowLevelCardExpCondition::GetLevel(int32_t exp, Rarity rarity) {
  const auto level = GetCardRankData(exp, rarity);
  return std::min(level ? level->key : CardStatus::CardRankMin, GrowLevelCardEx::GetLimitMaxLevel());
}

int64_t GrowLevelCardExpCondition::GetHaveTotalExp(int32_t itemCount) {
  int64_t sum = 0;
  for (int32_t i = 0; i < itemCount; i++) {
    // Widened before multiplying, so that large holdings don't overflow 32 bits. A negative count
    // adds nothing.
    sum += int64_t{GetItemExp(i)} * std::max(HeldItemNum(expItemIds[i]), 0);
  }
  return sum;
}

GrowLevelCardExpCondition::GrowLevelCardExpCondition(Rarity rarity, const ICardStatus& origin,
                                                     const ICardStatus& edited)
    : IGrowCardValueCondition(GrowCardCondition::Exp, GrowCardConditionFlags::Exp | GrowCardConditionFlags::Reward),
      totalExp(GetLvTotalExp(edited.level(), rarity)),
      nextTotalExp(GetLvTotalExp(edited.level() + 1, rarity)),
      exp_(edited.exp()),
      isProposal_(edited.exp() != origin.exp() || edited.level() != origin.level()),
      isMax_(GrowLevelCardEx::IsLimitMaxLevel(origin) || GrowLevelCardEx::IsMaxLevel(origin)) {
  // A total of 0 means that the next level has no row. With totals of 100 and 250 and an exp of
  // 160, nextExp is 90 and nextExpRate 60 / 150 = 0.4. Without a next level they stay at 0 and 1.
  const bool hasNext = nextTotalExp != 0 && GrowLevelCardEx::GetLimitMaxLevel() >= edited.level() + 1;
  if (hasNext) nextExp = nextTotalExp - exp_;
  if (nextExp >= 1) nextExpRate = static_cast<float>(exp_ - totalExp) / static_cast<float>(nextTotalExp - totalExp);
}

bool GrowLevelCardExpCondition::IsComplete() const {
  if (isProposal_) return exp_ >= nextExp;
  // At the highest level nextExp is 0, which even a player without items would satisfy, hence the
  // test of isMax_.
  return !isMax_ && GetHaveTotalExp() >= nextExp;
}
