#pragma once

#include <string_view>

#include "tools/packer/texts/TextLine.h"

// The attributes of a tag: `<svg id="gem" width="64"`.
TextValues SvgAttributes(std::string_view tag);
