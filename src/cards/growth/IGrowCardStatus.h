#pragma once

#include <cstdint>
#include <memory>

#include "cards/growth/GrowCardConditions.h"
#include "cards/status/LiveCardStatus.h"
#include "engine/base/Callback.h"

struct ICardData;

// A card as the growth of it sees it. Growths keep it, so that they don't depend on the card's info.
struct GrownCard {
  std::shared_ptr<const ICardData> data;
  std::shared_ptr<const LiveCardStatus> status;
};

// A proposal to let a card grow: the numbers that the card would have, what that needs, and the request. The player's
// record stays as it is until the server has agreed. GrowCard makes it; a screen changes it step by step, sends it
// once, and makes a new one when the card has grown.
class IGrowCardStatus : public LiveCardStatus {
 public:
  using Done = engine::Callback<void()>;

  explicit IGrowCardStatus(std::shared_ptr<const GrownCard> card);

  // The card as it is.
  const ICardStatus& originStatus() const { return *card_->status; }
  const std::shared_ptr<const GrowCardConditionInfo>& conditionInfo() const { return conditionInfo_; }

  // The card itself can't grow any further.
  virtual bool IsMax() const = 0;
  // These answer whether the proposal has changed.
  virtual bool Increment(int32_t value = 1) = 0;
  virtual bool Decrement(int32_t value = 1) = 0;
  virtual bool LimitMax() = 0;
  virtual bool Reset() = 0;
  virtual bool SetGrowValue(int32_t value) = 0;

  // Exactly one of them is called, unless the request itself fails. The card has grown before onComplete.
  virtual void Send(const Done& onComplete, const Done& onFailed) const = 0;

  void UpdateStatus() override;

 protected:
  virtual std::shared_ptr<const GrowCardConditionInfo> CreateInfo() const = 0;

  const ICardData& data() const { return *card_->data; }
  bool IsBattle() const;

 private:
  std::shared_ptr<const GrownCard> card_;
  std::shared_ptr<const GrowCardConditionInfo> conditionInfo_;
};

// A growth in steps of one number. It begins one step above the card.
class GrowStepCardStatus : public IGrowCardStatus {
 public:
  using IGrowCardStatus::IGrowCardStatus;

  bool Increment(int32_t value = 1) override;
  bool Decrement(int32_t value = 1) override;
  bool Reset() override;
  bool SetGrowValue(int32_t value) override;

 protected:
  virtual int32_t GetGrowValue(const ICardStatus& status) const = 0;
  virtual void Write(int32_t value) = 0;
  virtual int32_t GetHighest() const = 0;

  int32_t Edited() const { return GetGrowValue(*this); }
  int32_t Origin() const { return GetGrowValue(originStatus()); }
};
