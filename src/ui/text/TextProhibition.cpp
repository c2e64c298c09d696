#include "ui/text/TextProhibition.h"

#include <optional>
#include <utility>

#include "engine/text/LineBreaks.h"
#include "engine/text/Utf.h"
#include "engine/ui/RectTransform.h"
#include "ui/text/TextEx.h"
#include "ui/text/TextParser.h"

namespace {

std::u16string WithLineFeeds(std::u16string text) {
  constexpr std::u16string_view tag = u"<br>";
  for (size_t at = 0; (at = text.find(tag, at)) != text.npos;) text.replace(at, tag.size(), 1, u'\n');
  return text;
}

// What no line cuts in two.
struct Word {
  std::u16string_view text;
  bool endsPhrase = false;
  bool isInBrackets = false; // that go on behind it
  float width = 0;
};

struct Lines {
  std::u16string text;
  int count = 1;
};

// Between phrases, where that leaves no short line.
Lines BreakInto(const std::vector<Word>& words, float room, bool isByPhrases) {
  constexpr float fullEnough = 0.5f;
  Lines lines;
  float width = 0;
  size_t phraseEnd = 0; // in the text, of the last phrase that is over in this line; 0 while there is none
  float phraseWidth = 0;
  for (const Word& word : words) {
    if (width > 0 && width + word.width > room) {
      const bool isNice = isByPhrases && phraseEnd > 0 && phraseWidth > room * fullEnough;
      lines.text.insert(isNice ? phraseEnd : lines.text.size(), 1, u'\n');
      lines.count++;
      width = isNice ? width - phraseWidth : 0;
      phraseEnd = 0;
    }
    lines.text += word.text;
    width += word.width;
    if (word.text.ends_with(u'\n')) width = 0, phraseEnd = 0;
    if (word.endsPhrase && width > 0) phraseEnd = lines.text.size(), phraseWidth = width;
  }
  return lines;
}

// As few lines as possible, about equally long; but rather uneven ones than a phrase or a name in brackets cut in two.
std::u16string Balance(const std::vector<Word>& words, float room) {
  struct Best {
    std::pair<int, float> cost; // lines, then how uneven they are
    size_t lineStart = 0;       // of the last one
  };
  std::vector<Best> best(words.size() + 1); // for the first so many words
  const float cutCost = room * room / 4;
  for (size_t end = 1; end < best.size(); end++) {
    float width = 0;
    for (size_t start = end; start-- > 0;) {
      width += words[start].width;
      const bool isFirstTry = start + 1 == end;
      if (!isFirstTry && (width > room || words[start].text.ends_with(u'\n'))) break;
      const auto& [lines, unevenness] = best[start].cost;
      const int cuts = start > 0 ? !words[start - 1].endsPhrase + words[start - 1].isInBrackets : 0;
      const std::pair cost(lines + 1, unevenness + width * width + float(cuts) * cutCost);
      if (isFirstTry || cost < best[end].cost) best[end] = {cost, start};
    }
  }
  std::u16string text;
  for (size_t end = words.size(); end > 0; end = best[end].lineStart) {
    std::u16string line;
    for (size_t i = best[end].lineStart; i < end; i++) line += words[i].text;
    if (end < words.size() && !line.ends_with(u'\n')) line += u'\n';
    text.insert(0, line);
  }
  return text;
}

// An opening tag goes with the letter behind it, a closing one with that before it.
std::vector<Word> WordsOf(std::u16string_view text, bool hasTags) {
  std::vector<Word> words;
  size_t start = 0, end = 0; // of the current word, as far as it is sure
  size_t readingStart = text.npos;
  char16_t before = 0;
  char32_t closing = 0; // what ends the brackets in which the text is
  for (size_t i = 0; i < text.size();) {
    if (const auto tag = hasTags ? TextParser::ParseTag(text.substr(i)) : std::nullopt) {
      i += tag->length;
      if (tag->name.starts_with(u'/')) end = i;
      if (tag->name == u"ruby") readingStart = i;
      if (tag->name == u"/ruby") readingStart = text.npos;
      continue;
    }
    const bool isInReading = end > readingStart;
    if (before && !isInReading && engine::MayBreakBetween(before, text[i])) {
      words.push_back({text.substr(start, end - start), engine::EndsPhrase(before, text[i]), closing != 0});
      start = end;
    }
    before = text[i];
    if (!closing || before == closing) closing = engine::ClosingOf(before);
    end = ++i;
  }
  if (start < text.size()) words.push_back({text.substr(start)});
  return words;
}

} // namespace

void TextProhibition::SetText(std::string_view text) {
  text_ = text;
  RebuildText();
}

void TextProhibition::OnCreated() {
  UiComponent::OnCreated();
  if (const auto* target = Get<TextEx>(); target && text_.empty()) text_ = target->GetText();
  RebuildText();
}

void TextProhibition::OnRectSizeChanged() {
  RebuildText();
}

std::vector<std::u16string_view> TextProhibition::GetWordList(std::u16string_view text, bool hasTags) {
  std::vector<std::u16string_view> words;
  for (const Word& word : WordsOf(text, hasTags)) words.push_back(word.text);
  return words;
}

void TextProhibition::RebuildText() {
  auto* target = Get<TextEx>();
  if (!target) return;
  target->SetHorizontalWrap(engine::HorizontalWrap::Overflow);
  target->SetText(Break(*target, text_, isBalanced));
}

std::string TextProhibition::Break(const TextEx& widget, std::string_view text, bool isBalanced) {
  engine::TextSettings settings = widget.SettingsFor({0, 0});
  const std::u16string given = engine::ToUtf16(text), source = settings.richText ? WithLineFeeds(given) : given;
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
        const float advance = layout.Characters()[size_t(word.data() - source.data()) + i].advance;
        if (advance > 0) width += advance / settings.scaleFactor + widget.Spacing();
      }
      i += tag ? tag->length : 1;
    }
    return width;
  };

  std::vector<Word> words = WordsOf(source, settings.richText);
  for (Word& word : words) word.width = widthOf(word.text);
  if (isBalanced) return engine::ToUtf8(Balance(words, room));
  const bool isByPhrases = BreakInto(words, room, true).count <= BreakInto(words, room, false).count;
  return engine::ToUtf8(BreakInto(words, room, isByPhrases).text);
}
