/*
 * Fits designed shapes to a widget's size and keeps the result until the size or the data changes.
 * Build first scales all shapes and finds their common outline, then maps texture and colour
 * against that outline.
 */
#include "ui/images/UIMeshProcessData.h"

#include <algorithm>

#include "core/objects/SettingsClass.h"
#include "engine/ui/RectTransform.h"
#include "ui/images/UIMeshUtility.h"

using engine::Rect;
using engine::Vector2;

namespace {

const SettingsClass<UIMeshProcessData> registeredUIMeshProcessData;

// Around all points; empty when there are none.
class Outline {
 public:
  void Add(const Vector2& point) {
    // The first point replaces the initial zeros, which would otherwise pull the origin into the
    // outline.
    min_ = isEmpty_ ? point : glm::min(min_, point);
    max_ = isEmpty_ ? point : glm::max(max_, point);
    isEmpty_ = false;
  }
  Rect Get() const { return Rect::FromMinMax(min_, max_); }

 private:
  bool isEmpty_ = true;
  Vector2 min_{0, 0}, max_{0, 0};
};

} // namespace

void UIMeshProcessData::Draw(engine::UiMesh& mesh, const engine::Color& color, const engine::RectTransform& rect) {
  if (!IsValid()) return;
  const Vector2 size = rect.Size();
  if (isDirty_ || size != builtSize_) Build(size);
  // Build lays the form out from its lower left corner at zero; 200 by 100 with a centred pivot
  // moves by -100, -50.
  AddBuilt(mesh, color, -size * rect.Pivot());
}

void UIMeshProcessData::Build(const Vector2& size) {
  isDirty_ = false;
  builtSize_ = size;
  built_.Clear();

  Outline designed, scaled;
  for (const UIMeshStaticDraw& draw : draws) {
    for (const UIMeshStaticDraw::Vertex& vertex : draw.vertices) designed.Add(vertex.position);
  }
  std::vector<UIMeshDraw> shapes;
  for (const UIMeshStaticDraw& draw : draws) {
    UIMeshDraw& shape = shapes.emplace_back(UIMeshUtility::Scale(draw, designed.Get(), size));
    for (const engine::UiVertex& vertex : shape.vertexList) scaled.Add(Vector2(vertex.position));
  }
  for (UIMeshDraw& shape : shapes) {
    // The order matters: tiling adds vertices that need colours too, and ExcludeTriangle reads the
    // alpha that the gradient step writes.
    UIMeshUtility::CalcVertexUV(shape, scaled.Get());
    UIMeshUtility::CalcVertexGradientColor(shape, scaled.Get());
    UIMeshUtility::ExcludeTriangle(shape);
    std::vector<int32_t> indices;
    for (const auto& part : shape.parts) indices.insert(indices.end(), part.indexList.begin(), part.indexList.end());
    built_.AddVertices(shape.vertexList, indices);
  }
}
