#pragma once

#include "core/objects/ComponentSingleton.h"
#include "engine/base/Signal.h"
#include "engine/draw/CommandList.h"
#include "engine/draw/Material.h"
#include "engine/math/Curve.h"

// A pulse over the whole screen when a button is pressed: its colours part for a moment. Stands on the object of the UI
// root.
class ScreenEffect : public ComponentSingleton<ScreenEffect> {
 public:
  engine::Curve chromaticAberrationCurve; // strength over seconds, as a share of the screen
  bool enableChromaticAberration = true;

  ScreenEffect();

  // Begins a pulse, or ends it.
  void SetChromaticAberration(bool b);

  void OnCreated() override;
  void OnFrame() override;
  void OnObjectDisabled() override { SetChromaticAberration(false); }

 private:
  engine::Connection pressed_;
  engine::Material material_;
  engine::CommandList commands_{"ScreenEffect"};
  float timeChromaticAberration_ = -1; // since the press; below 0: no pulse

  COMPONENT(ScreenEffect, ComponentSingleton<ScreenEffect>, chromaticAberrationCurve, enableChromaticAberration)
};
