/*
 * Borrows a scene from the container when created and gives it back at teardown. Show points the
 * scene's camera at a texture made on demand, and the late step moves the alpha towards the fade
 * target until HideImmediate ends the show. Disabling frees the texture but keeps the shown flag,
 * from which enabling starts the picture again.
 */
#include "ui/root/Monitor.h"

#include <algorithm>
#include <utility>

#include "engine/device/Clock.h"
#include "engine/ui/RectTransform.h"
#include "ui/root/UISystemManager.h"

void Monitor::OnCreated() {
  RawImageEx::OnCreated();
  if (!UISystemManager::isValid()) return;
  monitorItem_ = UISystemManager::instance()->monitorSceneContainer->Get(*this);
  if (monitorItem_.isValid()) {
    monitorItem_.rootObject->SetActive(true);
  } else {
    SetEnabled(false);
  }
}

void Monitor::OnObjectEnabled() {
  RawImageEx::OnObjectEnabled();
  if (monitorItem_.rootObject) monitorItem_.rootObject->SetActive(true);
  HideInternal();
  // The flag is cleared first because Show returns at once while it is set.
  if (std::exchange(isShow_, false)) Show(true);
}

void Monitor::OnObjectDisabled() {
  RawImageEx::OnObjectDisabled();
  // A pending callback is dropped here, not run.
  onComplete_ = nullptr;
  HideInternal();
  if (monitorItem_.rootObject) monitorItem_.rootObject->SetActive(false);
  // The camera must let go of the texture before the next line frees it.
  if (monitorItem_.camera) monitorItem_.camera->target = nullptr;
  renderTexture_.reset();
  onDisable.Emit(*this);
}

void Monitor::OnTeardown() {
  RawImageEx::OnTeardown();
  if (UISystemManager::isValid()) UISystemManager::instance()->monitorSceneContainer->Release(monitorItem_);
}

std::unique_ptr<engine::RenderTexture> Monitor::CreateRenderTexture() const {
  const engine::Vector2 size = Rectangle().Size() * renderTextureSizeRatio;
  // At least one pixel each way, also for an empty rectangle.
  auto texture = std::make_unique<engine::RenderTexture>(std::max(1, int(size.x)), std::max(1, int(size.y)));
  texture->SetFilter(renderTextureFilterMode);
  return texture;
}

void Monitor::Show(bool is_immediate) {
  if (!monitorItem_.isValid() || std::exchange(isShow_, true)) return;
  if (!renderTexture_) renderTexture_ = CreateRenderTexture();
  monitorItem_.camera->target = renderTexture_.get();
  monitorItem_.camera->SetEnabled(true);
  SetTexture(renderTexture_.get());
  fade.target = 1;
  if (is_immediate) {
    // Just short of the target, so the fade still counts as moving and the late step sets the
    // alpha within this call.
    fade.now = 59 / 60.0f;
    OnLateFrame();
  }
  onShow.Emit(*this);
}

void Monitor::Hide(engine::Callback<void()> on_complete, bool stops_rendering) {
  if (!monitorItem_.isValid()) return;
  if (stops_rendering) monitorItem_.camera->SetEnabled(false);
  fade.target = 0;
  onComplete_ = std::move(on_complete);
  if (fade.isMoving()) return; // the late step ends it
  // Reached when Hide follows Show before the first late step: the fade is still at 0 and its
  // target is 0 again, so no late step would end it.
  if (isShow_) return HideImmediate();
  std::exchange(onComplete_, nullptr)();
}

void Monitor::HideImmediate() {
  if (!monitorItem_.isValid() || !std::exchange(isShow_, false)) return;
  HideInternal();
  // The member is emptied before the call, so a callback that hides again does not have its new
  // one wiped.
  std::exchange(onComplete_, nullptr)();
  onHide.Emit(*this);
}

void Monitor::HideInternal() {
  SetAlpha(0);
  fade.now = fade.target = 0;
  if (monitorItem_.camera) monitorItem_.camera->SetEnabled(false);
  SetTexture(nullptr);
}

void Monitor::SetAlpha(float alpha) {
  engine::Color color = GetColor();
  color.a = alpha;
  SetColor(color);
}

void Monitor::OnLateFrame() {
  if (!fade.isMoving()) return;
  SetAlpha(fade.Update(engine::Clock::Current().UnscaledFrameTime()));
  if (fade.now == 0 && fade.target == 0) HideImmediate();
}
