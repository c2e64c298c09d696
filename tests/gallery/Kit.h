#pragma once

#include <string_view>

#include "Pictures.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Text.h"
#include "engine/ui/widgets/Button.h"
#include "engine/ui/widgets/Dropdown.h"
#include "engine/ui/widgets/InputField.h"
#include "engine/ui/widgets/ScrollRect.h"
#include "engine/ui/widgets/Slider.h"
#include "engine/ui/widgets/Toggle.h"

namespace gallery {

// The colours and type sizes of the screen.
struct Style {
  static constexpr engine::Color ink{0.16f, 0.21f, 0.29f};
  static constexpr engine::Color paleInk{0.46f, 0.52f, 0.61f};
  static constexpr engine::Color paper{1, 1, 1};
  static constexpr engine::Color hollow{0.93f, 0.945f, 0.965f}; // fields, tracks, rows
  static constexpr engine::Color line{0.82f, 0.855f, 0.9f};
  static constexpr engine::Color accent{0.22f, 0.47f, 0.6f};
  static constexpr engine::Color shade{0.2f, 0.28f, 0.42f, 0.22f};

  static constexpr int title = 26;
  static constexpr int heading = 18;
  static constexpr int body = 15;
  static constexpr int small = 12;
};

// Where something lies in its parent: shares of the parent's size, and distances from there inwards.
struct Place {
  engine::Vector2 anchorMin, anchorMax;
  engine::Vector4 margins; // left, bottom, right, top
};
constexpr Place Whole(const engine::Vector4& margins = engine::Vector4(0)) {
  return {{0, 0}, {1, 1}, margins};
}
// A line over the whole width, so far below the upper edge.
constexpr Place Row(float top, float height, float left = 0, float right = 0) {
  return {{0, 1}, {1, 1}, {left, -top - height, right, top}};
}
// A box of that size at the left or the right end of its parent, halfway up.
constexpr Place AtLeft(float width, float height, float inset = 0) {
  return {{0, 0.5f}, {0, 0.5f}, {inset, -height / 2, -inset - width, -height / 2}};
}
constexpr Place AtRight(float width, float height, float inset = 0) {
  return {{1, 0.5f}, {1, 0.5f}, {-inset - width, -height / 2, inset, -height / 2}};
}

// Makes widgets in the style of the screen.
class Kit {
 public:
  static engine::RectTransform& AddBox(engine::SceneObject& parent, const Place& place);
  engine::Image& AddImage(engine::SceneObject& parent, const Place& place, engine::Sprite& sprite,
                          const engine::Color& color);
  engine::SceneObject& AddCard(engine::SceneObject& parent, const Place& place); // with a shadow
  engine::Text& AddText(engine::SceneObject& parent, const Place& place, std::string_view text, int size = Style::body,
                        const engine::Color& color = Style::ink,
                        engine::TextAnchor anchor = engine::TextAnchor::MiddleLeft);

  void AddHeading(engine::SceneObject& card, std::string_view text, std::string_view latinText);

  enum class Weight { Main, Other };
  engine::Button& AddButton(engine::SceneObject& parent, const Place& place, std::string_view text, Weight weight);
  engine::Slider& AddSlider(engine::SceneObject& parent, const Place& place);
  engine::Toggle& AddToggle(engine::SceneObject& parent, const Place& place, std::string_view text, bool isOn);
  engine::InputField& AddField(engine::SceneObject& parent, const Place& place, std::string_view hint);
  engine::Dropdown& AddDropdown(engine::SceneObject& parent, const Place& place,
                                std::vector<engine::DropdownOption> options);
  // Scrolls up and down; things are added to its content.
  engine::ScrollRect& AddList(engine::SceneObject& parent, const Place& place);

  Pictures pictures;
};

} // namespace gallery
