// Readers of what models are made of. Clips and controllers are described assets.
#include <stdexcept>

#include "assets/files/AssetReader.h"
#include "assets/files/AssetReferences.h"
#include "assets/files/ModelRecords.h"
#include "core/objects/SettingsClass.h"
#include "engine/describe/MessagePack.h"
#include "engine/draw/Material.h"
#include "engine/draw/Mesh.h"
#include "engine/draw/Shader.h"
#include "engine/draw/Texture.h"
#include "engine/motion/AnimatorController.h"

namespace {

const SettingsClass<engine::AnimationClip> clips;
const SettingsClass<engine::StateMachine> stateMachines;
const SettingsClass<engine::OverrideController> overrides;

void Require(bool isRight, const char* what) {
  if (!isRight) throw std::runtime_error(std::string("its ") + what + " don't fit its vertices");
}

void CheckMesh(const MeshRecord& record) {
  const size_t count = record.positions.size();
  const auto fits = [count](size_t length, size_t each = 1) { return length == 0 || length == count * each; };
  Require(fits(record.normals.size()), "normals");
  Require(fits(record.colors.size(), 4), "colours");
  Require(fits(record.uv0.size()) && fits(record.uv1.size()), "texture coordinates");
  Require(fits(record.boneWeights.size()) && record.boneIndices.size() == record.boneWeights.size() * 4, "bones");
  for (const uint32_t index : record.indices) Require(index < count, "triangles");
  Require(record.indices.size() % 3 == 0 && record.bindPoses.size() % 4 == 0, "triangles or bind poses");
  for (const uint16_t bone : record.boneIndices) Require(bone < record.bindPoses.size() / 4, "bones");
  uint64_t inParts = 0;
  for (const uint32_t part : record.partCounts) inParts += part;
  Require(record.partCounts.empty() || inParts == record.indices.size(), "parts");
  for (const MeshRecord::Shape& shape : record.shapes) {
    const size_t changes = shape.vertices.size();
    Require(shape.positions.size() == changes && (shape.normals.empty() || shape.normals.size() == changes), "shapes");
    for (const uint32_t vertex : shape.vertices) Require(vertex < count, "shapes");
  }
}

engine::MeshVertex VertexAt(const MeshRecord& record, size_t index) {
  engine::MeshVertex vertex;
  vertex.position = record.positions[index];
  if (!record.normals.empty()) vertex.normal = record.normals[index];
  if (!record.uv0.empty()) vertex.uv0 = record.uv0[index];
  if (!record.uv1.empty()) vertex.uv1 = record.uv1[index];
  if (!record.colors.empty()) {
    const uint8_t* color = &record.colors[index * 4];
    vertex.color = {color[0], color[1], color[2], color[3]};
  }
  return vertex;
}

// All that can be done beside the game.
struct DecodedMesh {
  std::vector<engine::MeshVertex> vertices;
  std::vector<engine::SkinnedVertex> skinned; // or these
  std::vector<uint32_t> indices;
  std::vector<engine::Submesh> parts; // none for a single one
  std::vector<engine::Matrix4> bindPoses;
  std::vector<engine::BlendShape> shapes;
};

DecodedMesh DecodeMesh(const MeshRecord& record) {
  DecodedMesh mesh{.indices = record.indices};
  const size_t count = record.positions.size();
  record.boneWeights.empty() ? mesh.vertices.reserve(count) : mesh.skinned.reserve(count);
  for (size_t i = 0; i < count; i++) {
    if (record.boneWeights.empty()) {
      mesh.vertices.push_back(VertexAt(record, i));
      continue;
    }
    engine::SkinnedVertex& vertex = mesh.skinned.emplace_back();
    static_cast<engine::MeshVertex&>(vertex) = VertexAt(record, i);
    vertex.boneWeights = record.boneWeights[i];
    std::copy_n(&record.boneIndices[i * 4], 4, vertex.boneIndices);
  }
  uint32_t first = 0;
  for (const uint32_t part : record.partCounts) {
    mesh.parts.push_back({first, part});
    first += part;
  }
  for (size_t i = 0; i < record.bindPoses.size(); i += 4) {
    const engine::Vector4* columns = &record.bindPoses[i];
    mesh.bindPoses.emplace_back(columns[0], columns[1], columns[2], columns[3]);
  }
  for (const MeshRecord::Shape& shape : record.shapes) {
    engine::BlendShape& own = mesh.shapes.emplace_back();
    own.name = shape.name;
    for (size_t i = 0; i < shape.vertices.size(); i++) {
      own.changes.push_back(
          {shape.vertices[i], shape.positions[i], shape.normals.empty() ? engine::Vector3() : shape.normals[i]});
    }
  }
  return mesh;
}

std::unique_ptr<engine::Mesh> MakeMesh(const DecodedMesh& decoded) {
  auto mesh = std::make_unique<engine::Mesh>();
  decoded.skinned.empty() ? mesh->SetVertices(decoded.vertices) : mesh->SetVertices(decoded.skinned);
  mesh->SetIndices(decoded.indices);
  if (!decoded.parts.empty()) mesh->submeshes = decoded.parts;
  mesh->bindPoses = decoded.bindPoses;
  mesh->blendShapes = decoded.shapes;
  return mesh;
}

AssetMaker ReadMesh(const std::string&, SharedBytes bytes) {
  MeshRecord record;
  const engine::ReadResult result = engine::FromMessagePack(bytes.View(), record);
  if (!result) throw std::runtime_error(result.error);
  CheckMesh(record);
  return [mesh = std::make_shared<const DecodedMesh>(DecodeMesh(record))](AssetReferences&) { return MakeMesh(*mesh); };
}

AssetMaker ReadMaterial(const std::string&, SharedBytes bytes) {
  MaterialRecord record;
  const engine::ReadResult result = engine::FromJson(bytes.View(), record);
  if (!result) throw std::runtime_error(result.error);
  return [record](AssetReferences& references) {
    engine::Shader* shader = engine::Shader::Find(record.shader);
    if (!shader) throw std::runtime_error("its shader '" + record.shader + "' is missing");
    auto material = std::make_unique<engine::Material>(shader);
    for (const auto& [name, value] : record.values) material->SetVector(engine::PropertyId(name), value);
    for (const auto& [name, path] : record.textures) {
      auto* texture = references.Find<engine::Texture>(path);
      if (!texture) throw std::runtime_error("its texture '" + path + "' is missing");
      material->SetTexture(engine::PropertyId(name), texture);
    }
    for (const std::string& keyword : record.keywords) material->SetKeyword(engine::PropertyId(keyword), true);
    material->SetQueue(record.queue);
    return material;
  };
}

const AssetReading meshes(AssetType::Mesh, ReadMesh);
const AssetReading materials(AssetType::Material, ReadMaterial);

} // namespace
