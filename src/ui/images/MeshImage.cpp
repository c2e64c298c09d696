/*
 * Fills an image's mesh through its drawer, or through its mesh data if it has no drawer; with
 * neither, the mesh gets nothing.
 */
#include "ui/images/MeshImage.h"

#include "engine/ui/RectTransform.h"

template <class ImageClass>
void MeshImageOf<ImageClass>::OnPopulateMesh(engine::UiMesh& mesh) {
  const engine::Color& color = this->GetColor();
  if (color.a == 0) return;
  if (IMeshDrawer* drawer = drawer_ ? drawer_.Get() : meshData.Get()) drawer->Draw(mesh, color, this->Rectangle());
}

// The template's body is visible only here, so each base class in use needs such a line to link.
template class MeshImageOf<SplitAlphaImage>;
template class MeshImageOf<SplitAlphaRawImage>;
