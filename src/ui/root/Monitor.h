#pragma once

#include <memory>

#include "core/math/MoveFloat.h"
#include "engine/base/Signal.h"
#include "engine/draw/Camera.h"
#include "ui/images/RawImageEx.h"
#include "ui/root/MonitorSceneContainer.h"

// An image that shows a small 3D scene live, as a character in the frame of a dialog. It has such a scene as long as it
// lives, and draws it only while it is shown; shown and hidden it fades.
class Monitor : public RawImageEx {
 public:
  static inline engine::Signal<void(Monitor&)> onShow;
  static inline engine::Signal<void(Monitor&)> onHide;
  static inline engine::Signal<void(Monitor&)> onDisable;

  // Of the pictures of all monitors.
  static inline float renderTextureSizeRatio = 1; // to the monitor's own size
  static inline engine::TextureFilter renderTextureFilterMode = engine::TextureFilter::Point;

  // Its camera.
  engine::CameraClear clearFlags = engine::CameraClear::Color;
  engine::Color clearColor{0, 0, 0, 1};
  float fieldOfView = 45;
  float nearClipPlane = 0.01f;
  float farClipPlane = 10;
  float positionY = 1;
  float positionZ = -5;
  float rotationX = 0;
  float rotationZ = 0;
  MoveFloat fade{0, 0, 6};

  // Nothing while it is shown, also when it is fading out.
  void Show(bool is_immediate = false);
  // The callback comes when it has faded out. The picture may stand still meanwhile.
  void Hide(engine::Callback<void()> on_complete = nullptr, bool stops_rendering = false);
  void HideImmediate();
  bool isShow() const { return isShow_; }
  bool isFadeAnimPlaying() const { return fade.isMoving(); }

  MonitorItem& GetMonitorItem() { return monitorItem_; } // without a monitor when there were too many
  engine::RenderTexture* renderTexture() const { return renderTexture_.get(); }

  void OnCreated() override;
  void OnObjectEnabled() override;
  void OnObjectDisabled() override;
  void OnTeardown() override;
  void OnLateFrame() override;

 protected:
  UIMaterials::Type GetDefaultShaderType() const override { return UIMaterials::Type::Monitor; }
  virtual std::unique_ptr<engine::RenderTexture> CreateRenderTexture() const;

 private:
  void HideInternal();
  void SetAlpha(float alpha);

  bool isShow_ = false; // survives that it is disabled
  std::unique_ptr<engine::RenderTexture> renderTexture_;
  MonitorItem monitorItem_;
  engine::Callback<void()> onComplete_;

  COMPONENT(Monitor, RawImageEx, clearFlags, clearColor, fieldOfView, nearClipPlane, farClipPlane, positionY, positionZ,
            rotationX, rotationZ)
};
