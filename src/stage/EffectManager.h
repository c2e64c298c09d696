#pragma once

#include <string>

#include "core/objects/ComponentSingleton.h"

// Makes the effects of the stage by their names.
class EffectManager : public ComponentSingleton<EffectManager> {
 public:
  void LoadAhead(const std::string& /*name*/) {}
  bool IsLoaded(const std::string& /*name*/) const { return true; }

  COMPONENT(EffectManager, ComponentSingleton<EffectManager>)
};
