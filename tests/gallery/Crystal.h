#pragma once

#include "engine/draw/Camera.h"
#include "engine/draw/Light.h"
#include "engine/draw/Renderer.h"
#include "engine/objects/SceneObject.h"

namespace gallery {

// A cluster of crystals on a stone that turns in a light of its own, drawn into a texture: twice as fine as it is
// shown, which smoothes its edges.
class Crystal {
 public:
  static constexpr int size = 480; // in units of the canvas
  static constexpr int layer = 8;  // only its own camera sees it

  Crystal();

  engine::Texture& Shown() { return target_; }
  void SetColor(const engine::Color& color);
  void SetLight(const engine::Color& color, float brightness); // 0 to 1; may go above for a moment
  void SetStoneShown(bool isShown) { stone_.SetEnabled(isShown); }
  void Turn(float degrees);

 private:
  engine::MeshRenderer& Add(engine::Mesh& mesh, engine::Material& material);

  engine::RenderTexture target_{size * 2, size * 2};
  engine::Mesh crystalMesh_;
  engine::Mesh stoneMesh_;
  engine::Material crystalMaterial_{"Lit"};
  engine::Material stoneMaterial_{"Lit"};
  engine::SceneObject& cluster_ = engine::SceneObject::Create("cluster");
  engine::Light& light_ = engine::SceneObject::Create("light").Add<engine::Light>();
  engine::MeshRenderer& stone_;
  float angle_ = 0;
};

} // namespace gallery
