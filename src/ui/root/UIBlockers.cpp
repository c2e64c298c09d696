/*
 * Places the blocker sheets by sorting order. Update looks up the front canvas for each kind,
 * moves the matching sheet one order below it and sets the fade targets; FadeColor then has to run
 * as time passes to change the colour sheet. The effect sheet is made by the effect screen, so it
 * may be absent here, and the system sheet is placed once and left alone by Update.
 */
#include "ui/root/UIBlockers.h"

#include "ui/root/Blocker.h"
#include "ui/root/UISystemManager.h"
#include "ui/widgets/ButtonEx.h"

UIBlockers::UIBlockers(UISystemManager& manager) : manager_(manager) {
  clear = Make("ClearBlocker");
  color = Make("ColorBlocker");
  colorGraphic_ = color.gameObject->Get<Blocker>();
  colorGraphic_->expand = 8;
  system = Make("SystemBlocker");
  system.SetSortingOrder(CanvasContainer::maxSortingOrder);
  system.gameObject->Get<ButtonEx>()->clickEventName.clear(); // a tap on it means nothing
}

CanvasItem UIBlockers::Make(const char* name) {
  CanvasItem item = manager_.canvasContainer->Get(name, CanvasContainer::NoGroup, true, true);
  item.gameObject->SetName(name);
  item.gameObject->Add<Blocker>().SetColor({0, 0, 0, 0});
  auto& button = item.gameObject->Add<ButtonEx>();
  button.clickEventName = "BLOCKER";
  button.tweenType = ButtonEx::TweenType::None;
  button.transition = engine::Transition::None;
  // Sheets start inactive; those for canvases are switched on when a target is found.
  item.gameObject->SetActive(false);
  return item;
}

UIBlockers::Targets UIBlockers::GetTargets() const {
  Targets targets;
  int found = 0;
  manager_.canvasContainer->ForEachFromFront([&](const CanvasItem& item) {
    if (!item.canvasGroup->IsInteractable() || !item.visible()) return true;
    const int type = manager_.GetBlockerType(item);
    // The walk starts at the front, so the first canvas of a kind is the topmost and later ones
    // are passed over. A negative type asks for no blocker.
    if (type < 0 || type >= int(targets.size()) || targets[type]) return true;
    targets[type] = item.canvas;
    // Returning false ends the walk once all three kinds are found.
    return ++found < int(targets.size());
  });
  return targets;
}

void UIBlockers::Update(bool is_update_cameras) {
  if (UISystemManager::ignoreUpdateBlocker || !color.canvas) return;
  const Targets targets = GetTargets();
  const auto& [clearTarget, colorTarget, effectTarget] = targets;
  if (clearTarget) clear.SetSortingOrder(clearTarget->sortingOrder - 1);
  clear.gameObject->SetActive(bool(clearTarget));

  // Without a target it stays until it has faded out.
  colorFade.target = colorTarget ? 1 : 0;
  if (colorTarget) {
    color.SetSortingOrder(colorTarget->sortingOrder - 1);
    color.gameObject->SetActive(true);
  }
  UpdateEffect(targets, is_update_cameras);
}

void UIBlockers::UpdateEffect(const Targets& targets, bool is_update_cameras) {
  const auto& target = targets[size_t(UIOnScreen::BlockerType::Effect)];
  // -1 stands for no active effect sheet, so that appearing and vanishing count as changes too.
  const int before = effect.gameObject && effect.gameObject->IsActiveSelf() ? effect.SortingOrder() : -1;
  if (effect.gameObject) {
    if (target) effect.SetSortingOrder(target->sortingOrder - 1);
    effect.gameObject->SetActive(bool(target));
    const int after = target ? effect.SortingOrder() : -1;
    if (after != before) manager_.OnEffectBlockerChanged(before, after);
  }
  manager_.effectScreen->fade.target = target ? 1 : 0;
  // Without a target the cameras are left alone unless asked for, so the canvases stay in the
  // effect picture while it fades out.
  if (target || is_update_cameras) manager_.effectScreen->UpdateCanvasCameras(targets);
}

void UIBlockers::FadeColor(float dt) {
  if (!color.gameObject->IsActiveSelf()) return;
  colorFade.Update(dt);
  engine::Color shown = normalBlockerColor;
  shown.a *= colorFade.now;
  colorGraphic_->SetColor(shown);
  // The sheet goes only after the fade has reached zero, not when its target is lost.
  if (!colorFade.isMoving() && colorFade.target == 0) color.gameObject->SetActive(false);
}

engine::SceneObject* UIBlockers::GetBlockerParent(const engine::SceneObject& blocker) const {
  const engine::Canvas* canvas = engine::Canvas::Above(blocker);
  if (!canvas) return nullptr;
  constexpr int step = CanvasContainer::depthStep;
  CanvasItem above;
  // Rounds down to a full step and goes one up. If the step were 10, a sheet at 29 would give 20
  // and then 30, the canvas it lies just below.
  manager_.canvasContainer->GetCanvasItem(canvas->sortingOrder / step * step + step, above);
  return above.GetUI();
}
