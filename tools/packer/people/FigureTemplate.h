#pragma once

#include "Character.h"
#include "Part.h"
#include "Rig.h"
#include "assets/files/ModelRecords.h"

namespace figures {

// A part as a mesh, and the bones that it follows.
struct FigureMesh {
  // `afar` is by how many metres the simpler mesh may lie beside the other; 0: there is none.
  FigureMesh(const Part& part, const Rig& rig, float afar);

  MeshRecord mesh;
  MeshRecord fromAfar;    // with far fewer triangles, or empty
  std::vector<int> bones; // of the rig, in the order of the bind poses
};
using FigureMeshes = std::map<std::string, FigureMesh>; // by their renderers

// The name under which the mesh of a renderer lies beside the template.
std::string MeshName(const std::string& renderer);

// The object of a character model, as CharaModel wants it, in JSON.
std::string MakeTemplate(const std::string& model, const Character& character, const Rig& rig,
                         const FigureMeshes& meshes);

} // namespace figures
