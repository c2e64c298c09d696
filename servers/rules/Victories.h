#pragma once

#include "records/methods/Rooms.h"
#include "servers/SocialTurn.h"
#include "servers/battle/Battle.h"

namespace servers {

// What a won battle gives, each time, for the first time and for sub-goals reached for the first time.
proto::FinishActionsvRoomReceiveData RewardVictory(SocialTurn& turn, BattleType type, int32_t contentid,
                                                   const Battle::Record& record);

} // namespace servers
