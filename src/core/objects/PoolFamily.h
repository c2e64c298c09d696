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
  // Empties every pool in the order of their first use. What is handed out stays so and may be returned later.
  static void DeleteAllPools() {
    for (const DeleteAll deleteAllObjects : std::vector(pools_)) deleteAllObjects();
  }

 protected:
  using DeleteAll = void (*)(); // of one pool, which is known by it

  static void Register(DeleteAll pool) { pools_.push_back(pool); }
  static void Unregister(DeleteAll pool) { std::erase(pools_, pool); }

 private:
  static inline std::vector<DeleteAll> pools_;
};
