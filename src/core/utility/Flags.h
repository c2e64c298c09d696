#pragma once

#include <type_traits>

// Gives an enumeration of single bits its operators:
//   template <>
//   inline constexpr bool IsFlags<CardFilterTypeFlags> = true;
template <class Enum>
inline constexpr bool IsFlags = false;

template <class Enum>
  requires IsFlags<Enum>
constexpr Enum operator|(Enum a, Enum b) {
  using Bits = std::make_unsigned_t<std::underlying_type_t<Enum>>;
  return static_cast<Enum>(static_cast<Bits>(a) | static_cast<Bits>(b));
}
template <class Enum>
  requires IsFlags<Enum>
constexpr Enum operator&(Enum a, Enum b) {
  using Bits = std::make_unsigned_t<std::underlying_type_t<Enum>>;
  return static_cast<Enum>(static_cast<Bits>(a) & static_cast<Bits>(b));
}
template <class Enum>
  requires IsFlags<Enum>
constexpr Enum operator~(Enum a) {
  using Bits = std::make_unsigned_t<std::underlying_type_t<Enum>>;
  return static_cast<Enum>(~static_cast<Bits>(a));
}
template <class Enum>
  requires IsFlags<Enum>
constexpr Enum& operator|=(Enum& a, Enum b) {
  return a = a | b;
}
// At least one of the bits is set.
template <class Enum>
  requires IsFlags<Enum>
constexpr bool Has(Enum flags, Enum flag) {
  return (flags & flag) != Enum{};
}
