/*
 * Rewrites the texture coordinates of a widget's quad so that the picture neither stretches with
 * the rectangle nor turns with it. OnLateFrame compares the angle, the rectangle's size and the
 * picture's size with the stored ones, and marks the mesh dirty only when one differs. ModifyMesh
 * then works from those stored values.
 */
#include "ui/effects/FixedUV.h"

#include <cmath>
#include <vector>

#include "engine/draw/Sprite.h"
#include "engine/draw/Texture.h"
#include "engine/math/Rotations.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/RawImage.h"

void FixedUV::OnCreated() {
  if (!Get<engine::RectTransform>() || !Get<engine::MeshGraphic>()) SetEnabled(false);
}

void FixedUV::OnLateFrame() {
  auto* rectangle = Get<engine::RectTransform>();
  if (!rectangle) return;
  const float angle = glm::radians(engine::ToEuler(Object().Rotation()).z);
  const engine::Vector2 size = rectangle->Size();
  // With a baseSize the picture's own size has no say, so the stored one is used again and can't
  // cause a rebuild.
  const engine::Vector2 image = baseSize != engine::Vector2(0) ? imageSize_ : MeasureImage();
  if (angle == angle_ && size == rectSize_ && image == imageSize_) return;
  angle_ = angle;
  rectSize_ = size;
  imageSize_ = image;
  SetDirty();
}

engine::Vector2 FixedUV::MeasureImage() const {
  if (const auto* image = Get<engine::Image>()) {
    return image->ShownSprite() ? image->ShownSprite()->Size() : engine::Vector2(0);
  }
  const auto* raw = Get<engine::RawImage>();
  const engine::Texture* texture = raw ? raw->GetTexture() : nullptr;
  return texture ? engine::Vector2(texture->Width(), texture->Height()) : engine::Vector2(0);
}

engine::Vector2 FixedUV::Scale() const {
  const engine::Vector2 reference = ReferenceSize();
  // A side of 0 gives 1, which also avoids a division by 0. A rectangle 200 wide with a reference
  // of 100 gives 2: coordinates 0 and 1 move to -0.5 and 1.5 about the centre 0.5, so the quad
  // spans two pictures.
  const auto along = [](float size, float of) { return size > 0 && of > 0 ? size / of : 1; };
  return engine::Vector2(along(rectSize_.x, reference.x), along(rectSize_.y, reference.y)) * uvScale;
}

void FixedUV::ProcessUV(engine::UiVertex& vertex, const engine::Vector2& centre, const engine::Vector2& scale) const {
  const engine::Vector2 from = (engine::Vector2(vertex.uv0) - centre) * Scale() * scale;
  const float cos = std::cos(angle_), sin = std::sin(angle_);
  vertex.uv0.x = uvOffset.x + centre.x + from.x * cos - from.y * sin;
  vertex.uv0.y = uvOffset.y + centre.y + from.x * sin + from.y * cos;
}

// Only the first quad, which is all that simple images have.
void FixedUV::ModifyMesh(engine::UiMesh& mesh) {
  if (ReferenceSize() == engine::Vector2(0)) return;
  std::vector<engine::UiVertex> corners;
  mesh.GetTriangleStream(corners);
  if (corners.empty() || corners.size() % 6 != 0) return;
  // The stream has six vertices a quad in the order 0, 1, 2, 2, 3, 0, so the fourth corner is at
  // index 4.
  engine::UiVertex quad[] = {corners[0], corners[1], corners[2], corners[4]};
  const engine::Vector2 centre{(quad[0].uv0.x + quad[3].uv0.x) / 2, (quad[0].uv0.y + quad[1].uv0.y) / 2};
  for (engine::UiVertex& corner : quad) ProcessUV(corner, centre, {1, 1});
  for (int i = 0; const int corner : {0, 1, 2, 2, 3, 0}) corners[i++] = quad[corner];
  mesh.Clear();
  mesh.AddTriangleStream(corners);
}
