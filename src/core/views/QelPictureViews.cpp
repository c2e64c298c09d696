#include "core/views/QelPictureViews.h"

#include <algorithm>

namespace {

// From its lower left corner; never more than there is.
engine::Picture Part(const engine::Picture& picture, const engine::Rect& rectangle) {
  const auto length = [](float wanted, int whole) { return wanted >= 1 ? std::min(int(wanted), whole) : whole; };
  engine::Picture part{length(rectangle.width, picture.width), length(rectangle.height, picture.height), {}};
  for (int y = 0; y < part.height; y++) {
    const auto row = picture.pixels.begin() + y * picture.width;
    part.pixels.insert(part.pixels.end(), row, row + part.width);
  }
  return part;
}

} // namespace

bool QelButtonView::Init() {
  return InitAndSettings({textureArray.begin(), textureArray.end()}, {textureRectArray.begin(), textureRectArray.end()},
                         manualWidth, manualHeight, true);
}

bool QelButtonView::InitAndSettings(const std::vector<std::shared_ptr<const engine::Picture>>& pictures,
                                    const std::vector<engine::Rect>& rectangles, int32_t designWidth,
                                    int32_t designHeight, bool show) {
  if (isInit) return false;
  std::copy_n(pictures.begin(), std::min(pictures.size(), textureArray.size()), textureArray.begin());
  std::copy_n(rectangles.begin(), std::min(rectangles.size(), textureRectArray.size()), textureRectArray.begin());
  pluginObject = &engine::NativeView::Create<engine::PictureButtonView>(Object().Name());
  pluginObject->onClick = {this, &QelButtonView::OnClick};
  for (int i = 0; i < TEXTURE_ARRAY_NUM; i++) {
    if (textureArray[i]) pluginObject->SetPicture(i, Part(*textureArray[i], textureRectArray[i]));
  }
  return InitCommonParam(designWidth, designHeight, show);
}

bool QelImageView::InitAndSettings(const std::shared_ptr<const engine::Picture>& picture, const engine::Rect& rectangle,
                                   int32_t designWidth, int32_t designHeight, bool show) {
  if (isInit) return false;
  texture = picture;
  textureRect = rectangle;
  pluginObject = &engine::NativeView::Create<engine::PictureView>(Object().Name());
  if (texture) pluginObject->SetPicture(Part(*texture, textureRect));
  return InitCommonParam(designWidth, designHeight, show);
}
