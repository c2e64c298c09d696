#pragma once

#include <string>
#include <string_view>

namespace HttpCookieUtil {

// The value of a cookie in a Set-Cookie text, which may hold several; empty when it isn't there.
std::string GetValue(std::string_view cookieText, std::string_view name);

} // namespace HttpCookieUtil
