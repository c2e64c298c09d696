#pragma once

#include <vector>

#include "engine/objects/SceneObject.h"
#include "ui/WidgetClasses.h"

namespace engine {
class Renderer;
} // namespace engine

// Draws effects that lie on a page just above their canvas, on the canvas's layer. They can be hidden while the canvas
// is faded out.
class RendererSortCtrlOnUI : public engine::Component {
 public:
  std::vector<engine::Ref<engine::Renderer>> renderers;
  int32_t addSortingOrder = 0;
  float linkVisibleCnavasGroupAlpha = 0; // they show from this alpha of the group on; 0 for always
  bool autoCollect = false;              // takes all renderers on the object and below it

  void OnObjectEnabled() override;
  void OnLateFrame() override;

  COMPONENT_CLASS(RendererSortCtrlOnUI, Component)

 private:
  void FindCanvas();
  void Show(bool isVisible);

  engine::Ref<engine::Canvas> canvas_;
  engine::Ref<engine::CanvasGroup> canvasGroup_;
  bool isVisible_ = true;
};

// Makes renderers from a template in its own place on a page, and draws them above the page.
class UIRendererTemplateLinker : public engine::Component {
 public:
  engine::Ref<engine::SceneObject> template_;
  int32_t addSortingOrder = 1;

  void OnFirstFrame() override;

  COMPONENT_CLASS(UIRendererTemplateLinker, Component)
};
