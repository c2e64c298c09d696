/*
 * A handle to one canvas, which passes its work on: places to the container, opening and closing
 * to the tweens, contents to the system manager. Whether the canvas is open is kept in the
 * interactable flag of its group, which Switch sets and isOpen and SetOpenCloseInstant read.
 * Copies of a handle share the canvas, but each has its own pointer to it.
 */
#include "ui/root/CanvasItem.h"

#include "engine/draw/Camera.h"
#include "ui/root/CanvasScalerEx.h"
#include "ui/root/GraphicRaycasterEx.h"
#include "ui/root/UISystemManager.h"
#include "ui/root/UITweenManager.h"
#include "ui/root/UIUtility.h"

void CanvasItem::SetSortingOrder(int order) {
  if (!canvas) return;
  canvas->sortingOrder = order;
  // Those in front lie nearer to the camera, for what is drawn between them.
  if (const engine::Camera* camera = canvas->GetCamera()) {
    // With planes 100 apart, order 0 lies at 100, 16000 at about 50 and 31999 at 0. Without the
    // cast the division would give 0 for every order below the maximum.
    const float share = 1 - float(order) / CanvasContainer::maxSortingOrder;
    canvas->SetPlaneDistance(share * (camera->farPlane - camera->nearPlane));
  }
}

void CanvasItem::ChangeSortID(int sort_id) {
  if (canvas) UISystemManager::instance()->canvasContainer->ChangeSortID(*this, sort_id);
}

void CanvasItem::MoveFront() {
  if (canvas) UISystemManager::instance()->canvasContainer->MoveFront(canvas->sortingOrder);
}

engine::SceneObject* CanvasItem::GetUI() const {
  if (!gameObject) return nullptr;
  for (size_t i = 0; i < gameObject->ChildCount(); i++) {
    // A reused canvas may still hold the last user's children until the frame ends.
    if (!gameObject->Child(i).IsDoomed()) return &gameObject->Child(i);
  }
  return nullptr;
}

engine::SceneObject* CanvasItem::InstantiateUI(const engine::SceneObject& original, int sort_id, bool with_open) {
  return &UISystemManager::instance()->InstantiateUI(original, sort_id, with_open, *this);
}

void CanvasItem::AttachUI(engine::SceneObject& object, int sort_id, bool with_open) {
  *this = UISystemManager::instance()->AttachUI(object, sort_id, with_open);
}

void CanvasItem::OpenUI(const engine::Callback<void()>& on_complete) const {
  if (canvas) UITweenManager::Play(*this, true, on_complete);
}

void CanvasItem::CloseUI(bool is_release, const engine::Callback<void()>& on_complete, bool is_update_blockers) const {
  if (!canvas) return;
  if (!is_release || !UISystemManager::isValid()) {
    UITweenManager::Play(*this, false, on_complete, {}, is_update_blockers);
    return;
  }
  UISystemManager& manager = *UISystemManager::instance();
  UITweenManager::Play(*this, false,
                       {&manager,
                        [item = *this, on_complete]() mutable {
                          // Released first, so that the canvas is back in the pool when the caller
                          // is told. Only this copy is cleared: the caller's handle still points
                          // to the canvas, which may by then have another user.
                          item.Release();
                          on_complete();
                        }},
                       {}, is_update_blockers);
}

void CanvasItem::Switch(bool is_open) const {
  if (!canvas || !canvasGroup) return;
  canvas->SetEnabled(is_open);
  canvasGroup->SetInteractable(is_open);
  if (!UISystemManager::isValid()) return;
  // What lies below depends on which canvases are open, so both are worked out again after the
  // change.
  UISystemManager::instance()->UpdateBlockers(false);
  UISystemManager::instance()->UpdateNoRenderingCanvases();
}

void CanvasItem::SetOpenCloseInstant(bool is_open) const {
  // Without a change, the updates in Switch are spared.
  if (canvasGroup && canvasGroup->IsInteractable() != is_open) Switch(is_open);
}

void CanvasItem::Release() {
  if (canvas && UISystemManager::isValid()) UISystemManager::instance()->canvasContainer->Release(*this);
  // A second Release of the same handle then does nothing.
  canvas = nullptr;
}

bool CanvasItem::isOpen() const {
  // isPlaying isn't about this canvas alone, so an open one answers false while the tween manager
  // plays for another.
  return canvasGroup && !isPlaying() && canvasGroup->IsInteractable();
}

bool CanvasItem::isPlaying() {
  return UITweenManager::isPlayingRequest();
}

void CanvasItem::SetVisible(bool is_visible) const {
  if (!gameObject) return;
  if (!is_visible) {
    // Hides it by the layer alone; the canvas stays enabled and counts as open.
    gameObject->SetLayer(0);
  } else if (gameObject->Layer() == 0) {
    // Only from layer 0, so that a visible canvas keeps a layer it was given otherwise. The effect
    // screen is asked again, since hiding overwrote the layer.
    gameObject->SetLayer(UIUtility::uiLayer);
    if (UISystemManager::isValid()) {
      UISystemManager::instance()->effectScreen->SetEffectedLayer(*gameObject, SortingOrder());
    }
  }
  if (raycaster) raycaster->SetEnabled(is_visible);
}
