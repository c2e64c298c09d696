#pragma once

#include <vector>

#include "engine/math/Rect.h"
#include "engine/ui/graphics/UiMesh.h"
#include "ui/images/UIMesh.h"

// A part of a form while it is built.
struct UIMeshDraw {
  const UIMeshStaticDraw& source;
  std::vector<engine::UiVertex> vertexList;
  std::vector<UIMeshStaticDraw::Part> parts;
};

// The steps in which a designed form becomes triangles.
namespace UIMeshUtility {

// In the size of the widget, with the lower left corner at the origin; designed is the place of the whole form.
UIMeshDraw Scale(const UIMeshStaticDraw& source, const engine::Rect& designed, engine::Vector2 size);
// Texture coordinates; edges and centre are cut into tiles where the picture is repeated. The bounds are those of the
// whole form.
void CalcVertexUV(UIMeshDraw& draw, const engine::Rect& bounds);
void CalcVertexGradientColor(UIMeshDraw& draw, const engine::Rect& bounds);
// Drops the triangles that the gradient leaves unseen.
void ExcludeTriangle(UIMeshDraw& draw);

} // namespace UIMeshUtility
