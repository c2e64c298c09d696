#pragma once

#include <algorithm>
#include <cstddef>

#include "engine/draw/Properties.h"

namespace engine {

template <size_t Size>
struct PropertyText {
  constexpr PropertyText(const char (&name)[Size]) { std::copy_n(name, Size, text); }
  char text[Size];
};

// PropertyId for a name that stands in the code, looked up once: material.SetFloat(Property<"_Alpha">, 0.5f).
template <PropertyText name>
inline const int Property = PropertyId(name.text);

} // namespace engine
