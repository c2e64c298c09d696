#pragma once

#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Signal.h"
#include "ui/root/CanvasItem.h"

// The pool of all canvases. Each stands in one of 32 sort groups, above those that came into it before: canvas K of
// group S has the sorting order S * 1000 + K, and K counts in fours, so that a blocker fits below each.
class CanvasContainer : public engine::Tracked {
 public:
  static constexpr int maxSortingOrder = 31999;
  static constexpr int sortBlockSize = 1000;
  static constexpr int depthStep = 4;
  static constexpr int maxSortId = 32;
  static constexpr int NoGroup = -1; // its user sets the sorting order

  engine::Signal<void()> onChanged; // a canvas came, went or moved

  // A closed canvas for an object, as its UIOnScreen wants it; the caller moves the object there.
  CanvasItem Get(const engine::SceneObject& object, int sort_id, engine::Camera* camera = nullptr,
                 engine::SceneObject* parent = nullptr, bool need_blocker = false);
  CanvasItem Get(std::string_view name, int sort_id, bool is_shown, bool takes_raycasts,
                 UIOnScreen::TweenType tween_type = UIOnScreen::TweenType::None,
                 UIOnScreen::BlockerType blocker_type = UIOnScreen::BlockerType::None, engine::Camera* camera = nullptr,
                 engine::SceneObject* parent = nullptr, bool back_canvases_no_rendering = false);

  // False for a canvas that has its place already, and for a group that there isn't or that is full.
  bool Add(CanvasItem& item, int sort_id);
  bool Remove(engine::Canvas* canvas, bool need_notify = true);
  bool Remove(int sorting_order, bool need_notify = true);
  void ChangeSortID(CanvasItem& item, int sort_id);
  void MoveFront(int sorting_order);
  // Takes over how the canvas opens, and what it wants below it.
  void Apply(const CanvasItem& item);

  // Ends what the canvas shows, and keeps the canvas for its next user.
  void Release(CanvasItem item);
  void Release(int sorting_order);
  void ClearPools();

  // False, with an empty item, when there is none.
  bool GetCanvasItem(int sorting_order, CanvasItem& item) const;
  bool GetCanvasItem(std::string_view name, CanvasItem& item) const;

  // All that stand in a group, the one in front first, until the action answers false.
  void ForEachFromFront(const std::function<bool(const CanvasItem& item)>& action) const;

 private:
  CanvasItem* Find(int sorting_order);
  int FreeOrder(int sort_id);

  std::map<int, CanvasItem> items_; // by sorting order
  std::vector<CanvasItem> pools_;
};
