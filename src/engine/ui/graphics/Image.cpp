#include "engine/ui/graphics/Image.h"

#include "engine/draw/Sprite.h"
#include "engine/math/Scalars.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/graphics/SpriteShapes.h"
#include "engine/ui/graphics/UiMesh.h"

namespace engine {

COMPONENT_FIELDS(Image, sprite_, type_, preserveAspect_, fillCenter_, fillAmount_, fillMethod_, fillOrigin_,
                 fillClockwise_, isTold)

void Image::SetSprite(Sprite* sprite) {
  const Sprite* before = ShownSprite();
  sprite_ = sprite;
  OnSpriteChanged(before);
}

void Image::SetOverrideSprite(Sprite* sprite) {
  const Sprite* before = ShownSprite();
  overrideSprite_ = sprite;
  OnSpriteChanged(before);
}

// Sprites of one atlas and size often take turns: no layout for those.
void Image::OnSpriteChanged(const Sprite* before) {
  isTold = true;
  const Sprite* now = ShownSprite();
  if (now == before) return;
  if (!now || !before || now->Size() != before->Size()) SetLayoutDirty();
  SetMaterialDirty();
  SetVerticesDirty();
}

void Image::SetFillAmount(float amount) {
  Change(fillAmount_, Clamp01(amount));
}

// A sprite that lost its texture shows the stand-in.
Texture* Image::MainTexture() const {
  const Sprite* sprite = ShownSprite();
  if (!sprite) return nullptr;
  Texture* texture = sprite->GetTexture();
  return texture ? texture : &Texture::StandIn();
}

LayoutSizes Image::SizesAlong(Axis axis) {
  const Sprite* sprite = ShownSprite();
  if (!sprite) return {};
  bool stretches = type_ == ImageType::Sliced || type_ == ImageType::Tiled;
  float size = stretches ? sprite->Border()[axis] + sprite->Border()[axis + 2] : sprite->Size()[axis];
  return {.preferred = size / sprite->pixelsPerUnit};
}

void Image::OnPopulateMesh(UiMesh& mesh) {
  Color32 color(GetColor());
  Rect rect = PixelAdjustedRect();
  const Sprite* sprite = ShownSprite();
  if (sprite && (type_ == ImageType::Sliced || type_ == ImageType::Tiled)) {
    AddBorderedSprite(mesh, *sprite, rect, color, type_ == ImageType::Tiled, fillCenter_);
    return;
  }
  Rect place = sprite ? PlaceOfSprite(*sprite, preserveAspect_, Rectangle().Pivot(), rect) : rect;
  Vector4 uv = sprite ? sprite->OuterUv() : Vector4(0, 0, 1, 1);
  if (type_ == ImageType::Filled) {
    AddFilled(mesh, place, uv, color, {fillMethod_, fillOrigin_, fillClockwise_, fillAmount_});
  } else {
    mesh.AddQuad(place, uv, color);
  }
}

} // namespace engine
