#pragma once

#include "data/player/DiffResultDataManagerGen.h"

// The game's store of the player's data.
class DiffResultDataManager : public DiffResultDataManagerGen {
 public:
  // After a login: makes the social client's store and fills it. Does nothing, and calls nobody, when there is one. A
  // store that could not be filled to the end is given up, so that the next login starts afresh.
  static void EnableDiff(const RecvSuccessCallback& recv_success_cb, const Refused& recv_warning_cb);
};
