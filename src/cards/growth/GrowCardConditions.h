#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "core/utility/Flags.h"
#include "engine/base/Tracked.h"
#include "records/data/Common.h"

// What a growth of a card needs.

enum class GrowCardCondition : int32_t {
  None = 0,
  Exp = 1,
  Money = 2,
  Level = 3,
  PowerLv = 4,
  LimitBreakCount = 5,
  Reward = 10,
  CanNot = 30,
  CounterStop = 31,
  NotInitialized = 32,
};

// One bit for each of them.
enum class GrowCardConditionFlags : uint32_t {
  None = 0,
  NotInitialized = 1,
  Exp = 1 << 1,
  Money = 1 << 2,
  Level = 1 << 3,
  PowerLv = 1 << 4,
  LimitBreakCount = 1 << 5,
  Reward = 1 << 10,
  CanNot = 1u << 30,      // the card never grows this way
  CounterStop = 1u << 31, // it has grown as far as it can
};
template <>
inline constexpr bool IsFlags<GrowCardConditionFlags> = true;

class IGrowCardCondition : public engine::Polymorphic {
 public:
  explicit IGrowCardCondition(GrowCardCondition type)
      : IGrowCardCondition(type, static_cast<GrowCardConditionFlags>(1u << static_cast<int32_t>(type))) {}
  IGrowCardCondition(GrowCardCondition type, GrowCardConditionFlags flag) : condType(type), condFlag(flag) {}

  const GrowCardCondition condType;
  const GrowCardConditionFlags condFlag;

  virtual bool IsComplete() const = 0;
};

class IGrowCardValueCondition : public IGrowCardCondition {
 public:
  using IGrowCardCondition::IGrowCardCondition;

  virtual int32_t NeedValue() const = 0;
};

class IGrowCardRewardCondition : public IGrowCardCondition {
 public:
  IGrowCardRewardCondition() : IGrowCardCondition(GrowCardCondition::Reward) {}

  RewardType rewardType() const { return NeedReward().type; }
  virtual const cache::RewardSimple& NeedReward() const = 0;
  virtual int32_t HaveRewardNum() const = 0;
  bool IsComplete() const override { return HaveRewardNum() >= NeedReward().num; }
};

// A value that the card, as it is now, has or hasn't.
class GrowCardOriginCondition final : public IGrowCardValueCondition {
 public:
  GrowCardOriginCondition(GrowCardCondition type, int32_t need, int32_t have)
      : IGrowCardValueCondition(type), need_(need), have_(have) {}

  int32_t NeedValue() const override { return need_; }
  bool IsComplete() const override { return have_ >= need_; }

 private:
  int32_t need_;
  int32_t have_;
};

class GrowCardMoneyCondition final : public IGrowCardValueCondition {
 public:
  explicit GrowCardMoneyCondition(int32_t useMoney)
      : IGrowCardValueCondition(GrowCardCondition::Money), useMoney_(useMoney) {}

  int32_t NeedValue() const override { return useMoney_; }
  bool IsComplete() const override;

 private:
  int32_t useMoney_;
};

// Items of one kind, of which the player's present number counts.
class GrowCardItemCondition final : public IGrowCardRewardCondition {
 public:
  GrowCardItemCondition(int32_t itemid, int32_t num);
  // Items that belong to a card.
  GrowCardItemCondition(int32_t itemid, int32_t cardId, int32_t num);

  const cache::RewardSimple& NeedReward() const override { return rewardSimple_; }
  int32_t HaveRewardNum() const override;

 private:
  cache::RewardSimple rewardSimple_;
};

// The conditions of one proposal and how they stood when it was made.
class GrowCardConditionInfo {
 public:
  using Values = std::vector<std::shared_ptr<const IGrowCardValueCondition>>;
  using Rewards = std::vector<std::shared_ptr<const IGrowCardRewardCondition>>;

  // Asks each condition.
  GrowCardConditionInfo(bool isMax, Values values, Rewards rewards);
  // Takes the failures as they are given.
  GrowCardConditionInfo(GrowCardConditionFlags failures, Values values, Rewards rewards);

  GrowCardConditionFlags conditionFlags{};
  GrowCardConditionFlags failureFlags{};
  Values valueConditions;
  Rewards rewardConditions;

  bool IsSuccess() const { return failureFlags == GrowCardConditionFlags::None; }
  bool IsFailure() const { return !IsSuccess(); }
};

// How the conditions of a card's next growth of one kind stand.
struct GrowCardConditions {
  GrowCardConditionFlags conditionFlags = GrowCardConditionFlags::NotInitialized;
  GrowCardConditionFlags failureFlags = GrowCardConditionFlags::NotInitialized;

  bool IsSuccess() const { return failureFlags == GrowCardConditionFlags::None; }
  bool IsFailure() const { return !IsSuccess(); }
};

// How many the player holds: of an item, and of an item for one card.
int32_t HeldItemNum(int32_t itemid);
int32_t HeldItemNum(int32_t itemid, int32_t cardId);
