/*
 * Puts the widgets that are sorted with a canvas into one mesh and hands the draw list one item
 * for each batch. AddTo compares version numbers with those of the last plan; after a change,
 * PlanBatches renews the matrices, tints and batches, and FillMesh then writes vertices, indices
 * and calls from them. The items point into the calls, which therefore stay in place between
 * fillings.
 */
#include "engine/ui/graphics/CanvasDrawing.h"

#include <algorithm>
#include <utility>

#include "engine/draw/Camera.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Layout.h"
#include "engine/ui/graphics/GlyphTextures.h"
#include "engine/ui/graphics/MeshGraphic.h"
#include "engine/ui/graphics/ScreenCamera.h"

namespace engine {
namespace {

// Whatever a material says: on a canvas things are drawn in the order of its widgets.
constexpr int canvasQueue = 3000;

uint8_t Times(uint8_t channel, float factor) {
  // Adding 0.5 rounds to the nearest value: 255 * 0.5 gives 128. The clamp catches tints above 1.
  return uint8_t(std::clamp(channel * factor + 0.5f, 0.0f, 255.0f));
}

} // namespace

void CanvasDrawing::AddTo(DrawList& list) {
  // A canvas that is sorted with another one adds nothing itself.
  if (&canvas_.Sorting() != &canvas_ || !canvas_.IsShown()) return;
  const Camera* camera = canvas_.GetCamera();
  if (&list.GetCamera() != (camera ? camera : ScreenCamera::Current())) return;
  if (camera && !list.Sees(canvas_.Object().Layer())) return;
  if (HasChanged()) {
    PlanBatches();
    FillMesh();
  }
  // Comes after the widgets' drawings were read, so that glyphs added to the atlas by then are in
  // the textures before the items are drawn.
  GlyphTextures::Update();

  DrawItem item;
  item.mesh = mesh_.get();
  item.objectToWorld = canvas_.Object().LocalToWorld();
  item.sortingLayer = canvas_.sortingLayer;
  item.sortingOrder = canvas_.sortingOrder;
  item.queue = canvasQueue;
  item.distance = canvas_.PlaneDistance();
  for (Call& call : calls_) {
    // Done for each list, not only when the mesh is filled, because the material's keywords may
    // change in between.
    call.SetKeywords();
    item.part = call.part;
    item.material = call.material.Get();
    item.properties = &call.properties;
    item.keywords = &call.keywords;
    list.Add(item);
  }
}

// What changed

bool CanvasDrawing::HasChanged() {
  Layout::Flush(); // its hooks may change the widgets
  uint32_t version = canvas_.GraphicsVersion();
  // Checked before the widgets are looked at: the list holds plain pointers, which may be followed
  // only while this version stands.
  if (graphicsVersion_ != version) {
    graphicsVersion_ = version;
    ListWidgets();
    return true;
  }
  return std::ranges::any_of(widgets_, [](const Widget& widget) {
    return widget.drawingVersion != widget.graphic->Drawing().version ||
           widget.placementVersion != widget.graphic->Object().PlacementVersion();
  });
}

void CanvasDrawing::ListWidgets() {
  widgets_.clear();
  for (Graphic* graphic : canvas_.Graphics()) {
    // A placement version of 0 marks a widget that was not planned yet.
    if (auto* drawn = graphic->As<MeshGraphic>()) widgets_.push_back({drawn, 0, 0, {}, {}});
  }
}

// Batches

void CanvasDrawing::PlanBatches() {
  plan_.Clear();
  // The mesh is kept in the canvas's own space, and AddTo supplies the matrix that leads to the
  // world.
  Matrix4 worldToCanvas = inverse(canvas_.Object().LocalToWorld());
  for (size_t i = 0; i < widgets_.size(); i++) {
    Widget& widget = widgets_[i];
    const WidgetDrawing& drawing = widget.graphic->Drawing();
    uint32_t placedAt = std::exchange(widget.placementVersion, widget.graphic->Object().PlacementVersion());
    // A newly listed widget has no earlier place, so it doesn't count as moved.
    bool hasMoved = placedAt != 0 && placedAt != widget.placementVersion;
    if (hasMoved && canvas_.Root().isPixelPerfect) widget.graphic->SetVerticesDirty(); // it finds its pixels anew
    // Both versions are stored before the widget can be skipped below; otherwise a hidden one
    // would look changed at each drawing and the mesh would be filled every time.
    widget.drawingVersion = drawing.version;
    widget.tint = drawing.tint;
    widget.tint.a *= widget.graphic->GroupAlpha();
    if (drawing.indices.empty() || widget.tint.a <= 0) continue;

    widget.toCanvas = worldToCanvas * widget.graphic->Object().LocalToWorld();
    Bounds bounds = drawing.bounds.Transformed(widget.toCanvas);
    Rect place = Rect::FromMinMax(Vector2(bounds.Min()), Vector2(bounds.Max()));
    // A widget wholly outside its clip area is left out, so it neither costs vertices nor
    // separates the batches of others.
    if (!drawing.isClipped || drawing.clip.Shows(place)) plan_.Add(i, drawing, place);
  }
}

void CanvasDrawing::FillMesh() {
  std::span<const BatchPlan::Batch> batches = plan_.Batches();
  // Counts first, because AddToMesh writes by position and relies on both arrays being large
  // enough.
  size_t vertexCount = 0, indexCount = 0;
  for (const BatchPlan::Batch& batch : batches) {
    for (size_t widget : batch.widgets) {
      vertexCount += widgets_[widget].graphic->Drawing().vertices.size();
      indexCount += widgets_[widget].graphic->Drawing().indices.size();
    }
  }
  vertices_.resize(vertexCount);
  indices_.resize(indexCount);
  calls_.resize(batches.size());
  // The old mesh may stay as it is, since without calls nothing draws it.
  if (calls_.empty()) return;

  End end;
  for (size_t i = 0; i < calls_.size(); i++) {
    uint32_t first = end.index;
    for (size_t widget : batches[i].widgets) AddToMesh(widgets_[widget], end);
    // The first index and the count: batches of 6 and 12 indices become {0, 6} and {6, 12}.
    calls_[i].part = {first, end.index - first};
    PrepareCall(calls_[i], batches[i]);
  }
  if (!mesh_) mesh_ = std::make_unique<Mesh>(MeshUse::Changes);
  mesh_->SetVertices(vertices_);
  mesh_->SetIndices(indices_);
}

void CanvasDrawing::AddToMesh(const Widget& widget, End& end) {
  const WidgetDrawing& drawing = widget.graphic->Drawing();
  // Must come before the vertices are added, while end.vertex is still the widget's first one.
  // After 4 earlier vertices, the indices 0, 1, 2 become 4, 5, 6.
  for (uint32_t index : drawing.indices) indices_[end.index++] = end.vertex + index;

  const Color& tint = widget.tint;
  bool isTinted = tint != Color::White;
  Vector3 x(widget.toCanvas[0]), y(widget.toCanvas[1]), z(widget.toCanvas[2]), origin(widget.toCanvas[3]);
  for (const WidgetVertex& vertex : drawing.vertices) {
    const auto& [position, color, uv0] = vertex;
    WidgetVertex& added = vertices_[end.vertex++];
    added = {origin + x * position.x + y * position.y + z * position.z, color, uv0};
    if (!isTinted) continue;
    // The tint goes into the vertices, so widgets of different tints can share a batch.
    added.color = {Times(color.r, tint.r), Times(color.g, tint.g), Times(color.b, tint.b), Times(color.a, tint.a)};
  }
}

void CanvasDrawing::PrepareCall(Call& call, const BatchPlan::Batch& batch) {
  static const int mainTexture = PropertyId("_MainTex"), alphaTexture = PropertyId("_AlphaTex"),
                   clipRect = PropertyId("_ClipRect"), clipRectSoft = PropertyId("_ClipRectSoft");
  call.material = batch.material;
  call.isClipped = batch.isClipped;
  call.isSoft = batch.isClipped && batch.clip.IsSoft();
  call.hasAlphaTexture = batch.alphaTexture != nullptr;
  // Calls are reused from one filling to the next and would otherwise keep textures of an earlier
  // batch.
  call.properties.Clear();
  if (batch.texture) call.properties.SetTexture(mainTexture, batch.texture);
  if (batch.alphaTexture) call.properties.SetTexture(alphaTexture, batch.alphaTexture);
  if (call.isClipped) call.properties.SetVector(clipRect, batch.clip.edges);
  if (call.isSoft) {
    // The lower bound avoids a division by zero on a side without softness: a width of 10 gives a
    // slope of 0.1, and a width of 0 gives 1000.
    Vector4 widths = max(batch.clip.softness, Vector4(0.001f));
    call.properties.SetVector(clipRectSoft, Vector4(-1, -1, 1, 1) / widths);
  }
}

void CanvasDrawing::Call::SetKeywords() {
  static const int splitAlpha = PropertyId("SPLIT_ALPHA"), clipping = PropertyId("CLIPPING"),
                   softClipping = PropertyId("SOFT_CLIPPING");
  // Starts from the material's set each time, so nothing set for an earlier drawing lingers.
  keywords = material ? material->Keywords() : KeywordSet();
  if (hasAlphaTexture) keywords.Set(splitAlpha, true);
  if (isClipped) keywords.Set(clipping, true);
  if (isSoft) keywords.Set(softClipping, true);
}

} // namespace engine
