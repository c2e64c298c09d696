#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "core/text/AsciiString.h"

namespace Extension {

// The letters A to Z, in place; all others stay.
void ToLower(std::string& text);

void Append(std::string& text, const AsciiString& ascii);

// Appends 32 hexadecimal digits: the hashes of the name under the patterns 0 to 3, each lowest byte first.
void AppendHash128(std::string& text, std::string_view name);
void AppendHash128(std::string& text, const AsciiString& name);

// The decimal digits at the position after an optional minus sign, moving the position past them; 0 without a digit,
// wrapping around when there are too many.
int ParseInt(std::string_view text, int& position);
int ParseInt(std::string_view text);
int64_t ParseLong(std::string_view text);

} // namespace Extension
