#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "data/tables/RegulationTables.h"
#include "records/data/Battle.h"
#include "records/data/Common.h"
#include "records/enums/Cards.h"

// What the servers remember of a battle before it begins and after it has ended.
namespace servers {

// Somebody whose cards fight while they are away; see rules/Opponents.h.
struct Opponent {
  int32_t userid = 0;
  std::string name{};
  int32_t rank = 1; // people's cards are as grown as is usual at this rank
  int32_t team = 0; // of teams.csv; 0 for other players, who fight with their deck of this type
  DeckType deck_type = DeckType::ArenaDefence;
  int32_t profile_cardid = 0;
  cache::SelectUserTitleCacheList titles{};
  DESCRIBE(Opponent, userid, name, rank, team, deck_type, profile_cardid, titles)
};

// By which terms a battle is fought, besides what the tables tell of its content. Who lets it begin names them:
//
//   BeginPlay(turn, BattleType::GuildBattle, contentid, {.turn_max = 20, .levels = 2 * fallen, .enemies = {hpLeft}});
struct BattleTerms {
  BattleType battle_type{}; // BeginPlay knows these two
  int32_t contentid = 0;
  int32_t turn_max = 0;  // after so many turns of each player's cards it is over; 0 for as many as it takes
  int8_t is_endless = 0; // the boss never falls, and the damage counts
  int32_t levels = 0;    // by which the enemies are above their table
  // What is left of enemies who don't begin unhurt. They count from 0, in the order of enemies.csv.
  std::vector<cache::BattleKeepBaseParamCache> enemies{};
  // What is stronger or weaker than usual. Players on the other side are changed as those on this one.
  std::vector<CompetitionCondition> conditions{};
  // Players whose cards stand there in place of enemies. One is enough: they have all the teams that it takes.
  std::vector<Opponent> opponents{};
  DESCRIBE(BattleTerms, battle_type, contentid, turn_max, is_endless, levels, enemies, conditions, opponents)
};

// How the player's last battle of a kind has ended, until the method that pays it out asks for it.
struct EndedBattle {
  BattleType battle_type{};
  int32_t contentid = 0;
  GameResult game_result{}; // Draw when the turns were over
  int64_t end_time = 0;
  int32_t deckid = 0;
  int32_t team = 0;         // of the deck's, from 0 on
  int64_t damage = 0;       // that the player's cards have done
  int64_t taken_hp = 0;     // what it really took
  int32_t action_count = 0; // their turns
  int32_t offer_count = 0;  // missions of the offer that became complete in them
  // All cards of both sides, with what is left of them. They count from 0, in the order of the deck and of enemies.csv.
  std::vector<cache::BattleKeepEnemyCache> party{};
  std::vector<cache::BattleKeepEnemyCache> enemies{};
  DESCRIBE(EndedBattle, battle_type, contentid, game_result, end_time, deckid, team, damage, taken_hp, action_count,
           offer_count, party, enemies)
};

class Battle;
// As the battle itself tells it, for this player.
EndedBattle EndOf(const Battle& battle, int32_t userid);

} // namespace servers
