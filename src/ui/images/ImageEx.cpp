/*
 * Skips building the mesh while the colour's alpha is exactly 0.
 */
#include "ui/images/ImageEx.h"

void ImageEx::OnPopulateMesh(engine::UiMesh& mesh) {
  if (GetColor().a != 0) Image::OnPopulateMesh(mesh);
}
