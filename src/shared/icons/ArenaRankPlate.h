#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/base/Ref.h"
#include "ui/WidgetClasses.h"

namespace rocache {
struct ReadOnlyArenaUser;
}

// How a place in the arena is shown: on a plate, of which the first three have their own.
struct ArenaRankPlate {
  engine::Ref<engine::Image> image;
  engine::Ref<engine::Text> text;

  void Show(int32_t rank, const std::vector<engine::Ref<engine::Sprite>>& rankingLabels) const; // 0 for a secret one
  // Who has no place yet doesn't hear of those far below.
  static int32_t RankOf(const rocache::ReadOnlyArenaUser& user);
  static std::string TextOf(int32_t rank);
};
