#pragma once

#include <string>
#include <vector>

#include "PageObject.h"

// What a finger would touch in vain on a page whose fields have been filled: buttons that send nothing and that no
// field refers to, though they take the touches of what lies behind them, and knobs that take none.
std::vector<std::string> FindVainTouches(const PageObject& page);

// Whether a button that the player sees leads one step back; for a page as its text tells it.
bool HasButtonBack(const PageObject& page);
