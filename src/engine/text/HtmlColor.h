#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "engine/math/Color.h"

namespace engine {

// "#RGB", "#RGBA", "#RRGGBB", "#RRGGBBAA" or one of the common names, in any case.
std::optional<Color32> ParseHtmlColor(std::string_view text);

// "#RRGGBB", with two more digits unless it is opaque.
std::string ToHtml(const Color32& color);

} // namespace engine
