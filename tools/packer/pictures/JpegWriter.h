#pragma once

#include <string>

#include "engine/draw/Picture.h"

// The bytes of a JPEG file, without the transparency.
std::string WriteJpeg(const engine::Picture& picture, int quality = 90);
