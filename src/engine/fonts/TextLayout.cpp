/*
 * Turns a text and its settings into placed characters, lines and textured quads. Measure arranges
 * the text at one size or, for best fit, at several; each Arrange reads the styles, looks up
 * glyphs, breaks lines and places them, in that order, since each step uses results of those
 * before. Populate measures and then builds the vertices, for which glyphs must be in the shared
 * atlas. Text, settings and atlas epoch are remembered, so a cleared atlas costs only new
 * vertices.
 */
#include "engine/fonts/TextLayout.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <optional>

#include "engine/fonts/GlyphAtlas.h"
#include "engine/fonts/StandardFont.h"
#include "engine/text/LineBreaks.h"

namespace engine {
namespace {

// A text put into a rectangle of its own preferred size must fit, whatever scaling to and fro has rounded away.
constexpr float Tolerance = 0.01f;

// Finds the lines of a text, from left to right.
class LineBreaker {
 public:
  LineBreaker(const std::vector<TextUnit>& units, const std::vector<TextCharacter>& characters, float room)
      : units_(units), characters_(characters), room_(room) {}

  std::vector<TextLine> lines;
  bool hasWrapped = false;
  bool brokeWord = false;

  // For what a line may end early: where a phrase is over, and before brackets that the next line has room for.
  enum class Care { None, Phrases, Brackets };

  // Goes through the units once and notes the last places where the line could end; MakeRoom goes
  // back to one of them when a character no longer fits. It expects a fresh breaker.
  void Run(Care care) {
    size_t bracketsEnd = 0;
    for (; here_.index < units_.size(); here_.index++) {
      const char32_t character = units_[here_.index].character;
      const float advance = characters_[here_.index].advance;
      if (character == '\n') {
        AddLine(here_.pen);
        Begin(here_.index + 1);
        here_ = {here_.index, 0, 0};
        continue;
      }
      // Tags and second halves of pairs are skipped without touching before_, so the break rules
      // see the characters that are drawn side by side.
      if (advance <= 0) continue;
      // Blanks never ask for room: they may stand out over the edge, and width leaves them out.
      if (!IsBlank(character)) {
        const bool isInBrackets = here_.index < bracketsEnd;
        if (before_ && !isInBrackets && MayBreakBetween(before_, character)) {
          lastBreak_ = here_;
          if (care != Care::None && EndsPhrase(before_, character)) lastPhrase_ = here_;
        }
        // Looked up only after the break before the bracket was noted, so the line can still end
        // there but not inside.
        if (care == Care::Brackets && !isInBrackets) bracketsEnd = EndOfBrackets();
        MakeRoom(advance);
        here_.width = here_.pen + advance;
      }
      here_.pen += advance;
      before_ = character;
    }
    AddLine(here_.pen);
  }

 private:
  // In the current line: how far the pen has moved, with and without the blanks before it.
  struct Place {
    size_t index = 0;
    float pen = 0;
    float width = 0;
  };

  // Of those that begin here and fit into a line; 0 when there are none.
  size_t EndOfBrackets() const {
    const char32_t closing = ClosingOf(units_[here_.index].character);
    float width = 0;
    for (size_t i = here_.index; closing && i < units_.size() && units_[i].character != '\n'; i++) {
      width += characters_[i].advance;
      if (width > room_) return 0;
      if (units_[i].character == closing) return i + 1;
    }
    return 0;
  }

  void AddLine(float width) { lines.push_back({.start = static_cast<int>(start_), .width = width}); }
  void Begin(size_t index) {
    start_ = index;
    lastBreak_ = lastPhrase_ = {index, 0, 0};
    before_ = 0;
  }

  // With room for 100, a pen at 96 and an advance of 10, a last break at pen 60 ends the line
  // there and leaves the pen at 36. The end of a phrase is taken instead if the line up to it is
  // more than half full.
  void MakeRoom(float advance) {
    constexpr float fullEnough = 0.5f;
    if (here_.pen + advance > room_ && lastBreak_.index > start_) {
      BreakAt(lastPhrase_.index > start_ && lastPhrase_.width > room_ * fullEnough ? lastPhrase_ : lastBreak_);
    }
    // Still no room: the word is cut here. A pen above 0 makes sure that something stays on the
    // line, however narrow the room.
    if (here_.pen + advance > room_ && here_.pen > 0) {
      brokeWord = true;
      BreakAt(here_);
    }
  }
  // Takes a copy, because Begin overwrites lastBreak_ and lastPhrase_, from which the place may
  // come.
  void BreakAt(Place place) {
    AddLine(place.width);
    Begin(place.index);
    hasWrapped = true;
    here_.pen -= place.pen;
    // Negative when only blanks lie before the break: width 50 and pen 55 give -5, hence 0.
    here_.width = std::max(here_.width - place.pen, 0.0f);
  }

