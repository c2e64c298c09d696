/*
 * Resizes a widget late in each frame so that it covers its parent without distortion.
 */
#include "ui/images/AspectRatioFitter.h"

#include "engine/draw/Sprite.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/graphics/Image.h"

void AspectRatioFitter::OnLateFrame() {
  const auto* image = Get<engine::Image>();
  const engine::RectTransform* parent = Rectangle().Parent();
  if ((image && !image->GetSprite()) || !parent) return;
  const engine::Vector2 own = image ? image->GetSprite()->Size() : Rectangle().Size(), whole = parent->Size();
  if (own.x <= 0 || own.y <= 0) return;
  // The larger ratio wins: 100 x 50 in 200 x 200 takes 4 and becomes 400 x 200.
  const engine::Vector2 size = own * std::max(whole.x / own.x, whole.y / own.y);
  if (Rectangle().Size() == size) return;
  Rectangle().SetSize(engine::AxisX, size.x);
  Rectangle().SetSize(engine::AxisY, size.y);
}
