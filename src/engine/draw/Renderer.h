#pragma once

#include <memory>
#include <vector>

#include "engine/draw/DrawList.h"
#include "engine/draw/Material.h"
#include "engine/objects/Component.h"

namespace engine {

class Renderer;

// Stands on the object of a renderer and is told when cameras see it.
class IDrawnHandler {
 public:
  // Before each camera that sees it draws: what it shows may still be changed.
  virtual void OnBeforeDrawn(Renderer& /*renderer*/, const Camera& /*camera*/) {}
  // The first camera sees it, where none did in the frame before; or none did in this one.
  virtual void OnBecameVisible(Renderer& /*renderer*/) {}
  virtual void OnBecameInvisible(Renderer& /*renderer*/) {}

 protected:
  ~IDrawnHandler() = default;
};

enum class ShadowCasting : int32_t { Off, On, Only }; // Only: it isn't seen itself
ENUM_NAMES(ShadowCasting, Off, On, Only)

// Draws a mesh at the place of its object. Classes for meshes, lines and effects say which mesh that is.
class Renderer : public Component, public Drawable {
 public:
  // One for each part of the mesh; the last one serves those that follow.
  std::vector<Ref<Material>> materials;
  int sortingLayer = 0;
  int sortingOrder = 0;
  ShadowCasting castsShadow = ShadowCasting::On;
  bool receivesShadow = true;
  PropertyBlock properties; // come before those of the materials

  // The material that draws. OwnMaterial gives it as a copy that nobody else uses: made when first asked for, the
  // same one afterwards, gone with the renderer. A clone of the renderer starts again from `materials`.
  Material* MaterialAt(size_t index = 0) const;
  Material* OwnMaterial(size_t index = 0);
  void SetMaterial(Material* material, size_t index = 0);

  virtual const Mesh* ShownMesh() const = 0;
  virtual Bounds WorldBounds() const;
  // Whether a camera saw it in this frame or the one before.
  bool IsVisible() const;

  // Brings what it shows up to date. Called before each camera that sees it draws, and before a command list draws it;
  // that may have no camera.
  virtual void Prepare(const Camera* /*camera*/) {}
  // One part of the mesh as it is drawn now.
  DrawItem ItemOf(size_t part) const;
  void AddTo(DrawList& list) override;
  Renderer* AsRenderer() override { return this; }
  // For the cameras, when all have drawn.
  static void TellUnseen();

  void OnObjectEnabled() override { StartDrawing(); }
  void OnObjectDisabled() override { StopDrawing(); }

 protected:
  virtual const TransformBuffer* Bones() const { return nullptr; }
  virtual uint32_t Instances() const { return 0; } // 0: not instanced
  virtual Matrix4 MeshToWorld() const;

 private:
  std::vector<std::unique_ptr<Material>> ownMaterials_;
  void TellSeen(const Camera& camera);

  int seenInFrame_ = -1;
  bool isWatched_ = false; // its handlers wait for the end of its being seen

  COMPONENT(Renderer, Component, materials, sortingLayer, sortingOrder, castsShadow, receivesShadow)
};

class MeshRenderer : public Renderer {
 public:
  Ref<Mesh> mesh;

  const Mesh* ShownMesh() const override { return mesh.Get(); }

  COMPONENT(MeshRenderer, Renderer, mesh)
};

} // namespace engine
