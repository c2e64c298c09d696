/*
 * Adds stored blend shapes to the meshes of a model's face and eyes, matched by mesh name, and
 * swaps the material of its painted face. The dense lists of the asset, with one entry for each
 * vertex, become sparse lists of changes on the way.
 */
#include "stage/model/BlendShapeData.h"

#include <stdexcept>

#include "core/objects/SettingsClass.h"
#include "engine/base/Log.h"
#include "engine/draw/SkinnedMeshRenderer.h"
#include "stage/model/CharaModel.h"

static const SettingsClass<BlendShapeData> registeredBlendShapeData;

namespace {

engine::BlendShape ToBlendShape(const BlendShapeData::ShapeData& data) {
  engine::BlendShape shape{.name = data.name};
  const bool hasNormals = !data.deltaNormals.empty();
  // The caller catches this, so one bad shape costs just itself.
  if (hasNormals && data.deltaNormals.size() != data.deltaVertices.size()) {
    throw std::invalid_argument("its normals don't fit its vertices");
  }
  for (size_t i = 0; i < data.deltaVertices.size(); i++) {
    const engine::Vector3 normal = hasNormals ? data.deltaNormals[i] : engine::Vector3(0);
    // Vertices that stay put are left out, so each change carries its index: if just the third of
    // three moves, the list holds one change with index 2.
    if (data.deltaVertices[i] == engine::Vector3(0) && normal == engine::Vector3(0)) continue;
    shape.changes.push_back({static_cast<uint32_t>(i), data.deltaVertices[i], normal});
  }
  return shape;
}

} // namespace

void BlendShapeData::Apply(CharaModel& model) const {
  using Type = CharaModel::RendererType;
  for (const Type type : {Type::FaceEye, Type::FaceMouth, Type::Eye, Type::EyeL, Type::EyeR}) {
    // The cast gives null both for a renderer the model lacks and for one that isn't skinned.
    if (auto* renderer = dynamic_cast<engine::SkinnedMeshRenderer*>(model.GetRenderer(type))) Apply(*renderer);
  }
  engine::Renderer* painted = model.GetRenderer(Type::FaceTex);
  if (painted && faceTexMaterial) painted->SetMaterial(faceTexMaterial.Get());
}

void BlendShapeData::Apply(engine::SkinnedMeshRenderer& renderer) const {
  if (!renderer.mesh) return;
  std::string_view name = renderer.mesh->Name();
  // A mesh called "mesh_face" is looked up as "face".
  if (name.starts_with("mesh_")) name.remove_prefix(5);
  for (const MeshData& mesh : data.meshes) {
    if (mesh.name != name) continue;
    for (const ShapeData& shape : mesh.spahes) {
      // The try is inside the loop so that the shapes after a failed one are still added.
      try {
        renderer.mesh->AddBlendShape(ToBlendShape(shape));
      } catch (const std::exception& failure) {
        engine::LogWarning("Model", "[BlendShapeData] : " + shape.name + " : " + failure.what());
      }
    }
  }
}
