#pragma once

#include <cstdint>
#include <limits>
#include <type_traits>

#include "engine/describe/Description.h"

namespace engine {

// Any whole number of up to 64 bits, exact.
struct WholeNumber {
  uint64_t bits;
  bool isNegative; // the bits are those of an int64_t below 0

  template <class T>
  static WholeNumber Of(T value) {
    return {static_cast<uint64_t>(value), value < T(0)};
  }

  template <class T>
  bool Fits() const {
    if (!isNegative) return bits <= static_cast<uint64_t>(std::numeric_limits<T>::max());
    return std::is_signed_v<T> && static_cast<int64_t>(bits) >= static_cast<int64_t>(std::numeric_limits<T>::min());
  }
};

// Calls the action with the field as the number type that it is: int32_t& and so on. An enumeration gives its
// `element`.
template <class Action>
bool WithWholeNumber(Kind kind, void* field, Action action) {
  switch (kind) {
    case Kind::Int8:
      return action(*static_cast<int8_t*>(field));
    case Kind::Int16:
      return action(*static_cast<int16_t*>(field));
    case Kind::Int32:
      return action(*static_cast<int32_t*>(field));
    case Kind::Int64:
      return action(*static_cast<int64_t*>(field));
    case Kind::UInt8:
      return action(*static_cast<uint8_t*>(field));
    case Kind::UInt16:
      return action(*static_cast<uint16_t*>(field));
    case Kind::UInt32:
      return action(*static_cast<uint32_t*>(field));
    case Kind::UInt64:
      return action(*static_cast<uint64_t*>(field));
    default:
      return false;
  }
}

// False, and nothing is stored, when the number is out of the field's range.
inline bool StoreWhole(Kind kind, void* field, WholeNumber number) {
  return WithWholeNumber(kind, field, [number](auto& stored) {
    using Stored = std::remove_reference_t<decltype(stored)>;
    if (!number.Fits<Stored>()) return false;
    stored = static_cast<Stored>(number.bits);
    return true;
  });
}

inline WholeNumber LoadWhole(Kind kind, const void* field) {
  WholeNumber number{};
  WithWholeNumber(kind, const_cast<void*>(field), [&number](auto stored) {
    number = WholeNumber::Of(stored);
    return true;
  });
  return number;
}

} // namespace engine
