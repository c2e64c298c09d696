/*
 * Maps a sprite's outer texture coordinates onto the raw image, and emits no geometry while its
 * alpha is zero.
 */
#include "ui/images/RawImageEx.h"

#include "engine/draw/Sprite.h"

void RawImageEx::SetUVRect(const engine::Sprite* sprite) {
  if (!sprite) return;
  const engine::Vector4 uv = sprite->OuterUv();
  SetUvRect(engine::Rect::FromMinMax({uv.x, uv.y}, {uv.z, uv.w}));
}

void RawImageEx::OnPopulateMesh(engine::UiMesh& mesh) {
  if (GetColor().a != 0) RawImage::OnPopulateMesh(mesh);
}
