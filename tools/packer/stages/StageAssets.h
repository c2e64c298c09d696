#pragma once

#include "Stage.h"
#include "tools/packer/Conversion.h"

namespace stages {

// Adds the scene of a stage with all that it is made of.
void AddAssets(const std::string& name, const Stage& stage, int skySize, Conversion& conversion);

// Adds a template of a thing that is put onto a stage later. It is drawn as all that stands there.
void AddThing(const std::string& name, const StageMesh& mesh, const std::string& stage, Conversion& conversion);

// Adds a template with a square of that size on the ground, on which a shader shows shadows.
void AddShadowSquare(const std::string& name, const std::string& shader, float size, Conversion& conversion);

} // namespace stages
