#pragma once

#include <array>
#include <memory>

#include "engine/base/Signal.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Material.h"
#include "stage/posteffect/Controller.h"

// Gives the picture of a camera its effects: the camera draws into a texture, over which command lists of the camera
// then lay passes. Whoever wants an effect asks the controller; `model` holds what shows now.
class CameraEffect : public engine::Component {
 public:
  camera_effect::Params model;
  // The usual ones of effects that need one; made where a template brings none.
  engine::Ref<engine::Texture> distortionTexture;
  engine::Ref<engine::Texture> grainTexture;
  engine::Ref<engine::Texture> vignetteTexture;

  CameraEffect();
  ~CameraEffect() override;

  // Draws into textures of its own; a size of 0 is the screen's. Without a camera it takes that of its object.
  void Initialize(int renderWidth, int renderHeight, engine::Camera* camera = nullptr);
  // Draws into those of somebody else, who keeps them. Without a depth texture there is no depth of field.
  void Initialize(engine::RenderTexture* screenTexture, engine::RenderTexture* depthTexture = nullptr,
                  engine::Camera* camera = nullptr);
  // Lets go of the camera, and of all that was made for it.
  void Cleanup();

  // Ask that, before the camera draws next, the effects that have changed are written into the materials; that the
  // command lists are made anew; that all effects have their defaults.
  void Apply() { isApply_ = true; }
  void Rebuild() { isBuild_ = true; }
  void Reset();

  engine::Camera* targetCamera() const;
  camera_effect::Controller& controller();
  bool hasController() const { return controller_ != nullptr; }

  engine::RenderTexture* screenTex() const { return screenTex_.Get(); }
  engine::RenderTexture* depthTex() const { return depthTex_.Get(); }
  // Null until the camera draws, and where this device can't draw the shader.
  engine::Material* material(CameraMaterial which) const { return materials_[size_t(which)].get(); }

  // Gives the flag back.
  static bool SetKeyword(engine::Material& material, int keyword, bool on) {
    material.SetKeyword(keyword, on);
    return on;
  }

  std::unique_ptr<engine::Texture> lut; // made of the curves of colour grading

  void OnCreated() override;
  void OnObjectEnabled() override;
  void OnObjectDisabled() override;

 private:
  using OwnTexture = std::unique_ptr<engine::RenderTexture>;

  void OnBeforeRender(engine::Camera& camera);
  void ApplyEffects(bool force);
  void Build();
  void MakeMaterials();
  void Detach();
  void WriteCopy();
  void WriteMain();

  camera_effect::Params view_; // what the materials have
  std::unique_ptr<camera_effect::Controller> controller_;
  engine::Connection beforeRender_;
  int lastFrame_ = -1;
  bool isApply_ = false;
  bool isBuild_ = true;

  engine::Ref<engine::Camera> targetCamera_;
  engine::Ref<engine::RenderTexture> screenTex_;
  engine::Ref<engine::RenderTexture> depthTex_;
  OwnTexture ownScreen_;
  OwnTexture ownDepth_;
  OwnTexture screenCopy_; // half as large, for transparent things that bend what lies behind them
  OwnTexture frameBlend_; // a quarter: the last frame
  std::array<std::unique_ptr<engine::Material>, size_t(CameraMaterial::sizeOf)> materials_;
  engine::CommandList bufCopy_{"CameraEffect_CopyScreen"};
  engine::CommandList bufMain_{"CameraEffect"};

  COMPONENT(CameraEffect, Component, distortionTexture, grainTexture, vignetteTexture)
};
