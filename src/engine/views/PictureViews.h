/*
 * Declares two views that draw pictures on the overlay through a RawImage. The image is made in
 * OnCreated, so pictures can be set only after that. The views own the textures, while the image
 * is handed a plain pointer.
 */
#pragma once

#include <array>
#include <memory>
#include <string_view>

#include "engine/base/Callback.h"
#include "engine/draw/Picture.h"
#include "engine/draw/Texture.h"
#include "engine/ui/EventHandlers.h"
#include "engine/views/NativeView.h"

namespace engine {

class RawImage;

// A picture that fills its place.
class PictureView : public NativeView {
 public:
  void SetPicture(const Picture& picture);

  void OnCreated() override;

 private:
  Ref<RawImage> image_;
  std::unique_ptr<Texture> texture_;

  COMPONENT(PictureView, NativeView)
};

// A button made of two pictures: the second one shows while it is pressed.
class PictureButtonView : public NativeView,
                          public IPointerDownHandler,
                          public IPointerUpHandler,
                          public IPointerClickHandler {
 public:
  Callback<void()> onClick;

  // The index is 0 for the resting picture and 1 for the pressed one; any other throws. Setting
  // either one brings back the resting look.
  void SetPicture(int index, const Picture& picture);

  void OnCreated() override;
  void OnPointerDown(PointerEventData&) override { Show(1); }
  void OnPointerUp(PointerEventData&) override { Show(0); }
  void OnPointerClick(PointerEventData&) override { onClick(); }

 private:
  void Show(size_t index);

  Ref<RawImage> image_;
  std::array<std::unique_ptr<Texture>, 2> textures_;

  COMPONENT(PictureButtonView, NativeView)
};

} // namespace engine
