#pragma once

#include <cstdint>

#include "battle/state/InGame.h"

// What a skill can be aimed at: a card, or a player with the whole party.
class InGameObjectInterface {
 public:
  virtual ObjectType objType() const = 0;
  virtual int32_t objid() const = 0;

 protected:
  ~InGameObjectInterface() = default;
};
