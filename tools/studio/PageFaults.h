#pragma once

#include <string>
#include <vector>

#include "engine/objects/SceneObject.h"

// What somebody would see at once who looks at the picture of a page: texts that lie on one another, or run out of what
// they stand in. The page is laid out.
std::vector<std::string> FindPageFaults(const engine::SceneObject& page);
