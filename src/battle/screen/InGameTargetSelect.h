#pragma once

#include <cstdint>

#include "engine/objects/Component.h"

class InGameCard;

// Where the player chooses whom a skill is aimed at.
class InGameTargetSelect : public engine::Component {
 public:
  void Setup(InGameCard* /*card*/) {}
  void SetVisibleFlag(bool isVisible) { isVisible_ = isVisible; }
  bool isVisible() const { return isVisible_; }

  COMPONENT(InGameTargetSelect, Component)

 private:
  bool isVisible_ = false;
};
