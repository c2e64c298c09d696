#pragma once

#include <string>

#include "engine/draw/Picture.h"

// The pixels of an SVG document, so many wide and high; none, with the reason, when it can't be drawn. Any thread may
// draw.
engine::Picture DrawSvg(const std::string& svg, int width, int height, std::string* reason = nullptr);
