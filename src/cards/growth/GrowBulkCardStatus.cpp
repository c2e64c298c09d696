/*
 * Builds a joint proposal entirely in the constructor: level first, then power, then the first
 * skill. Each growth that succeeds joins parts_ and adds what it needs to the shared conditions,
 * and growth_ takes over its result. Send later walks parts_ in that same order, so the level is
 * raised before a power that depends on it.
 */
#include "cards/growth/GrowBulkCardStatus.h"

#include <algorithm>

#include "data/player/ServerConstants.h"
#include "net/NetworkTmpl.h"
#include "net/social/SocialsvClient.h"
#include "records/player/ServerConst.h"

GrowBulkCardStatus::GrowBulkCardStatus(std::shared_ptr<const GrownCard> card, const BulkGrowth& growth)
    : LiveCardStatus(card->status->growth()),
      level_(std::make_shared<GrowLevelCardStatus>(card)),
      power_(std::make_shared<GrowPowerCardStatus>(card)),
      skill1_(std::make_shared<GrowSkill1CardStatus>(card)) {
  GrowCardConditionInfo::Values values;
  GrowCardConditionInfo::Rewards items;
  const auto take = [&](const std::shared_ptr<const IGrowCardStatus>& part) {
    parts_.push_back(part);
    std::ranges::copy(part->conditionInfo()->valueConditions, std::back_inserter(values));
    std::ranges::copy(part->conditionInfo()->rewardConditions, std::back_inserter(items));
  };
  growth_.openRuneSlot = 0;
  // The level doesn't go through take, because GrowLevel lists its items itself.
  if (growth.hasLevel && GrowLevel(items)) {
    parts_.push_back(level_);
    growth_.exp = level_->exp();
    growth_.level = level_->level();
  }
  // growth_.level is the new level if the level takes part, or else the card's own.
  if (growth.hasPower && GrowPower(growth_.level)) {
    take(power_);
    growth_.powerLv = power_->powerLv();
  }
  if (growth.hasSkill && GrowSkill1(growth.usesRareItem)) {
    take(skill1_);
    growth_.skillRank1 = skill1_->skillRank1();
  }
  // The failures are given rather than asked for: a power that waits for the new level would still
  // report Level as failed. Only a proposal in which nothing grows is marked CanNot.
  conditionInfo_ = std::make_shared<GrowCardConditionInfo>(
      parts_.empty() ? GrowCardConditionFlags::CanNot : GrowCardConditionFlags::None, std::move(values),
      std::move(items));
}

bool GrowBulkCardStatus::GrowLevel(GrowCardConditionInfo::Rewards& items) {
  level_->LimitMax();
  if (level_->level() <= originStatus().level()) return false;
  for (size_t i = 0; i < level_->useItemNums.size(); i++) {
    // The numbers and expItemIds run in parallel, one place for each item.
    const int32_t num = level_->useItemNums[i];
    if (num > 0)
      items.push_back(std::make_shared<GrowCardItemCondition>(GrowLevelCardExpCondition::expItemIds[i], num));
  }
  return true;
}

bool GrowBulkCardStatus::GrowPower(int32_t level) {
  if (power_->IsMax()) return false;
  // Starts at the top and steps down, so the first step that passes is the highest within reach.
  power_->Increment(GrowPowerCardEx::GetMaxPowerLv());
  do {
    // The level that grows in the same go counts.
    const GrowCardConditionFlags failures = power_->conditionInfo()->failureFlags;
    if (failures == GrowCardConditionFlags::None) return true;
    // Level must be the only failure. If the power needs level 55 and the card goes from 40 to 60,
    // it passes; if money is short too, the flags differ and the search steps down.
    if (failures == GrowCardConditionFlags::Level && level >= power_->levelCondition().NeedValue()) return true;
  } while (power_->Decrement());
  return false;
}

bool GrowBulkCardStatus::GrowSkill1(bool isUseRareSkillItem) {
  if (skill1_->IsMax()) return false;
  const int32_t rareItem = ServerConstants() ? ServerConstants()->card_active_skill_rankup_cost_item3 : 0;
  skill1_->Increment(GrowSKill1CardEx::GetSkillRankMax());
  do {
    const GrowCardConditionInfo& info = *skill1_->conditionInfo();
    const bool needsRareItem =
        std::ranges::any_of(info.rewardConditions, [&](const auto& item) { return item->NeedReward().id == rareItem; });
    // Without leave to spend the rare item, a rank that needs it is passed over even if the player
    // holds enough, and a lower one may still pass.
    if (info.IsSuccess() && (isUseRareSkillItem || !needsRareItem)) return true;
  } while (skill1_->Decrement());
  return false;
}

void GrowBulkCardStatus::Send(const Done& onComplete, const Done& onFailed) const {
  SendNext(parts_, 0, onComplete, onFailed);
}

void GrowBulkCardStatus::SendNext(const Parts& parts, size_t next, const Done& onComplete, const Done& onFailed) {
  if (next == parts.size()) return onComplete();
  // The callback copies the parts and both handlers, so the chain doesn't depend on this object
  // living until the reply.
  parts[next]->Send({NetworkTmpl::isoc(), [=] { SendNext(parts, next + 1, onComplete, onFailed); }}, onFailed);
}
