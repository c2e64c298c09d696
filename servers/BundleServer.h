#pragma once

#include <cstdint>
#include <string>

#include "servers/http/Http.h"

namespace servers {

// Gives out the file below the folder, or the part of it that the request's Range asks for. No path leaves the folder.
HttpAnswer AnswerFile(const std::string& folder, const std::string& path, const HttpRequest& request);

// The patch version of the bundles there, as the packer counts them.
int32_t PackedVersion(const std::string& folder);

} // namespace servers
