#pragma once

#include <string>

// Tells this program apart from all that were built of other sources. The linker has written it into it; to read and
// digest the whole program would take longer than packing a changed line.
std::string BuildId();
