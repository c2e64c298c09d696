#include "engine/ui/graphics/CanvasDrawing.h"

#include <algorithm>

#include "engine/draw/Camera.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/graphics/GlyphTextures.h"
#include "engine/ui/graphics/MeshGraphic.h"

namespace engine {
namespace {

// Whatever a material says: on a canvas things are drawn in the order of its widgets.
constexpr int canvasQueue = 3000;

uint8_t Times(uint8_t channel, float factor) {
  return uint8_t(std::clamp(channel * factor + 0.5f, 0.0f, 255.0f));
}

} // namespace

void CanvasDrawing::AddTo(DrawList& list) {
  if (&canvas_.Sorting() != &canvas_ || !canvas_.IsShown()) return;
  if (canvas_.GetCamera() != &list.GetCamera() || !list.Sees(canvas_.Object().Layer())) return;
  if (HasChanged()) {
    PlanBatches();
    FillMesh();
  }
  GlyphTextures::Update();

  DrawItem item;
  item.mesh = mesh_.get();
  item.objectToWorld = canvas_.Object().LocalToWorld();
  item.sortingLayer = canvas_.sortingLayer;
  item.sortingOrder = canvas_.sortingOrder;
  item.queue = canvasQueue;
  item.distance = canvas_.PlaneDistance();
  for (Call& call : calls_) {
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
  uint32_t version = canvas_.GraphicsVersion();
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
    if (auto* drawn = graphic->As<MeshGraphic>()) widgets_.push_back({drawn, 0, 0, {}, {}});
  }
}

// Batches

void CanvasDrawing::PlanBatches() {
  plan_.Begin(canvas_.Rectangle().LocalRect());
  Matrix4 worldToCanvas = inverse(canvas_.Object().LocalToWorld());
  for (size_t i = 0; i < widgets_.size(); i++) {
    Widget& widget = widgets_[i];
    const WidgetDrawing& drawing = widget.graphic->Drawing();
    widget.drawingVersion = drawing.version;
    widget.placementVersion = widget.graphic->Object().PlacementVersion();
    widget.tint = drawing.tint;
    widget.tint.a *= widget.graphic->GroupAlpha();
    if (drawing.indices.empty() || widget.tint.a <= 0) continue;

    widget.toCanvas = worldToCanvas * widget.graphic->Object().LocalToWorld();
    Bounds bounds = drawing.bounds.Transformed(widget.toCanvas);
    Rect place = Rect::FromMinMax(Vector2(bounds.Min()), Vector2(bounds.Max()));
    if (!drawing.isClipped || drawing.clip.Shows(place)) plan_.Add(i, drawing, place);
  }
}

void CanvasDrawing::FillMesh() {
  vertices_.clear();
  indices_.clear();
  calls_.resize(plan_.Batches().size());
  for (size_t i = 0; i < calls_.size(); i++) {
    const BatchPlan::Batch& batch = plan_.Batches()[i];
    auto first = uint32_t(indices_.size());
    for (size_t widget : batch.widgets) AddVertices(widgets_[widget]);
    calls_[i].part = {first, uint32_t(indices_.size()) - first};
    PrepareCall(calls_[i], batch);
  }
  if (calls_.empty()) return;
  if (!mesh_) mesh_ = std::make_unique<Mesh>(MeshUse::Changes);
  mesh_->SetVertices(vertices_);
  mesh_->SetIndices(indices_);
}

void CanvasDrawing::AddVertices(const Widget& widget) {
  const WidgetDrawing& drawing = widget.graphic->Drawing();
  auto first = uint32_t(vertices_.size());
  size_t firstIndex = indices_.size();
  indices_.resize(firstIndex + drawing.indices.size());
  std::ranges::transform(drawing.indices, &indices_[firstIndex], [first](uint32_t index) { return first + index; });

  vertices_.insert(vertices_.end(), drawing.vertices.begin(), drawing.vertices.end());
  auto added = std::span(vertices_).subspan(first);
  Vector3 x(widget.toCanvas[0]), y(widget.toCanvas[1]), z(widget.toCanvas[2]), origin(widget.toCanvas[3]);
  for (WidgetVertex& vertex : added) {
    vertex.position = origin + x * vertex.position.x + y * vertex.position.y + z * vertex.position.z;
  }
  const Color& tint = widget.tint;
  if (tint == Color::White) return;
  for (WidgetVertex& vertex : added) {
    Color32& color = vertex.color;
    color = {Times(color.r, tint.r), Times(color.g, tint.g), Times(color.b, tint.b), Times(color.a, tint.a)};
  }
}

void CanvasDrawing::PrepareCall(Call& call, const BatchPlan::Batch& batch) {
  static const int mainTexture = PropertyId("_MainTex"), alphaTexture = PropertyId("_AlphaTex"),
                   clipRect = PropertyId("_ClipRect"), clipRectSoft = PropertyId("_ClipRectSoft");
  call.material = batch.material;
  call.isClipped = batch.isClipped;
  call.isSoft = batch.isClipped && batch.clip.IsSoft();
  call.hasAlphaTexture = batch.alphaTexture != nullptr;
  call.properties.Clear();
  if (batch.texture) call.properties.SetTexture(mainTexture, batch.texture);
  if (batch.alphaTexture) call.properties.SetTexture(alphaTexture, batch.alphaTexture);
  if (call.isClipped) call.properties.SetVector(clipRect, batch.clip.edges);
  if (call.isSoft) {
    Vector4 widths = max(batch.clip.softness, Vector4(0.001f));
    call.properties.SetVector(clipRectSoft, Vector4(-1, -1, 1, 1) / widths);
  }
}

void CanvasDrawing::Call::SetKeywords() {
  static const int splitAlpha = PropertyId("SPLIT_ALPHA"), clipping = PropertyId("CLIPPING"),
                   softClipping = PropertyId("SOFT_CLIPPING");
  keywords = material ? material->Keywords() : KeywordSet();
  if (hasAlphaTexture) keywords.Set(splitAlpha, true);
  if (isClipped) keywords.Set(clipping, true);
  if (isSoft) keywords.Set(softClipping, true);
}

} // namespace engine
