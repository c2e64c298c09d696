/*
 * Draws a list of sprites as one mesh, a quad for each visible one, placed from the widget's
 * centre and tinted with both the widget's colour and its own.
 */
#include "ui/images/MultiImage.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/ui/graphics/UiMesh.h"

namespace {

// Turns each corner around the center: at 90 degrees an offset of (1, 0) becomes (0, 1).
void Turn(std::span<engine::UiVertex> corners, const engine::Vector2& center, int degrees) {
  const float angle = float(degrees) * std::numbers::pi_v<float> / 180;
  const float sin = std::sin(angle), cos = std::cos(angle);
  for (engine::UiVertex& corner : corners) {
    const engine::Vector2 from = engine::Vector2(corner.position) - center;
    corner.position.x = center.x + from.x * cos - from.y * sin;
    corner.position.y = center.y + from.x * sin + from.y * cos;
  }
}

} // namespace

// The first sprite's texture stands for all, so a sprite from another texture would show the wrong
// picture.
engine::Texture* MultiImage::MainTexture() const {
  const auto shown = std::ranges::find_if(images, [](const ImageData& image) { return bool(image.sprite); });
  return shown == images.end() ? nullptr : shown->sprite->GetTexture();
}

void MultiImage::OnPopulateMesh(engine::UiMesh& mesh) {
  if (GetColor().a <= 0) return;
  const engine::Vector2 center = PixelAdjustedRect().Center();
  const bool hasExtras = extras.size() == images.size();
  for (size_t i = 0; i < images.size(); i++) {
    const ImageData& image = images[i];
    if (image.color.a <= 0 || !image.sprite || (hasExtras && extras[i].isInvisible)) continue;
    engine::Rect place = image.rect;
    place.x += center.x;
    place.y += center.y;
    mesh.AddQuad(place, image.sprite->OuterUv(), engine::Color32(GetColor() * image.color));
    // The last four vertices are the quad just added, so this has to follow AddQuad directly.
    if (hasExtras && extras[i].angle != 0) Turn(mesh.Vertices().last(4), place.Center(), extras[i].angle);
  }
}
