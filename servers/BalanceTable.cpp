/*
 * Plays the battles of the content table without any client and prints a line for each.
 * PrintBalance picks the battles and has Fight play each of them several times; all fights of one
 * battle add to the same Totals, from which the averages and the mark of IsOdd are taken. The dice
 * start from a fixed seed, so that two runs can be compared after a change of the numbers.
 */
#include "BalanceTable.h"

#include <cstdio>

#include "Common.h"
#include "data/tables/BattleTables.h"
#include "records/player/DiffResult.h"
#include "records/player/ServerConst.h"
#include "servers/battle/Battle.h"
#include "servers/battle/Parties.h"
#include "servers/rules/GuildHunts.h"

namespace servers {
namespace {

// Nobody listens.
struct Silence : BattleMessages::Sink {
  void TakeMessage(const Pelmo::PacketHeader&, Pelmo::PacketDataPtr) override {}
};

struct Totals {
  int wins = 0;
  int turns = 0;     // of a player's cards, in battles that were won
  double hpLeft = 0; // the players' share in these
  double felled = 0; // the enemies' share in all
};

void Fight(Common& common, BattleType type, int32_t contentid, int32_t level, Totals& totals) {
  // Bounds the passes of the loop, each of which brings a wave or carries out an order, so that a
  // battle without an end can't hold up the table.
  constexpr int endless = 1000;
  const bool isForSeveral = type == BattleType::Coop || type == BattleType::EventFloodCoop;
  const int players = isForSeveral ? 3 : 1;
  Silence silence;
  Battle battle(common.chance, silence);
  for (int userid = 1; userid <= players; userid++) {
    battle.Add(GameSide::A, userid, "", SampleParty(common.tables, level));
  }
  battle.Add(GameSide::B, -1, "", EnemiesOf(common.tables, type, contentid));
  battle.offer = Offer(common.tables, true, common.chance, LevelOf(common.tables, type, contentid));
  if (type == BattleType::GuildBattle) battle.turnMax = GuildBattleTurns;
  // The first wave has to be brought here, before the start skills; the loop brings the later ones
  // when the battle waits for them.
  battle.BringWave();
  battle.UseStartSkills();
  for (int turns = 0; turns < endless; turns++) {
    const Battle::Waits waits = battle.GoOn();
    if (waits == Battle::Waits::ForNobody) break;
    if (waits == Battle::Waits::ForWave) battle.BringWave();
    if (waits == Battle::Waits::ForOrder) battle.CarryOut(battle.Advise(Battle::UsualMode()));
  }
  // Counted before the return below, so lost battles have their part in it too.
  totals.felled += 1 - battle.HpShareOf(GameSide::B);
  if (battle.ResultOf(1) != GameResult::Win) return;
  totals.wins++;
  // Whole turns only: 20 actions of three players add 6.
  totals.turns += battle.Totals().actions / players;
  totals.hpLeft += battle.HpShareOf(GameSide::A);
}

// This is one player's party, even for battles that three fight together.
int32_t PowerOfParty(const Common& common, int32_t level) {
  const auto everybody = common.content.Read<proto::DiffResultReceiveData>("everybody");
  const proto::ServerConstInfo& constants = everybody.server_const.at(0).modify.at(0);
  int32_t power = 0;
  for (const Fighter& fighter : SampleParty(common.tables, level)) power += PowerOf(constants, fighter);
  return power;
}

// Too short or too long, too easy or too hard. A guild wears its boss down in many battles.
bool IsOdd(BattleType type, const Totals& totals, int fights) {
  if (type == BattleType::GuildBattle) return false;
  constexpr double shortest = 5.5, longest = 14.5, mostHp = 0.97;
  const double turns = double(totals.turns) / std::max(totals.wins, 1);
  // Fewer than three wins in four are odd: of 40 fights 29 wins are too few (116 < 120), 30 are
  // enough. The HP are compared as sums, so the limit is multiplied by the wins.
  return totals.wins * 4 < fights * 3 || turns < shortest || turns > longest || totals.hpLeft > mostHp * totals.wins;
}

} // namespace

void PrintBalance(const std::string& content, const BalanceOptions& options) {
  Common common{.addresses = {}, .state = State(""), .content = Content(content), .tables = Tables(content)};
  common.chance = Chance(1);
  std::printf("battle        lv  power  turns  wins  HP left  enemies felled\n");
  for (const auto& group : common.tables.Get<BattleContentContainer>().items) {
    // A key holds the type above the last ten digits and the content's id in them: 30,000,000,012
    // is type 3, content 12.
    constexpr int64_t contents = 10'000'000'000;
    const auto type = BattleType(group.key / contents);
    const auto contentid = int32_t(group.key % contents);
    const std::string key = std::to_string(group.key);
    const bool isWanted = options.keys == "all" || key.find(options.keys) != key.npos;
    if (!isWanted || EnemiesOf(common.tables, type, contentid).empty()) continue;
    const int32_t level = group.container.items.at(0).lv;
    // A battle of level 5 with a party 10 levels behind is fought at level 1.
    const int32_t partyLevel = std::max(level - options.behind, 1);
    Totals totals;
    for (int i = 0; i < options.fights; i++) Fight(common, type, contentid, partyLevel, totals);
    // Without a win the sums are 0, and the averages print as 0 instead of being divided by zero.
    const int wins = std::max(totals.wins, 1);
    std::printf("%-13s%3d%7d%7.1f%5d%%%8.0f%%%15.0f%%%s\n", key.c_str(), level, PowerOfParty(common, partyLevel),
                double(totals.turns) / wins, 100 * totals.wins / options.fights, 100 * totals.hpLeft / wins,
                100 * totals.felled / options.fights, IsOdd(type, totals, options.fights) ? " !" : "");
    // Shows each line as soon as its battle is done, also when the output goes to a file or a
    // pipe.
    std::fflush(stdout);
  }
}

} // namespace servers
