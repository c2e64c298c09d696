#pragma once

#include <array>

#include "core/views/QelPlatformView.h"
#include "engine/base/Callback.h"
#include "engine/math/Rect.h"
#include "engine/views/PictureViews.h"

// A button above the game's screen, made of two pictures.
class QelButtonView : public QelPlatformView {
 public:
  static constexpr int TEXTURE_ARRAY_NUM = 2;

  std::array<std::shared_ptr<const engine::Picture>, TEXTURE_ARRAY_NUM> textureArray;
  std::array<engine::Rect, TEXTURE_ARRAY_NUM> textureRectArray; // how much of each is shown; 0 for all
  engine::Callback<void()> cbClick;
  engine::Ref<engine::PictureButtonView> pluginObject;

  // False when it was initialised before.
  virtual bool Init();
  virtual bool InitAndSettings(const std::vector<std::shared_ptr<const engine::Picture>>& pictures,
                               const std::vector<engine::Rect>& rectangles, int32_t designWidth, int32_t designHeight,
                               bool show);
  virtual void OnClick() { cbClick(); }
  void OnFirstFrame() override { Init(); }

 protected:
  engine::NativeView* View() const override { return pluginObject.Get(); }

  COMPONENT(QelButtonView, QelPlatformView)
};

// A picture above the game's screen.
class QelImageView : public QelPlatformView {
 public:
  std::shared_ptr<const engine::Picture> texture;
  engine::Rect textureRect; // how much of it is shown; all of it when zero
  engine::Ref<engine::PictureView> pluginObject;

  // False when it was initialised before.
  virtual bool Init() { return InitAndSettings(texture, textureRect, manualWidth, manualHeight, true); }
  virtual bool InitAndSettings(const std::shared_ptr<const engine::Picture>& picture, const engine::Rect& rectangle,
                               int32_t designWidth, int32_t designHeight, bool show);
  void OnFirstFrame() override { Init(); }

 protected:
  engine::NativeView* View() const override { return pluginObject.Get(); }

  COMPONENT(QelImageView, QelPlatformView)
};
