#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "engine/draw/Properties.h"

namespace engine {

// One compiled variant of a shader's pass. Belongs to its shader.
class ShaderProgram {
 public:
  // Null, with the compiler's words, when a text is broken.
  static std::unique_ptr<ShaderProgram> Compile(const std::string& vertexText, const std::string& fragmentText,
                                                std::string& failure);
  ~ShaderProgram();
  ShaderProgram(const ShaderProgram&) = delete;

  // From here on it draws, with the first value found for each name. `missing` stands in for textures.
  struct Values {
    const PropertyBlock* renderer; // may be null
    const PropertyBlock& material;
    const PropertyBlock& global;
  };
  void Use(const Values& values, const Matrix4& objectToWorld, bool receivesShadow);
  // What a texture without value shows; white from the start.
  void SetDefaultTexture(int id, Texture& (*texture)());

 private:
  struct Uniform {
    int id;
    int location;
    uint32_t type;
    size_t count; // above 1 for an array, of which only vec4 and mat4 are served
  };
  struct Sampler {
    int id;
    int unit;
    int sizeLocation; // of _Name_TexelSize: 1/width, 1/height, width, height; -1 when it is not asked for
    Texture& (*missing)();
    Vector2 size;
  };

  explicit ShaderProgram(uint32_t handle);
  void FindUniforms();
  void AddUniform(const std::string& name, uint32_t type, size_t count);
  void TellTextures(const Values& values);

  uint32_t handle_;
  std::vector<Uniform> uniforms_;
  std::vector<Sampler> samplers_;
  int objectToWorldLocation_ = -1;
  int receivesShadowLocation_ = -1;
  bool receivesShadow_ = false; // as a new program has it
  Matrix4 objectToWorld_;
  uint64_t stamps_[3] = {~0ull, ~0ull, ~0ull}; // of the values that it has
};

} // namespace engine
