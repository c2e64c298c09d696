#pragma once

#include <cstddef>
#include <string_view>
#include <type_traits>

#include "engine/text/Strings.h"

inline bool IsAscii(std::string_view text) {
  unsigned char bits = 0;
  for (char c : text) bits |= c;
  return bits < 0x80;
}

// Reads the decimal digits at the position and moves it past them; no digit gives 0, too many wrap around.
template <class Int>
Int ReadDigits(std::string_view text, size_t& position) {
  std::make_unsigned_t<Int> value = 0;
  for (; position < text.size() && engine::IsDigit(text[position]); position++) {
    value = value * 10 + (text[position] - '0');
  }
  return static_cast<Int>(value);
}
