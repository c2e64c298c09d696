#pragma once

#include "data/tables/BattleTables.h"

namespace BattleWaveContainerEx {

// Of the content that the player is playing.
Found<BattleWave> Get(const BattleWaveContainer* self, WorkerType type, int32_t wave);

} // namespace BattleWaveContainerEx
