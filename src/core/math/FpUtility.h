#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "core/math/Fp.h"
#include "core/text/VariousCodeReader.h"

// Fixed-point numbers as decimal text.
namespace FpUtility {

// Reads "-", digits, "." and digits from the index on, at most length characters (0 or less: all), and stops at the
// first other character: a text that begins with no number gives 0. The fraction is truncated to the step of Fp.
Fp ToFp(const VariousCodeReader& reader, int index = 0, int length = -1);
Fp ToFp(std::string_view text, int index = 0, int length = -1, int key = 0);

// The exact value, without trailing zeros.
std::string ToString(std::int64_t raw);

} // namespace FpUtility
