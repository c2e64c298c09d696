#pragma once

#include <memory>

#include "assets/files/AssetPath.h"
#include "shared/icons/RewardIconBase.h"

class IGrowCardRewardCondition;

// Shows items, and all rewards that look like one: moneys, titles, stamps.
class ItemIcon : public RewardIconBase {
 public:
  void SetRewardIcon(const cache::RewardSimple& reward, const Done& on_loadIcon) override;
  void SetRewardIcon(const cache::RewardCommon& reward, const Done& on_loadIcon) override;
  void SetRewardIcon(const cache::RewardMinimal& reward, const Done& on_loadIcon) override;

  // With its count.
  void ShowItemIcon(int32_t rewardID, RewardType rewardType, int32_t param, int32_t rewardNum, const Done& on_loadIcon);
  // Only the picture, as the reward manager knows it; the layers stay as they are.
  void LoadImage(int32_t itemId, RewardType rewardType, int32_t param, const Done& on_loadIcon = nullptr);
  void LoadImage(const cache::RewardSimple& reward, const Done& on_loadIcon = nullptr) {
    LoadImage(reward.id, reward.type, GetRewardParam(reward), on_loadIcon);
  }
  void LoadImage(int32_t itemId, const Done& on_loadIcon = nullptr) {
    LoadImage(itemId, RewardType::Item, 0, on_loadIcon);
  }

  // It breaks the limit of the card that the param names.
  static bool IsLimitBreakItem(RewardType rewardType, int32_t rewardID, int32_t param);
  static int32_t GetRewardParam(const cache::RewardSimple& reward) { return reward.param1; }

  // The last reward, for the pages that tell more of it; 0 after an empty one.
  int32_t itemId() const { return itemId_; }
  RewardType rewardType() const { return rewardType_; }
  int32_t param1() const { return param1_; }
  const std::shared_ptr<const IGrowCardRewardCondition>& growCardRewardCondition() const { return condition_; }
  void SetGrowCardRewardCondition(std::shared_ptr<const IGrowCardRewardCondition> condition) {
    condition_ = std::move(condition);
  }

  COMPONENT(ItemIcon, RewardIconBase)

 private:
  // False when there is no such item.
  bool LoadIcon(int32_t rewardID, RewardType rewardType, int32_t param, const Done& on_loadIcon,
                bool& isLimitBreakIcon);
  void LoadPicture(const AssetPath& path, bool isLimitBreakIcon, const cache::RewardSimple& reward,
                   const Done& on_loadIcon);

  int32_t itemId_ = 0;
  RewardType rewardType_{};
  int32_t param1_ = 0;
  std::shared_ptr<const IGrowCardRewardCondition> condition_;
};
