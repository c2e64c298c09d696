#pragma once

#include "shared/icons/RewardIconBase.h"

// Shows battle and assist cards by their faces.
class CharaIcon : public RewardIconBase {
 public:
  static constexpr int32_t Unknown = -1; // a count of broken limits, or a picture

  void SetRewardIcon(const cache::RewardSimple& reward, const Done& on_loadIcon) override;
  void SetRewardIcon(const cache::RewardCommon& reward, const Done& on_loadIcon) override;
  void SetRewardIcon(const cache::RewardMinimal& reward, const Done& on_loadIcon) override;

  // With the stars that the player's own card has, or as many as given; the picture may be another card's.
  void LoadImage(int32_t rewardID, RewardType rewardType, const Done& on_loadIcon);
  void LoadImage(int32_t rewardID, RewardType rewardType, int32_t limitBreakCount, const Done& on_loadIcon);
  void LoadImage(int32_t rewardID, int32_t imageID, RewardType rewardType, int32_t limitBreakCount,
                 const Done& on_loadIcon);

  int32_t rewardID() const { return rewardID_; }
  RewardType rewardType() const { return rewardType_; }
  int32_t limitBreakCount() const { return limitBreakCount_; }

  // Of the player's own card; Unknown when there is none.
  static int32_t GetLimitBreakCount(int32_t cardID);

  COMPONENT(CharaIcon, RewardIconBase)

 private:
  template <class Card>
  void ShowCard(const Card* card, int32_t imageID, const Done& on_loadIcon);
  void ShowCharaIcon(int32_t rewardID, RewardType rewardType, const Done& on_loadIcon, int32_t limitBreakCount,
                     int32_t imageID);

  int32_t rewardID_ = 0;
  RewardType rewardType_{};
  int32_t limitBreakCount_ = Unknown;
};
