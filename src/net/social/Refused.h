#pragma once

#include <cstdint>
#include <string>

#include "engine/base/Callback.h"

// Hears why a server didn't do what it was asked for.
using Refused = engine::Callback<void(int64_t code, const std::string& text)>;
