#pragma once

#include <cstdint>
#include <map>
#include <optional>
#include <utility>
#include <vector>

#include "records/player/Events.h"
#include "servers/SocialTurn.h"
#include "servers/World.h"

// The event in which guilds wear down bosses, of which each has its own. Nothing has to run for that: what players did
// is kept, and what the other members do follows from the time.
namespace servers {

constexpr int32_t GuildBattleTurns = 20; // of the player's cards, then a battle is over

struct GuildBoss {
  int32_t cardid = 0;
  int32_t contentid = 0; // of its battle
  int32_t levels = 0;    // above its table: two for each fall
  int32_t level = 0;
  int32_t hp = 0; // that is left
  int32_t hp_max = 0;
};

struct BossFight {
  int32_t userid = 0;
  int32_t day = 0; // of the event, from 1 on
  int32_t enemy_cardid = 0;
  int32_t level = 0;
  int64_t begin_time = 0;
  int64_t time = 0; // when it was over
  int64_t damage = 0;
  bool isLast = false; // the boss fell by it

  int64_t LastBlow() const { return isLast ? damage / 10 : 0; } // what that is worth
  int64_t Score() const { return damage + LastBlow(); }
};

// What a guild has done in one turn of the event.
struct GuildHunt {
  int32_t day = 0;               // the last one that has begun; 0 before the first
  std::vector<GuildBoss> bosses; // of that day
  std::vector<BossFight> fights; // the oldest first
  std::vector<BossFight> underWay;

  const GuildBoss* Find(int32_t cardid) const; // null for none of that day
  // Of everybody and of all days where these are 0.
  int64_t Score(int32_t ofDay = 0, int32_t userid = 0) const;
  int32_t Battles(int32_t ofDay, int32_t userid = 0) const;
};

class GuildHunts {
 public:
  GuildHunts(const SocialTurn& turn, const proto::EventTopCacheInfo& event) : turn_(turn), event_(event) {}

  // As it stood at that time.
  GuildHunt Of(const Guild& guild, int64_t until) const;

 private:
  void Strengthen(GuildBoss& boss) const;
  void AddPeople(const Guild& guild, const cache::ScheduleBossCache& day, std::vector<BossFight>& fights) const;
  void AddPlayers(const Guild& guild, const cache::ScheduleBossCache& day, std::vector<BossFight>& fights) const;
  void Strike(GuildBoss& boss, BossFight& fight) const;

  const SocialTurn& turn_;
  const proto::EventTopCacheInfo& event_;
  mutable std::map<std::pair<int32_t, int32_t>, GuildBoss> strengths_; // by content and levels: all guilds meet them
};

// The event that can be seen now, whether it is still played or not.
std::optional<proto::EventTopCacheInfo> GuildBattleEvent(const SocialTurn& turn);
// As it was in the turn in which the player has been last. That may be long over.
std::optional<proto::EventTopCacheInfo> LastGuildBattleEvent(const SocialTurn& turn);
// What the player did in this turn of it.
GuildBattleProgress& HuntingIn(const SocialTurn& turn, const proto::EventTopCacheInfo& event);

} // namespace servers
