#pragma once

#include "engine/fonts/Font.h"

namespace engine {

// The Japanese font installed on this system, from the usual font folders; it stands in wherever a font is missing,
// broken or lacks a character. Where none is installed, all its characters are boxes. Lives as long as the program.
Font& StandardFont();

} // namespace engine
