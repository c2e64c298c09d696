#pragma once

#include "core/objects/SceneObjectPool.h"
#include "engine/objects/SceneObject.h"

struct RecaptureBattleMapObjectRow;

// What lies on the map of the recapture battle. It is made for a row of the map's table, and takes all else from the
// RecaptureBattleManager.
class RecaptureBattleObject : public engine::Component, public IPoolableSceneObject {
 public:
  virtual void Setup(const RecaptureBattleMapObjectRow& item) = 0;
  void OnPool() override {}

  COMPONENT(RecaptureBattleObject, Component)
};
