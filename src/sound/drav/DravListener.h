#pragma once

#include "engine/objects/Component.h"

// Makes its object the place from which the sound engine hears the world.
class DravListener : public engine::Component {
 public:
  void OnFrame() override;

  COMPONENT(DravListener, Component)
};
