#pragma once

#include <string>

// What the client holds now: "8121 components, 96 MB of textures, 214 assets and 61 bundles; 480 MB in all". At the
// same place it is about the same, however long somebody has played.
std::string HeldMemory();
