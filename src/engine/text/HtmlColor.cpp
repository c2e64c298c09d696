/*
 * Turns color texts into channel bytes and back. Parsing takes a text without # as a name from the
 * table and otherwise reads hex digits into four channels; writing gives digits, never a name.
 * HexDigits serves both ways: the index of a character is its value.
 */
#include "engine/text/HtmlColor.h"

#include <algorithm>
#include <cstdint>

#include "engine/text/Strings.h"

namespace engine {
namespace {

struct NamedColor {
  std::string_view name;
  Color32 color;
};

constexpr NamedColor NamedColors[] = {
    {"aqua", {0, 255, 255}},    {"black", {0, 0, 0}},       {"blue", {0, 0, 255}},          {"brown", {165, 42, 42}},
    {"cyan", {0, 255, 255}},    {"darkblue", {0, 0, 139}},  {"fuchsia", {255, 0, 255}},     {"gray", {128, 128, 128}},
    {"green", {0, 128, 0}},     {"grey", {128, 128, 128}},  {"lightblue", {173, 216, 230}}, {"lime", {0, 255, 0}},
    {"magenta", {255, 0, 255}}, {"maroon", {128, 0, 0}},    {"navy", {0, 0, 128}},          {"olive", {128, 128, 0}},
    {"orange", {255, 165, 0}},  {"purple", {128, 0, 128}},  {"red", {255, 0, 0}},           {"silver", {192, 192, 192}},
    {"teal", {0, 128, 128}},    {"white", {255, 255, 255}}, {"yellow", {255, 255, 0}},
};

constexpr std::string_view HexDigits = "0123456789abcdef";

} // namespace

std::optional<Color32> ParseHtmlColor(std::string_view text) {
  if (!text.starts_with('#')) {
    auto named =
        std::ranges::find_if(NamedColors, [&](const auto& known) { return EqualsIgnoreCase(known.name, text); });
    if (named == std::end(NamedColors)) return std::nullopt;
    return named->color;
  }
  text.remove_prefix(1);
  bool oneDigitEach = text.size() == 3 || text.size() == 4;
  if (!oneDigitEach && text.size() != 6 && text.size() != 8) return std::nullopt;

  // Alpha stays 255 when the text has no digits for it, which is why ToHtml can cut off that of an
  // opaque color.
  uint8_t channels[4] = {0, 0, 0, 255};
  for (size_t i = 0; i < text.size(); i++) {
    size_t digit = HexDigits.find(ToLower(text[i]));
    if (digit == std::string_view::npos) return std::nullopt;
    uint8_t& channel = channels[oneDigitEach ? i : i / 2];
    // One digit stands for two alike: a is 10 * 17 = 170, or aa. With two, the cast to eight bits
    // drops what the channel held before, even the 255 of alpha: 80 gives 248, then 128.
    channel = static_cast<uint8_t>(oneDigitEach ? digit * 17 : channel * 16 + digit);
  }
  return Color32(channels[0], channels[1], channels[2], channels[3]);
}

std::string ToHtml(const Color32& color) {
  std::string text = "#";
  for (uint8_t channel : {color.r, color.g, color.b, color.a}) {
    text += ToUpper(HexDigits[channel / 16]);
    text += ToUpper(HexDigits[channel % 16]);
  }
  if (color.a == 255) text.resize(7);
  return text;
}

} // namespace engine
