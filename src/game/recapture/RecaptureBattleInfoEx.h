#pragma once

#include <cstdint>
#include <vector>

#include "records/data/GuildBattles.h"

namespace proto {
struct GetEventRecaptureBattleTopReceiveData;
}

// What the records of the recapture battle mean. Gauges count to 1000, rates are percent.

// How far the guild is with the whole map. The more of it is taken, the higher the guild's rank, from 1 on.
namespace GetEventRecaptureBattleTopReceiveDataEx {

using TopData = proto::GetEventRecaptureBattleTopReceiveData;

int32_t GetRank(const TopData& top_data, int32_t gauge);
int32_t GetRank(const TopData& top_data);
int32_t GetPrevRank(const TopData& top_data); // at the player's last visit
int32_t GetRankMax(const TopData& top_data);
float GetRate(const TopData& top_data);
float GetPrevRate(const TopData& top_data);
float GetNextRankNeedRate(const TopData& top_data, int32_t rank); // until the rank after this one
bool IsComplete(const TopData& top_data);
bool IsPrevComplete(const TopData& top_data);

} // namespace GetEventRecaptureBattleTopReceiveDataEx

// One place of the map.
namespace RecaptureBattleLocationInfoEx {

using Location = proto::RecaptureBattleLocationInfo;

// How its marker looks.
enum State : int32_t { Recaptured, Playable, Locked };

float GetRate(const Location& location);
bool IsComplete(const Location& location);
bool IsOpen(const Location& location);
bool IsAgain(const Location& location);  // taken, and can be fought for once more
bool IsBattle(const Location& location); // somebody fights there
State GetState(const Location& location);
const proto::EnemyInfo* GetBoss(const Location& location); // null without one

// What so many cards of the place's element bring. Levels count from 1; without a bonus it is 0, and the rule null.
struct DeckBonus {
  const proto::BattleBonusCountRuleInfo* rule = nullptr;
  int32_t lv = 0;
};
DeckBonus GetDeckBonus(const Location& location, int32_t count);

} // namespace RecaptureBattleLocationInfoEx

namespace RecaptureBattleLocationBaseInfoEx {

float GetRate(const proto::RecaptureBattleLocationBaseInfo& location);
std::vector<proto::EnemyInfo> GetBossTopSortEnemyList(const proto::RecaptureBattleLocationBaseInfo& location);

} // namespace RecaptureBattleLocationBaseInfoEx
