#pragma once

#include <string>
#include <string_view>
#include <utility>

#include "engine/text/Format.h"

// engine::Format whose formats may carry a label for the reader: {0:N0[price]} formats like {0:N0}.
namespace NamedFormatter {

std::string WithoutLabels(std::string_view format);

template <class... Arguments>
std::string Format(std::string_view format, Arguments&&... arguments) {
  return engine::Format(WithoutLabels(format), std::forward<Arguments>(arguments)...);
}

} // namespace NamedFormatter
