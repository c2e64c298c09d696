#pragma once

#include "records/data/Battle.h"
#include "servers/SocialTurn.h"

// What the client shows of a battle before it begins.
namespace servers {

struct BattlePreview {
  int32_t need_power = 0; // what a deck should have
  std::vector<proto::EnemyInfo> enemies;
  proto::StoryOfferDetail offers; // missions that may come up
};
// Empty for what is no battle.
BattlePreview PreviewOf(const SocialTurn& turn, BattleType type, int32_t contentid);

} // namespace servers
