#pragma once

#include <string>

#include "engine/describe/Description.h"

namespace engine {

// Any described thing for people and logs: "Res: code=3,message=full,", what lies in it between "{ " and " }",
// enumerations by their names.
std::string DebugText(const Type& type, const void* thing);

template <class T>
std::string DebugText(const T& thing) {
  return DebugText(typeOf<T>, &thing);
}

} // namespace engine
