#pragma once

#include <memory>

#include "core/objects/ComponentSingleton.h"
#include "stage/posteffect/CameraEffect.h"
#include "stage/render/ScreenPostProcessDefaultParams.h"

class DofAutoFocus;

// Has the main camera, which draws the 3D scene into a texture; the UI root's back screen shows that below all pages.
// The quality levels make the texture before a 3D screen and clear it afterwards: meanwhile the camera rests.
class RenderManager : public ComponentSingleton<RenderManager> {
 public:
  static constexpr float DefaultBloomRadius = 4;

  engine::Ref<engine::Camera> mainCamera; // made, with all that belongs to it, when no template brings it
  ScreenPostProcessDefaultParams defaultParams;
  float renderScale = 1; // width of the texture / width of the screen
  engine::Ref<CameraEffect> cameraEffect;
  engine::Ref<DofAutoFocus> autoFocus; // of the main camera

  engine::SceneObject* mainCameraTransform() const { return mainCamera ? &mainCamera->Object() : nullptr; }
  engine::RenderTexture* renderTex() const { return renderTex_.get(); }
  engine::RenderTexture* depthTexture() const { return depthTexture_.get(); }
  // For cameras that draw into the same picture.
  engine::RenderTexture* depthBuffer() const { return depthTexture(); }

  // Makes the textures of that width, below 1 that of the settings, and begins with all main effects off. Other
  // cameras that draw into them have to take over the new ones. They keep the shape of the screen by themselves.
  void InitializeRender(int width = -1);
  void ClearRenderTexture();

  void EnablePostProcess(bool enable);
  // For 19 effects at once; without `with_main_effects` depth of field, bloom and FXAA stay as they are.
  void DisableCameraEffects(bool with_main_effects);

  // Values are taken up when their effect is switched or changed next.
  bool SetBloomParams(float threshold, float intensity, float fxDynamicRangeScale); // false when nothing changes
  void SetBloomParams(float threshold, float intensity, float dynamicRangeScale, float fxDynamicRangeScale);
  void SetBloomRadius(float radius = -1);
  void ChangeBloom(bool is_active, float time = 0);
  void ChangeBloomDefaultParams();
  bool IsActiveBloom() const { return IsActive(CameraEffectType::Bloom); }

  void SetFXAAQuality(camera_effect::FxaaQuality quality);
  void ChangeFXAA(bool is_active);
  bool IsActiveFXAA() const { return IsActive(CameraEffectType::Fxaa); }

  void ApplyDepthOfFieldDefaultParams();
  void SetDepthOfFieldParams(float focusDistance, float linearMaxRate, float linearMaxExp, float exponential,
                             float back_rate);
  void SetDepthOfFieldParams(float back_rate, bool enable_front, float front_rate);
  void ChangeDepthOfField(bool is_active);
  bool IsActiveDepthOfField() const { return IsActive(CameraEffectType::DepthOfField); }
  void SetDepthOfFieldFocusDistance(float distance);
  float GetDepthOfFieldFocusDistance() const;

  void OnCreated() override;
  void OnFrame() override;

 private:
  void MakeMainCamera();
  engine::Vector2 FitToScreen();
  camera_effect::Controller& Effects() const { return cameraEffect->controller(); }
  camera_effect::Params& StageEffects() const { return Effects().GetEffects(camera_effect::Section::Stage); }
  void Switch(CameraEffectType type, bool on, float time = 0) const;
  bool IsActive(CameraEffectType type) const { return Effects().IsActive(camera_effect::Section::Stage, type); }

  std::unique_ptr<engine::RenderTexture> renderTex_;
  std::unique_ptr<engine::RenderTexture> depthTexture_;
  int wantedWidth_ = 0;
  engine::Vector2 fittedTo_{0}; // the screen of that size

  COMPONENT(RenderManager, ComponentSingleton<RenderManager>, mainCamera, defaultParams)
};
