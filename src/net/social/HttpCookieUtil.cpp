/*
 * Finds one cookie's value in a Set-Cookie text by plain splitting; the first match wins.
 */
#include "net/social/HttpCookieUtil.h"

#include "engine/text/Strings.h"

namespace HttpCookieUtil {

std::string GetValue(std::string_view cookieText, std::string_view name) {
  for (std::string_view cookie : engine::Split(cookieText, ',')) {
    const std::string_view pair = engine::Trim(engine::Split(cookie, ';').front());
    // Only the first '=' parts name from value: `sk=a=b; Path=/` gives `a=b`.
    const size_t equals = pair.find('=');
    if (equals != pair.npos && pair.substr(0, equals) == name) return std::string(pair.substr(equals + 1));
  }
  return "";
}

} // namespace HttpCookieUtil
