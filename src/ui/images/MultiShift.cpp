/*
 * Puts recoloured, moved copies of a widget's mesh in front of the original in drawing order, so
 * that the widget itself ends up on top.
 */
#include "ui/images/MultiShift.h"

#include <cmath>

#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/graphics/UiMesh.h"

// Compares with the alpha that the last mesh was built for, so that only a real change costs a
// rebuild.
void MultiShift::OnCanvasGroupChanged() {
  if (engine::CanvasGroup::At(Object()).alpha != canvasGroupAlpha_) SetDirty();
}

// The canvas fades each copy with its group; where they lie over one another they would stay visible for too long.
engine::Color MultiShift::ColorOf(const Data& shift, float groupAlpha) const {
  engine::Color color = shift.color * m_BaseColor;
  // For two copies a group alpha of 0.5 gives 0.0375 + 0.925 * 0.5 = 0.5, for four only about
  // 0.27. At 1 the factor is 1 for any number.
  color.a *= 0.075f * groupAlpha + 0.925f * std::pow(groupAlpha, float(shifts.size()) / 2);
  const auto* graphic = Get<engine::Graphic>();
  if (m_UseGraphicAlpha && graphic) color.a *= graphic->GetColor().a;
  return color;
}

void MultiShift::ModifyMesh(engine::UiMesh& mesh) {
  canvasGroupAlpha_ = engine::CanvasGroup::At(Object()).alpha;
  if (shifts.empty() || canvasGroupAlpha_ <= 0) return;
  // A copy, since the mesh is cleared and then refilled from it.
  const engine::UiMesh widget = mesh;
  mesh.Clear();
  for (const Data& shift : shifts) {
    const engine::Vector3 offset(m_OffsetScale * shift.offset, 0);
    const engine::Color32 color(ColorOf(shift, canvasGroupAlpha_));
    const auto first = size_t(mesh.VertexCount());
    mesh.AddVertices(widget.Vertices(), widget.Indices());
    for (engine::UiVertex& vertex : mesh.Vertices().subspan(first)) {
      vertex.position += offset;
      vertex.color = color;
    }
  }
  mesh.AddVertices(widget.Vertices(), widget.Indices());
}
