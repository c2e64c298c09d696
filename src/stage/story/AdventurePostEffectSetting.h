#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/objects/Component.h"
#include "stage/posteffect/Params.h"

// Effects of the camera that a story's stage knows by name.
class AdventurePostEffectSetting : public engine::Component {
 public:
  struct EffectSet {
    std::string setName;
    camera_effect::Params effect;
    DESCRIBE(EffectSet, setName, effect)
  };

  std::vector<EffectSet> effectList;

  const camera_effect::Params* GetEffectParams(std::string_view set_name) const; // null when none is called so

  COMPONENT(AdventurePostEffectSetting, Component, effectList)
};
