#pragma once

#include <bit>
#include <concepts>
#include <cstdint>

// How the cells of column tables are scrambled with a key of one byte; doing it twice gives the value back.
namespace ContainerEncryption {

// Whole numbers change in their lowest byte.
template <std::integral T>
constexpr T Xor(T value, uint8_t key) {
  return static_cast<T>(value ^ key);
}
// Floats change in all four bytes.
constexpr float Xor(float value, uint8_t key) {
  return std::bit_cast<float>(std::bit_cast<uint32_t>(value) ^ key * 0x01010101u);
}

} // namespace ContainerEncryption
