#pragma once

#include <algorithm>
#include <string>
#include <vector>

#include "engine/objects/SceneObject.h"
#include "stage/posteffect/Params.h"

// Looks of the camera that a stage of stories keeps ready, by their names.
class AdventurePostEffectSetting : public engine::Component {
 public:
  struct EffectSet {
    std::string setName;
    camera_effect::Params effect;

    DESCRIBE(EffectSet, setName, effect)
  };
  std::vector<EffectSet> effectList;

  const camera_effect::Params* GetEffectParams(std::string_view set_name) const { // null for none
    const auto found = std::ranges::find(effectList, set_name, &EffectSet::setName);
    return found == effectList.end() ? nullptr : &found->effect;
  }

  COMPONENT(AdventurePostEffectSetting, engine::Component, effectList)
};
