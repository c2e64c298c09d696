#pragma once

#include <string_view>

// Messages on the screen of a developer's build, for some seconds when a time is given. This client shows none.
namespace Kavik::Print {

template <class... Arguments>
void Add(std::string_view, const Arguments&...) {}
template <class... Arguments>
void Add(float, std::string_view, const Arguments&...) {}

} // namespace Kavik::Print
