#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "tools/packer/texts/TextLine.h"

// What a page or a kind says under a name, and the line that says it. The line lives as long as the page's texts.
struct PageValue {
  std::string text;
  std::string_view place;
};
using PageValues = std::map<std::string, PageValue, std::less<>>;

// A line of a page or a kind, with all that is indented below it:
//   kind[.variant...] word "text" ->Event:1 l24 t8 *3 key=value
struct PageLine {
  struct Word {
    std::string key; // empty for a plain word
    std::string text;
  };

  std::string place;
  std::string kind;
  std::vector<std::string> variants;
  int count = 1;
  std::vector<Word> words;
  std::vector<PageLine> children;
};

// Throws a TextError.
std::vector<PageLine> ReadPageLines(const std::vector<TextLine>& lines);
