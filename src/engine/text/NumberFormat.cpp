/*
 * Writes numbers by a pattern, on their decimal digits. FormatWhole handles an empty pattern, X
 * and D itself and leaves the rest to FormatDecimal, as FormatFloat does after dropping noise.
 * FormatDecimal splits off the text for 0, then takes either a letter with places or a pattern of
 * digits. For the latter DigitPattern counts first and FillDigits walks the same pattern again, so
 * both must read it alike. Rounding comes before the sign, so -0.001 with N2 is 0.00.
 */
#include "engine/text/NumberFormat.h"

#include <algorithm>
#include <cmath>

#include "engine/text/Decimal.h"
#include "engine/text/Numbers.h"
#include "engine/text/Pattern.h"

namespace engine {
namespace {

// A letter and up to two digits: N0, D, X2.
struct ShortPattern {
  char letter = 0; // in upper case; 0 when the pattern is of another kind
  std::optional<int> places;

  explicit ShortPattern(std::string_view pattern) {
    if (pattern.empty() || pattern.size() > 3 || !IsLetter(pattern[0])) return;
    if (!std::ranges::all_of(pattern.substr(1), IsDigit)) return;
    letter = ToUpper(pattern[0]);
    if (pattern.size() > 1) places = ParseInt(pattern.substr(1));
  }
};

std::string WithSign(bool negative, std::string text) {
  return negative ? "-" + text : text;
}

std::optional<std::string> FormatShort(Decimal number, const ShortPattern& pattern) {
  bool percent = pattern.letter == 'P';
  if (!percent && pattern.letter != 'N' && pattern.letter != 'F') return std::nullopt;
  int places = pattern.places.value_or(2);
  // Before rounding, so the places count in per cent: 0.12345 with P1 is 12.3%.
  if (percent) number.MultiplyByPowerOfTen(2);
  number.Round(places);
  std::string text;
  number.Append(text, 1, places, pattern.letter != 'F');
  if (percent) text += '%';
  return WithSign(number.IsNegative(), text);
}

// What a pattern of digits asks for, found before anything is written.
struct DigitPattern {
  int wholePlaces = 0, leastWhole = 0;
  int fractionPlaces = 0, leastFraction = 0;
  int percents = 0;
  bool grouped = false;

  explicit DigitPattern(std::string_view pattern) {
    bool fraction = false, comma = false;
    std::string literal;
    for (size_t i = 0; i < pattern.size();) {
      // Quoted text is skipped here, so a 0 or % within it doesn't count.
      if (TakeLiteral(pattern, i, literal)) continue;
      char c = pattern[i++];
      if (c == '0' || c == '#') {
        (fraction ? fractionPlaces : wholePlaces)++;
        // From the first 0 on, # counts too: 0## asks for three digits, ##0 for one.
        if (!fraction && (c == '0' || leastWhole > 0)) leastWhole++;
        // The last 0 decides: 0.0#0# has four places and shows at least three.
        if (fraction && c == '0') leastFraction = fractionPlaces;
        // A comma groups just between whole digit places, so "0," and ",0" don't.
        grouped |= comma && !fraction;
      }
      comma |= c == ',' && wholePlaces > 0;
      fraction |= c == '.';
      percents += c == '%';
    }
  }

