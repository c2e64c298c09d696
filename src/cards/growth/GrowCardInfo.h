#pragma once

#include <memory>

#include "cards/growth/GrowCardConditions.h"

class GrowBulkCardStatus;
class GrowLevelCardExpCondition;
class GrowLevelCardStatus;
class GrowLimitBreakCardStatus;
class GrowOpenRuneSlotCardStatus;
class GrowPowerCardStatus;
class GrowSkill1CardStatus;
struct BulkGrowth;
struct GrownCard;

// One kind of growth of a card. It knows whether the next step is possible, and makes proposals. Without a card, or for
// cards that never grow this way, it makes none.
template <class Status>
class GrowCard {
 public:
  GrowCard() : condition_{GrowCardConditionFlags::None, GrowCardConditionFlags::CanNot} {}
  explicit GrowCard(std::shared_ptr<const GrownCard> card) : card_(std::move(card)) {}

  const GrowCardConditions& condition() const { return condition_; }
  std::shared_ptr<Status> CreateEditStatus() const;

  void OnDiffReceiveAll();
  // Some of the player's things have changed.
  void OnDiffReceive(GrowCardConditionFlags flags) {
    if (Has(flags, condition_.conditionFlags)) OnDiffReceiveAll();
  }

 private:
  std::shared_ptr<const GrownCard> card_;
  GrowCardConditions condition_;
};

class GrowLevelCard : public GrowCard<GrowLevelCardStatus> {
 public:
  using GrowCard::GrowCard;

  // Of the card as it is.
  std::shared_ptr<const GrowLevelCardExpCondition> GetNextLevelInfo() const;
};

class GrowBulkCard {
 public:
  GrowBulkCard() = default;
  explicit GrowBulkCard(std::shared_ptr<const GrownCard> card) : card_(std::move(card)) {}

  std::shared_ptr<GrowBulkCardStatus> CreateEditStatus(const BulkGrowth& growth) const;

 private:
  std::shared_ptr<const GrownCard> card_;
};

// All the ways in which a card can grow. The card's info makes a new one whenever the card has changed.
class GrowCardInfo {
 public:
  GrowCardInfo() = default; // for cards that no player owns
  explicit GrowCardInfo(const std::shared_ptr<const GrownCard>& card);

  GrowLevelCard level;
  GrowCard<GrowLimitBreakCardStatus> limitBreak;
  GrowCard<GrowPowerCardStatus> power;
  GrowCard<GrowSkill1CardStatus> skill1;
  GrowBulkCard bulk;
  GrowCard<GrowOpenRuneSlotCardStatus> openRuneSlot; // never for assist cards

  // All of the player's data is there, so that conditions can be judged.
  void OnDiffReceiveAll();
  void OnDiffReceive(GrowCardConditionFlags flags);
};

// The names by which screens know the proposals.
using IGrowBulkCardStatus = GrowBulkCardStatus;
using IGrowLevelCardStatus = GrowLevelCardStatus;
using IGrowLimitBreakCardStatus = GrowLimitBreakCardStatus;
using IGrowOpenRuneSlotCardStatus = GrowOpenRuneSlotCardStatus;
using IGrowPowerCardStatus = GrowPowerCardStatus;
using IGrowSkill1LvCardStatus = GrowSkill1CardStatus;
