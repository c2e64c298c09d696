#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace engine {

// Unpacks a zip archive into a folder, over the files that are there. An archive that holds links, names that lead out
// of the folder, or more bytes than wanted is refused as a whole. After a failure, which is logged, false comes back;
// what was unpacked before it stays.
bool UnpackZip(std::string_view archive, const std::string& folder, uint64_t mostBytes = 1 << 30);

} // namespace engine
