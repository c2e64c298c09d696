/*
 * Lends canvases to their users and ranks them in a map whose key is the sorting order. Get takes
 * a canvas from the pool or creates one, sets it up and places it through Add; Release strips it,
 * takes it out of the map and puts it back into the pool. The map holds copies of the items, so a
 * later change to a user's own copy reaches it only through Apply or a new Add. FreeOrder picks
 * the places for Add and MoveFront.
 */
#include "ui/root/CanvasContainer.h"

#include "ui/root/CanvasScalerEx.h"
#include "ui/root/GraphicRaycasterEx.h"
#include "ui/root/UISystemManager.h"
#include "ui/root/UIUtility.h"

// Taking and releasing.

CanvasItem CanvasContainer::Get(const engine::SceneObject& object, int sort_id, engine::Camera* camera,
                                engine::SceneObject* parent, bool need_blocker) {
  const auto* onScreen = object.Get<UIOnScreen>();
  auto blocker = onScreen ? onScreen->blockerType : UIOnScreen::BlockerType::None;
  // Only raises None to Color; another type that the object asks for is kept.
  if (need_blocker && blocker == UIOnScreen::BlockerType::None) blocker = UIOnScreen::BlockerType::Color;
  return Get(object.Name(), sort_id, false, true,
             onScreen ? onScreen->openCloseTweenType : UIOnScreen::defaultTweenType, blocker, camera, parent,
             onScreen && onScreen->backCanvasesNoRendering);
}

CanvasItem CanvasContainer::Get(std::string_view name, int sort_id, bool is_shown, bool takes_raycasts,
                                UIOnScreen::TweenType tween_type, UIOnScreen::BlockerType blocker_type,
                                engine::Camera* camera, engine::SceneObject* parent, bool back_canvases_no_rendering) {
  if (UISystemManager::isValid()) {
    const UISystemManager& manager = *UISystemManager::instance();
    if (!parent) parent = manager.canvasRoot.Get();
    if (!camera) camera = manager.uiCamera.Get();
  }
  CanvasItem item;
  if (pools_.empty()) {
    item = UIUtility::CreateCanvasObject(camera, parent, engine::ScreenMatchMode::Expand);
  } else {
    item = std::move(pools_.back());
    pools_.pop_back();
    item.gameObject->SetLayer(UIUtility::uiLayer);
    item.canvas->SetCamera(camera);
    // Without a parent, a pooled canvas stays where it hangs.
    if (parent) item.gameObject->SetParent(parent, engine::KeepPlacement::Local);
    item.gameObject->SetActive(true);
    // Release destroyed the raycaster with the last user's components, so a pooled canvas needs a
    // new one.
    item.raycaster = &item.gameObject->Add<GraphicRaycasterEx>();
  }
  item.name = name;
  item.tweenType = tween_type;
  item.blockerType = blocker_type;
  item.backCanvasesNoRendering = back_canvases_no_rendering;
  item.canvas->SetEnabled(is_shown);
  item.raycaster->SetEnabled(takes_raycasts);
  item.canvasGroup->SetBlocksRaycasts(takes_raycasts);
  item.canvasGroup->SetAlpha(1);
  item.canvasGroup->SetInteractable(is_shown);
  // Last, because Add stores a copy: what is set on the item later would be missing in the map.
  // With NoGroup the canvas stays out of the map, and the lookups don't find it.
  if (sort_id != NoGroup) Add(item, sort_id);
  return item;
}

void CanvasContainer::Release(CanvasItem item) {
  const auto isGivenBack = [&item](const CanvasItem& pooled) { return pooled.canvas == item.canvas; };
  // A canvas released twice would stand in the pool twice and be lent to two users at once.
  if (!item.gameObject || std::ranges::any_of(pools_, isGivenBack)) return;
  engine::SceneObject& object = *item.gameObject;
  // They last until the frame ends, and the canvas may have its next user before.
  for (size_t i = 0; i < object.ChildCount(); i++) {
    object.Child(i).SetActive(false);
    engine::Destroy(&object.Child(i));
  }
  // Its user's components go, those of the canvas itself stay.
  for (const auto& component : object.Components()) {
    const engine::Component* one = component.get();
    const bool isOwn = one == item.transform.Get() || one == item.canvas.Get() || one == item.canvasGroup.Get() ||
                       one == item.scaler.Get();
    if (!isOwn) engine::Destroy(component.get());
  }
  item.raycaster = nullptr;
  // Also sets the order back to 0, since Add refuses a canvas that has one.
  Remove(item.canvas.Get());
  object.SetActive(false);
  UIUtility::ResetCanvasItem(item);
  pools_.push_back(std::move(item));
}

void CanvasContainer::Release(int sorting_order) {
  CanvasItem item;
  if (GetCanvasItem(sorting_order, item)) Release(std::move(item));
}

void CanvasContainer::ClearPools() {
  for (const CanvasItem& item : std::exchange(pools_, {})) engine::Destroy(item.gameObject.Get());
}

// Places.

