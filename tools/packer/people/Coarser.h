#pragma once

#include "Part.h"

namespace figures {

// The same surface with fewer triangles: corners are left out as long as that moves nothing by more than the tolerance,
// in metres, and changes colours, folds and shine as little. The indices are of the part's own corners.
std::vector<uint32_t> WithFewerTriangles(const Part& part, float tolerance);

} // namespace figures
