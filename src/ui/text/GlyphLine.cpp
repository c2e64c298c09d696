/*
 * Lays out a few letters in the font of a text and keeps them as quads whose baseline begins at
 * the origin. PlaceOver and PlaceUnder then shift these quads from where they are, so one of them
 * is called once on a fresh line.
 */
#include "ui/text/GlyphLine.h"

#include <algorithm>
#include <span>

#include "ui/text/VertexHelperEx.h"

GlyphLine::GlyphLine(const engine::Text& text, std::u16string_view letters, const engine::TextStyle& style) {
  engine::TextSettings settings = text.SettingsFor({0, 0});
  settings.fontSize = style.size;
  settings.fontStyle = style.style;
  settings.color = style.color;
  // A < in the letters stays a letter, and the size stays that of the style.
  settings.richText = settings.bestFit = false;
  settings.anchor = engine::TextAnchor::LowerLeft;
  settings.pivot = {0, 0};
  settings.horizontalWrap = engine::HorizontalWrap::Overflow;
  settings.verticalWrap = engine::VerticalWrap::Overflow;

  static engine::TextLayout layout; // its memory serves all lines
  layout.Populate(letters, settings);
  // The layout measures in pixels; the scale factor turns them into the units of the text.
  const engine::Vector2 toBaseline(0, -layout.Lines().front().baseline / settings.scaleFactor);
  for (const engine::TextVertex& vertex : layout.Vertices()) {
    quads.push_back(engine::Text::ToUiVertex(vertex, settings.scaleFactor, toBaseline));
  }
  width = layout.Bounds().width / settings.scaleFactor;
}

void GlyphLine::PlaceOver(float left, float room, float baseline) {
  const float rest = room - width;
  // Two letters 70 wide in a room of 100 leave 30, so three gaps of 10: the letters move by 10 and
  // 20. At a width of 120 the gap is 0 and both start 10 further left.
  const float gap = std::max(rest, 0.0f) / float(quads.size() / 4 + 1);
  float x = left + std::min(rest, 0.0f) / 2;
  for (size_t i = 0; i < quads.size(); i += 4) {
    x += gap;
    VertexHelperEx::Move(std::span(quads).subspan(i, 4), {x, baseline});
  }
}

void GlyphLine::PlaceUnder(float left, float bottom) {
  constexpr float gap = 2;
  const std::optional<engine::Rect> stroke = VertexHelperEx::GetRect(quads, 0, quads.size() / 4);
  VertexHelperEx::Move(quads, {left, bottom - gap - (stroke ? stroke->Max().y : 0)});
}
