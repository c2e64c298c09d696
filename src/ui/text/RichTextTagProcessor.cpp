/*
 * Shapes the tags of a text that is already laid out: spreads letters to a given width, sets a
 * reading over a word, underlines links and notes their rectangles for LinkAt. Everything is
 * measured on textVertices, which hold four corners for each character of BuiltLayout, so a tag's
 * start and end index both alike. ProcessWidth moves these corners in place; a reading or a link
 * that was measured before it would lie where the letters no longer are.
 */
#include "ui/text/RichTextTagProcessor.h"

#include <algorithm>

#include "engine/text/Utf.h"
#include "ui/text/GlyphLine.h"
#include "ui/text/RichText.h"
#include "ui/text/VertexHelperEx.h"

using engine::Rect;
using engine::TextStyle;
using engine::UiVertex;
using VertexHelperEx::GetRect;

namespace {

// The colour that the engine gave the first letter of the tag.
engine::Color32 ColorOf(const RichTextTag& tag, std::span<const UiVertex> textVertices) {
  // The search has no bound of its own: callers come here only after GetRect has found a rectangle
  // within the tag.
  size_t quad = tag.start;
  while (!VertexHelperEx::IsSeen(textVertices, quad)) quad++;
  return textVertices[quad * 4].color;
}

} // namespace

const RichTextTagProcessor::LinkData* RichTextTagProcessor::LinkAt(const engine::Vector2& point) const {
  const auto found = std::ranges::find_if(links, [&](const LinkData& link) { return link.rect.Contains(point); });
  // Points into links, so it holds only until that vector next changes.
  return found == links.end() ? nullptr : &*found;
}

size_t RichTextTagProcessor::LineEnd(size_t line) const {
  const engine::TextLayout& layout = text_.BuiltLayout();
  return line + 1 < layout.Lines().size() ? size_t(layout.Lines()[line + 1].start) : layout.Characters().size();
}

void RichTextTagProcessor::ProcessWidth(const RichTextTag& tag, std::span<UiVertex> textVertices) const {
  const std::optional<Rect> box = GetRect(textVertices, tag.start, tag.end);
  if (!box) return;
  const std::vector<engine::TextCharacter>& characters = text_.BuiltLayout().Characters();
  const auto hasWidth = [](const engine::TextCharacter& character) { return character.advance > 0; };
  const auto count =
      std::count_if(characters.begin() + ptrdiff_t(tag.start), characters.begin() + ptrdiff_t(tag.end), hasWidth);
  // A width of 100 for four letters that take 70 leaves 30 extra and a step of 10: they move by 0,
  // 10, 20 and 30. A single letter stays where it is, and only what follows it moves.
  const float extra = tag.numericValue - box->width;
  const float step = extra / float(std::max<ptrdiff_t>(count - 1, 1));
  float way = 0;
  for (size_t i = tag.start; i < tag.end; i++) {
    VertexHelperEx::Move(textVertices.subspan(i * 4, 4), {way, 0});
    if (hasWidth(characters[i])) way += step;
  }
  // The line in which the tag ends; its letters behind the tag move by the whole extra and keep
  // their distance from the last one.
  size_t line = 0;
  while (LineEnd(line) < tag.end) line++;
  VertexHelperEx::Move(textVertices.subspan(tag.end * 4, (LineEnd(line) - tag.end) * 4), {extra, 0});
}

void RichTextTagProcessor::ProcessRuby(const RichTextTag& tag, std::span<const UiVertex> textVertices,
                                       std::vector<UiVertex>& tagVertices) const {
  const std::optional<Rect> word = GetRect(textVertices, tag.start, tag.end);
  if (!word) return;
  const TextStyle style = {tag.fontSize / 2, tag.fontStyle, ColorOf(tag, textVertices)};
  GlyphLine line(text_, engine::ToUtf16(tag.value), style);
  line.PlaceOver(word->x, word->width, word->Max().y + text_.settings.rubyTextOffset);
  tagVertices.insert(tagVertices.end(), line.quads.begin(), line.quads.end());
}

void RichTextTagProcessor::ProcessLink(const RichTextTag& tag, std::span<const UiVertex> textVertices,
                                       std::vector<UiVertex>& tagVertices) {
  size_t begin = 0;
  // A link over several lines is cut at their ends: with lines that end at 10, 20 and 30, a tag
  // from 8 to 25 gives 8–10, 10–20 and 20–25.
  for (size_t line = 0; begin < tag.end; line++) {
    const size_t end = LineEnd(line);
    const std::optional<Rect> words = GetRect(textVertices, std::max(begin, tag.start), std::min(end, tag.end));
    // Has to come before both continues, or the next piece would reach back into the skipped line.
    begin = end;
    if (!words) continue;
    links.push_back({*words, tag.value});
    if (text_.settings.disableLinkUnderline) continue;
    const TextStyle style = {tag.fontSize, text_.GetFontStyle(), ColorOf(tag, textVertices)};
    const std::vector<UiVertex> underline = Underline(*words, style);
    tagVertices.insert(tagVertices.end(), underline.begin(), underline.end());
  }
}

// The sign "_", stretched from its middle, so that its ends don't fade.
std::vector<UiVertex> RichTextTagProcessor::Underline(const Rect& words, const TextStyle& style) const {
  GlyphLine stroke(text_, u"_", style);
  stroke.PlaceUnder(words.x, words.y);
  std::vector<UiVertex>& quad = stroke.quads;
  const float middle = (quad[0].uv0.x + quad[1].uv0.x) / 2;
  for (size_t i = 0; i < quad.size(); i++) {
    // Corners 0 and 3 are the left ones.
    const bool isLeft = i == 0 || i == 3;
    quad[i].position.x = isLeft ? words.x : words.Max().x;
    quad[i].uv0.x = middle;
  }
  // As quad is a reference into stroke, a plain return would copy it.
  return std::move(quad);
}
