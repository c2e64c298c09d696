/*
 * Breaks a text into lines by cutting it into words that must stay whole and filling each line up
 * to the widget's width. GetWordList makes the cuts, and Break measures the words and puts line
 * feeds between them. The words are views that, put end to end, give the text again; Break and
 * BreakEvenly both work out positions from that. The component keeps the text as given and starts
 * from it each time, so line feeds of an earlier width never pile up.
 */
#include "ui/text/TextProhibition.h"

#include <algorithm>
#include <optional>

#include "engine/text/Utf.h"
#include "engine/ui/RectTransform.h"
#include "ui/text/TextEx.h"
#include "ui/text/TextParser.h"

namespace {

std::u16string WithLineFeeds(std::u16string text) {
  constexpr std::u16string_view tag = u"<br>";
  // The position stays on the new line feed, so two tags in a row are both found.
  for (size_t at = 0; (at = text.find(tag, at)) != text.npos;) text.replace(at, tag.size(), 1, u'\n');
  return text;
}

constexpr std::u16string_view frontChar =
    u",)]｝、。）〕〉》」』】〙〗〟’”｠»ァィゥェォッャュョヮヵヶっぁぃぅぇぉっゃゅょゎ‐゠–〜ー?!！？‼⁇⁈⁉・:;…。.";
constexpr std::u16string_view backChar = u"(（[｛〔〈《「『【〘〖〝‘“｟«";
constexpr std::u16string_view latinChar = u"abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789<>=/().,";

// Begins no line.
bool CheckFront(char16_t character) {
  return frontChar.find(character) != frontChar.npos;
}
// Ends no line.
bool CheckBack(char16_t character) {
  return backChar.find(character) != backChar.npos;
}
// Stays together with others of its kind.
bool IsLatin(char16_t character) {
  return latinChar.find(character) != latinChar.npos;
}

bool MayBreakBetween(char16_t before, char16_t next) {
  const bool isHalf = next >= 0xDC00 && next < 0xE000; // of a character with two units
  // Asked first: after a line feed a new word begins even with a sign that otherwise begins no
  // line.
  if (before == u'\n') return true;
  if (CheckFront(next) || isHalf) return false;
  // Two Latin signs never part, while a change between Latin and other signs is enough for a
  // break. Two others part unless the first is one that ends no line.
  return IsLatin(before) != IsLatin(next) || (!IsLatin(next) && !CheckBack(before));
}

} // namespace

void TextProhibition::SetText(std::string_view text) {
  text_ = text;
  RebuildText();
}

void TextProhibition::OnCreated() {
  UiComponent::OnCreated();
  // Read before RebuildText puts the broken lines in its place; a text that was set already goes
  // first.
  if (const auto* target = Get<TextEx>(); target && text_.empty()) text_ = target->GetText();
  RebuildText();
}

void TextProhibition::OnRectSizeChanged() {
  RebuildText();
}

// An opening tag goes with the letter behind it, a closing one with that before it.
std::vector<std::u16string_view> TextProhibition::GetWordList(std::u16string_view text, bool hasTags) {
  std::vector<std::u16string_view> words;
  size_t start = 0, end = 0; // of the current word, as far as it is sure
  size_t readingStart = text.npos;
  char16_t before = 0;
  for (size_t i = 0; i < text.size();) {
    if (const auto tag = hasTags ? TextParser::ParseTag(text.substr(i)) : std::nullopt) {
      i += tag->length;
      // Only a closing tag moves end. In 漢<b>字</b> the first word is 漢 and ends before <b>, so the
      // second is <b>字</b>.
      if (tag->name.starts_with(u'/')) end = i;
      if (tag->name == u"ruby") readingStart = i;
      if (tag->name == u"/ruby") readingStart = text.npos;
      continue;
    }
    // True once a letter behind <ruby> has been passed: a line may still end before the word with
    // its reading, but not within it.
    const bool isInReading = end > readingStart;
    if (before && !isInReading && MayBreakBetween(before, text[i])) {
      words.push_back(text.substr(start, end - start));
      start = end;
    }
    before = text[i];
    end = ++i;
  }
  // Takes up whatever tags are left at the end, so that nothing of the text is lost.
  if (start < text.size()) words.push_back(text.substr(start));
  return words;
}

