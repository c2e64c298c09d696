#pragma once

#include <string>

#include "engine/base/Value.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/RectTransform.h"
#include "ui/root/UIOnScreen.h"

class CanvasScalerEx;
class GraphicRaycasterEx;

// One canvas of the pool, with what its user wants of it. A plain record: the container keeps a copy of its own, which
// CanvasContainer::Apply brings up to date. An empty one does nothing.
struct CanvasItem {
  std::string name;
  engine::Ref<engine::Canvas> canvas;
  engine::Ref<engine::SceneObject> gameObject;
  engine::Ref<engine::RectTransform> transform;
  engine::Ref<CanvasScalerEx> scaler;
  engine::Ref<GraphicRaycasterEx> raycaster;
  engine::Ref<engine::CanvasGroup> canvasGroup; // interactable while the canvas is open
  UIOnScreen::TweenType tweenType = UIOnScreen::TweenType::None;
  UIOnScreen::BlockerType blockerType = UIOnScreen::BlockerType::None;
  bool backCanvasesNoRendering = false;

  bool isValid() const { return bool(canvas); }
  int SortingOrder() const { return canvas ? canvas->sortingOrder : 0; }
  void SetSortingOrder(int order);
  void ChangeSortID(int sort_id);
  void MoveFront();

  // What it shows: its first child.
  engine::SceneObject* GetUI() const;
  engine::SceneObject* InstantiateUI(const engine::SceneObject& original, int sort_id, bool with_open);
  void AttachUI(engine::SceneObject& object, int sort_id, bool with_open);

  // With its motion; the callback runs when that is over. With is_release the canvas then goes back to its pool.
  void OpenUI(const engine::Callback<void()>& on_complete) const;
  void CloseUI(bool is_release, const engine::Callback<void()>& on_complete, bool is_update_blockers = true) const;
  void OpenUIInstant() const { Switch(true); }
  void CloseUIInstant() const { Switch(false); }
  void SetOpenCloseInstant(bool is_open) const;
  void Release();

  // While any canvas opens or closes, none counts as open.
  bool isOpen() const;
  static bool isPlaying();

  // A hidden canvas keeps its place and its state.
  bool visible() const { return gameObject && gameObject->Layer() != 0; }
  void SetVisible(bool is_visible) const;

 private:
  void Switch(bool is_open) const;
};
