#pragma once

#include <string>

#include "engine/describe/Json.h"

namespace servers {

// JSON for people: enumerations by their names, and nothing that is 0 or empty. engine::FromJson reads it back.
std::string ToReadableJson(const engine::Type& type, const void* record);

template <class T>
std::string ToReadableJson(const T& record) {
  return ToReadableJson(engine::typeOf<T>, &record);
}

} // namespace servers
