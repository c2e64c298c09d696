#pragma once

#include "core/objects/ComponentSingleton.h"

// What everybody plays sounds through.
class SoundManagerBase : public ComponentSingleton<SoundManagerBase> {
 public:
  // Once, as a flat sound effect; the volume goes from 0 to 1.
  virtual void OneShot(engine::Object* /*clip*/, float /*volume*/ = 1) {}

  COMPONENT(SoundManagerBase, ComponentSingleton<SoundManagerBase>)
};
