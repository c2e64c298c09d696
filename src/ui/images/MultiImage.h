#pragma once

#include <vector>

#include "ui/images/ImageEx.h"

// Several pictures of one texture in a single widget: the segments of a gauge, the digits of a number. Whoever changes
// them calls SetVerticesDirty, and SetMaterialDirty with another texture.
class MultiImage : public ImageEx {
 public:
  struct ImageData {
    engine::Ref<engine::Sprite> sprite;
    engine::Rect rect; // from the centre of the widget
    engine::Color color = engine::Color::White;

    DESCRIBE(ImageData, sprite, rect, color)
  };
  std::vector<ImageData> images;

  struct ExtraData {
    bool isInvisible = false;
    int32_t angle = 0; // in degrees, counter-clockwise around its own centre

    DESCRIBE(ExtraData, isInvisible, angle)
  };
  std::vector<ExtraData> extras; // one for each image; they count for nothing while there are more or fewer

 protected:
  engine::Texture* MainTexture() const override;
  void OnPopulateMesh(engine::UiMesh& mesh) override;

  COMPONENT(MultiImage, ImageEx, images, extras)
};
