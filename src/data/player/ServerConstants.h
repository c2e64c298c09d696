#pragma once

#include "data/player/DiffResultDataManagerGen.h"

// What the servers have set for all players; null until they have told it.
inline const proto::ServerConstInfo* ServerConstants() {
  return DiffResultDataManagerGen::Current().server_const().get();
}
