/*
 * Turns a laid out text into quads and measures it with the same spacing between letters.
 * OnPopulateMesh first offers a text with tags to the hook; if that declines, PopulateMeshEx
 * builds the quads, numbers them, spaces them out and hands them to AddTextVertices, which puts
 * shadow and outline beneath them. Measuring goes through MeasuringLayout, which all texts share,
 * so its lines belong to whatever was measured last. Layouts count in pixels, and results are
 * divided by scaleFactor.
 */
#include "ui/text/TextEx.h"

#include <algorithm>
#include <utility>

#include "engine/fonts/StandardFont.h"
#include "engine/text/Utf.h"
#include "engine/ui/RectTransform.h"

using engine::Color;
using engine::TextLayout;
using engine::TextSettings;
using engine::UiVertex;
using engine::Vector2;

namespace {

// Of those that are seen, in the line that begins there.
int CountLetters(const TextLayout& layout, size_t line) {
  const auto& characters = layout.Characters();
  const auto& lines = layout.Lines();
  const auto start = characters.begin() + lines[line].start;
  const auto end = line + 1 < lines.size() ? characters.begin() + lines[line + 1].start : characters.end();
  // What has no advance, such as a unit that draws nothing, gets no spacing either.
  return int(std::count_if(start, end, [](const engine::TextCharacter& letter) { return letter.advance > 0; }));
}

// A copy without an offset would lie right beneath the letters, so it is left out.
bool IsSeen(bool isEnabled, const Color& color, const Vector2& offset) {
  return isEnabled && color.a > 0 && offset != Vector2(0);
}

} // namespace

// Mesh

void TextEx::OnObjectEnabled() {
  if (serif && !GetFont()) SetFont(&engine::TitleFont());
  Text::OnObjectEnabled();
}

void TextEx::OnPopulateMesh(engine::UiMesh& mesh) {
  // An answer of true means that the hook has filled the mesh; building it here as well would
  // replace that.
  if (HasRichText() && onRichTextProcess && onRichTextProcess(*this, mesh)) return;
  PopulateMeshEx(engine::ToUtf16(ShownText()), mesh);
}

void TextEx::PopulateMeshEx(std::u16string_view text, engine::UiMesh& mesh) {
  BuiltLayout().Populate(text, SettingsFor(Rectangle().Size()));
  static std::vector<UiVertex> kept; // its memory serves all texts
  // Taken out of the static while in use, so that a call from within this one would find an empty
  // vector and not these quads.
  std::vector<UiVertex> quads = std::exchange(kept, {});
  const Vector2 snapping = SnappingOffset();
  for (const engine::TextVertex& vertex : BuiltLayout().Vertices()) {
    const size_t unit = quads.size() / 4;
    quads.push_back(ToUiVertex(vertex, PixelsPerUnit(), snapping));
    // Set before any copies are made: shadow and outline take the number along and so appear
    // together with their letter.
    quads.back().uv1.x = float(unit);
  }
  if (Spacing() != 0) SpaceOut(quads);

  mesh.Clear();
  AddTextVertices(mesh, quads);
  quads.clear();
  kept = std::move(quads);
}

void TextEx::AddTextVertices(engine::UiMesh& mesh, std::span<UiVertex> quads) const {
  if (IsSeen(enableShadow, shadowColor, shadowDisrance)) AddCopy(mesh, quads, shadowDisrance, shadowColor);
  if (IsSeen(enableOutline, outlineColor, outlineDisrance)) {
    for (const Vector2& side : {Vector2(1, 1), Vector2(1, -1), Vector2(-1, 1), Vector2(-1, -1)}) {
      AddCopy(mesh, quads, outlineDisrance * side, outlineColor);
    }
  }
  if (enableGradient && gradientColor != GetColor()) {
    for (size_t i = 0; i < quads.size(); i++) {
      // Corners 2 and 3 are the lower ones. The copies are already in the mesh by now and keep
      // their own colour.
      if (i % 4 >= 2) quads[i].color = engine::Color32(gradientColor);
    }
  }
  mesh.AddQuads(quads);
}

