#pragma once

#include <cstdint>
#include <vector>

#include "engine/base/Ref.h"
#include "engine/tasks/Task.h"

class TweenGroup;
namespace proto {
struct ArenaPointRewardInfo;
struct EndBattleArenaReceiveData;
} // namespace proto

// The lanterns of an arena: each takes so many points, and when all are lit they bring a prize and go out.
struct ArenaLamps {
  std::vector<engine::Ref<TweenGroup>> lamps; // a group that has ended shows a light
  int32_t unit = 1;

  void Show(int32_t points) const;
  // Those that a battle has lit, all together; `now` is what there is after it.
  static engine::Task<> Light(ArenaLamps self, int32_t now, int32_t gained, bool isFull);
};
