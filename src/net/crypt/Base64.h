#pragma once

#include <string>
#include <string_view>

namespace Base64 {

std::string Encode(std::string_view bytes);
// Zero bytes stand where the text was padded. Empty when it isn't Base64.
std::string Decode(std::string_view text);

} // namespace Base64
