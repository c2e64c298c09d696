#pragma once

#include "Character.h"
#include "Part.h"
#include "Rig.h"
#include "assets/files/ModelRecords.h"

namespace figures {

// A part as a mesh, and the bones that it follows.
struct FigureMesh {
  FigureMesh(const Part& part, const Rig& rig);

  MeshRecord mesh;
  std::vector<int> bones; // of the rig, in the order of the bind poses
};
using FigureMeshes = std::map<std::string, FigureMesh>; // by their renderers

// The name under which the mesh of a renderer lies beside the template.
std::string MeshName(const std::string& renderer);

// The object of a character model, as CharaModel wants it, in JSON.
std::string MakeTemplate(const std::string& model, const Character& character, const Rig& rig,
                         const FigureMeshes& meshes);

} // namespace figures
