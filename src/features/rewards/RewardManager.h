/*
 * Gathers the rewards of finished rooms and competitions in four lists. The Add methods append, so
 * the results of several battles pile up in the order they came until Clear empties all four. A
 * new list has to be added to both hasRewards and Clear, or it would be overlooked or left over.
 */
#pragma once

#include <vector>

#include "core/objects/ComponentSingleton.h"
#include "records/methods/Competitions.h"
#include "records/methods/Rooms.h"

// Keeps what the player has won until it has been shown. Start-up adds it to the main object.
class RewardManager : public ComponentSingleton<RewardManager> {
 public:
  std::vector<cache::RewardCommon> battleRewards;
  std::vector<cache::RewardCommon> subgoalRewards;
  std::vector<cache::RewardCommon> onceRewards;
  std::vector<cache::RewardSimple> competitionRewards;

  bool hasRewards() const {
    return !(battleRewards.empty() && subgoalRewards.empty() && onceRewards.empty() && competitionRewards.empty());
  }
  void Clear() {
    battleRewards.clear();
    subgoalRewards.clear();
    onceRewards.clear();
    competitionRewards.clear();
  }
  void AddRoomFinishReward(const proto::FinishActionsvRoomReceiveData& reply) {
    Append(battleRewards, reply.rewards);
    Append(subgoalRewards, reply.subgoal_rewards);
    Append(onceRewards, reply.once_rewards);
  }
  void AddCompetitionFinishReward(const proto::EndBattleEventCompetitionReceiveData& reply) {
    Append(competitionRewards, reply.result.once_rewards);
  }

  COMPONENT(RewardManager, ComponentSingleton<RewardManager>)

 private:
  template <class Reward>
  static void Append(std::vector<Reward>& to, const std::vector<Reward>& rewards) {
    // `to` and `rewards` must be different vectors, because insert can't take a range from the
    // vector it grows.
    to.insert(to.end(), rewards.begin(), rewards.end());
  }
};
