#pragma once

#include <memory>
#include <string_view>
#include <vector>

#include "engine/math/Rect.h"
#include "engine/objects/Component.h"

// How places of a panel lie on the screen.
struct PanelTransform {
  engine::Vector2 offset{0, 0};
  float scale = 1;

  PanelTransform operator*(const PanelTransform& inner) const {
    return {offset + inner.offset * scale, scale * inner.scale};
  }
};

// Controls for developers' panels, which say anew in each frame what stands where. Behind them are widgets that stay as
// long as their control is drawn. Places are in pixels from the upper left corner, y grows downwards:
//   if (controls.Button({8, 8, 96, 32}, "Play")) Play();
class PanelControls {
 public:
  using Transform = PanelTransform;
  static inline Transform transform; // for all that is drawn from now on

  explicit PanelControls(engine::SceneObject& owner);
  ~PanelControls();

  void Box(const engine::Rect& place, std::string_view title);
  void Label(const engine::Rect& place, std::string_view text);
  bool Button(const engine::Rect& place, std::string_view text); // true once for each click
  // True when somebody moved it; then the value is the new one.
  bool HorizontalSlider(const engine::Rect& place, float& value, float least, float most);

  void EndFrame(); // takes away what was not drawn

 private:
  enum class Kind : uint8_t { Box, Label, Button, Slider };
  struct Control;

  Control& Take(Kind kind, const engine::Rect& place, std::string_view text);

  engine::Ref<engine::SceneObject> canvas_;
  std::vector<std::unique_ptr<Control>> controls_;
};

// A panel that is drawn with them.
class ControlsPanel : public engine::Component {
 public:
  ~ControlsPanel() override;

  virtual void OnDrawControls(PanelControls& controls) = 0;

  void OnLateFrame() override;

 private:
  std::unique_ptr<PanelControls> controls_;

  COMPONENT_CLASS(ControlsPanel, Component)
};
