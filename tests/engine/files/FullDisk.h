#pragma once

#include <csignal>

#include <sys/resource.h>

// While it stands, no file may grow beyond some bytes: what this process, and those that it starts, write fails as on a
// full disk.
class FullDisk {
 public:
  explicit FullDisk(rlim_t most = 0) {
    std::signal(SIGXFSZ, SIG_IGN);
    getrlimit(RLIMIT_FSIZE, &before_);
    rlimit full = {.rlim_cur = most, .rlim_max = before_.rlim_max};
    setrlimit(RLIMIT_FSIZE, &full);
  }
  ~FullDisk() { setrlimit(RLIMIT_FSIZE, &before_); }
  FullDisk(const FullDisk&) = delete;

 private:
  rlimit before_;
};
