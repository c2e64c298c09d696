#pragma once

#include <cstdint>
#include <optional>
#include <set>
#include <vector>

#include "records/data/Arena.h"
#include "records/enums/Battle.h"

// What battles of one co-op quest have brought. The pages that show it are opened with it, as a shared object.
struct CoopResults {
  using Rewards = std::vector<cache::RewardSimple>;
  struct Game {
    GameResult result{};
    proto::CoopReceiveHistoryInfo received;
  };
  int32_t coopid = 0;
  std::vector<Game> games;
  bool isPresentBox = false;    // some of it is in there
  bool isRuneConverted = false; // some of it became money
  std::set<int32_t> scouted;    // whom the player has asked to join the guild, from here

  static Rewards RewardsOf(const Game& game); // those that have a picture
  // As the server told them, battle by battle.
  Rewards GetOnceRewards() const;
  Rewards GetRewards() const; // of the battles
  // Of these the one at that place, when in each battle those made of runes come last; nothing past the end.
  std::optional<cache::RewardSimple> GetReward(size_t index) const;
  // Those of one kind together, but each rune by itself. What was found for the guild is told by itself.
  Rewards GetTotalRewards() const;
  Rewards GetTotalGuildBoostRewards() const; // the rarest come first
  // Endless battles are neither won nor lost: their damage counts.
  bool IsForDamage(const Game& game) const;
};
