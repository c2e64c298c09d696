#pragma once

#include <ostream>

#include "engine/device/Input.h"
#include "engine/device/ManualClock.h"
#include "engine/device/Screen.h"
#include "engine/objects/World.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/RectTransform.h"

namespace engine {

// How failed expectations show a rectangle.
inline void PrintTo(const Rect& rect, std::ostream* out) {
  *out << "{" << rect.x << ", " << rect.y << ", " << rect.width << ", " << rect.height << "}";
}

// A world with a screen of 400 x 300 pixels and a canvas over it, whose units they are.
struct TestScreen {
  TestScreen() {
    screen.Resize(400, 300);
    canvas = &SceneObject::Create("canvas").Add<Canvas>();
  }

  // Anchored to the lower left corner of its parent.
  static RectTransform& Box(std::string_view name, SceneObject& parent, const Rect& rect) {
    auto& box = SceneObject::Create(name, &parent).Add<RectTransform>();
    box.SetAnchors({0, 0}, {0, 0});
    box.SetPivot({0, 0});
    box.SetAnchoredPosition(rect.Min());
    box.SetSizeDelta(rect.Size());
    return box;
  }
  RectTransform& Box(std::string_view name, const Rect& rect) { return Box(name, canvas->Object(), rect); }

  // Where it lies on the screen.
  static Rect Place(const RectTransform& box) {
    auto corners = box.WorldCorners();
    return Rect::FromMinMax(Vector2(corners[0]), Vector2(corners[2]));
  }

  Screen screen;
  ScopedValue<Screen*> usedScreen{Screen::replacement, &screen};
  Input input;
  ScopedValue<Input*> usedInput{Input::replacement, &input};
  ManualClock clock;
  World world;
  Canvas* canvas;
};

} // namespace engine
