#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <vector>

#include "engine/draw/Mesh.h"

namespace figures {

// What becomes one renderer of a figure. The colour's alpha is the width of the outline.
struct Part {
  std::vector<engine::SkinnedVertex> vertices;
  std::vector<uint32_t> indices;
  std::vector<engine::BlendShape> shapes;
};

// By the names of their renderers: body, hair, face_skin, face_eye, face_mouth, eye, wep01.
using Parts = std::map<std::string, Part>;

} // namespace figures
