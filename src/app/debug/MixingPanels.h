/*
 * Declares three panels that draw controls for sound categories, a single effect parameter and
 * effect presets. Each owns the objects it works on through a unique_ptr and gets its calls from
 * the ControlsPanel hooks.
 */
#pragma once

#include <cstdint>
#include <memory>

#include "app/debug/PanelControls.h"

// Only named here, so this header doesn't pull in the sound controllers. The destructors of the
// panels must therefore stay in the .cpp, where the types are complete and unique_ptr can delete
// them.
class DravCategoryList;
class DravEffectController;
class DravEffectPresetList;

namespace DRAV {
// The underlying type makes the enum usable as a field without its values. It must match the full
// definition.
enum class DRAV_EFFECT_PARAMETER_TYPES : int32_t;
}

// Panels for sound designers, to change the mixing while a test scene plays.

// The volume of each category.
class DravCategoryGUIController : public ControlsPanel {
 public:
  DravCategoryGUIController();
  ~DravCategoryGUIController() override;

  void OnFirstFrame() override;
  void OnDrawControls(PanelControls& controls) override;

 private:
  std::unique_ptr<DravCategoryList> categoryList_;

  COMPONENT_CLASS(DravCategoryGUIController, ControlsPanel)
};

// One value of an effect in a bus.
class DravEffectGUIController : public ControlsPanel {
 public:
  // Bus and slot take effect only through OnSettingsEdited. The other settings are read anew on
  // each frame or drawing.
  int32_t BusNumber = 0;
  int32_t EffectSlot = 0;
  DRAV::DRAV_EFFECT_PARAMETER_TYPES ParamType{};
  float MinValue = 0, MaxValue = 1;
  // The top left corner of the label; the slider lies 24 below.
  engine::Vector2 UIPosition{0, 0};

  ~DravEffectGUIController() override;

  void OnSettingsEdited(); // for whoever changes these
  void OnFirstFrame() override { OnSettingsEdited(); }
  void OnFrame() override;
  void OnDrawControls(PanelControls& controls) override;

 private:
  std::unique_ptr<DravEffectController> effectController_;
  // Stands in until the value is first read from the effect.
  float effectParam_ = 1;

  COMPONENT_CLASS(DravEffectGUIController, ControlsPanel)
};

class DravEffectPresetGUIController : public ControlsPanel {
 public:
  DravEffectPresetGUIController();
  ~DravEffectPresetGUIController() override;

  void OnFirstFrame() override;
  void OnDrawControls(PanelControls& controls) override;

 private:
  std::unique_ptr<DravEffectPresetList> presetList_;
  // -1 means that no preset is chosen.
  int32_t currentPresetIndex_ = -1;

  COMPONENT_CLASS(DravEffectPresetGUIController, ControlsPanel)
};
