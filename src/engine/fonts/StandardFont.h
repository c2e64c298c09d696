#pragma once

#include <filesystem>
#include <string_view>

#include "engine/fonts/Font.h"

namespace engine {

// The Japanese font installed on this system, from the usual font folders; it stands in wherever a font is missing,
// broken or lacks a character. Where none is installed, all its characters are boxes. Lives as long as the program.
Font& StandardFont();

// The fine lettering of titles, where it is installed; else the standard one.
Font& TitleFont();

// Where a font file lies, such as "ipaexg.ttf", in the same folders; empty when it isn't installed.
std::filesystem::path FindInstalledFont(std::string_view fileName);

} // namespace engine
