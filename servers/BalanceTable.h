#pragma once

#include <string>

namespace servers {

// Which battles are fought, and by whom.
struct BalanceOptions {
  std::string keys; // part of theirs in battlecontent.csv; "all" for each of them
  int fights = 40;  // of each
  int behind = 0;   // so many levels is the party below the battle's
};

// Lets the battles of enemies.csv be fought by themselves and prints how they go, to set their numbers by. The party is
// that of a player without luck: the cards that the story gives, as grown as is usual at the level of the battle.
void PrintBalance(const std::string& content, const BalanceOptions& options);

} // namespace servers
