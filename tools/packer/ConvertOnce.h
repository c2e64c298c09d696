#pragma once

#include <functional>
#include <string>

#include "Conversion.h"

// Takes the assets from the file that an earlier run has kept, or makes and keeps them there, unless something is wrong
// with them. The path must tell apart all that they are made of; an empty one keeps nothing. For any thread.
void ConvertOnce(const std::string& path, Conversion& conversion, const std::function<void(Conversion&)>& make);
