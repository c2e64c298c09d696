#pragma once

namespace engine {
class RectTransform;
class UiMesh;
struct Color;
} // namespace engine

// Whatever can draw itself as the picture of a widget.
class IMeshDrawer {
 public:
  virtual void Draw(engine::UiMesh& mesh, const engine::Color& color, const engine::RectTransform& rect) = 0;

 protected:
  ~IMeshDrawer() = default;
};
