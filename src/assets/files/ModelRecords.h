#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "engine/describe/Description.h"

// A mesh as it lies in a bundle, in MessagePack. Lists of vertices are as long as `positions`, or empty.
struct MeshRecord {
  // How a mesh differs when its weight is full.
  struct Shape {
    std::string name;
    std::vector<uint32_t> vertices;
    std::vector<engine::Vector3> positions;
    std::vector<engine::Vector3> normals; // or empty
    DESCRIBE(Shape, name, vertices, positions, normals)
  };

  std::vector<engine::Vector3> positions;
  std::vector<engine::Vector3> normals;
  std::vector<uint8_t> colors; // red, green, blue, alpha of each
  std::vector<engine::Vector2> uv0;
  std::vector<engine::Vector2> uv1;
  std::vector<uint32_t> indices;    // three a triangle
  std::vector<uint32_t> partCounts; // how many of them each part has; empty for a single part

  // For meshes with a skin: four bones a vertex, and how far each counts.
  std::vector<uint16_t> boneIndices;
  std::vector<engine::Vector4> boneWeights;
  std::vector<engine::Vector4> bindPoses; // four columns each
  std::vector<Shape> shapes;

  DESCRIBE(MeshRecord, positions, normals, colors, uv0, uv1, indices, partCounts, boneIndices, boneWeights, bindPoses,
           shapes)
};

// A material, in JSON.
struct MaterialRecord {
  struct Value {
    std::string name;
    engine::Vector4 value;
    DESCRIBE(Value, name, value)
  };
  struct Picture {
    std::string name;
    std::string texture;
    DESCRIBE(Picture, name, texture)
  };

  std::string shader;
  std::vector<Value> values; // a number is the first of four
  std::vector<Picture> textures;
  std::vector<std::string> keywords;
  std::optional<int32_t> queue; // in place of the shader's

  DESCRIBE(MaterialRecord, shader, values, textures, keywords, queue)
};
