#pragma once

#include "engine/base/Hold.h"

class PageBase;

// Hides the pages below that one as long as the hold lasts: for what fills the screen and isn't opaque.
engine::Hold HidePagesBelow(const PageBase& page);
