#pragma once

#include <string>
#include <typeinfo>
#include <utility>
#include <vector>

struct PoolInfo {
  std::string type;
  int useCount = 0;  // handed out and not yet returned
  int poolCount = 0; // free

  std::string ToString() const {
    return type + " use=" + std::to_string(useCount) + " pool=" + std::to_string(poolCount);
  }
};

// All pools of one family, so that a memory clear and the reset of the game can empty them together.
// A pool belongs to it from its first use until it is deleted.
template <class Family>
class PoolFamily {
 public:
  using Info = PoolInfo;

  // Empties every pool in the order of their first use. What is handed out stays so and may be returned later.
  static void DeleteAllPools() {
    for (const Pool& pool : std::vector(pools_)) pool.deleteAllObjects();
  }
  static std::vector<Info> GetAllInfos() {
    std::vector<Info> infos;
    for (const Pool& pool : pools_) infos.push_back(pool.getInfo());
    return infos;
  }

 protected:
  struct Pool {
    void (*deleteAllObjects)();
    Info (*getInfo)();
  };
  static void Register(Pool pool) { pools_.push_back(pool); }
  static void Unregister(Pool pool) {
    std::erase_if(pools_, [&](const Pool& other) { return other.getInfo == pool.getInfo; });
  }

 private:
  static inline std::vector<Pool> pools_;
};
