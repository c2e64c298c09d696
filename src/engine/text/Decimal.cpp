/*
 * Keeps a number as a string of digits and a place for the point, so 1200 is "12" with the point
 * behind four digits. The constructors fill both and Trim brings them to one form; Round calls it
 * again after a change. Digit answers zeros outside the string, which lets Append pad without a
 * case of its own. Append cuts what doesn't fit, so callers round first.
 */
#include "engine/text/Decimal.h"

#include <algorithm>
#include <charconv>

#include "engine/text/Strings.h"

namespace engine {

// Negates after the cast, since the smallest int64_t has no positive counterpart.
Decimal::Decimal(int64_t number)
    : Decimal(number < 0 ? -static_cast<uint64_t>(number) : static_cast<uint64_t>(number)) {
  negative_ = number < 0;
}

Decimal::Decimal(uint64_t number) : digits_(std::to_string(number)), point_(static_cast<int>(digits_.size())) {
  Trim();
}

Decimal::Decimal(float number) {
  char text[32];
  TakeDigits(text, std::to_chars(text, std::end(text), number, std::chars_format::scientific).ptr);
}

Decimal::Decimal(double number) {
  char text[32];
  TakeDigits(text, std::to_chars(text, std::end(text), number, std::chars_format::scientific).ptr);
}

// Reads -d.ddde+dd.
void Decimal::TakeDigits(const char* scientific, const char* end) {
  negative_ = *scientific == '-';
  const char* exponent = std::find(scientific, end, 'e');
  std::copy_if(scientific, exponent, std::back_inserter(digits_), IsDigit);
  int power = 0;
  // from_chars takes no plus sign, so it is skipped. -1.25e+02 gives the digits 125 and power 2:
  // the point stands behind three.
  std::from_chars(exponent + (exponent[1] == '+' ? 2 : 1), end, power);
  point_ = power + 1;
  Trim();
}

void Decimal::Trim() {
  // Without a digit other than 0 the search gives npos, and npos + 1 is 0, so the string is
  // emptied.
  digits_.erase(digits_.find_last_not_of('0') + 1);
  if (digits_.empty()) {
    negative_ = false;
    point_ = 0;
  }
}

char Decimal::Digit(int power) const {
  int index = point_ - 1 - power;
  return index >= 0 && index < static_cast<int>(digits_.size()) ? digits_[index] : '0';
}

int Decimal::FractionPlaces() const {
  return std::max(static_cast<int>(digits_.size()) - point_, 0);
}

void Decimal::Append(std::string& text, int leastWholePlaces, int fractionPlaces, bool grouped) const {
  for (int power = std::max(leastWholePlaces, WholePlaces()) - 1; power >= 0; power--) {
    text += Digit(power);
    if (grouped && power > 0 && power % 3 == 0) text += ',';
  }
  if (fractionPlaces > 0) text += '.';
  for (int power = -1; power >= -fractionPlaces; power--) text += Digit(power);
}

std::string Decimal::ToText() const {
  constexpr int longestWhole = 15, longestFraction = 5;
  int leadingPower = IsZero() ? 0 : point_ - 1;
  std::string text = negative_ ? "-" : "";
  if (leadingPower < longestWhole && leadingPower >= -longestFraction) {
    Append(text, 1, FractionPlaces());
    return text;
  }
  Decimal mantissa = *this;
  mantissa.MultiplyByPowerOfTen(-leadingPower);
  mantissa.Append(text, 1, mantissa.FractionPlaces());
  return text + (leadingPower > 0 ? "E+" : "E") + std::to_string(leadingPower);
}

void Decimal::Round(int fractionPlaces) {
  // The index of the first digit to go. Below 0 the number is too small to round up; at 0 it still
  // may: 0.5 to no places becomes 1.
  int kept = point_ + fractionPlaces;
  if (kept >= static_cast<int>(digits_.size())) return;
  bool up = kept >= 0 && digits_[kept] >= '5';
  digits_.resize(std::max(kept, 0));
  // 9.96 to one place keeps "99", loses both nines and becomes "1" with the point one further,
  // which is 10.
  if (up) {
    while (!digits_.empty() && digits_.back() == '9') digits_.pop_back();
    if (digits_.empty()) {
      digits_ = "1";
      point_++;
    } else {
      digits_.back()++;
    }
  }
  Trim();
}

void Decimal::DropNoise(int trustedDigits) {
  // The max protects the whole part when it has more digits than are trusted.
  Round(std::max(trustedDigits - point_, 0));
}

} // namespace engine
