/*
 * Takes addresses apart and joins them with libcurl's URL parser, so that they are understood just
 * as the requests understand them. Each function works on an Address of its own and gives an empty
 * text when parsing fails; DecodeAddress works on plain text without the parser.
 */
#include "engine/web/WebAddress.h"

#include <charconv>
#include <memory>

#include <curl/curl.h>

#include "engine/text/Strings.h"

namespace engine {
namespace {

// An address in its parts, read as the web requests read it.
class Address {
 public:
  bool Set(const std::string& text) {
    return curl_url_set(parts_.get(), CURLUPART_URL, text.c_str(), CURLU_NON_SUPPORT_SCHEME | CURLU_URLENCODE) ==
           CURLUE_OK;
  }
  std::string Get(CURLUPart part) const {
    char* text = nullptr;
    if (curl_url_get(parts_.get(), part, &text, part == CURLUPART_PORT ? CURLU_DEFAULT_PORT : 0) != CURLUE_OK)
      return "";
    const std::string copy = text;
    curl_free(text);
    return copy;
  }

 private:
  std::unique_ptr<CURLU, decltype(&curl_url_cleanup)> parts_{curl_url(), curl_url_cleanup};
};

} // namespace

std::string OriginOf(const std::string& address) {
  Address parts;
  if (!parts.Set(address)) return "";
  const std::string scheme = parts.Get(CURLUPART_SCHEME);
  if (scheme != "http" && scheme != "https") return "";
  return scheme + "://" + ToLower(parts.Get(CURLUPART_HOST)) + ":" + parts.Get(CURLUPART_PORT);
}

std::string HostOf(const std::string& address) {
  Address parts;
  return parts.Set(address) ? parts.Get(CURLUPART_HOST) : "";
}

std::string ResolveLink(const std::string& page, const std::string& link) {
  Address parts;
  return parts.Set(page) && parts.Set(link) ? parts.Get(CURLUPART_URL) : "";
}

std::string DecodeAddress(std::string_view text) {
  std::string decoded;
  for (size_t i = 0; i < text.size(); i++) {
    unsigned char byte = 0;
    const char* digits = text.data() + i + 1;
    // Both digits must be there and be read: "%2G" stops after one and stays as it is, as does a
    // "%" at the end.
    const bool isCode =
        text[i] == '%' && i + 2 < text.size() && std::from_chars(digits, digits + 2, byte, 16).ptr == digits + 2;
    decoded += isCode ? char(byte) : text[i];
    if (isCode) i += 2;
  }
  return decoded;
}

} // namespace engine
