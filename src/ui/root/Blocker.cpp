/*
 * Draws its rectangle as one plain quad, widened on every side: with expand 10, a width of 100
 * becomes 120.
 */
#include "ui/root/Blocker.h"

#include "engine/ui/graphics/UiMesh.h"
#include "ui/root/UIMaterials.h"

engine::Material* Blocker::DefaultMaterial() const {
  engine::Material* material = UIMaterials::Get(UIMaterials::Type::SolidColor, false, UIMaterials::Type::SolidColor);
  return material ? material : MeshGraphic::DefaultMaterial();
}

void Blocker::OnPopulateMesh(engine::UiMesh& mesh) {
  // A fully clear sheet adds no quad.
  if (GetColor().a <= 0) return;
  engine::Rect place = PixelAdjustedRect();
  place = {place.x - expand, place.y - expand, place.width + 2 * expand, place.height + 2 * expand};
  mesh.AddQuad(place, engine::Vector4(0), engine::Color32(GetColor()));
}
