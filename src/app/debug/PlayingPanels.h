#pragma once

#include <cstdint>
#include <string>

#include "app/debug/PanelControls.h"

class DravInstrument;
class DravMusic;
class DravSound;

// Panels for sound designers: each plays the component on its own object.

class DravSoundGUIController : public ControlsPanel {
 public:
  engine::Vector2 UIPosition{0, 0}; // its upper left corner

  void OnFirstFrame() override;
  void OnDrawControls(PanelControls& controls) override;

 protected:
  static constexpr float UI_MARGIN = 8, UI_WIDTH = 96, UI_HEIGHT = 32, SLIDER_WIDTH = 120, LONG_TEXT_UI_WIDTH = 400;

  engine::Vector2 Corner() const; // on whole pixels
  void DrawStopButtons(PanelControls& controls);
  // True when its slider was moved.
  bool DrawValue(PanelControls& controls, float top, const char* label, float& value, float least = 0);

  engine::Ref<DravSound> sound_;
  float volume_ = 1, pitch_ = 1, pan_ = 0, switchValue_ = 0;
  float zeroone_[2] = {0, 0};

 private:
  static constexpr engine::Vector2 BOX_SIZE{360, 300};

  COMPONENT_CLASS(DravSoundGUIController, ControlsPanel)
};

class DravMusicGUIController : public DravSoundGUIController {
 public:
  void OnFirstFrame() override;
  void OnDrawControls(PanelControls& controls) override;

 private:
  static constexpr float MINI_UI_WIDTH = 24, TEXT_UI_WIDTH = 180;
  static constexpr engine::Vector2 BOX_SIZE{360, 400};

  void SetSection(int32_t asked);
  void SetMode(int32_t asked);
  // By how much the index shall change: one of the two buttons beside it.
  int32_t DrawIndex(PanelControls& controls, float top, const std::string& text, int32_t count);
  void ReadNames();

  engine::Ref<DravMusic> music_;
  int32_t sectionIndex_ = 0, modeIndex_ = 0;
  std::string sectionName_, modeName_;

  COMPONENT_CLASS(DravMusicGUIController, DravSoundGUIController)
};

// In pixels of the screen.
class DravInstrumentGUIController : public DravSoundGUIController {
 public:
  void OnFirstFrame() override;
  void OnDrawControls(PanelControls& controls) override;

 private:
  static constexpr engine::Vector2 BOX_SIZE{200, 80};

  engine::Ref<DravInstrument> instrument_;

  COMPONENT_CLASS(DravInstrumentGUIController, DravSoundGUIController)
};
