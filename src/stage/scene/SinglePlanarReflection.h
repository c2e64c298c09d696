#pragma once

#include "engine/base/Signal.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Renderer.h"

namespace Kavik {

// Makes the renderer of its object a mirror, whose plane lies where the object is and faces its up direction. Of all
// mirrors in view only the one nearest to the main camera gets a picture, as _PlanarRefTex of its material.
class SinglePlanarReflection : public engine::Component, public engine::IDrawnHandler {
 public:
  static inline bool isEnabled = true;                         // for all; without it the nearest one is black
  static inline uint32_t cullMask = ~(1u | 1u << 4 | 1u << 5); // the layers that are reflected
  static inline bool enableShadow = false;                     // in the reflection

  // The picture is a square that all mirrors share; a new size counts from the next reflection on.
  static int renderTexSize();
  static void SetRenderTexSize(int size);
  static engine::RenderTexture* renderTex();

  void OnFirstFrame() override { Setup(); }
  void OnObjectEnabled() override;
  void OnObjectDisabled() override;
  void OnBecameVisible(engine::Renderer& renderer) override;
  void OnBecameInvisible(engine::Renderer& renderer) override;

 private:
  void Setup();
  void OnBeforeRender(engine::Camera& camera);
  void Render(const engine::Camera& main);

  engine::Connection beforeRender_;
  engine::Ref<engine::Camera> reflectionCamera;
  engine::Ref<engine::Material> material;

  COMPONENT(SinglePlanarReflection, Component)
};

} // namespace Kavik
