/*
 * Each view adds its RawImage when it is created; a picture set later becomes a texture that the
 * view owns and the image points to.
 */
#include "engine/views/PictureViews.h"

#include "engine/ui/graphics/RawImage.h"

namespace engine {

void PictureView::OnCreated() {
  NativeView::OnCreated();
  image_ = &Object().Add<RawImage>();
}

void PictureView::SetPicture(const Picture& picture) {
  texture_ = std::make_unique<Texture>(picture);
  image_->SetTexture(texture_.get());
}

void PictureButtonView::OnCreated() {
  NativeView::OnCreated();
  image_ = &Object().Add<RawImage>();
}

void PictureButtonView::SetPicture(int index, const Picture& picture) {
  textures_.at(size_t(index)) = std::make_unique<Texture>(picture);
  Show(0);
}

void PictureButtonView::Show(size_t index) {
  // With only picture 0 set, a press asks for 1 and gets 1 - 1 = 0.
  if (!textures_[index]) index = 1 - index;
  image_->SetTexture(textures_[index].get());
}

} // namespace engine
