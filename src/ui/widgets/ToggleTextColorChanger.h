#pragma once

#include "engine/base/Signal.h"
#include "engine/describe/Description.h"
#include "engine/math/Color.h"
#include "engine/objects/Component.h"
#include "ui/WidgetClasses.h"

// Gives the text on its object other colours while a toggle is on; without one of its own it follows that of the parent
// object.
class ToggleTextColorChanger : public engine::Component {
 public:
  struct TextColor {
    engine::Color OnColor = engine::Color::White;
    engine::Color OffColor = engine::Color::White;

    const engine::Color& Of(bool is_on) const { return is_on ? OnColor : OffColor; }
    DESCRIBE(TextColor, OnColor, OffColor)
  };
  static constexpr engine::Color shade{0, 0, 0, 200 / 255.0f};

  engine::Ref<ToggleEx> tgl_TargetToggle;
  TextColor textColor;
  TextColor gradientColor;
  TextColor shadowColor{shade, shade};
  TextColor outlineColor;
  engine::Ref<MultiShift> ms_TargetMultiShift;
  TextColor baseColor; // of that

  void ChangeTextColor(bool is_on);
  void OnCreated() override;

 private:
  engine::Connection followed_;

  COMPONENT_CLASS(ToggleTextColorChanger, Component)
};
