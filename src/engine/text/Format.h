#pragma once

#include <array>
#include <concepts>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>

#include "engine/base/Value.h"
#include "engine/text/DateTime.h"

namespace engine {

// Fills the places {index[,alignment][:format]} of a pattern: {0}, {1,3}, {0:N0}, {0:yyyy/MM/dd}, {0:hh\:mm\:ss}.
// Doubled braces stand for one. The formats are those of FormatNumber, DateTime::ToText and TimeSpan::ToText; other
// arguments have none. A place that is broken, lacks its argument or doesn't suit it stays as written; nothing here
// fails. Never give it a text that a player wrote as the pattern.
std::string Format(std::string_view pattern, std::span<const Value> arguments);

template <class T>
Value FormatArgument(T&& argument) {
  using Type = std::remove_cvref_t<T>;
  if constexpr (std::same_as<Type, DateTime> || std::same_as<Type, TimeSpan>) {
    return std::make_shared<Type>(argument);
  } else {
    return std::forward<T>(argument);
  }
}

template <class... Arguments>
  requires(!(std::is_convertible_v<Arguments, std::span<const Value>> || ...))
std::string Format(std::string_view pattern, Arguments&&... arguments) {
  std::array<Value, sizeof...(Arguments)> values{FormatArgument(std::forward<Arguments>(arguments))...};
  return Format(pattern, std::span<const Value>(values));
}

} // namespace engine
