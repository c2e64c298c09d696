#pragma once

#include <cstdint>

// Shows the connecting indicator while a server that something is fetched from keeps silent. Lives as long as the
// fetching.
class DownloadPatience {
 public:
  DownloadPatience() = default;
  ~DownloadPatience();
  DownloadPatience(const DownloadPatience&) = delete;

  // Once a frame, with what has arrived so far.
  void Update(int64_t received);

 private:
  int64_t received_ = -1;
  double since_ = 0; // when that arrived
};
