#pragma once

#include "pages/recapture/RecaptureBattleObject.h"

// Something that only adorns the map.
class RecaptureBattleObjectCommon : public RecaptureBattleObject {
 public:
  void Setup(const RecaptureBattleMapObjectRow& item) override;

  COMPONENT(RecaptureBattleObjectCommon, RecaptureBattleObject)
};
