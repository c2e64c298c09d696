/*
 * Wraps the characters of a text in size tags computed from the widget's font size, and then sets
 * the result as its text. Without rich text the tags would show as letters, so both functions then
 * set the plain text.
 */
#include "ui/text/TextProcess.h"

#include <string>

#include "engine/text/Format.h"
#include "engine/text/Utf.h"
#include "ui/text/TextEx.h"

namespace {

int Scaled(const TextEx& text, float scale) {
  return int(float(text.FontSize()) * scale);
}

} // namespace

namespace TextProcess {

void SetCharacterName(TextEx& text, std::string_view name) {
  if (!text.HasRichText()) return text.SetText(name);
  struct Look {
    float scale;
    int shift;
  };
  std::string result;
  size_t at = 0;
  // With a font size of 40 the first three letters get 40, 34 and 35; the rest has no tag and
  // keeps the widget's size.
  for (const Look& look : {Look{1, 0}, Look{0.85f, 5}, Look{0.875f, 0}}) {
    if (at == name.size()) break;
    const size_t start = at;
    // Moves at behind a whole character, which may take several bytes.
    engine::NextCharacter(name, at);
    const std::string letter(name.substr(start, at - start));
    const std::string_view pattern = look.shift ? "<size={0}><sub={2}>{1}</sub></size>" : "<size={0}>{1}</size>";
    result += engine::Format(pattern, Scaled(text, look.scale), letter, look.shift);
  }
  text.SetText(result.append(name.substr(at)));
}

void SetSkillPhrase(TextEx& text, std::string_view phrase) {
  if (!text.HasRichText()) return text.SetText(phrase);
  std::string result;
  int size = 0;
  for (size_t at = 0; at < phrase.size();) {
    const size_t start = at;
    const int wanted = Scaled(text, IsKanji(engine::NextCharacter(phrase, at)) ? 1 : 0.75f);
    // Neighbours of one size share a tag. The first character opens one even if its size comes out
    // as 0, because the last </size> counts on it.
    if (start == 0 || wanted != size) {
      if (start > 0) result += "</size>";
      result += engine::Format("<size={0}>", wanted);
      size = wanted;
    }
    result += phrase.substr(start, at - start);
  }
  if (!phrase.empty()) result += "</size>";
  text.SetText(result);
}

bool IsKanji(char32_t character) {
  // Only these three ranges count; characters above 0xFFFF are taken for something else.
  return (character >= 0x4E00 && character < 0x9FD0) || (character >= 0xF900 && character < 0xFB00) ||
         (character >= 0x3400 && character < 0x4DC0);
}

} // namespace TextProcess
