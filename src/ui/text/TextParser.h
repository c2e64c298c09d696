#pragma once

#include <cstddef>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

// The game's own tags in the texts of its screens:
//
//   <ruby=かんじ>漢字</ruby>   a reading above a word; <ruby> alone takes it from the table of readings
//   <tips=灯台>灯</tips>       a word that a tap explains; <tips> alone is explained under its own name
//   <sub=5>字</sub>            letters that stand lower
//   <br>                       a new line
//
// Beside them stand those that the engine draws by: <b>, <i>, <size=24>, <color=#FF8000>. All else is plain text.
namespace TextParser {

struct Tag {
  std::u16string_view name; // with the slash of a closing one
  std::u16string_view argument;
  size_t length = 0;    // from < to >
  bool isStyle = false; // one of the engine's
};

// What a tag says of a stretch of a text. Positions count 16-bit units.
struct Run {
  size_t start = 0;
  size_t end = 0;
  std::u16string argument;
};

// A text without the game's own tags, and what these said. No run is empty.
struct MarkedText {
  std::u16string text;
  std::vector<Run> rubies;
  std::vector<Run> tips;
  std::vector<Run> subs; // their arguments are whole numbers
};

// The tag with which a text begins.
std::optional<Tag> ParseTag(std::u16string_view text);
MarkedText ParseRichText(std::u16string_view text);
// Only the text: what is measured.
std::string ParsedText(const std::string& text);

} // namespace TextParser