  bool HasDigits() const { return wholePlaces + fractionPlaces > 0; }
};

// Texts may stand between the digits; digits that have no place of their own stand at the first one.
std::string FillDigits(const Decimal& number, std::string_view pattern, const DigitPattern& asked) {
  std::string text;
  // Digits begin below this power, and places above it write nothing: 5 with ##0 skips two. With
  // 0-0, 1234 starts at power 4; the first 0 writes 123, the second 4, which gives 123-4.
  int written = std::max(number.WholePlaces(), asked.leastWhole);
  int power = std::max(written, asked.wholePlaces);
  int placesLeft = asked.wholePlaces;
  auto writeWholeDownTo = [&](int last) {
    while (power > last) {
      power--;
      if (power >= written) continue;
      text += number.Digit(power);
      if (asked.grouped && power > 0 && power % 3 == 0) text += ',';
    }
  };

  // 1.5 has one place, so 0.0## shows one; 3 with 0.## shows none and loses its point too.
  int shownFraction = std::max(number.FractionPlaces(), asked.leastFraction);
  int fractionPlace = 0;
  bool fraction = false;
  for (size_t i = 0; i < pattern.size();) {
    if (TakeLiteral(pattern, i, text)) continue;
    char c = pattern[i++];
    if (c == '0' || c == '#') {
      if (!fraction) {
        writeWholeDownTo(--placesLeft);
      } else if (fractionPlace++ < shownFraction) {
        text += number.Digit(-fractionPlace);
      }
    } else if (c == '.') {
      // Needed for patterns such as .00, where no whole place has written the digits: 12.5 gives
      // 12.50.
      if (!fraction) writeWholeDownTo(0);
      if (!fraction && shownFraction > 0) text += '.';
      fraction = true;
    } else if (c != ',') {
      text += c;
    }
  }
  return text;
}

std::optional<std::string> FormatDecimal(Decimal number, std::string_view pattern) {
  if (const size_t end = pattern.find(";;"); end != std::string_view::npos) {
    // Looks at the number before rounding: 0.4 with 0;;none is 0, not none.
    if (number.IsZero()) return std::string(pattern.substr(end + 2));
    pattern = pattern.substr(0, end);
  }
  ShortPattern shortPattern(pattern);
  if (shortPattern.letter) return FormatShort(std::move(number), shortPattern);
  DigitPattern asked(pattern);
  if (!asked.HasDigits()) return std::nullopt;
  number.MultiplyByPowerOfTen(2 * asked.percents);
  number.Round(asked.fractionPlaces);
  return WithSign(number.IsNegative(), FillDigits(number, pattern, asked));
}

// Negative ones as the bits of the smallest usual type that holds them.
std::string Hexadecimal(uint64_t bits, bool negative, size_t leastDigits, bool lower) {
  // -1 gives FFFFFFFF; numbers below INT32_MIN take 16 digits.
  if (negative && static_cast<int64_t>(bits) >= INT32_MIN) bits &= UINT32_MAX;
  char digits[16];
  std::string text(digits, std::to_chars(digits, std::end(digits), bits, 16).ptr);
  if (text.size() < leastDigits) text.insert(0, leastDigits - text.size(), '0');
  return lower ? text : ToUpper(text);
}

template <class Whole>
std::optional<std::string> FormatWhole(Whole number, std::string_view pattern) {
  if (pattern.empty()) return std::to_string(number);
  ShortPattern shortPattern(pattern);
  int places = shortPattern.places.value_or(1);
  if (shortPattern.letter == 'X') return Hexadecimal(number, number < Whole{0}, places, pattern[0] == 'x');
  if (shortPattern.letter != 'D') return FormatDecimal(Decimal(number), pattern);
  std::string text;
  // 0 has no digits of its own, so D0 still needs one place. The sign isn't counted: -7 with D3 is
  // -007.
  Decimal(number).Append(text, std::max(places, 1), 0);
  return WithSign(number < Whole{0}, text);
}

// trustedDigits: so many decimal digits of the type survive a calculation.
template <class Float>
std::optional<std::string> FormatFloat(Float number, std::string_view pattern, int trustedDigits) {
  // Decimal needs a finite number, so NaN and infinity are written as words whatever the pattern.
  if (!std::isfinite(number)) return ToText(number);
  Decimal decimal(number);
  decimal.DropNoise(trustedDigits);
  return pattern.empty() ? decimal.ToText() : FormatDecimal(std::move(decimal), pattern);
}

} // namespace

std::optional<std::string> FormatNumber(int64_t number, std::string_view pattern) {
  return FormatWhole(number, pattern);
}
std::optional<std::string> FormatNumber(uint64_t number, std::string_view pattern) {
  return FormatWhole(number, pattern);
}
// Works on the float's own digits; widened to double, 0.1f would read 0.100000001490116.
std::optional<std::string> FormatNumber(float number, std::string_view pattern) {
  return FormatFloat(number, pattern, 7);
}
std::optional<std::string> FormatNumber(double number, std::string_view pattern) {
  return FormatFloat(number, pattern, 15);
}

} // namespace engine
