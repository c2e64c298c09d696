#pragma once

#include <cstddef>
#include <vector>

#include "engine/base/Ref.h"

// Designers link as many widgets as a page has room for: the one at that place, or none.
template <class Widget>
engine::Ref<Widget> WidgetAt(const std::vector<engine::Ref<Widget>>& widgets, size_t place) {
  return place < widgets.size() ? widgets[place] : nullptr;
}
