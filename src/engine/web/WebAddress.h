#pragma once

#include <string>
#include <string_view>

namespace engine {

// Scheme, host and port, "https://host:443"; empty for anything but http and https. Two pages may share secrets only
// when theirs are the same.
std::string OriginOf(const std::string& address);

// The host to which a web request to this address goes: "localhost", "[::1]"; empty when it is no address.
std::string HostOf(const std::string& address);

// Where a link on a page of the web leads; empty when that is no address.
std::string ResolveLink(const std::string& page, const std::string& link);

// With "%20" as the character that it stands for; a "%" that begins none stays.
std::string DecodeAddress(std::string_view text);

} // namespace engine
