#pragma once

#include <cstdint>
#include <string>

namespace engine {

// A number as its decimal digits: what texts show of it is cut and rounded here, never in binary.
class Decimal {
 public:
  Decimal(int64_t number);
  Decimal(uint64_t number);
  // The fewest digits that read back as the same number, which must be finite.
  Decimal(float number);
  Decimal(double number);

  bool IsZero() const { return digits_.empty(); }
  bool IsNegative() const { return negative_; }

  // The digit at 10 to the given power, '0' beyond both ends.
  char Digit(int power) const;
  // How many digits stand before and behind the point.
  int WholePlaces() const { return point_ > 0 ? point_ : 0; }
  int FractionPlaces() const;
  // Writes it without its sign: at least so many digits before the point, exactly so many behind it.
  void Append(std::string& text, int leastWholePlaces, int fractionPlaces, bool grouped = false) const;

  // As short as possible, with its sign; very large and very small ones with an exponent.
  std::string ToText() const;

  void MultiplyByPowerOfTen(int power) {
    if (!IsZero()) point_ += power;
  }
  // Keeps so many places behind the point; halves go away from zero. What becomes 0 loses its sign.
  void Round(int fractionPlaces);
  // Drops the last digits of a fraction, which hold only the noise of calculation: 0.30000000000000004 is 0.3.
  void DropNoise(int trustedDigits);

 private:
  void TakeDigits(const char* scientific, const char* end);
  void Trim();

  std::string digits_; // without zeros at either end; none for 0
  int point_ = 0;      // stands behind so many digits; may lie outside them
  bool negative_ = false;
};

} // namespace engine
