#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Ref.h"
#include "engine/describe/Description.h"
#include "engine/fonts/Font.h"
#include "engine/fonts/StyledText.h"
#include "engine/math/Color.h"
#include "engine/math/Rect.h"
#include "engine/math/Vectors.h"

namespace engine {

// Where a text stands in its rectangle.
enum class TextAnchor : int32_t {
  UpperLeft,
  UpperCenter,
  UpperRight,
  MiddleLeft,
  MiddleCenter,
  MiddleRight,
  LowerLeft,
  LowerCenter,
  LowerRight,
};
ENUM_NAMES(TextAnchor, UpperLeft, UpperCenter, UpperRight, MiddleLeft, MiddleCenter, MiddleRight, LowerLeft,
           LowerCenter, LowerRight)

// The anchor's place in a rectangle that runs from (0, 0) at the lower left to (1, 1).
constexpr Vector2 PivotOf(TextAnchor anchor) {
  auto place = static_cast<int32_t>(anchor);
  return {(place % 3) * 0.5f, 1 - (place / 3) * 0.5f};
}

// What a text does at the right and the lower edge of its rectangle.
enum class HorizontalWrap : int32_t { Wrap, Overflow };
ENUM_NAMES(HorizontalWrap, Wrap, Overflow)
enum class VerticalWrap : int32_t { Truncate, Overflow };
ENUM_NAMES(VerticalWrap, Truncate, Overflow)

// Lengths are in units of the UI; the results are in pixels: units times the scale factor.
struct TextSettings {
  Ref<Font> font; // the standard font when there is none
  int fontSize = 14;
  FontStyle fontStyle = FontStyle::Normal;
  Color32 color{255, 255, 255};
  float lineSpacing = 1; // parts of the lines' own height
  bool richText = true;  // style tags take effect and are not shown
  TextAnchor anchor = TextAnchor::UpperLeft;
  HorizontalWrap horizontalWrap = HorizontalWrap::Wrap;
  VerticalWrap verticalWrap = VerticalWrap::Truncate;
  // The largest size between the two at which the whole text fits without breaking a word; sizes of tags follow.
  bool bestFit = false;
  int bestFitMinSize = 10;
  int bestFitMaxSize = 40;
  Vector2 extents;           // size of the rectangle
  Vector2 pivot{0.5f, 0.5f}; // the point of the rectangle that is the origin of all positions
  float scaleFactor = 1;

  friend bool operator==(const TextSettings&, const TextSettings&) = default;
};

struct TextVertex {
  Vector2 position;
  Vector2 uv;
  Color32 color;
};

struct TextCharacter {
  Vector2 position; // of the pen, on the baseline
  float advance = 0;
};

struct TextLine {
  int start = 0; // its first character
  float top = 0;
  float height = 0;
  float baseline = 0;
  float width = 0; // without the blanks at which it was broken
};

// Sets a text glyph by glyph. Characters are counted in 16-bit units: each has one quad and one TextCharacter, in
// order. Whatever draws nothing has a quad of size zero where the pen stands: blanks, line feeds, units of style tags,
// second halves of pairs, lines cut off. Results stay until the next call; the same call again costs nothing.
class TextLayout {
 public:
  void Populate(std::u16string_view text, const TextSettings& settings);
  // Everything but the vertices, and without drawing glyphs into the atlas.
  void Measure(std::u16string_view text, const TextSettings& settings);

  // The room that the text would like: in one line for each paragraph, or at the width of the extents.
  // They measure, so the other results then tell about that.
  float PreferredWidth(std::u16string_view text, TextSettings settings);
  float PreferredHeight(std::u16string_view text, TextSettings settings);

  // Four for each character: upper left, upper right, lower right, lower left.
  const std::vector<TextVertex>& Vertices() const { return vertices_; }
  const std::vector<TextCharacter>& Characters() const { return characters_; }
  // At least one, also those that were cut off.
  const std::vector<TextLine>& Lines() const { return lines_; }
  // Around the lines that are shown, as wide as the pen moved.
  const Rect& Bounds() const { return bounds_; }
  // Where the pen stands behind the last character.
  Vector2 End() const { return end_; }
  // In units: the one found by best fit, else that of the settings.
  int FontSize() const { return fontSize_; }

 private:
  const Rect& MeasureWish(std::u16string_view text, TextSettings& settings);
  void FindBestSize();
  bool Fits() const;
  void Arrange(int fontSize);
  void ReadGlyphs();
  void BreakLines();
  void AddLine(size_t start, float width);
  size_t LineEnd(size_t line) const;
  void MeasureLine(size_t line);
  void PlaceLines();
  void PlaceCharacters(size_t line, Vector2 pen);
  void BuildVertices();

  std::u16string text_;
  TextSettings settings_;
  Ref<Font> font_;          // the one that measured; null before
  uint32_t builtEpoch_ = 0; // the atlas epoch of the vertices, 0 without any

  int fontSize_ = 0;
  StyledText styled_;
  std::vector<const Glyph*> glyphs_;
  bool brokeWord_ = false;
  size_t shownLines_ = 0;

  std::vector<TextVertex> vertices_;
  std::vector<TextCharacter> characters_;
  std::vector<TextLine> lines_;
  Rect bounds_;
  Vector2 end_;
};

} // namespace engine
