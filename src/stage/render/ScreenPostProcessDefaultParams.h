/*
 * Plain settings for depth of field, bloom and anti-aliasing whose member initialisers are the
 * defaults themselves, so changing a number here changes both a freshly made object and what Reset
 * gives back.
 */
#pragma once

#include "stage/posteffect/FinalEffects.h"

// The effects that a 3D scene has when it says nothing else.
struct ScreenPostProcessDefaultParams {
  struct Dof {
    bool enabled = true;
    float focusDistanceMin = 0;
    float focusDistance = 6;
    float linearMaxRate = 5;
    float linearMaxExp = 1;
    float exponential = 1;
    float backBlurRate = 1;
    bool isFrontBlur = false;
    float frontBlurRate = 1;

    // Assigns a newly made Dof, so the initialisers above stay the single place where the defaults
    // are written.
    void Reset() { *this = {}; }
    DESCRIBE(Dof, enabled, focusDistanceMin, focusDistance, linearMaxRate, linearMaxExp, exponential, backBlurRate,
             isFrontBlur, frontBlurRate)
  };
  struct Bloom {
    bool enabled = true;
    float threshold = 1.3f;
    float intensity = 0.22f;
    float dynamicRangeScale = 0.5f;
    float fxDynamicRangeScale = 0.5f;

    void Reset() { *this = {}; }
    DESCRIBE(Bloom, enabled, threshold, intensity, dynamicRangeScale, fxDynamicRangeScale)
  };
  struct Fxaa {
    camera_effect::FxaaQuality preset = camera_effect::FxaaQuality::Default;

    void Reset() { *this = {}; }
    DESCRIBE(Fxaa, preset)
  };

  Dof dof;
  Bloom bloom;
  Fxaa fxaa;

  DESCRIBE(ScreenPostProcessDefaultParams, dof, bloom, fxaa)
};
