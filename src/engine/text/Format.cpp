/*
 * Copies a pattern and puts formatted arguments where it has places in braces. Format walks from
 * brace to brace; Fill has ReadPlace take a place apart and FormatValue choose the formatter by
 * the argument's type, then pads the text. An empty optional from these steps means that the place
 * can't be filled.
 */
#include "engine/text/Format.h"

#include <cstdlib>
#include <optional>

#include "engine/text/NumberFormat.h"
#include "engine/text/Numbers.h"
#include "engine/text/Utf.h"

namespace engine {
namespace {

// The text between two braces, taken apart.
struct Place {
  size_t index = 0;
  int alignment = 0; // the least width in 16-bit units; negative: the text stands on the left
  std::string_view format;
};

std::optional<Place> ReadPlace(std::string_view text) {
  constexpr int widest = 1000;
  Place place;
  // The colon is looked for first, so a comma in the format, as in {0:#,0}, is no alignment.
  size_t colon = text.find(':');
  if (colon != std::string_view::npos) place.format = text.substr(colon + 1);
  text = text.substr(0, colon);

  size_t comma = text.find(',');
  if (comma != std::string_view::npos) {
    auto alignment = ParseInt(text.substr(comma + 1));
    if (!alignment || *alignment > widest || *alignment < -widest) return std::nullopt;
    place.alignment = *alignment;
  }
  auto index = ParseInt<uint32_t>(text.substr(0, comma));
  if (!index) return std::nullopt;
  place.index = *index;
  return place;
}

std::optional<std::string> FormatValue(const Value& value, std::string_view format) {
  if (value.IsUnsigned64()) return FormatNumber(value.Get<uint64_t>(), format);
  if (value.IsInt()) return FormatNumber(value.Get<int64_t>(), format);
  if (value.IsSingle()) return FormatNumber(value.Get<float>(), format);
  if (value.IsFloat()) return FormatNumber(value.Get<double>(), format);
  if (value.IsText()) return value.Get<std::string>();
  if (value.IsBool()) return value.Get<bool>() ? "True" : "False";
  if (auto time = value.GetShared<DateTime>()) return time->ToText(format);
  if (auto span = value.GetShared<TimeSpan>()) return span->ToText(format);
  // An empty text still fills the place; nullopt would leave it as written.
  return "";
}

std::optional<std::string> Fill(std::string_view placeText, std::span<const Value> arguments) {
  auto place = ReadPlace(placeText);
  if (!place || place->index >= arguments.size()) return std::nullopt;
  auto text = FormatValue(arguments[place->index], place->format);
  if (!text || place->alignment == 0) return text;
  size_t width = std::abs(place->alignment), length = Utf16Length(*text);
  // With width 5, "ab" gets three blanks, in front for 5 and behind for -5. A longer text is not
  // cut.
  if (length < width) text->insert(place->alignment > 0 ? 0 : text->size(), width - length, ' ');
  return text;
}

} // namespace

std::string Format(std::string_view pattern, std::span<const Value> arguments) {
  std::string result;
  while (true) {
    size_t brace = std::min(pattern.find_first_of("{}"), pattern.size());
    result += pattern.substr(0, brace);
    pattern.remove_prefix(brace);
    if (pattern.empty()) return result;

    // {{0}} becomes {0}: a doubled brace starts no place.
    bool doubled = pattern.size() > 1 && pattern[1] == pattern[0];
    size_t end = pattern[0] == '{' && !doubled ? pattern.find('}') : std::string_view::npos;
    auto filled = end == std::string_view::npos ? std::nullopt : Fill(pattern.substr(1, end - 1), arguments);
    // A failed place gives just its brace here; the rest is read on as plain text, so a later
    // place still counts. Filled text goes straight to the result, so braces in an argument mean
    // nothing.
    result += filled ? *filled : std::string(1, pattern[0]);
    pattern.remove_prefix(filled ? end + 1 : doubled ? 2 : 1);
  }
}

} // namespace engine
