#include "core/views/QelPlatformView.h"

#include <algorithm>
#include <cmath>

#include "engine/device/Screen.h"
#include "engine/objects/SceneObject.h"

using engine::Screen;

void QelPlatformView::SetVisibility(bool isVisible) {
  visibility_ = isVisible;
  if (View()) View()->SetVisibility(isVisible);
}

void QelPlatformView::SetDepth(int32_t newDepth) {
  if (newDepth == depth) return;
  depth = newDepth;
  Restack();
}

float QelPlatformView::Scale() const {
  const engine::Vector2 scales = Screen::Current().Size() / engine::Vector2(manualWidth, manualHeight);
  return std::min(scales.x, scales.y);
}

void QelPlatformView::SetPosition(float x, float y) {
  Object().SetLocalPosition({x, y, Object().LocalPosition().z});
  const engine::Vector2 design = engine::Vector2(manualWidth, manualHeight) * Scale();
  const engine::Vector2 margin = (Screen::Current().Size() - design) * 0.5f;
  SetScreenPosition(std::trunc(x * Scale() + margin.x), std::trunc(margin.y - y * Scale()));
}

void QelPlatformView::SetScreenPosition(float x, float y) {
  screenX = x;
  screenY = y;
  if (View()) View()->SetPosition(int(x), int(y));
}

void QelPlatformView::SetSize(float w, float h) {
  Object().SetLocalScale({w, h, Object().LocalScale().z});
  SetScreenSize(w * Scale(), h * Scale());
}

void QelPlatformView::SetScreenSize(float w, float h) {
  screenW = w;
  screenH = h;
  if (View()) View()->SetSize(int(w), int(h));
}

void QelPlatformView::SetMargins(float left, float top, float right, float bottom) {
  SetScreenPosition(left, top);
  SetScreenSize(float(Screen::Current().width) - left - right, float(Screen::Current().height) - top - bottom);
}

void QelPlatformView::MoveToFront() {
  if (View()) View()->MoveToFront();
}

void QelPlatformView::OnTeardown() {
  std::erase(sViewList, this);
  if (View()) engine::Destroy(&View()->Object());
}

bool QelPlatformView::InitCommonParam(int32_t designWidth, int32_t designHeight, bool show) {
  if (isInit) return false;
  manualWidth = designWidth > 0 ? designWidth : Screen::Current().width;
  manualHeight = designHeight > 0 ? designHeight : Screen::Current().height;
  sViewList.push_back(this);
  SetSize(Object().LocalScale().x, Object().LocalScale().y);
  SetPosition(Object().LocalPosition().x, Object().LocalPosition().y);
  SetVisibility(show);
  Restack();
  isInit = true;
  return true;
}

void QelPlatformView::Restack() {
  std::vector<QelPlatformView*> views = sViewList;
  std::ranges::stable_sort(views, {}, &QelPlatformView::depth);
  for (QelPlatformView* view : views) view->MoveToFront();
}
