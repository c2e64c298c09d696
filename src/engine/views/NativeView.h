#pragma once

#include <string_view>

#include "engine/ui/UiComponent.h"

namespace engine {

// A view of the device, such as its browser: it lies above all that the game draws and is placed in pixels of the
// screen from the upper left. Each has an object of its own, which its user destroys.
class NativeView : public UiComponent {
 public:
  // In front of those that are there.
  template <class View>
  static View& Create(std::string_view name) {
    return NewObject(name).template Add<View>();
  }

  void SetVisibility(bool isVisible) { Object().SetActive(isVisible); }
  void SetPosition(int x, int y);
  void SetSize(int width, int height);
  void MoveToFront();

  void OnLateFrame() override; // the screen may have another size now

 private:
  static SceneObject& NewObject(std::string_view name);
  void Place();

  Vector2 position_{0}, size_{0};
  float placedAt_ = 0; // the scale of the canvas

  COMPONENT(NativeView, UiComponent)
};

} // namespace engine
