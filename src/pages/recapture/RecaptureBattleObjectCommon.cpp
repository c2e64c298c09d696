/*
 * Puts the object at the x and y of its row.
 */
#include "pages/recapture/RecaptureBattleObjectCommon.h"

#include "data/tables/RecaptureTables.h"

void RecaptureBattleObjectCommon::Setup(const RecaptureBattleMapObjectRow& item) {
  Object().SetLocalPosition({item.x, item.y, 0});
}
