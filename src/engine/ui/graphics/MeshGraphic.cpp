#include "engine/ui/graphics/MeshGraphic.h"

#include <utility>

#include "engine/ui/Canvas.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/graphics/MeshEffect.h"
#include "engine/ui/graphics/UiMesh.h"

namespace engine {
namespace {

constexpr VertexField fields[] = {
    {VertexPart::Position, VertexFormat::Float3, offsetof(WidgetVertex, position)},
    {VertexPart::Color, VertexFormat::Color32, offsetof(WidgetVertex, color)},
    {VertexPart::Uv0, VertexFormat::Float4, offsetof(WidgetVertex, uv0)},
};

} // namespace

const std::span<const VertexField> WidgetVertex::Fields = fields;

// Material

Material& MeshGraphic::StandardMaterial() {
  static Material& material = *new Material("Widget"); // as long as the process lives
  return material;
}

void MeshGraphic::SetMaterial(Material* material) {
  if (material_.Get() == material) return;
  material_ = material;
  SetMaterialDirty();
}

void MeshGraphic::SetAlphaTexture(Texture* texture) {
  alphaTexture_ = texture;
  Change(drawing_.alphaTexture, texture);
}

void MeshGraphic::UpdateMaterial() {
  Change(drawing_.material, GetModifiedMaterial(GetMaterial()));
  Change(drawing_.texture, MainTexture());
  Change(drawing_.alphaTexture, alphaTexture_);
}

void MeshGraphic::SetClipRect(const Rect& onCanvas, bool valid) {
  Change(drawing_.isClipped, valid);
  Change(drawing_.clip.edges, Vector4(onCanvas.Min(), onCanvas.Max()));
}

// Mesh

Rect MeshGraphic::PixelAdjustedRect() const {
  Canvas* canvas = GetCanvas();
  return canvas ? canvas->PixelAdjusted(Rectangle()) : Rectangle().LocalRect();
}

void MeshGraphic::OnPopulateMesh(UiMesh& mesh) {
  mesh.AddQuad(PixelAdjustedRect(), {0, 0, 1, 1}, Color32(GetColor()));
}

void MeshGraphic::UpdateGeometry() {
  static UiMesh kept; // its memory serves all widgets
  UiMesh mesh = std::exchange(kept, {});
  OnPopulateMesh(mesh);
  for (size_t i = 0; i < Object().Components().size(); i++) { // an effect may add components
    Component& component = *Object().Components()[i];
    auto* effect = component.IsRunning() ? component.As<IMeshModifier>() : nullptr;
    if (effect) RunCaught(component.MyClass().name, [&] { effect->ModifyMesh(mesh); });
  }
  TakeMesh(mesh);
  mesh.Clear();
  kept = std::move(mesh);
}

void MeshGraphic::TakeMesh(const UiMesh& mesh) {
  drawing_.version++;
  drawing_.vertices.clear();
  drawing_.indices.clear();
  drawing_.bounds = {};
  drawing_.usesTexture = false;
  if (mesh.IsEmpty()) return;

  drawing_.vertices.reserve(mesh.Vertices().size());
  Vector3 min = mesh.Vertices()[0].position, max = min;
  for (const UiVertex& vertex : mesh.Vertices()) {
    drawing_.vertices.push_back({vertex.position, vertex.color, vertex.uv0});
    drawing_.usesTexture |= vertex.uv0.z != UiVertex::ShowsGlyph;
    min = glm::min(min, vertex.position);
    max = glm::max(max, vertex.position);
  }
  drawing_.bounds = Bounds::FromMinMax(min, max);

  auto isThere = [&](int32_t index) { return uint32_t(index) < drawing_.vertices.size(); };
  std::span<const int32_t> indices = mesh.Indices();
  drawing_.indices.reserve(indices.size());
  for (size_t i = 0; i + 2 < indices.size(); i += 3) {
    int32_t a = indices[i], b = indices[i + 1], c = indices[i + 2];
    if (!isThere(a) || !isThere(b) || !isThere(c)) continue;
    drawing_.indices.insert(drawing_.indices.end(), {uint32_t(a), uint32_t(b), uint32_t(c)});
  }
}

} // namespace engine
