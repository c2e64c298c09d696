#pragma once

#include <cstdint>

#include "engine/objects/Component.h"

class InGameCard;
class InGamePlayer;

// The cards of the teammates.
class InGameMultiDeck : public engine::Component {
 public:
  void SetupPlayer(InGamePlayer& /*player*/) {}
  void OnUpdatePredictSkill(InGameCard& /*card*/, int32_t /*iconid*/) {}

  COMPONENT(InGameMultiDeck, Component)
};
