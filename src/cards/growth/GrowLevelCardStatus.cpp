/*
 * Proposes experience for a card and finds the items that pay for it. Steps by level turn the
 * wanted level into a total, let ChooseItems cover the distance from the card's own experience,
 * and hand the result through SetItems to SetGrowValue, which moves experience, level and
 * condition together. They call Reset before applying a choice, because a choice counts from the
 * card as it is and not from the former proposal.
 */
#include "cards/growth/GrowLevelCardStatus.h"

#include <algorithm>

#include "cards/growth/SendGrowth.h"
#include "cards/info/ICardData.h"
#include "records/methods/Cards.h"

using Condition = GrowLevelCardExpCondition;

GrowLevelCardStatus::GrowLevelCardStatus(std::shared_ptr<const GrownCard> card) : IGrowCardStatus(std::move(card)) {
  UpdateStatus();
}

void GrowLevelCardStatus::UpdateStatus() {
  // CreateInfo puts expCondition_ into its result, so it must be renewed before a new info is
  // made.
  expCondition_ = std::make_shared<Condition>(data().rarity, originStatus(), *this);
  IGrowCardStatus::UpdateStatus();
}

std::shared_ptr<const GrowCardConditionInfo> GrowLevelCardStatus::CreateInfo() const {
  return std::make_shared<GrowCardConditionInfo>(IsMax(), GrowCardConditionInfo::Values{expCondition_},
                                                 GrowCardConditionInfo::Rewards());
}

int32_t GrowLevelCardStatus::TotalExpOf(int32_t lv) const {
  return Condition::GetLvTotalExp(lv, data().rarity);
}

int64_t GrowLevelCardStatus::GetReachableExp() const {
  return Condition::GetHaveTotalExp() + originStatus().exp();
}

GrowLevelCardStatus::Choice GrowLevelCardStatus::ChooseItems(int64_t need) {
  Choice choice;
  // Goes from the largest item to the smallest; a need of 0 or less chooses nothing. Say the items
  // give 10, 100 and 1000, the need is 1250, and the player holds two each of 100 and 1000. With
  // ten of the smallest, the choice is one 1000, two 100 and five 10, exactly 1250. With three,
  // the smaller ones give only 230 of the missing 250, so a second 1000 is taken and the choice
  // gives 2000.
  for (int32_t i = Condition::expItemCount - 1; i >= 0 && choice.exp < need; i--) {
    const int64_t exp = Condition::GetItemExp(i);
    const int64_t held = HeldItemNum(Condition::expItemIds[i]);
    // An item without a row gives 0 experience and would cause a division by zero below.
    if (exp < 1 || held < 1) continue;
    int64_t num = std::min(held, (need - choice.exp) / exp);
    choice.exp += num * exp;
    // One more gives too much: only when the smaller ones can't do it.
    const int64_t missing = need - choice.exp;
    if (missing > 0 && num < held && Condition::GetHaveTotalExp(i) <= missing) {
      choice.exp += exp;
      num++;
    }
    choice.nums[i] = static_cast<int32_t>(num);
  }
  return choice;
}

bool GrowLevelCardStatus::SetItems(const Choice& choice) {
  const int64_t exp = std::min<int64_t>(originStatus().exp() + choice.exp, INT32_MAX);
  // The numbers are noted only once the experience has changed; otherwise they stay as Reset left
  // them.
  if (!SetGrowValue(static_cast<int32_t>(exp))) return false;
  useItemNums = choice.nums;
  return true;
}

bool GrowLevelCardStatus::GrowTo(int32_t lv) {
  // Experience beyond the player's rank would be lost.
  if (IsMax() || lv > GrowLevelCardEx::GetLimitMaxLevel()) return false;
  const int32_t target = TotalExpOf(lv);
  // Refusals come before Reset, so a step that can't be paid leaves the present proposal as it
  // was.
  if (target == 0 || target > GetReachableExp()) return false;
  Reset();
  return SetItems(ChooseItems(target - originStatus().exp()));
}

bool GrowLevelCardStatus::IncrementExp(int32_t exp) {
  return !IsMax() && SetGrowValue(this->exp() + exp);
}
bool GrowLevelCardStatus::DecrementExp(int32_t exp) {
  return !IsMax() && SetGrowValue(this->exp() - exp);
}

