/*
 * Gives each 16-bit unit of a text the size, style and colour that hold there. At an opening angle
 * bracket ReadTag looks for a complete tag, and Apply changes the counts of open bold and italic
 * tags or the stacks of sizes and colours, whose last entry holds. Units of tags are kept with
 * character 0, so an index means the same in the units and in the text.
 */
#include "engine/fonts/StyledText.h"

#include <algorithm>
#include <cmath>

#include "engine/fonts/Font.h"
#include "engine/math/Scalars.h"
#include "engine/text/HtmlColor.h"
#include "engine/text/Numbers.h"
#include "engine/text/Utf.h"

namespace engine {
namespace {

// The base stays when there are more closing tags than opening ones.
template <class T>
void Close(std::vector<T>& open) {
  if (open.size() > 1) open.pop_back();
}

void Close(int& open) {
  open = std::max(open - 1, 0);
}

} // namespace

void StyledText::Read(std::u16string_view text, const TextStyle& base, float scale, bool hasTags) {
  bold_ = italic_ = 0;
  sizes_.assign(1, base.size);
  colors_.assign(1, base.color);
  units_.clear();

  auto update = [&] {
    int pixels = ToWhole(std::round(sizes_.back() * scale));
    current_.size = static_cast<uint16_t>(std::clamp(pixels, 1, Font::MaxSize));
    current_.color = colors_.back();
    // Starting from the base each time keeps a bold base bold, whatever tags close.
    current_.style = base.style;
    if (bold_) current_.style = current_.style | FontStyle::Bold;
    if (italic_) current_.style = current_.style | FontStyle::Italic;
  };
  update();

  for (size_t i = 0; i < text.size();) {
    size_t tagLength = hasTags && text[i] == '<' ? ReadTag(text.substr(i)) : 0;
    if (tagLength) {
      update();
      current_.character = 0;
      units_.resize(i += tagLength, current_);
      continue;
    }
    current_.character = NextCharacter(text, i);
    units_.push_back(current_);
    current_.character = 0;
    // NextCharacter moves i past the character; after a surrogate pair this adds one unit with
    // character 0, otherwise nothing.
    units_.resize(i, current_);
  }
}

size_t StyledText::ReadTag(std::u16string_view text) {
  char tag[32];
  for (size_t length = 0; length < std::size(tag) && length + 1 < text.size(); length++) {
    char16_t unit = text[length + 1];
    // The two brackets count too: for an opening bold tag length is 1 and the result 3.
    if (unit == '>') return Apply({tag, length}) ? length + 2 : 0;
    if (unit >= 0x80) break;
    tag[length] = static_cast<char>(unit);
  }
  return 0;
}

bool StyledText::Apply(std::string_view tag) {
  constexpr std::string_view size = "size=";
  constexpr std::string_view color = "color=";
  if (tag == "b") {
    bold_++;
  } else if (tag == "i") {
    italic_++;
  } else if (tag.starts_with(size)) {
    // An unreadable value repeats the size in force, so that the closing tag removes this entry
    // and not an outer one.
    sizes_.push_back(ParseInt(tag.substr(size.size())).value_or(sizes_.back()));
  } else if (tag.starts_with(color)) {
    colors_.push_back(ParseHtmlColor(tag.substr(color.size())).value_or(colors_.back()));
  } else if (tag == "/b") {
    Close(bold_);
  } else if (tag == "/i") {
    Close(italic_);
  } else if (tag == "/size") {
    Close(sizes_);
  } else if (tag == "/color") {
    Close(colors_);
  } else {
    return false;
  }
  return true;
}

} // namespace engine
