#pragma once

#include <cstdint>

#include "engine/base/Hold.h"

// Shows the connecting indicator while a server that something is fetched from keeps silent. Lives as long as the
// fetching.
class DownloadPatience {
 public:
  // Once a frame, with what has arrived so far.
  void Update(int64_t received);

 private:
  int64_t received_ = -1;
  double since_ = 0; // when that arrived
  engine::Hold sign_;
};
