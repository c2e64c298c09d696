#pragma once

#include <string>

#include "engine/objects/Component.h"

// Sizes of a battle character's model. Stands on its template; a character without one gets one with these values.
class InGameCharaModelExtension : public engine::Component {
 public:
  struct ModelSettings {
    float defaultModelScale = 1;
    float modelRadius = 1;          // how much room it takes, at scale 1
    engine::Vector3 positionOffset; // from where it would stand
    float statusUIHeight = -1;      // of its gauges; below 0: as usual

    DESCRIBE(ModelSettings, defaultModelScale, modelRadius, positionOffset, statusUIHeight)
  };
  struct ScaleSettings {
    float hit = 1;

    DESCRIBE(ScaleSettings, hit)
  };
  struct EffectSettings {
    std::string hitEffectNodeName; // where blows show; empty: as InGameSettings say
    ScaleSettings scaleSettings;

    DESCRIBE(EffectSettings, hitEffectNodeName, scaleSettings)
  };
  ModelSettings modelSettings;
  EffectSettings effectSettings;

  COMPONENT(InGameCharaModelExtension, Component, modelSettings, effectSettings)
};
