#include "engine/draw/Material.h"

#include "engine/base/Log.h"
#include "engine/draw/Shader.h"

namespace engine {
namespace {

// The property "Main", for example, has its scale and offset in "Main_ST": scale in x and y,
// offset in z and w.
int ScaleAndOffsetOf(int id) {
  return PropertyId(PropertyName(id) + "_ST");
}

} // namespace

Material::Material(Shader* shader) {
  SetShader(shader);
}

Material::Material(std::string_view shaderName) : Material(Shader::Find(shaderName)) {
  if (!shader_) LogError("draw", "there is no shader \"" + std::string(shaderName) + "\"");
}

void Material::SetShader(Shader* shader) {
  shader_ = shader;
  if (!shader) return;
  for (const ShaderSource::Property& property : shader->Properties()) {
    int id = PropertyId(property.name);
    if (Has(id)) continue;
    if (property.texture.empty()) {
      SetVector(id, property.value);
    } else {
      // A null texture still makes the property exist.
      SetTexture(id, nullptr);
    }
  }
}

Shader& Material::GetShader() const {
  Shader* shader = shader_.Get();
  return shader ? *shader : Shader::StandIn();
}

int Material::Queue() const {
  return queue_ ? *queue_ : GetShader().Queue();
}

void Material::SetTextureScale(int id, const Vector2& scale) {
  int both = ScaleAndOffsetOf(id);
  Vector4 old = GetVector(both);
  SetVector(both, {scale.x, scale.y, old.z, old.w});
}

void Material::SetTextureOffset(int id, const Vector2& offset) {
  int both = ScaleAndOffsetOf(id);
  // Without a stored vector the scale counts as 1, so an offset of (0.5, 0) gives (1, 1, 0.5, 0).
  Vector4 old = Has(both) ? GetVector(both) : Vector4(1, 1, 0, 0);
  SetVector(both, {old.x, old.y, offset.x, offset.y});
}

} // namespace engine
