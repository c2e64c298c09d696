/*
 * Turns marks such as <$fire:火$> into the colour tags that the engine reads, and writes an opacity
 * into them. ConvertColorTagText looks the keys up through Find and builds the tags.
 * UpdateColorTagAlpha changes the opacity in a text already converted, without going back to the
 * table.
 */
#include "ui/text/ColorKeys.h"

#include <vector>

#include "data/tables/TextTables.h"
#include "engine/math/Scalars.h"
#include "engine/text/HtmlColor.h"

namespace ColorKeys {
namespace {

constexpr std::string_view front = "<$";
constexpr std::string_view back = "$>";

// Where the key that begins there ends; nothing where none does.
size_t FindKeyEnd(std::string_view text, size_t start) {
  // Starts one sign later, so that a key has at least one sign; the next line checks that first
  // sign for a line feed by itself.
  const size_t end = text.find_first_of(":\n", start + 1);
  return end != text.npos && text[end] == ':' && text[start] != '\n' ? end : text.npos;
}

std::string AlphaDigits(float alpha) {
  return engine::Format("{0:X2}", engine::ToWhole(engine::Clamp01(alpha) * 255));
}

} // namespace

// The table may write codes with or without their #.
std::optional<engine::Color> Find(std::string_view key) {
  const TextColorRow* row = TextColorContainer::Find(key);
  if (!row) return std::nullopt;
  auto color = engine::ParseHtmlColor(row->color_code);
  if (!color) color = engine::ParseHtmlColor("#" + row->color_code);
  return color ? std::optional<engine::Color>(*color) : std::nullopt;
}

std::string ConvertColorTagText(std::string_view text, float alpha) {
  std::string converted;
  std::vector<bool> haveColor; // of the keys that are open
  for (size_t i = 0; i < text.size();) {
    const std::string_view rest = text.substr(i);
    const size_t keyStart = i + front.size();
    const size_t keyEnd = rest.starts_with(front) ? FindKeyEnd(text, keyStart) : text.npos;
    if (keyEnd != text.npos) {
      const std::optional<engine::Color> color = Find(text.substr(keyStart, keyEnd - keyStart));
      // Unknown keys are noted too, so that their $> vanishes without closing a colour around
      // them.
      haveColor.push_back(color.has_value());
      if (color) {
        // An opacity from the table is dropped here; alpha takes its place.
        const engine::Color32 opaque(engine::Color(color->r, color->g, color->b));
        converted += "<color=" + engine::ToHtml(opaque) + AlphaDigits(alpha) + ">";
      }
      i = keyEnd + 1;
    } else if (rest.starts_with(back) && !haveColor.empty()) {
      // A $> with no open key doesn't get here and stays in the text as it is.
      if (haveColor.back()) converted += "</color>";
      haveColor.pop_back();
      i += back.size();
    } else {
      converted += text[i++];
    }
  }
  return converted;
}

std::string UpdateColorTagAlpha(std::string text, float alpha) {
  constexpr std::string_view tag = "<color=#";
  constexpr size_t colorDigits = 6, alphaDigits = 2;
  const std::string digits = AlphaDigits(alpha);
  for (size_t at = 0; (at = text.find(tag, at)) != text.npos;) {
    at += tag.size();
    const size_t end = at + colorDigits + alphaDigits;
    // In <color=#RRGGBBAA> the > stands eight signs behind the #; a tag with six digits is left
    // alone. Two digits replace two, so the places behind them hold.
    if (text.find('>', at) == end) text.replace(at + colorDigits, alphaDigits, digits);
  }
  return text;
}

} // namespace ColorKeys
