#pragma once

#include <cstdint>

#include "app/debug/PanelControls.h"

// What developers can do on the page in front: DeveloperRows as buttons, and a number for those that want one. It opens
// by the small button at the left edge. Where it is there, battles also take commands to the action server.
class DeveloperWindow : public ControlsPanel {
 public:
  static void Add(); // for as long as the client runs

  bool isOpen = false;
  int32_t number = 0;

  void OnDrawControls(PanelControls& controls) override;

  COMPONENT_CLASS(DeveloperWindow, ControlsPanel)
};
