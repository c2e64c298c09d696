#pragma once

#include <map>

#include "battle/result/InGameBattleResultCharaItem.h"

// Somebody who has worked, and what they have learned by it.
class RoomOfficeWorkDispatchResultCharaItem : public InGameBattleResultCharaItem {
 public:
  // The assist card with that unique id, 0 for an empty place. Without motion the gauge shows at once what there is.
  void SetUp(int64_t uniqueId, const std::map<int64_t, int32_t>& expBefore, bool isMoving);

  COMPONENT(RoomOfficeWorkDispatchResultCharaItem, InGameBattleResultCharaItem)
};
