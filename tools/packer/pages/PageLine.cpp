/*
 * Turns the flat lines of a text into a tree by their indents. ReadPageLines keeps a stack of open
 * levels, and ReadLine splits each line into its kind, variants, count and words with keys. What
 * breaks the form ends the reading with a TextError.
 */
#include "PageLine.h"

#include "engine/text/Numbers.h"

namespace {

// "l24", "w-3.5", "r50%"
bool IsPlacement(std::string_view word) {
  return word.size() > 1 && std::string_view("lrtbwhxy").find(word[0]) != word.npos &&
         word.find_first_not_of("0123456789.-%", 1) == word.npos;
}

PageLine::Word WordOf(const TextLine::Word& word) {
  // Quotes come first, so that "a=b" or "l24" within them stays text.
  if (word.isQuoted) return {"text", word.text};
  if (const size_t equals = word.text.find('='); equals != std::string::npos) {
    return {word.text.substr(0, equals), word.text.substr(equals + 1)};
  }
  if (IsPlacement(word.text)) return {word.text.substr(0, 1), word.text.substr(1)};
  return {"", word.text};
}

PageLine ReadLine(TextLine line) {
  PageLine read;
  read.place = line.place;
  read.variants = SplitWords(line.TakeWord(), '.');
  if (read.variants.empty()) line.Fail("it begins with the name of a kind");
  read.kind = read.variants[0];
  read.variants.erase(read.variants.begin());
  while (line.HasMore()) {
    const TextLine::Word word = line.Take();
    if (!word.isQuoted && word.text.starts_with("->")) {
      // "->Open:1" becomes the event "Open" and the id "1"; without a colon the size stands in for
      // npos and there is no id.
      const size_t colon = std::min(word.text.find(':'), word.text.size());
      read.words.push_back({"event", word.text.substr(2, colon - 2)});
      if (colon < word.text.size()) read.words.push_back({"id", word.text.substr(colon + 1)});
    } else if (!word.isQuoted && word.text.starts_with('*') && word.text.size() > 1) {
      const auto count = engine::ParseInt(word.text.substr(1));
      // A lone "*" never gets here and stays a plain word.
      if (!count || *count < 1 || *count > 1000) line.Fail("'" + word.text + "' should say how many, as *5 does");
      read.count = *count;
    } else {
      read.words.push_back(WordOf(word));
    }
  }
  return read;
}

} // namespace

std::vector<PageLine> ReadPageLines(const std::vector<TextLine>& lines) {
  struct Level {
    size_t indent;
    std::vector<PageLine>* lines;
  };
  std::vector<PageLine> top;
  std::vector<Level> levels{{0, &top}};
  for (const TextLine& line : lines) {
    while (levels.size() > 1 && levels.back().indent > line.indent) levels.pop_back();
    if (line.indent > levels.back().indent) {
      if (levels.back().lines->empty()) line.Fail("it is indented below nothing");
      // The pointer stays good: a list only grows once all levels below it are popped. With
      // indents 0, 4, 2 the third line joins the second as a child of the first.
      levels.push_back({line.indent, &levels.back().lines->back().children});
    }
    levels.back().lines->push_back(ReadLine(line));
  }
  return top;
}
