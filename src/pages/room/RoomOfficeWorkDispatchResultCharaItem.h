#pragma once

#include "battle/result/InGameBattleResultCharaItem.h"

// Somebody who has worked, and what they have learned by it.
class RoomOfficeWorkDispatchResultCharaItem : public InGameBattleResultCharaItem {
 public:
  // The assist card with that unique id, 0 for an empty place. Without motion the gauge shows at once what there is.
  void SetUp(int64_t uniqueId, int32_t addExp, bool isMoving);

  COMPONENT(RoomOfficeWorkDispatchResultCharaItem, InGameBattleResultCharaItem)
};
