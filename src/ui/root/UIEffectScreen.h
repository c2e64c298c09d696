#pragma once

#include <memory>

#include "core/math/MoveFloat.h"
#include "engine/draw/RenderTexture.h"
#include "ui/WidgetClasses.h"
#include "ui/root/IRate.h"
#include "ui/root/UIBlockers.h"

namespace engine {
class Camera;
} // namespace engine

// Shows everything below a dialog blurred: a second camera draws these canvases into a small texture, which lies at the
// bottom of the screen. They stand on a layer of their own meanwhile, which only that camera sees.
class UIEffectScreen {
 public:
  explicit UIEffectScreen(UISystemManager& manager) : manager_(manager) {}
  ~UIEffectScreen();

  engine::Ref<engine::Camera> camera;
  CanvasItem canvas;
  engine::Ref<RawImageEx> image;
  std::unique_ptr<engine::RenderTexture> texture;
  int effectedLayer = -1; // while there is no effect screen
  std::unique_ptr<IRate> blur;
  MoveFloat fade{0, 0, 6};

  bool isEnabled() const { return effectedLayer != -1; }
  // Again, with another size: only the texture changes.
  void Create(int width, int height, engine::Material* material, int layer);
  void Resize(const engine::Vector2& size); // where there is one
  // Puts an object of the UI on the layer where its sorting order belongs.
  void SetEffectedLayer(engine::SceneObject& object, int sorting_order) const;
  // Gives all canvases the camera that draws them now.
  void UpdateCanvasCameras(const UIBlockers::Targets& targets);
  void Fade(float dt);

 private:
  static bool SetCanvasCamera(const CanvasItem& item, engine::Camera* camera);

  UISystemManager& manager_;
};
