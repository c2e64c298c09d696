#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <vector>

#include "data/tables/RowTables.h"
#include "records/enums/Recapture.h"

// The maps on which guilds take places back, and what lies on them.

struct RecaptureBattleMapRow {
  int32_t key = 0;
  int32_t bgImageId = 0;
  std::string bgAnim;
  std::string bgColorCode;

  DESCRIBE(RecaptureBattleMapRow, key, bgImageId, bgAnim, bgColorCode)
};
using RecaptureBattleMapContainer = IntKeyContainerBase<RecaptureBattleMapRow>;

struct RecaptureBattleMapObjectRow {
  static constexpr bool keysRepeat = true;

  int32_t key = 0; // the map
  RecaptureBattleObjectType objectType{};
  int32_t x = 0;
  int32_t y = 0;
  int32_t param1 = 0; // the number of a stage; of a path (ROOT) the x where it ends,
  int32_t param2 = 0; // and the y. Of all else the difficulty from which on it is there: 1, 2 or 3
  int32_t param3 = 0; // the stages that a path joins
  int32_t param4 = 0;
  int32_t param5 = 0;

  DESCRIBE(RecaptureBattleMapObjectRow, key, objectType, x, y, param1, param2, param3, param4, param5)
};
using RecaptureBattleMapObjectContainer = IntKeyContainerBase<RecaptureBattleMapObjectRow>;

namespace RecaptureBattleMapObjectContainerEx {

// All that lies on a map.
std::span<const RecaptureBattleMapObjectRow> Gets(const RecaptureBattleMapObjectContainer* self, int32_t map_id);
// The stage of that number.
Found<RecaptureBattleMapObjectRow> Get(const RecaptureBattleMapObjectContainer* self, int32_t map_id,
                                       int32_t location_num);

// How far the stages reach from the origin. `diff` is the difficulty, from 0 on.
void GetMapSize(const RecaptureBattleMapObjectContainer* self, int32_t map_id, int32_t diff, float& top, float& bot,
                float& left, float& right);
// Where the map of difficulty 2, 3 ... begins on the x axis; the largest float for one that nothing belongs to.
void GetLayerXs(const RecaptureBattleMapObjectContainer* self, int32_t map_id, std::span<float> xs);

} // namespace RecaptureBattleMapObjectContainerEx