bool GrowLevelCardStatus::IsMax() const {
  return GrowLevelCardEx::IsLimitMaxLevel(originStatus()) || GrowLevelCardEx::IsMaxLevel(originStatus());
}

bool GrowLevelCardStatus::Increment(int32_t /*value*/) {
  return GrowTo(level() + 1);
}

bool GrowLevelCardStatus::ResetLevel() {
  return GrowTo(originStatus().level() + 1);
}

bool GrowLevelCardStatus::Decrement(int32_t /*value*/) {
  const int32_t playerRank = GrowLevelCardEx::GetLimitMaxLevel();
  if (IsMax() || originStatus().level() >= playerRank) return false;
  const int32_t originExp = originStatus().exp();
  // Must come before Reset, which takes level() back to the card's own.
  const Choice now = ChooseItems(TotalExpOf(level()) - originExp);
  Reset();
  Choice lower;
  // A choice may overshoot, so several levels can share the same items. If one large item lifts a
  // card from level 3 to 6, levels 5 and 4 need that item too, and the search goes on to level 3,
  // which needs none.
  for (int32_t lv = playerRank - 1; lv >= 1; lv--) {
    lower = ChooseItems(TotalExpOf(lv) - originExp);
    if (lower.exp < now.exp) break;
  }
  return lower.exp != now.exp && SetItems(lower);
}

bool GrowLevelCardStatus::LimitMax() {
  const int32_t originLevel = originStatus().level();
  if (IsMax() || originLevel >= GrowLevelCardEx::GetLimitMaxLevel()) return false;
  const int32_t next = TotalExpOf(originLevel + 1);
  // Unless at least the next level can be paid, the present proposal stays.
  if (next == 0 || next > GetReachableExp()) return false;
  Reset();
  return SetItems(ChooseItems(TotalExpOf(GetLimitLevel()) - originStatus().exp()));
}

bool GrowLevelCardStatus::Reset() {
  ResetExpItems();
  // False also when the experience was already the card's own; the item numbers are cleared even
  // then.
  return !IsMax() && SetGrowValue(originStatus().exp());
}

bool GrowLevelCardStatus::SetGrowValue(int32_t exp) {
  if (exp == growth_.exp) return false;
  growth_.exp = exp;
  // The old condition still holds the bounds of the present level. Between 100 and 250, a change
  // from 160 to 200 keeps the level, while 260 looks it up anew. UpdateStatus comes last because
  // it builds the condition from the new level.
  if (exp >= expCondition_->nextTotalExp || exp < expCondition_->totalExp) {
    growth_.level = Condition::GetLevel(exp, data().rarity);
  }
  UpdateStatus();
  return true;
}

int32_t GrowLevelCardStatus::GetLimitLevel() const {
  const int32_t playerRank = GrowLevelCardEx::GetLimitMaxLevel();
  if (IsMax()) return playerRank;
  const int64_t reachable = GetReachableExp();
  // Searches downwards, so the first level that the held items can pay for is the highest.
  for (int32_t lv = std::min(playerRank, GrowLevelCardEx::GetMaxLevel()); lv >= originStatus().level(); lv--) {
    if (TotalExpOf(lv) <= reachable) return lv;
  }
  return playerRank;
}

int32_t GrowLevelCardStatus::GetResetLevel() const {
  const int32_t next = TotalExpOf(originStatus().level() + 1);
  if (next == 0 || next > GetReachableExp()) return originStatus().level();
  const int32_t originExp = originStatus().exp();
  // Can lie above the next level, since the chosen items may give more than it needs.
  const int64_t exp = std::min<int64_t>(originExp + ChooseItems(next - originExp).exp, INT32_MAX);
  return Condition::GetLevel(static_cast<int32_t>(exp), data().rarity);
}

void GrowLevelCardStatus::Send(const Done& onComplete, const Done& onFailed) const {
  proto::RankupCardSendData request{.uniqid = growth_.uniqueId, .is_assist = !IsBattle()};
  for (size_t i = 0; i < useItemNums.size(); i++) {
    // The request carries item numbers and no experience, so after steps by experience the caller
    // must have filled useItemNums.
    if (useItemNums[i] != 0) request.items.push_back({Condition::expItemIds[i], useItemNums[i]});
  }
  SendGrowth(request, onComplete, onFailed);
}