void TextProhibition::RebuildText() {
  auto* target = Get<TextEx>();
  if (!target) return;
  // The lines are made here; if the widget wrapped as well, it could break them a second time.
  target->SetHorizontalWrap(engine::HorizontalWrap::Overflow);
  target->SetText(Break(*target, text_));
}

std::string TextProhibition::Break(const TextEx& widget, std::string_view text) {
  engine::TextSettings settings = widget.SettingsFor({0, 0});
  const std::u16string given = engine::ToUtf16(text), source = settings.richText ? WithLineFeeds(given) : given;
  // Sizes are measured as set and in unbroken lines; otherwise the advances would depend on a
  // rectangle of no size.
  settings.bestFit = false;
  settings.horizontalWrap = engine::HorizontalWrap::Overflow;
  constexpr float tolerance = 0.01f;
  // Asked for first: it may lay out other texts, which are measured in the same place.
  const float room = widget.Rectangle().Size().x + tolerance;
  engine::TextLayout& layout = engine::Text::MeasuringLayout();
  layout.Measure(source, settings);
  const auto widthOf = [&](std::u16string_view word) {
    float width = 0;
    for (size_t i = 0; i < word.size();) {
      const auto tag = settings.richText ? TextParser::ParseTag(word.substr(i)) : std::nullopt;
      if (!tag) {
        // The layout has one character for each unit of source, so the place of a word in memory
        // gives its index. This holds only for views into source itself.
        const float advance = layout.Characters()[size_t(word.data() - source.data()) + i].advance;
        if (advance > 0) width += advance / settings.scaleFactor + widget.Spacing();
      }
      i += tag ? tag->length : 1;
    }
    return width;
  };

  std::u16string lines;
  float width = 0;
  for (const std::u16string_view word : GetWordList(source, settings.richText)) {
    const float own = widthOf(word);
    // With room for 100 and words of 40 each, the third begins a new line. A word wider than the
    // room stays alone on its line and gets no empty one before it.
    if (width > 0 && width + own > room) {
      lines += u'\n';
      width = 0;
    }
    lines += word;
    width = word.ends_with(u'\n') ? 0 : width + own;
  }
  return engine::ToUtf8(lines);
}

std::string TextProhibition::BreakEvenly(const TextEx& widget, std::string_view text) {
  const std::string lines = Break(widget, text);
  // One byte more than was given means that the line feed came from Break and not from the text,
  // whose own breaks are left as they are.
  const bool isBrokenOnce = std::ranges::count(lines, '\n') == 1 && lines.size() == text.size() + 1;
  if (!isBrokenOnce) return lines;
  constexpr std::u16string_view pauses = u"。！？、\u3000";
  const std::u16string source = engine::ToUtf16(text);
  // The length of the longer part: of 20 units, a cut at 8 gives 12 and one at 15 gives 15. A
  // middle of 0 gives the full 20, so any pause inside the text is better.
  const auto unevenness = [&](size_t at) { return std::max(at, source.size() - at); };
  size_t end = 0, middle = 0;
  for (const std::u16string_view word : GetWordList(source, widget.HasRichText())) {
    end += word.size();
    // Before a wide space the cut waits until after it, so that the second line doesn't begin with
    // it.
    const bool isPause = pauses.find(word.back()) != pauses.npos && !source.substr(end).starts_with(u'\u3000');
    if (isPause && unevenness(end) < unevenness(middle)) middle = end;
  }
  const std::string first = engine::ToUtf8(source.substr(0, middle)), second = engine::ToUtf8(source.substr(middle));
  // A part that comes back unchanged fits on one line. Without a pause the second part is the
  // whole text, which doesn't fit, and the lines of Break remain.
  const bool fits = Break(widget, first) == first && Break(widget, second) == second;
  return fits ? first + "\n" + second : lines;
}
