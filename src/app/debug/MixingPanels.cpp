/*
 * Draws three panels that change the sound while it plays: the volumes of categories, one
 * parameter of an effect, and a choice among effect presets. The category and preset panels walk
 * lists that OnFirstFrame initialises. The effect panel reads its value every frame and writes it
 * back only when the slider moves. All three put their controls between BeginGUI and EndGUI, so an
 * early return has to come before that pair.
 */
#include "app/debug/MixingPanels.h"

#include "app/debug/GUIScreenSizeFitter.h"
#include "engine/text/Format.h"
#include "sound/drav/DravControllers.h"

using engine::Format;

COMPONENT_FIELDS(DravCategoryGUIController)
COMPONENT_FIELDS(DravEffectGUIController, BusNumber, EffectSlot, ParamType, MinValue, MaxValue, UIPosition)
COMPONENT_FIELDS(DravEffectPresetGUIController)

// Categories

DravCategoryGUIController::DravCategoryGUIController() : categoryList_(std::make_unique<DravCategoryList>()) {}
DravCategoryGUIController::~DravCategoryGUIController() = default;

void DravCategoryGUIController::OnFirstFrame() {
  categoryList_->Iniatilize();
}

void DravCategoryGUIController::OnDrawControls(PanelControls& controls) {
  GUIScreenSizeFitter::BeginGUI();
  for (int32_t i = 0; i < categoryList_->Count(); i++) {
    DravCategoryController& category = *(*categoryList_)[i];
    // Rows are 40 apart: category 0 lies at 12, category 2 at 12 + 80 = 92. Labels and buttons
    // start 4 higher than the slider.
    const float top = 12 + 40 * static_cast<float>(i);
    controls.Label({8, top - 4, 160, 32}, "Category : " + category.Name());
    // The slider changes this local copy. The label is drawn after it and so shows the new volume
    // in the same pass.
    float volume = category.Volume();
    if (controls.HorizontalSlider({272, top, 120, 32}, volume, 0, 1)) category.SetVolume(volume);
    controls.Label({176, top - 4, 96, 32}, Format("Volume | {0:F2}", volume));
    if (controls.Button({400, top - 4, 96, 32}, "Suspend")) category.Suspend();
    if (controls.Button({504, top - 4, 96, 32}, "Resume")) category.Resume();
  }
  GUIScreenSizeFitter::EndGUI();
}

// An effect

DravEffectGUIController::~DravEffectGUIController() = default;

// Builds a new controller, because bus and slot are fixed when it is constructed. While the sound
// system is inactive nothing is built, and this has to be called again later.
void DravEffectGUIController::OnSettingsEdited() {
  if (!DRAV::API::dravIsActive()) return;
  effectController_ = std::make_unique<DravEffectController>(BusNumber, EffectSlot);
  effectParam_ = effectController_->GetEffectParam(ParamType);
}

void DravEffectGUIController::OnFrame() {
  // Follows changes made elsewhere, so that the slider doesn't stand at an old value.
  if (DRAV::API::dravIsActive() && effectController_) effectParam_ = effectController_->GetEffectParam(ParamType);
}

void DravEffectGUIController::OnDrawControls(PanelControls& controls) {
  if (!DRAV::API::dravIsActive()) return;
  GUIScreenSizeFitter::BeginGUI();
  controls.Label({UIPosition.x, UIPosition.y, 300, 24}, engine::EnumName(ParamType));
  const engine::Rect slider{UIPosition.x, UIPosition.y + 24, 300, 24};
  // The slider comes first in the condition, so it is drawn even without a controller; only the
  // writing needs one.
  if (controls.HorizontalSlider(slider, effectParam_, MinValue, MaxValue) && effectController_) {
    effectController_->SetEffectParam(ParamType, effectParam_);
  }
  GUIScreenSizeFitter::EndGUI();
}

// Presets

DravEffectPresetGUIController::DravEffectPresetGUIController()
    : presetList_(std::make_unique<DravEffectPresetList>()) {}
DravEffectPresetGUIController::~DravEffectPresetGUIController() = default;

void DravEffectPresetGUIController::OnFirstFrame() {
  presetList_->Iniatilize();
}

void DravEffectPresetGUIController::OnDrawControls(PanelControls& controls) {
  constexpr int32_t rows = 15;
  // Fills columns of 15 rows from top to bottom. Index 17 gives column 17 / 15 = 1 and row 17 % 15
  // = 2, so it lies 332 to the right and 64 down.
  const auto placeOf = [](int32_t index, float left, float top, const engine::Vector2& size) {
    return engine::Rect{left + 332 * static_cast<float>(index / rows), top + 32 * static_cast<float>(index % rows),
                        size.x, size.y};
  };
  GUIScreenSizeFitter::BeginGUI();
  if (controls.Button({32, 8, 300, 24}, "reset effet")) {
    presetList_->ResetEffectPreset();
    currentPresetIndex_ = -1;
  }
  for (int32_t i = 0; i < presetList_->Count(); i++) {
    // The call both draws the button and reports the click, so it has to run for every preset, and
    // the loop goes on after a hit.
    if (!controls.Button(placeOf(i, 32, 40, {300, 24}), "set effet : " + (*presetList_)[i]->Name.Text())) continue;
    presetList_->SetEffectPreset(i);
    currentPresetIndex_ = i;
  }
  // Division truncates toward zero, so -1 gives column 0 and row -1: the mark lies at 42 - 32 =
  // 10, beside the reset button.
  controls.Label(placeOf(currentPresetIndex_, 16, 42, {24, 24}), "▶"); // -1 is the row above
  GUIScreenSizeFitter::EndGUI();
}
