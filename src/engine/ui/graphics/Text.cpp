#include "engine/ui/graphics/Text.h"

#include "engine/fonts/GlyphAtlas.h"
#include "engine/objects/World.h"
#include "engine/text/Utf.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/RectTransform.h"

namespace engine {
namespace {

std::vector<Text*> enabledTexts;

// Between two frames no mesh is being built: a crowded atlas may start anew, and all texts with it.
void TidyGlyphs() {
  if (!GlyphAtlas::instance().ClearWhenCrowded()) return;
  for (Text* text : enabledTexts) text->SetVerticesDirty();
}

void JoinWorld() {
  static Ref<World> joined;
  static Connection frames;
  World& world = World::Current();
  if (joined.Get() == &world) return;
  joined = &world;
  frames = world.onInput.Connect(TidyGlyphs);
}

} // namespace

// Settings

void Text::SetText(std::string_view text) {
  isTold = true;
  if (text == text_) return;
  text_ = text;
  SetVerticesDirty();
  SetLayoutDirty();
}

float Text::PixelsPerUnit() const {
  Canvas* canvas = GetCanvas();
  return canvas ? canvas->ScaleFactor() : 1;
}

TextSettings Text::SettingsFor(const Vector2& size) const {
  return {.font = font_,
          .fontSize = fontSize_,
          .fontStyle = fontStyle_,
          .color = Color32(GetColor()),
          .lineSpacing = lineSpacing_,
          .richText = richText_,
          .anchor = alignment_,
          .horizontalWrap = horizontalWrap_,
          .verticalWrap = verticalWrap_,
          .bestFit = bestFit_,
          .bestFitMinSize = bestFitMinSize_,
          .bestFitMaxSize = bestFitMaxSize_,
          .extents = size,
          .pivot = Rectangle().Pivot(),
          .scaleFactor = PixelsPerUnit()};
}

// Mesh

Vector2 Text::SnappingOffset() const {
  Canvas* canvas = GetCanvas();
  if (!canvas) return {};
  const Rect& rect = Rectangle().LocalRect();
  Vector2 point = rect.Min() + rect.Size() * PivotOf(alignment_);
  return canvas->PixelAdjusted(point, Rectangle()) - point;
}

void Text::OnPopulateMesh(UiMesh& mesh) {
  builtScale_ = PixelsPerUnit();
  layout_.Populate(ToUtf16(ShownText()), SettingsFor(Rectangle().Size()));
  Vector2 offset = SnappingOffset();
  std::span<const TextVertex> vertices = layout_.Vertices();
  for (size_t i = 0; i + 3 < vertices.size(); i += 4) {
    UiVertex corners[4];
    for (size_t k = 0; k < 4; k++) corners[k] = ToUiVertex(vertices[i + k], builtScale_, offset);
    mesh.AddQuads(corners);
  }
}

UiVertex Text::ToUiVertex(const TextVertex& vertex, float pixelsPerUnit, const Vector2& offset) {
  return {.position = Vector3(vertex.position / pixelsPerUnit + offset, 0),
          .color = vertex.color,
          .uv0 = {vertex.uv, UiVertex::ShowsGlyph, 0}};
}

// Layout

TextLayout& Text::MeasuringLayout() {
  static TextLayout layout;
  return layout;
}

float Text::PreferredWidth() {
  TextSettings settings = SettingsFor({0, 0});
  return MeasuringLayout().PreferredWidth(ToUtf16(ShownText()), settings) / settings.scaleFactor;
}

float Text::PreferredHeight() {
  TextSettings settings = SettingsFor({Rectangle().Size().x, 0});
  return MeasuringLayout().PreferredHeight(ToUtf16(ShownText()), settings) / settings.scaleFactor;
}

LayoutSizes Text::SizesAlong(Axis axis) {
  return {.preferred = axis == AxisX ? PreferredWidth() : PreferredHeight()};
}

// Hooks

void Text::OnObjectEnabled() {
  JoinWorld();
  enabledTexts.push_back(this);
  MeshGraphic::OnObjectEnabled();
}

void Text::OnObjectDisabled() {
  std::erase(enabledTexts, this);
  MeshGraphic::OnObjectDisabled();
}

// The scale of the canvas may be another one now.
void Text::OnCanvasHierarchyChanged() {
  MeshGraphic::OnCanvasHierarchyChanged();
  if (PixelsPerUnit() == builtScale_) return;
  SetVerticesDirty();
  SetLayoutDirty();
}

} // namespace engine
