#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

// What a page of the web says, without its looks and scripts: headings, paragraphs, lists, pictures, one below the
// other. Any text can be read as one; a broken page gives what is there.
struct HtmlPage {
  // A part of a block's text, counted in 16-bit units.
  struct Span {
    size_t start = 0, end = 0;
    std::string link; // where a tap leads, empty for a word that only stands out
  };

  enum class Kind : uint8_t { Paragraph, Heading, Item, Picture, Rule };
  struct Block {
    Kind kind = Kind::Paragraph;
    int level = 0;    // 1 to 6 for headings, 1 upwards for items of lists within lists
    std::string mark; // before an item
    std::string text; // with line feeds; what stands for a picture
    std::string link; // of a picture
    std::string source;
    std::vector<Span> spans; // in order, none within another one
  };

  std::string title;
  std::string next; // the page sends everybody on to there
  std::vector<Block> blocks;

  static HtmlPage Read(std::string_view html);
};

} // namespace engine
