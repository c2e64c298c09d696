#pragma once

#include <memory>

#include "core/objects/ComponentSingleton.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Material.h"

class CharaModel;

// Draws the faces and the hair of all characters into a small depth map before a camera draws: "_HairShadowMap", by
// which the shader of characters finds the shadow of hair on faces. The render manager enables it while there is a 3D
// scene.
class HairShadowRenderer : public ComponentSingleton<HairShadowRenderer> {
 public:
  int renderTexWidth = 0; // below 1: that of the render manager's texture
  int renderTexHeight = 0;

  // Models came or went.
  void SetDirty() { isDirty_ = true; }
  // Makes the map anew, when the size of the render texture has changed.
  void Rebuild();
  engine::RenderTexture* shadowMap() const { return shadowMap_.get(); }

  void OnObjectEnabled() override;
  void OnObjectDisabled() override;

 private:
  void OnCameraPreRender(engine::Camera& camera);
  void OnCameraPostRender(engine::Camera& camera);
  void AddModel(const CharaModel& model);

  bool isDirty_ = false; // the map is old: always while there are models, for they move
  std::unique_ptr<engine::RenderTexture> shadowMap_;
  std::unique_ptr<engine::Material> hairShadowMaterial_;
  engine::CommandList cmd_{"Hair Shadow"};
  engine::Connection beforeRender_;
  engine::Connection afterRender_;

  COMPONENT(HairShadowRenderer, ComponentSingleton<HairShadowRenderer>, renderTexWidth, renderTexHeight)
};
