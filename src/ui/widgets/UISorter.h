#pragma once

#include "engine/objects/Component.h"

// Draws the children of its object by their depth: those with the smaller z in front.
class UISorter : public engine::Component {
 public:
  void OnFrame() override;

  COMPONENT(UISorter, Component)
};
