#pragma once

#include <string>

#include "servers/http/Http.h"

namespace servers {

// Gives out the file below the folder, or the part of it that the request's Range asks for. No path leaves the folder.
HttpAnswer AnswerFile(const std::string& folder, const std::string& path, const HttpRequest& request);

} // namespace servers
