#pragma once

#include "engine/ui/graphics/Text.h"

// The text of all pages.
class TextEx : public engine::Text {
 public:
  engine::Color gradientColor{1, 1, 1};
  engine::Color shadowColor{0, 0, 0, 0.5f};
  engine::Color outlineColor{0, 0, 0, 0.5f};

  // How much more room a text would take here than the widget's own.
  float GetPreferredWidthDifference(const std::string& a) { return Difference(a, &Text::PreferredWidth); }
  float GetPreferredHeightDifference(const std::string& a) { return Difference(a, &Text::PreferredHeight); }

 private:
  float Difference(const std::string& a, float (Text::*measure)()) {
    const std::string own = GetText();
    const float before = (this->*measure)();
    SetText(a);
    const float after = (this->*measure)();
    SetText(own);
    return after - before;
  }

  COMPONENT(TextEx, Text, gradientColor, shadowColor, outlineColor)
};
