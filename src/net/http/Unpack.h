#pragma once

#include <cstddef>
#include <optional>
#include <string>
#include <string_view>

// The bytes behind a body packed as gzip or deflate, the latter with or without its header. Nothing when they are
// damaged, cut off or more than the limit.
std::optional<std::string> Unpack(std::string_view packed, size_t limit);
