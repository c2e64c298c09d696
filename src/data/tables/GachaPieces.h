#pragma once

#include <cstdint>

#include "records/enums/Rewards.h"

namespace proto {
struct ServerConstInfo;
}

// The pieces of a card's kind, for which shops sell keys to break its limits. Client and servers reckon alike.
namespace GachaPieces {

RewardType TypeOf(int32_t cardid);
// So many come with the key for a card that the player had already when it was drawn.
int32_t NumberOf(const proto::ServerConstInfo& constants, int32_t cardid, Rarity rarity);

} // namespace GachaPieces
