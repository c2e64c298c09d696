#pragma once

#include <bit>
#include <cstdint>

#include "engine/math/Color.h"

// Four bytes, x the lowest, that can be read as two shorts, a whole number, a float or a colour, bit for bit.
struct Byte4 {
  uint8_t x = 0, y = 0, z = 0, w = 0;

  constexpr Byte4() = default;
  constexpr Byte4(uint8_t x, uint8_t y, uint8_t z, uint8_t w) : x(x), y(y), z(z), w(w) {}
  constexpr explicit Byte4(int bits) : Byte4(std::bit_cast<Byte4>(bits)) {}
  constexpr explicit Byte4(unsigned bits) : Byte4(std::bit_cast<Byte4>(bits)) {}
  constexpr explicit Byte4(float bits) : Byte4(std::bit_cast<Byte4>(bits)) {}

  constexpr int16_t short0() const { return static_cast<int16_t>(x | y << 8); }
  constexpr int16_t short1() const { return static_cast<int16_t>(z | w << 8); }
  constexpr int Int() const { return std::bit_cast<int>(*this); }
  constexpr unsigned UInt() const { return std::bit_cast<unsigned>(*this); }
  constexpr float Float() const { return std::bit_cast<float>(*this); }

  constexpr engine::Color32 ToColor32() const { return {x, y, z, w}; }
  constexpr void FromColor32(const engine::Color32& color) { *this = {color.r, color.g, color.b, color.a}; }

  constexpr bool operator==(const Byte4&) const = default;
};