  const std::vector<TextUnit>& units_;
  const std::vector<TextCharacter>& characters_;
  float room_;
  size_t start_ = 0;
  Place here_, lastBreak_, lastPhrase_;
  char32_t before_ = 0;
};

} // namespace

void TextLayout::Populate(std::u16string_view text, const TextSettings& settings) {
  Measure(text, settings);
  // Measure sets builtEpoch_ to 0 when anything changed, and the atlas counts from 1, so this
  // catches new texts as well as a cleared atlas.
  if (builtEpoch_ != GlyphAtlas::instance().Epoch()) BuildVertices();
}

void TextLayout::Measure(std::u16string_view text, const TextSettings& settings) {
  if (font_ && text == text_ && settings == settings_) return;
  text_ = text;
  settings_ = settings;
  font_ = settings.font ? settings.font : &StandardFont();
  builtEpoch_ = 0;
  vertices_.clear();
  if (settings.bestFit) {
    FindBestSize();
  } else {
    Arrange(settings.fontSize);
  }
}

float TextLayout::PreferredWidth(std::u16string_view text, TextSettings settings) {
  settings.horizontalWrap = HorizontalWrap::Overflow;
  return MeasureWish(text, settings).width;
}

float TextLayout::PreferredHeight(std::u16string_view text, TextSettings settings) {
  return MeasureWish(text, settings).height;
}

const Rect& TextLayout::MeasureWish(std::u16string_view text, TextSettings& settings) {
  settings.verticalWrap = VerticalWrap::Overflow;
  settings.bestFitMinSize = settings.bestFitMaxSize; // it would like to be as large as it may
  Measure(text, settings);
  return bounds_;
}

// Searches by halves, with fitting the best size known and tooLarge one that is ruled out. From 10
// to 40 it tries 40, then 25, then 32 if 25 fits or 17 if not; the smallest size is taken even if
// it doesn't fit.
void TextLayout::FindBestSize() {
  int fitting = settings_.bestFitMinSize;
  int tooLarge = std::max(settings_.bestFitMaxSize, fitting) + 1;
  // Most texts fit at once.
  for (int size = tooLarge - 1; size > fitting; size = (fitting + tooLarge) / 2) {
    Arrange(size);
    if (Fits()) {
      fitting = size;
      if (size == tooLarge - 1) return;
    } else {
      tooLarge = size;
    }
  }
  Arrange(fitting);
}

bool TextLayout::Fits() const {
  Vector2 room = settings_.extents * settings_.scaleFactor + Tolerance;
  return !brokeWord_ && shownLines_ == lines_.size() && bounds_.width <= room.x && bounds_.height <= room.y;
}

void TextLayout::Arrange(int fontSize) {
  fontSize_ = fontSize;
  // Best fit shrinks the sizes of tags along with the text's own.
  bool resized = settings_.bestFit && settings_.fontSize > 0;
  float resize = resized ? static_cast<float>(fontSize) / settings_.fontSize : 1;
  // The trial size enters through the scale: with a text size of 20 and a trial of 30, resize is
  // 1.5, so at scale factor 1 the text gets 30 and a tag's 40 becomes 60.
  TextStyle base = {resized ? settings_.fontSize : fontSize, settings_.fontStyle, settings_.color};
  styled_.Read(text_, base, settings_.scaleFactor * resize, settings_.richText);
  ReadGlyphs();
  BreakLines();
  PlaceLines();
}

void TextLayout::ReadGlyphs() {
  static constexpr Glyph nothing;
  Font& font = *font_;
  glyphs_.clear();
  characters_.clear();
  for (const TextUnit& unit : styled_.Units()) {
    // The pointer is kept for BuildVertices, so the font has to leave the glyph where it is.
    const Glyph* glyph = unit.character ? &font.MeasureGlyph(unit.character, unit.size, unit.style) : &nothing;
    glyphs_.push_back(glyph);
    characters_.push_back({.advance = static_cast<float>(glyph->advance)});
  }
}

// Names in brackets and words are rather not cut in two, as long as that takes no further line.
void TextLayout::BreakLines() {
  const bool wraps = settings_.horizontalWrap == HorizontalWrap::Wrap;
  const float room =
      wraps ? settings_.extents.x * settings_.scaleFactor + Tolerance : std::numeric_limits<float>::max();
  using enum LineBreaker::Care;
  const LineBreaker breaker(styled_.Units(), characters_, room);
  LineBreaker full = breaker;
  // The plain breaking sets the measure: a nicer one is kept only if it needs no more lines and
  // breaks no word. Brackets, tried first, heeds phrases too.
  full.Run(None);
  std::optional<LineBreaker> nicer;
  for (const auto care : {Brackets, Phrases}) {
    if (!full.hasWrapped || nicer) break;
    nicer.emplace(breaker).Run(care);
    if (nicer->brokeWord || nicer->lines.size() > full.lines.size()) nicer.reset();
  }
  const LineBreaker& best = nicer ? *nicer : full;
  lines_.clear();
  for (const TextLine& line : best.lines) AddLine(size_t(line.start), line.width);
  brokeWord_ = best.brokeWord;
}

void TextLayout::AddLine(size_t start, float width) {
  lines_.push_back({.start = static_cast<int>(start), .width = width});
}

size_t TextLayout::LineEnd(size_t line) const {
  return line + 1 < lines_.size() ? static_cast<size_t>(lines_[line + 1].start) : text_.size();
}

// A line is as high as its largest characters; an empty one has the size that holds there.
void TextLayout::MeasureLine(size_t index) {
  const std::vector<TextUnit>& units = styled_.Units();
  TextLine& line = lines_[index];
  int size = 0, ascent = 0, descent = 0;
  auto include = [&](int added) {
    if (added == size) return;
    size = added;
    ascent = std::max(ascent, font_->Ascent(size));
    descent = std::max(descent, font_->LineHeight(size) - font_->Ascent(size));
  };
  for (size_t i = line.start, end = LineEnd(index); i < end; i++) {
    if (units[i].character) include(units[i].size);
  }
  // Sizes are at least 1, so 0 means that the line has no character at all, not even a line feed.
  if (size == 0) include(styled_.SizeAt(line.start));
  line.height = static_cast<float>(ascent + descent);
  line.baseline = static_cast<float>(ascent);
}

// All distances from the anchor's point are whole pixels: once that point lies on a pixel, all glyphs do.
void TextLayout::PlaceLines() {
  float roomBelow = settings_.extents.y * settings_.scaleFactor + Tolerance;
  float top = 0, height = 0, width = 0;
  shownLines_ = 0;
  for (size_t i = 0; i < lines_.size(); i++) {
    TextLine& line = lines_[i];
    MeasureLine(i);
    line.top = -top;
    bool shown = settings_.verticalWrap == VerticalWrap::Overflow || top + line.height <= roomBelow;
    // The first line is shown whatever its height: a text never vanishes whole.
    if (shownLines_ == i && (shown || i == 0)) {
      shownLines_++;
      height = std::max(height, top + line.height);
      width = std::max(width, line.width);
    }
    top += std::round(line.height * settings_.lineSpacing);
  }

  Vector2 anchor = PivotOf(settings_.anchor);
  // For an upper left anchor, a central pivot and extents of 200 by 100 at scale 1 this is (-100,
  // 50).
  Vector2 point = (anchor - settings_.pivot) * settings_.extents * settings_.scaleFactor;
  float blockTop = point.y + std::round((1 - anchor.y) * height);
  for (size_t i = 0; i < lines_.size(); i++) {
    TextLine& line = lines_[i];
    line.top += blockTop;
    // Until here baseline held the ascent that MeasureLine left; with top 50 and ascent 12 it
    // becomes 38.
    line.baseline = line.top - line.baseline;
    PlaceCharacters(i, {point.x - std::round(anchor.x * line.width), line.baseline});
  }
  bounds_ = {point.x - std::round(anchor.x * width), blockTop - height, width, height};
}

void TextLayout::PlaceCharacters(size_t line, Vector2 pen) {
  for (size_t i = lines_[line].start, end = LineEnd(line); i < end; i++) {
    characters_[i].position = pen;
    pen.x += characters_[i].advance;
  }
  // Each line overwrites this, so the end of the last one stays.
  end_ = pen;
}

void TextLayout::BuildVertices() {
  uint32_t epoch = GlyphAtlas::instance().Epoch();
  Font& font = *font_;
  // The first line is shown in any case, so shownLines_ is at least 1 here.
  size_t shownEnd = LineEnd(shownLines_ - 1);
  vertices_.resize(text_.size() * 4);
  TextVertex* vertex = vertices_.data();
  for (size_t i = 0; i < text_.size(); i++, vertex += 4) {
    const TextUnit& unit = styled_.Units()[i];
    const Glyph& glyph = *glyphs_[i];
    Vector2 pen = characters_[i].position;
    if (glyph.IsBlank() || i >= shownEnd) {
      std::fill_n(vertex, 4, TextVertex{pen, {}, unit.color});
      continue;
    }
    // This relies on GetGlyph renewing the very object that glyph refers to: its result is
    // dropped, and the corners are read from glyph below.
    if (glyph.atlasEpoch != epoch) font.GetGlyph(unit.character, unit.size, unit.style);
    float left = pen.x + glyph.minX, right = pen.x + glyph.maxX;
    float bottom = pen.y + glyph.minY, top = pen.y + glyph.maxY;
    vertex[0] = {{left, top}, glyph.uvTopLeft, unit.color};
    vertex[1] = {{right, top}, glyph.uvTopRight, unit.color};
    vertex[2] = {{right, bottom}, glyph.uvBottomRight, unit.color};
    vertex[3] = {{left, bottom}, glyph.uvBottomLeft, unit.color};
  }
  builtEpoch_ = epoch;
}

} // namespace engine
