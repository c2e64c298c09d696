#include "engine/ui/graphics/RawImage.h"

#include "engine/ui/graphics/UiMesh.h"

namespace engine {

void RawImage::SetTexture(Texture* texture) {
  if (texture_.Get() == texture) return;
  if (!texture_ != !texture) SetVerticesDirty(); // some draw nothing without
  texture_ = texture;
  SetMaterialDirty();
}

void RawImage::SetUvRect(const Rect& part) {
  if (UvRect() == part) return;
  uvCorner_ = part.Min();
  uvSize_ = part.Size();
  SetVerticesDirty();
}

void RawImage::OnPopulateMesh(UiMesh& mesh) {
  mesh.AddQuad(PixelAdjustedRect(), {uvCorner_, uvCorner_ + uvSize_}, Color32(GetColor()));
}

} // namespace engine
