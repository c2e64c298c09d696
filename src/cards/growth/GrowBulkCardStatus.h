#pragma once

#include <memory>

#include "cards/growth/GrowLevelCardStatus.h"
#include "cards/growth/GrowPowerCardStatus.h"
#include "cards/growth/GrowSkill1CardStatus.h"

// Which growths take part, and whether the rare item may be spent for the skill.
struct BulkGrowth {
  bool hasLevel = false;
  bool hasPower = false;
  bool hasSkill = false;
  bool usesRareItem = false;
};

// Proposes to let a card's level, power and skill grow in one go, each as far as the player's items and money reach.
// The proposal stays as it is made.
class GrowBulkCardStatus final : public LiveCardStatus {
 public:
  using Done = IGrowCardStatus::Done;

  GrowBulkCardStatus(std::shared_ptr<const GrownCard> card, const BulkGrowth& growth);

  const ICardStatus& originStatus() const { return level_->originStatus(); }
  // What the growths that take part need; an item that two of them need stands there twice.
  const GrowCardConditionInfo& conditionInfo() const { return *conditionInfo_; }
  int32_t skillIdi() const { return skill1_->skillIdi(); }
  bool isMax() const { return level_->IsMax() && power_->IsMax() && skill1_->IsMax(); }

  // One request after the other: the power may count on the level. The first failure ends it.
  void Send(const Done& onComplete, const Done& onFailed) const;

 private:
  using Parts = std::vector<std::shared_ptr<const IGrowCardStatus>>;

  bool GrowLevel(GrowCardConditionInfo::Rewards& items);
  bool GrowPower(int32_t level);
  bool GrowSkill1(bool isUseRareSkillItem);
  static void SendNext(const Parts& parts, size_t next, const Done& onComplete, const Done& onFailed);

  std::shared_ptr<GrowLevelCardStatus> level_;
  std::shared_ptr<GrowPowerCardStatus> power_;
  std::shared_ptr<GrowSkill1CardStatus> skill1_;
  Parts parts_; // those that take part
  std::shared_ptr<const GrowCardConditionInfo> conditionInfo_;
};
