/*
 * Lays a shift and a scale over PanelControls::transform and takes them back; the stack allows
 * pairs within pairs, as long as each BeginGUI has its EndGUI.
 */
#include "app/debug/GUIScreenSizeFitter.h"

#include <algorithm>

#include "engine/device/Screen.h"

void GUIScreenSizeFitter::BeginGUI() {
  stack.push_back(PanelControls::transform);
  const engine::Vector2 screen = engine::Screen::Current().Size(), design(Width, Height);
  // The smaller ratio lets all of the design fit: 2560 x 1080 gives 1.5, and 320 stay free at the
  // left and right.
  const float scale = std::min(screen.x / design.x, screen.y / design.y);
  PanelControls::transform =
      PanelControls::transform * PanelControls::Transform{(screen - design * scale) / 2.f, scale};
}

void GUIScreenSizeFitter::EndGUI() {
  PanelControls::transform = stack.back();
  stack.pop_back();
}
