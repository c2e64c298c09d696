#pragma once

#include "records/methods/Rooms.h"
#include "servers/SocialTurn.h"
#include "servers/battle/Battle.h"

namespace servers {

// What a won battle gives, each time, for the first time and for sub-goals of stories reached for the first time. A
// co-op quest without stamina doesn't pay in full.
proto::FinishActionsvRoomReceiveData RewardVictory(SocialTurn& turn, BattleType type, int32_t contentid,
                                                   const Battle::Record& record, bool isFull = true);
// What a skip of the story gives: the same as each victory. The bonus is so much again, without a victory.
std::vector<cache::RewardCommon> RewardSkip(SocialTurn& turn, int32_t storyid);
std::vector<cache::RewardCommon> RewardSkipBonus(SocialTurn& turn, int32_t storyid);
bool HasWonBefore(const SocialTurn& turn, BattleType type, int32_t contentid);

// All that may come of a victory, for lists.
struct VictorySamples {
  std::vector<cache::RewardSimple> each;
  std::vector<cache::RewardSimple> first;
  std::vector<cache::RewardSimple> subgoals; // one for each
};
VictorySamples SamplesOf(const SocialTurn& turn, BattleType type, int32_t contentid);

} // namespace servers
