#pragma once

#include <string_view>
#include <type_traits>

#include "engine/web/WebRequest.h"

namespace KavikExtention {

// Texts are compared byte by byte; no language has a say in it.
constexpr bool Equals_Fast(std::string_view a, std::string_view b) {
  return a == b;
}
constexpr bool StartsWith_Fast(std::string_view a, std::string_view b) {
  return a.starts_with(b);
}
constexpr bool EndsWith_Fast(std::string_view a, std::string_view b) {
  return a.ends_with(b);
}

// For texts, arrays, lists and dictionaries, and pointers to them.
template <class Container>
constexpr bool IsNullOrEmpty(const Container& container) {
  if constexpr (!std::is_array_v<Container> && requires { *container; }) {
    return !container || IsNullOrEmpty(*container);
  } else if constexpr (requires { container.list; }) {
    return container.list.Count() == 0;
  } else {
    return container.begin() == container.end();
  }
}

inline bool IsNetworkError(const engine::WebRequest& request) {
  return request.Result() == engine::WebResult::ConnectionError;
}
inline bool IsHttpError(const engine::WebRequest& request) {
  return request.Result() == engine::WebResult::ProtocolError;
}
inline bool IsNetworkErrorOrHttpError(const engine::WebRequest& request) {
  return IsNetworkError(request) || IsHttpError(request);
}

} // namespace KavikExtention
