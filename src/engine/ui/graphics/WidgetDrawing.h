#pragma once

#include <cstdint>
#include <span>
#include <vector>

#include "engine/base/Ref.h"
#include "engine/draw/Material.h"
#include "engine/draw/Mesh.h"
#include "engine/draw/Texture.h"
#include "engine/math/Bounds.h"
#include "engine/math/Color.h"
#include "engine/math/Rect.h"

namespace engine {

// What shaders get of a UiVertex.
struct WidgetVertex {
  Vector3 position;
  Color32 color;
  Vector4 uv0;

  static const std::span<const VertexField> Fields;
};

// The part of a canvas that masks leave, in the canvas's own space.
struct ClipArea {
  Vector4 edges{0};    // left, bottom, right, top
  Vector4 softness{0}; // how far inside each edge the fading reaches

  bool IsSoft() const { return softness != Vector4(0); }
  // Whether something of the place is left.
  bool Shows(const Rect& place) const {
    return edges.x < edges.z && edges.y < edges.w &&
           place.Overlaps(Rect::FromMinMax({edges.x, edges.y}, {edges.z, edges.w}));
  }
  friend bool operator==(const ClipArea&, const ClipArea&) = default;
};

// What a widget hands to its canvas. The canvas multiplies in the tint and the alpha of canvas groups when it draws.
struct WidgetDrawing {
  std::vector<WidgetVertex> vertices; // in the space of the widget
  std::vector<uint32_t> indices;
  Bounds bounds;
  bool usesTexture = true; // false when it shows glyphs only: it then goes with any texture

  Ref<Material> material;
  Ref<Texture> texture;
  Ref<Texture> alphaTexture;
  Color tint = Color::White;
  bool isClipped = false;
  ClipArea clip;

  uint32_t version = 0; // counts the changes
};

} // namespace engine
