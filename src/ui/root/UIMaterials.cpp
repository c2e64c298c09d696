#include "ui/root/UIMaterials.h"

#include <array>

#include "engine/draw/Material.h"
#include "engine/draw/Shader.h"
#include "engine/ui/graphics/MeshGraphic.h"

namespace {

constexpr std::array<std::string_view, 10> shaderNames{
    "Hidden/Kavik/UI/AlphaBlend",
    "Hidden/Kavik/UI/Font",
    "Hidden/Kavik/UI/SplitAlphaBlend",
    "Hidden/Kavik/UI/AddAttenuation",
    "Hidden/Kavik/UI/Opaque",
    "Hidden/Kavik/UI/Additive",
    "Hidden/Kavik/UI/SolidColor",
    "Hidden/Kavik/UI/Bokeh",
    "Hidden/Kavik/UI/SplitAlphaBlendOneTexU",
    "Hidden/Kavik/UI/SplitAlphaBlendOneTexV",
};

// As long as the process, like the shaders.
std::array<std::unique_ptr<engine::Material>, shaderNames.size() * 2> materials;

// Pictures and texts: their shaders do the same as that of the engine's own widgets. With one material for all of them
// they share draw calls. What masks them is up to the canvas.
bool IsPlain(UIMaterials::Type type) {
  using enum UIMaterials::Type;
  return type == Basic || type == Font || type == SplitAlpha || type == SplitAlphaOneTexU || type == SplitAlphaOneTexV;
}

} // namespace

engine::Material* UIMaterials::Get(Type type, bool clipping, Type default_type) {
  if (type == Type::Default) type = default_type;
  if (type == Type::Default) return nullptr;
  if (IsPlain(type)) return &engine::MeshGraphic::StandardMaterial();
  clipping |= forceClipping;
  auto& material = materials[size_t(type) * 2 - 2 + clipping];
  if (!material) material = Create(type, clipping);
  return material.get();
}

std::unique_ptr<engine::Material> UIMaterials::Create(Type type, bool clipping) {
  engine::Shader* shader = engine::Shader::Find(shaderNames[size_t(type) - 1]);
  if (!shader) return nullptr;
  auto material = std::make_unique<engine::Material>(shader);
  if (clipping) material->SetKeyword(engine::PropertyId("CLIPPING"), true);
  return material;
}
