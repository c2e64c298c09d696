/*
 * Cuts readable sources into lines of words and lets their readers take the words one after the
 * other. ReadTextLines makes the lines and Split their words; the Take methods then move at_
 * forward and throw a TextError with the line's place when a word is missing or of the wrong sort.
 */
#include "TextLine.h"

#include "TextError.h"
#include "engine/text/Numbers.h"
#include "engine/text/Strings.h"

using engine::Vector2;

void TextLine::Fail(const std::string& problem) const {
  throw TextError(place, problem);
}

TextLine::Word TextLine::Take() {
  if (!HasMore()) Fail("something is missing at the end");
  return words_[at_++];
}

std::vector<std::string> TextLine::TakeRest() {
  std::vector<std::string> rest;
  while (HasMore()) rest.push_back(TakeWord());
  return rest;
}

float TextLine::ToNumber(std::string_view word) const {
  const std::optional<float> number = engine::ParseFloat(word);
  if (!number) Fail("'" + std::string(word) + "' should be a number");
  return *number;
}

float TextLine::TakeNumber() {
  return ToNumber(TakeWord());
}

Vector2 TextLine::TakeTwoNumbers() {
  const float x = TakeNumber();
  return {x, TakeNumber()};
}

std::pair<float, float> TextLine::TakeFromTo() {
  const std::string word = TakeWord();
  const size_t arrow = word.find('>');
  const float from = ToNumber(word.substr(0, arrow));
  // "3>5" gives 3 and 5; "3" has no arrow and gives 3 twice.
  return {from, arrow == word.npos ? from : ToNumber(word.substr(arrow + 1))};
}

bool TextLine::Skips(std::string_view word) {
  // The word stays in place when it is another one, so that callers can try several in turn.
  if (!HasMore() || Peek().text != word) return false;
  at_++;
  return true;
}

bool TextLine::HasNumber() const {
  return HasMore() && engine::ParseFloat(Peek().text).has_value();
}

void TextLine::Split(std::string_view text) {
  for (size_t i = 0; i < text.size();) {
    if (engine::IsBlank(text[i])) {
      i++;
      continue;
    }
    // A # right before other letters is part of a word, as in "#ffcc00".
    if (text[i] == '#' && (i + 1 == text.size() || engine::IsBlank(text[i + 1]))) return;
    Word word{"", text[i] == '"'};
    // Quotes may open and close within a word: a"b c"d is the one word "ab cd". An empty pair
    // still makes a word, and an open quote runs to the end of the line.
    for (bool isQuoted = false; i < text.size() && (isQuoted || !engine::IsBlank(text[i])); i++) {
      if (text[i] == '"') {
        isQuoted = !isQuoted;
      } else if (text[i] == '\\' && i + 1 < text.size()) {
        // A backslash takes the next letter as it is, so \" is a quote within quotes.
        word.text += text[++i] == 'n' ? '\n' : text[i];
      } else {
        word.text += text[i];
      }
    }
    words_.push_back(std::move(word));
  }
}

std::vector<TextLine> ReadTextLines(std::string_view text, std::string_view file) {
  std::vector<TextLine> lines;
  int number = 0;
  for (std::string_view written : engine::Split(text, '\n')) {
    number++;
    const size_t indent = written.find_first_not_of(' ');
    if (indent == written.npos) continue;
    if (written[indent] == '|' && !lines.empty()) {
      // The words join the last line that was kept, whose place also stands in messages about
      // them.
      lines.back().Split(written.substr(indent + 1));
      continue;
    }
    TextLine line;
    line.indent = indent;
    line.place = std::string(file) + ":" + std::to_string(number);
    line.Split(written);
    // A line with nothing but a comment has no words and is dropped, though it was counted.
    if (line.HasMore()) lines.push_back(std::move(line));
  }
  return lines;
}

std::vector<std::string> SplitWords(std::string_view text, char separator) {
  std::vector<std::string> words;
  for (size_t from = 0; from < text.size();) {
    const size_t end = std::min(text.find(separator, from), text.size());
    words.emplace_back(text.substr(from, end - from));
    // "a,,b" has an empty part in the middle, but "a,b," has only two parts.
    from = end + 1;
  }
  return words;
}
