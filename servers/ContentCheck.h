#pragma once

#include <string>
#include <vector>

namespace servers {

// What the servers couldn't read of their files, or would pass over, one line each: fields and names that the records
// don't know, tables with faults, and things that a player would have twice.
std::vector<std::string> CheckContent(const std::string& folder);

} // namespace servers
