#pragma once

#include "data/player/DiffResultDataManagerGen.h"

// What the servers have set for all players; null until they have told it.
inline const proto::ServerConstInfo* ServerConstants() {
  const auto* player = DiffResultDataManagerGen::Current();
  return player ? player->server_const().get() : nullptr;
}
