#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "engine/fonts/Font.h"

namespace engine {

// The Japanese font installed on this system, from the usual font folders; it stands in wherever a font is missing,
// broken or lacks a character. Where none is installed, all its characters are boxes. Lives as long as the program.
Font& StandardFont();

// The fine lettering of titles, where it is installed; else the standard one.
Font& TitleFont();

// The bytes of a font file, such as "ipaexg.ttf", from the same folders.
std::optional<std::string> ReadInstalledFont(std::string_view fileName);

} // namespace engine