// Each line grows away from the side at which it stands.
void TextEx::SpaceOut(std::span<UiVertex> quads) {
  const TextLayout& layout = BuiltLayout();
  const auto& lines = layout.Lines();
  const float fixedShare = engine::PivotOf(Alignment()).x;
  for (size_t line = 0; line < lines.size(); line++) {
    const size_t end = line + 1 < lines.size() ? size_t(lines[line + 1].start) : layout.Characters().size();
    // With a share of 0.5, a spacing of 4 and five letters the shift starts at -8 and goes through
    // -4, 0 and 4 to 8, so the line grows equally to both sides. With a share of 0 the first
    // letter stays.
    float shift = -fixedShare * Spacing() * float(CountLetters(layout, line) - 1);
    for (size_t i = size_t(lines[line].start); i < end; i++) {
      for (UiVertex& corner : quads.subspan(i * 4, 4)) corner.position.x += shift;
      if (layout.Characters()[i].advance > 0) shift += Spacing();
    }
  }
}

void TextEx::AddCopy(engine::UiMesh& mesh, std::span<const UiVertex> quads, const Vector2& offset,
                     const Color& color) const {
  engine::Color32 bytes(color);
  // The cast cuts off fractions; the 0.1 lifts a product that fell just short of a whole number,
  // while 0.5 * 1 * 255 still gives 127.
  bytes.a = uint8_t(std::clamp(color.a * GetColor().a * 255 + 0.1f, 0.0f, 255.0f));
  // Taken before the quads are added, so that only the new corners are moved and coloured.
  const int first = mesh.VertexCount();
  mesh.AddQuads(quads);
  for (UiVertex& corner : mesh.Vertices().subspan(size_t(first))) {
    corner.position += engine::Vector3(offset, 0);
    corner.color = bytes;
  }
}

// Measures

std::u16string TextEx::ToMeasure(const std::string& text) const {
  return engine::ToUtf16(HasRichText() && parseRichText2 ? parseRichText2(text) : text);
}

float TextEx::MeasureWidth(const std::string& text) const {
  TextSettings settings = SettingsFor({0, 0});
  return MeasuringLayout().PreferredWidth(ToMeasure(text), settings) / settings.scaleFactor;
}

float TextEx::MeasureHeight(const std::string& text) const {
  // The height depends on where lines break, hence the present width goes in.
  TextSettings settings = SettingsFor({Rectangle().Size().x, 0});
  return MeasuringLayout().PreferredHeight(ToMeasure(text), settings) / settings.scaleFactor;
}

float TextEx::PreferredWidth() {
  float width;
  if (HasRichText() && richTextMyOverflow) {
    const TextSettings settings = SettingsFor(Rectangle().Size());
    MeasuringLayout().Measure(ToMeasure(ShownText()), settings);
    width = MeasuringLayout().Bounds().width / settings.scaleFactor;
  } else {
    width = MeasureWidth(ShownText());
  }
  if (Spacing() == 0) return width;
  int most = 1;
  // Reads the lines that either branch above has just left in MeasuringLayout; nothing else may be
  // measured in between.
  for (size_t line = 0; line < MeasuringLayout().Lines().size(); line++) {
    most = std::max(most, CountLetters(MeasuringLayout(), line));
  }
  // Only the gaps between letters count: ten letters with a spacing of 2 add 18. As most starts at
  // 1, an empty text adds nothing.
  return width + Spacing() * float(most - 1);
}

float TextEx::PreferredHeight() {
  return MeasureHeight(ShownText());
}

float TextEx::GetPreferredWidthDifference(const std::string& a, const std::string& b) {
  return MeasureWidth(a) - MeasureWidth(b);
}

float TextEx::GetPreferredHeightDifference(const std::string& a, const std::string& b) {
  return MeasureHeight(a) - MeasureHeight(b);
}
