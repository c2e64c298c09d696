#pragma once

#include "engine/objects/Component.h"

namespace engine {

// The ears of the player: everything that has a place in the world is heard from here.
class AudioListener : public Component {
 public:
  void OnLateFrame() override;

  COMPONENT(AudioListener, Component)
};

} // namespace engine
