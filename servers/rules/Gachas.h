#pragma once

#include <optional>
#include <vector>

#include "records/data/Gacha.h"
#include "servers/SocialTurn.h"
#include "servers/State.h"

// The gachas of content/server/gachas.json as they stand for the player: stocks, steps, boxes, medals.
namespace servers {

// Since the gacha's turn began; what a former turn had left is settled.
GachaProgress& ProgressOf(SocialTurn& turn, int32_t gachaid);

// Those that run now.
std::vector<proto::GachaInfo> RunningGachas(SocialTurn& turn);
std::optional<proto::GachaInfo> FindRunningGacha(SocialTurn& turn, int32_t gachaid);
bool IsGachaRunning(const SocialTurn& turn, int32_t gachaid);
// One has begun today or yesterday.
bool HasNewGacha(const SocialTurn& turn);
// The last of so many cards keeps what the gacha promises.
constexpr int32_t drawsWithPromise = 10;
// Of each of its draws, and of each step.
std::vector<proto::GachaDetailPlayInfo> OddsOf(SocialTurn& turn, const proto::GachaInfo& gacha);
// Whose medals it gives: its own, or those of another one.
int32_t PoolOf(const proto::GachaInfo& gacha);

// Medals whose gacha is over have become coins: what home has yet to tell of it.
std::vector<proto::GachaPointResetInfo> TakeMedalResets(SocialTurn& turn);

} // namespace servers
