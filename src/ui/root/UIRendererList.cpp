/*
 * Keeps a list of renderers and canvases and puts each on the layer that fits its sorting order,
 * through the effect screen. Add places a component at once, UpdateRenderers places all of them
 * again, and Remove returns them to the UI layer.
 */
#include "ui/root/UIRendererList.h"

#include "engine/draw/Renderer.h"
#include "ui/root/UISystemManager.h"
#include "ui/root/UIUtility.h"

void UIRendererList::SetLayer(engine::Component& component) const {
  int order = 0;
  if (const auto* renderer = component.As<engine::Renderer>()) order = renderer->sortingOrder;
  // Renderers and canvases keep their order in different fields; Add lets nothing else into the
  // list.
  if (const auto* canvas = component.As<engine::Canvas>()) order = canvas->sortingOrder;
  manager_.effectScreen->SetEffectedLayer(component.Object(), order);
}

int UIRendererList::Add(engine::Component* component) {
  if (!component || !manager_.effectScreen->isEnabled()) return 0;
  if (!component->As<engine::Renderer>() && !component->As<engine::Canvas>()) return 0;
  // A component is listed once, so adding a root again counts only what is new below it.
  if (std::ranges::find(renderers_, component, &engine::Ref<engine::Component>::Get) != renderers_.end()) return 0;
  SetLayer(*component);
  renderers_.push_back(component);
  return 1;
}

int UIRendererList::Add(engine::SceneObject& root, bool include_inactive) {
  int count = 0;
  for (auto* renderer : root.GetAllBelow<engine::Renderer>(include_inactive)) count += Add(renderer);
  return count;
}

int UIRendererList::Remove(engine::Component* component) {
  auto found = std::ranges::find(renderers_, component, &engine::Ref<engine::Component>::Get);
  if (!component || found == renderers_.end()) return 0;
  // The objects below it go back to the UI layer as well.
  component->Object().SetLayerDeep(UIUtility::uiLayer);
  renderers_.erase(found);
  return 1;
}

int UIRendererList::Remove(engine::SceneObject& root, bool include_inactive) {
  int count = 0;
  for (auto* renderer : root.GetAllBelow<engine::Renderer>(include_inactive)) count += Remove(renderer);
  return count;
}

void UIRendererList::UpdateRenderers() {
  // Has to come first: SetLayer is given the object behind each reference, and one that is gone
  // has none.
  Cleanup();
  for (const auto& renderer : renderers_) SetLayer(*renderer);
}

void UIRendererList::Cleanup() {
  std::erase_if(renderers_, [](const auto& renderer) { return !renderer; });
}
