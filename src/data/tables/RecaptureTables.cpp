/*
 * Answers questions about a map from a table in which the map's key repeats for each object on it.
 * Gets cuts out the rows of one map, and the other functions walk through them.
 */
#include "data/tables/RecaptureTables.h"

#include <algorithm>
#include <limits>

namespace {

const TableClass<RecaptureBattleMapContainer> maps("recapturebattlemap");
const TableClass<RecaptureBattleMapObjectContainer> mapObjects("recapturebattlemapobject");

} // namespace

std::span<const RecaptureBattleMapObjectRow> RecaptureBattleMapObjectContainerEx::Gets(
    const RecaptureBattleMapObjectContainer* self, int32_t map_id) {
  if (!self) return {};
  // A binary search, so the items must be sorted by key. The span points into the table and is
  // valid only as long as its items are.
  const auto rows = std::ranges::equal_range(self->items, map_id, {}, &RecaptureBattleMapObjectRow::key);
  return {rows.begin(), rows.end()};
}

Found<RecaptureBattleMapObjectRow> RecaptureBattleMapObjectContainerEx::Get(
    const RecaptureBattleMapObjectContainer* self, int32_t map_id, int32_t location_num) {
  for (const RecaptureBattleMapObjectRow& row : Gets(self, map_id)) {
    if (row.objectType == RecaptureBattleObjectType::STAGE && row.param1 == location_num) return &row;
  }
  return nullptr;
}

void RecaptureBattleMapObjectContainerEx::GetMapSize(const RecaptureBattleMapObjectContainer* self, int32_t map_id,
                                                     int32_t diff, float& top, float& bot, float& left, float& right) {
  // Starting from 0 keeps the origin inside: stages at x 3 to 9 give left 0 and right 9.
  top = bot = left = right = 0;
  for (const RecaptureBattleMapObjectRow& row : Gets(self, map_id)) {
    // `diff` counts from 0 but param2 from 1: a diff of 1 takes the stages with param2 up to 2.
    if (row.objectType != RecaptureBattleObjectType::STAGE || row.param2 > diff + 1) continue;
    const auto x = static_cast<float>(row.x), y = static_cast<float>(row.y);
    top = std::max(top, y);
    bot = std::min(bot, y);
    left = std::min(left, x);
    right = std::max(right, x);
  }
}

void RecaptureBattleMapObjectContainerEx::GetLayerXs(const RecaptureBattleMapObjectContainer* self, int32_t map_id,
                                                     std::span<float> xs) {
  if (!self) return;
  std::ranges::fill(xs, std::numeric_limits<float>::max());
  for (const RecaptureBattleMapObjectRow& row : Gets(self, map_id)) {
    // Difficulty 2 goes to xs[0], 3 to xs[1]; 1 gives -1 and is passed over. The subtraction is
    // done in 64 bits so that it can't overflow.
    const int64_t layer = int64_t{row.param2} - 2;
    if (layer >= 0 && layer < std::ssize(xs)) xs[layer] = std::min(xs[layer], static_cast<float>(row.x));
  }
}
