#pragma once

#include <string>
#include <vector>

#include "engine/describe/Description.h"
#include "engine/draw/Material.h"

class CharaModel;
namespace engine {
class SkinnedMeshRenderer;
}

// More looks for the faces of a model than its meshes have: xor/one/chara_model_base/<model>_bs_btl in battles, _bs_all
// elsewhere. Who loads a model applies them before anything else.
class BlendShapeData final : public engine::Asset {
 public:
  // How far each vertex of the mesh is moved when the shape is full.
  struct ShapeData {
    std::string name;
    std::vector<engine::Vector3> deltaVertices;
    std::vector<engine::Vector3> deltaNormals; // may be empty

    DESCRIBE(ShapeData, name, deltaVertices, deltaNormals)
  };
  struct MeshData {
    std::string name; // of the mesh without its "mesh_"
    std::vector<ShapeData> spahes;

    DESCRIBE(MeshData, name, spahes)
  };
  struct Data {
    std::vector<MeshData> meshes;

    DESCRIBE(Data, meshes)
  };
  Data data;
  engine::Ref<engine::Material> faceTexMaterial; // for the FaceTex renderer, in place of its own

  void Apply(CharaModel& model) const;
  void Apply(engine::SkinnedMeshRenderer& renderer) const;

  DESCRIBE(BlendShapeData, data, faceTexMaterial)
};
