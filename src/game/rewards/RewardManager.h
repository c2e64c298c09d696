#pragma once

#include <algorithm>
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "assets/files/AssetPath.h"
#include "core/objects/ComponentSingleton.h"
#include "engine/base/Signal.h"
#include "engine/base/Value.h"
#include "game/rewards/RewardRecords.h"

namespace proto {
struct CommonResultReceiveData;
struct EndBattleEventCompetitionReceiveData;
struct EndBattleTrainingCompetitionReceiveData;
struct FinishActionsvRoomReceiveData;
struct SkipStoryReceiveData;
} // namespace proto

// Keeps what the player has won until a dialog has shown it, and tells what any reward is called and looks like.
// Start-up adds it to the main object.
//
//   RewardManager::instance()->AddReward(reply->rewards);
//   RewardManager::instance()->ShowReward({this, &Page::GoOn});
class RewardManager : public ComponentSingleton<RewardManager> {
 public:
  using Common = cache::RewardCommon;
  using Simple = cache::RewardSimple;
  using Done = engine::Callback<void()>;

  static constexpr int32_t DefaultEventPointIconID = 140001001;

  // Those that the next ShowReward shows.
  std::vector<Common> rewards;
  bool hasRewards() const { return !rewards.empty(); }
  void AddReward(const Common& reward) { rewards.push_back(reward); }
  void AddReward(const Simple& reward) { rewards.push_back(RewardSimpleEx::convertCommon(reward)); }
  template <class Reward>
  void AddReward(const std::vector<Reward>& added) {
    for (const Reward& reward : added) AddReward(reward);
  }
  // Adds up those of one kind, in the place of the first.
  void SumReward();
  // In one dialog; the callback runs when it closes, at once when there are none.
  void ShowReward(const std::string& message, const Done& cb, const engine::Value& title = {},
                  const engine::Value& sub_title = {}, bool isPlayerLvMaxWarn = false, bool isPombelWarn = true);
  void ShowReward(const Done& cb, const engine::Value& title = {}, const engine::Value& sub_title = {},
                  bool isPlayerLvMaxWarn = false, bool isPombelWarn = true);
  // For a scene that shows rewards of its own: sets the others aside, and brings them back.
  void TmpOutRewards();
  void UndoTmpOutRewards();

  // What the last battle gave: its drops, those of its sub-goals, those for the first victory.
  const std::vector<Common>& GetBtlRewards() const { return battleRewards_; }
  const std::vector<Common>& GetSubGoalRewards() const { return subGoalRewards_; }
  const std::vector<Common>& GetOnceRewards() const { return onceRewards_; }
  void AddBtlReward(const Common& reward) { battleRewards_.push_back(reward); }
  void AddBtlReward(const Simple& reward); // joins one of the same kind
  void AddRoomFinishReward(int32_t userRank, const proto::FinishActionsvRoomReceiveData& reply);
  void AddRoomFinishReward(const proto::FinishActionsvRoomReceiveData& reply); // at the player's present rank
  void AddCompetitionFinishReward(const proto::EndBattleEventCompetitionReceiveData& reply);
  void AddCompetitionFinishReward(const proto::EndBattleTrainingCompetitionReceiveData& reply);
  // Before the next battle. The rewards to be shown stay.
  void Clear();
  // What a skipped story gave, for the page that shows it and takes it away.
  std::shared_ptr<proto::SkipStoryReceiveData> ticketClearRewards;

  // At the highest rank experience becomes money: the player is told so, once for each rank.
  void CheckConvertExpMoney(int32_t userRank, const std::vector<Common>& received);
  void CheckConvertExpMoney(int32_t userRank, const std::vector<Simple>& received);
  void ShowConvertExpMoney(bool isGetMissionReward, const Done& onComplete);

  // The last reply that knows of it has put rewards into the present box.
  static bool isSendPresentBox() { return isSendPresentBox_; }
  static void ResetSendPresentBoxFlag() { isSendPresentBox_ = false; }
  static void OnCommonResultRecvCall(const proto::CommonResultReceiveData* data);

  // These keep how the reward is to be shown.
  static Common ConvertCommon(const Simple& reward);
  static Simple ConvertSimple(const Common& reward);
  // One of the action server's.
  static Simple ConvertSimple(const auto& reward)
    requires requires { reward.reward_type; }
  {
    return {.type = reward.reward_type, .id = reward.reward_id, .num = reward.reward_num};
  }

  // The first of a type, or null; and all of them.
  template <class Reward>
  static const Reward* FindReward(const std::vector<Reward>& among, RewardType type) {
    const auto found = std::ranges::find(among, type, &Reward::type);
    return found != among.end() ? &*found : nullptr;
  }
  template <class Reward>
  static std::vector<Reward> FindRewards(std::vector<Reward> among, RewardType type) {
    std::erase_if(among, [type](const Reward& reward) { return reward.type != type; });
    return among;
  }

  // What a reward looks like and is called. The meaning of the params depends on the type: the card of an item that
  // breaks its limit, the event of a money.
  std::string GetRewardIconPath(RewardType type, int32_t rewardId, int32_t param) const;
  AssetPath GetRewardIconAssetPath(RewardType type, int32_t rewardId, int32_t param) const {
    return AssetPath(GetRewardIconPath(type, rewardId, param));
  }
  std::string GetRewardName(RewardType type, int32_t rewardId, int32_t num, int32_t param, int32_t param2) const;
  std::string GetRewardName(const Simple& reward) const {
    return GetRewardName(reward.type, reward.id, 0, reward.param1, 0);
  }
  std::string GetRewardName(const Common& reward) const {
    return GetRewardName(reward.type, reward.id, 0, reward.param1, reward.param2);
  }
  std::string GetRewardDescription(RewardType type, int32_t rewardId, int32_t param) const;
  std::string GetRewardDescription(const Simple& reward) const {
    return GetRewardDescription(reward.type, reward.id, reward.param1);
  }
  static int32_t GetItemImageByID(int32_t itemId);
  // How many the player has; -1 where that can't be counted.
  int64_t GetRewardHaveNum(const Simple& reward) const;
  // The card that it is or is meant for, or 0.
  static int32_t GetCardID(RewardType type, int32_t id, int32_t param1);
  // The event with a fair that is held now.
  static bool TryGetEventCarnivalEventTopId(int32_t& topId);

  // Titles that belong to a character. The two kinds have it in other digits; it is read from those of its benefits.
  static constexpr int32_t GetUserTitleWithCharaId(int32_t charaId, int32_t rewardId) {
    return 300000000 + charaId * 100000 + rewardId;
  }
  static constexpr int32_t GetUserTitleIdByCharaBenefit(int32_t charaId, int32_t rewardId) {
    return 40000000 + charaId * 1000 + rewardId;
  }
  static constexpr int32_t GetCharaIdByUserTitleWithCharaId(int32_t titleId) { return titleId % 10000000 / 1000; }

  void OnCreated() override;

  COMPONENT(RewardManager, ComponentSingleton<RewardManager>)

 private:
  void NoteConvertedExp(int32_t userRank, const auto& received);

  std::vector<Common> battleRewards_, subGoalRewards_, onceRewards_;
  std::vector<Common> tmpOutRewards_;
  bool isConvertExpMoney_ = false;
  static inline bool isSendPresentBox_ = false;
  engine::Connection replies_;
};
