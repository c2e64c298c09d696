/*
 * Fits renderers into the sorting of the canvas that they lie on. RendererSortCtrlOnUI sets their
 * order when it is enabled, then keeps their layer and visibility in step each frame.
 * UIRendererTemplateLinker instead clones a template once, on its first frame, and sorts the clone
 * by the root canvas.
 */
#include "ui/effects/RendererSortCtrlOnUI.h"

#include "engine/draw/Renderer.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"

COMPONENT_FIELDS(RendererSortCtrlOnUI, renderers, addSortingOrder, linkVisibleCnavasGroupAlpha, autoCollect)
COMPONENT_FIELDS(UIRendererTemplateLinker, template_, addSortingOrder)

void RendererSortCtrlOnUI::OnObjectEnabled() {
  if (autoCollect) {
    // Collects only once, and replaces what was in the list; renderers added below later aren't
    // found.
    autoCollect = false;
    const auto found = Object().GetAllBelow<engine::Renderer>(true);
    renderers.assign(found.begin(), found.end());
  }
  if (renderers.empty()) return SetEnabled(false);
  FindCanvas(); // anew each time: a pooled effect comes to other canvases
  if (!canvas_) return;
  for (const auto& renderer : renderers) {
    if (!renderer) continue;
    renderer->sortingLayer = canvas_->Sorting().sortingLayer;
    renderer->sortingOrder = canvas_->Sorting().sortingOrder + addSortingOrder;
  }
  isVisible_ = true;
  // OnLateFrame shows them again as soon as the group's alpha is high enough.
  if (linkVisibleCnavasGroupAlpha > 0 && canvasGroup_) Show(false); // until its alpha allows it
}

// The nearest one that doesn't sort itself apart from those above it.
void RendererSortCtrlOnUI::FindCanvas() {
  // Climbs past canvases with their own sorting, and settles for the topmost if all of them have
  // it.
  engine::Canvas* canvas = engine::Canvas::Above(Object());
  while (canvas && canvas->OverridesSorting() && canvas->ParentCanvas()) canvas = canvas->ParentCanvas();
  canvas_ = canvas;
  canvasGroup_ = Object().GetAbove<engine::CanvasGroup>();
}

void RendererSortCtrlOnUI::OnLateFrame() {
  if (!canvas_) return;
  const int layer = canvas_->Object().Layer();
  for (const auto& renderer : renderers) {
    if (renderer && renderer->Object().Layer() != layer) renderer->Object().SetLayer(layer);
  }
  // Without a link or a group, the renderers' enabled state is left alone.
  if (linkVisibleCnavasGroupAlpha <= 0 || !canvasGroup_) return;
  const bool isVisible = canvas_->IsEnabled() && canvasGroup_->Alpha() >= linkVisibleCnavasGroupAlpha;
  if (isVisible != isVisible_) Show(isVisible);
}

void RendererSortCtrlOnUI::Show(bool isVisible) {
  isVisible_ = isVisible;
  for (const auto& renderer : renderers) {
    if (renderer) renderer->SetEnabled(isVisible);
  }
}

void UIRendererTemplateLinker::OnFirstFrame() {
  engine::Canvas* canvas = engine::Canvas::Above(Object());
  if (!template_ || !canvas) return;
  engine::SceneObject& made = engine::SceneObject::Clone(*template_);
  made.SetParent(&Object(), engine::KeepPlacement::World);
  // Keeping the world placement preserves the clone's size and rotation; only its position is then
  // moved to this object.
  made.SetPosition(Object().Position());
  for (engine::Renderer* renderer : made.GetAllBelow<engine::Renderer>(true)) {
    renderer->sortingOrder = canvas->Root().sortingOrder + addSortingOrder;
  }
}
