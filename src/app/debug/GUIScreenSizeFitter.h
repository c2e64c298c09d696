#pragma once

#include <vector>

#include "app/debug/PanelControls.h"

// Scales what is drawn between its two functions from a design's size to the screen, in whose middle it stands.
class GUIScreenSizeFitter {
 public:
  static inline float Width = 1280, Height = 720;

  static void BeginGUI();
  static void EndGUI();

 private:
  static inline std::vector<PanelControls::Transform> stack;
};
