#pragma once

#include "data/tables/BattleTables.h"

namespace BattleContentContainerEx {

// Of what the player is about to play; null where that has none.
Found<BattleContent> GetToPlay(const BattleContentContainer* self);

} // namespace BattleContentContainerEx