// Above all others of the group. When the group's orders are used up, its canvases move together first.
int CanvasContainer::FreeOrder(int sort_id) {
  const int first = sort_id * sortBlockSize;
  auto end = items_.lower_bound(first + sortBlockSize);
  const int last = end != items_.begin() && std::prev(end)->first > first ? std::prev(end)->first : first;
  if (last + depthStep < first + sortBlockSize) return last + depthStep;

  std::vector<CanvasItem> moved;
  // All are taken out before any goes back, so that a new key can't meet an old one. The map's
  // order keeps the canvases stacked as they were, and end lies behind the group, so the erasing
  // leaves it valid.
  for (auto i = items_.upper_bound(first); i != end; i = items_.erase(i)) moved.push_back(std::move(i->second));
  int order = first;
  for (CanvasItem& item : moved) {
    // An order that somebody has kept as a number may belong to another canvas from here on.
    item.SetSortingOrder(order += depthStep);
    items_.emplace(order, std::move(item));
  }
  return order + depthStep < first + sortBlockSize ? order + depthStep : 0;
}

bool CanvasContainer::Add(CanvasItem& item, int sort_id) {
  if (!item.canvas || sort_id < 0 || sort_id >= maxSortId || item.SortingOrder() != 0) return false;
  const int order = FreeOrder(sort_id);
  if (order == 0) return false;
  // Set before the copy is stored, so that the key and the canvas agree.
  item.SetSortingOrder(order);
  items_.emplace(order, item);
  if (UISystemManager::isValid()) UISystemManager::instance()->rendererList->Add(item.canvas.Get());
  onChanged.Emit();
  return true;
}

// Its user may have given it another order than that of its place, or taken it without one.
bool CanvasContainer::Remove(engine::Canvas* canvas, bool need_notify) {
  if (!canvas) return false;
  // Done even for a canvas that has no place, where the answer is still false.
  canvas->sortingOrder = 0;
  const auto place =
      std::ranges::find_if(items_, [canvas](const auto& entry) { return entry.second.canvas.Get() == canvas; });
  return place != items_.end() && Remove(place->first, need_notify);
}

bool CanvasContainer::Remove(int sorting_order, bool need_notify) {
  auto found = items_.find(sorting_order);
  if (found == items_.end()) return false;
  // Before the erase, after which the iterator can't be read.
  if (UISystemManager::isValid()) UISystemManager::instance()->rendererList->Remove(found->second.canvas.Get());
  items_.erase(found);
  if (need_notify) onChanged.Emit();
  return true;
}

void CanvasContainer::ChangeSortID(CanvasItem& item, int sort_id) {
  // The removal is silent, so that the move is told once, by Add. It also sets the order to 0,
  // which Add asks for. A canvas without a place gets none here.
  if (Remove(item.canvas.Get(), false)) Add(item, sort_id);
}

void CanvasContainer::MoveFront(int sorting_order) {
  auto found = items_.find(sorting_order);
  if (found == items_.end()) return;
  auto next = std::next(found);
  const int sort_id = sorting_order / sortBlockSize;
  // Already in front: behind 2012, a next key of 3004 is of group 3, not 2.
  if (next == items_.end() || next->first / sortBlockSize != sort_id) return;
  CanvasItem item = std::move(found->second);
  // Taken out before the new order is sought. That leaves at most 248 canvases in the group, so
  // FreeOrder finds a place even if it was full.
  items_.erase(found);
  item.SetSortingOrder(FreeOrder(sort_id));
  items_.emplace(item.SortingOrder(), std::move(item));
  onChanged.Emit();
}

void CanvasContainer::Apply(const CanvasItem& item) {
  CanvasItem* stored = Find(item.SortingOrder());
  if (!stored) return;
  stored->tweenType = item.tweenType;
  stored->blockerType = item.blockerType;
  stored->backCanvasesNoRendering = item.backCanvasesNoRendering;
}

// Looking up.

CanvasItem* CanvasContainer::Find(int sorting_order) {
  auto found = items_.find(sorting_order);
  return found == items_.end() ? nullptr : &found->second;
}

bool CanvasContainer::GetCanvasItem(int sorting_order, CanvasItem& item) const {
  auto found = items_.find(sorting_order);
  // The caller gets a copy.
  item = found == items_.end() ? CanvasItem() : found->second;
  return item.isValid();
}

bool CanvasContainer::GetCanvasItem(std::string_view name, CanvasItem& item) const {
  // The search runs from the back, so of several with one name the rearmost is found.
  auto found = std::ranges::find_if(items_, [&](const auto& entry) { return entry.second.name == name; });
  item = found == items_.end() ? CanvasItem() : found->second;
  return item.isValid();
}

void CanvasContainer::ForEachFromFront(const std::function<bool(const CanvasItem& item)>& action) const {
  for (auto i = items_.rbegin(); i != items_.rend(); ++i) {
    // Entries whose canvas is gone are passed over without ending the walk. The action must not
    // move or remove canvases, as the walk stands on an iterator of the map.
    if (i->second.canvas && i->second.canvasGroup && !action(i->second)) return;
  }
}
