/*
 * Keeps the named values of the look and puts them into texts in place of $names. Fill does the
 * work: it calls itself for names that are put together and for values that hold names again, and
 * passes colours with a step behind them to Shade. HexOf is Fill for a single colour, with
 * exceptions for unknown names and for results that are no colour.
 */
#include "Look.h"

#include <cmath>
#include <stdexcept>

#include "engine/text/Strings.h"

namespace {

std::optional<uint32_t> ParseHex(std::string_view hex) {
  uint32_t number = 0;
  if ((hex.size() != 7 && hex.size() != 9) || hex[0] != '#') return std::nullopt;
  const auto [end, error] = std::from_chars(hex.data() + 1, hex.data() + hex.size(), number, 16);
  if (error != std::errc() || end != hex.data() + hex.size()) return std::nullopt;
  // Six digits get full opacity: "#ffcc00" becomes 0xffcc00ff.
  return hex.size() == 7 ? number << 8 | 255 : number;
}

bool IsNameLetter(char c) {
  return engine::IsLetter(c) || engine::IsDigit(c) || c == '_';
}

} // namespace

std::optional<engine::Color> ColorOfHex(std::string_view hex) {
  const std::optional<uint32_t> bits = ParseHex(hex);
  if (!bits) return std::nullopt;
  return engine::Color(
      engine::Color32(uint8_t(*bits >> 24), uint8_t(*bits >> 16), uint8_t(*bits >> 8), uint8_t(*bits)));
}

void Look::Read(std::vector<TextLine> lines) {
  for (TextLine& line : lines) {
    while (line.HasMore()) {
      const std::string name = line.TakeWord();
      // A later value replaces an earlier one of the same name. A name without a value at the end
      // of a line throws a TextError.
      values_[name] = line.TakeWord();
    }
  }
}

const std::string* Look::Find(std::string_view name) const {
  const auto value = values_.find(name);
  return value == values_.end() ? nullptr : &value->second;
}

std::string Look::Fill(std::string_view text, const Finder& find,
                       const std::function<void(std::string_view)>& missing) const {
  std::string filled;
  for (size_t i = 0; i < text.size();) {
    const size_t next = std::min(text.find('$', i), text.size());
    filled.append(text, i, next - i);
    if (next == text.size()) break;
    size_t end = next + 1;
    std::string name;
    if (end < text.size() && text[end] == '{') {
      const size_t close = text.find('}', end);
      // Without a closing brace the rest is copied as it stands.
      if (close == text.npos) return filled.append(text, next);
      // With "night" for time, "${sky_$time}" looks for "sky_night". The first closing brace ends
      // the name, so a name inside is written without braces.
      name = Fill(text.substr(end + 1, close - end - 1), find, missing);
      end = close + 1;
    } else {
      while (end < text.size() && IsNameLetter(text[end])) end++;
      name = text.substr(next + 1, end - next - 1);
    }

    std::string value;
    if (const std::string* found = find(name)) {
      // "ink=$ink" means the look's own.
      const Finder findOthers = [&](std::string_view other) {
        // A name inside its own value can only mean the look's value; if that is the one being
        // filled in already, it counts as missing. Each finder asks the one around it, so circles
        // through several names come to an end as well.
        if (other != name) return find(other);
        const std::string* own = Find(other);
        return own == found ? nullptr : own;
      };
      value = found->find('$') == found->npos ? *found : Fill(*found, findOthers, missing);
    } else {
      missing(name);
    }
    // Only a colour takes a step, and only one digit of it. Behind any other value, "-3" stays in
    // the text.
    if (value.starts_with('#') && end + 1 < text.size() && (text[end] == '+' || text[end] == '-') &&
        engine::IsDigit(text[end + 1])) {
      value = Shade(value, text[end], text[end + 1] - '0');
      end += 2;
    }
    filled += value;
    i = end;
  }
  return filled;
}

std::string Look::HexOf(std::string_view word) const {
  const std::string hex = Fill(
      word, [&](std::string_view name) { return Find(name); },
      [](std::string_view name) { throw std::invalid_argument("there is no $" + std::string(name)); });
  if (!ParseHex(hex)) throw std::invalid_argument("'" + std::string(word) + "' should be a colour, #ffcc00 or $gold");
  return hex;
}

// Lighter is a mixture with the look's light; darker is multiplied with its shade, so that skin stays warm and white
// cool.
std::string Look::Shade(const std::string& hex, char way, double tenths) const {
  const std::string* towards = Find(way == '+' ? "light" : "shade");
  const std::optional<uint32_t> from = ParseHex(hex), to = towards ? ParseHex(*towards) : std::nullopt;
  // Without a light or shade in the look, or with a text that is no colour, the input comes back
  // unchanged.
  if (!from || !to) return hex;
  const double part = tenths / 10;
  std::string mixed = "#";
  // Red, green and blue only: the result has six digits, even if the colour came with an alpha.
  for (int shift : {24, 16, 8}) {
    const double a = (*from >> shift) & 255, b = (*to >> shift) & 255;
    // Five tenths lighter, 100 towards 200 is 150, written "96". In the darker way, a shade of 255
    // leaves its channel as it is, and zero tenths change nothing.
    const int value = int(way == '+' ? a + (b - a) * part : a * std::pow(b / 255, 1.5 * std::pow(part, 1.5)));
    for (int digit : {value / 16, value % 16}) mixed += "0123456789abcdef"[digit];
  }
  return mixed;
}
