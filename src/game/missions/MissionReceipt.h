#pragma once

#include <cstdint>
#include <vector>

#include "game/missions/MissionManager.h"

// The missions whose rewards one request asks for: those of the wanted ones that fit, also together.
class MissionReceipt {
 public:
  static constexpr size_t most = 100;

  MissionReceipt(const std::vector<int32_t>& wanted, MissionCategory category);

  const std::vector<int32_t>& ids() const { return ids_; }
  const proto::UserMissionInfo* Find(int32_t missionid) const; // null when it isn't one of them
  // The event of one of them is over: then nothing can be asked for.
  bool isOver() const { return isOver_; }
  // There were more than fit into one request.
  bool isGetOver() const { return isGetOver_; }
  // What speaks against some of them, which are left out only when it is Over.
  MissionManager::StackOverState state() const { return state_; }
  int64_t expUser() const { return Sum(RewardType::ExpUser); }
  // How much money would be lost, since nobody can have that much.
  int64_t LostMoney() const;

 private:
  std::vector<int64_t> Gathered(const proto::UserMissionInfo& mission) const;
  int64_t Sum(RewardType type) const;

  std::vector<int32_t> ids_;
  MissionManager::Missions missions_;
  MissionManager::StackOverState state_{};
  bool isOver_ = false;
  bool isGetOver_ = false;
};
