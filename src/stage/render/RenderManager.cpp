/*
 * Owns the colour and depth textures of the 3D scene and steers the effects of the camera that
 * draws into them. OnCreated finds or makes the camera and its helpers, InitializeRender makes the
 * textures and connects them, OnFrame follows the size of the screen, and ClearRenderTexture
 * undoes the connection. The setters for effects write into the parameters of the Stage section;
 * mostly these wait there until Switch or Change makes the controller take them up. So values are
 * set first and the effect is switched afterwards.
 */
#include "stage/render/RenderManager.h"

#include <algorithm>
#include <cmath>

#include "engine/device/Screen.h"
#include "engine/draw/Property.h"
#include "settings/GlobalSettings.h"
#include "sound/DravSoundManager.h"
#include "stage/camera/DofAutoFocus.h"
#include "stage/model/HairShadowRenderer.h"
#include "stage/rig/TransformCameraBasedModifierBase.h"

using camera_effect::Section;
using engine::GlobalProperties;
using engine::Property;

namespace {

// What pages and cut-ins draw with cameras of their own.
constexpr uint32_t layersOfOthers = 1u << 5 | 1u << 8 | 1u << 17 | 1u << 18 | 1u << 19;

} // namespace

void RenderManager::OnCreated() {
  ComponentSingleton::OnCreated();
  if (!mainCamera) MakeMainCamera();
  cameraEffect = &mainCamera->Object().GetOrAdd<CameraEffect>();
  autoFocus = &mainCamera->Object().GetOrAdd<DofAutoFocus>();
  DravSoundManager::listenerTransform = &mainCamera->Object();
  // Puts everything into the resting state. It uses the camera, the effect and the auto focus
  // without checking them, so all three must be there by now.
  ClearRenderTexture();
  // The camera is looked up at each call, so a later change of mainCamera is followed.
  Kavik::TransformCameraBasedModifierBase::GetTargetCamera = {
      this, [this](Kavik::TransformCameraBasedModifierBase&) { return mainCamera.Get(); }};
}

void RenderManager::MakeMainCamera() {
  mainCamera = &engine::SceneObject::Create("MainCamera", &Object()).Add<engine::Camera>();
  // Leaves out layers 5, 8, 17, 18 and 19. This holds only for a camera made here; one from a
  // template keeps its own layers.
  mainCamera->layers = ~layersOfOthers;
}

// The render targets

void RenderManager::InitializeRender(int width) {
  // Detaches the effect from the old textures before they are replaced, so this method can be
  // called again at any level change.
  ClearRenderTexture();
  // The wish is stored before it is limited to the screen, so a window that grows again can get
  // its full width back: wanted 1280 gives 800 in a window 800 wide, and 1280 again at 1920.
  wantedWidth_ = width < 1 ? GlobalSettings::Current().renderTextureWidth : width;
  const engine::Vector2 size = FitToScreen();
  renderTex_ = std::make_unique<engine::RenderTexture>(int(size.x), int(size.y), engine::TextureFormat::Rgba8,
                                                       engine::DepthBuffer::No);
  depthTexture_ = std::make_unique<engine::RenderTexture>(int(size.x), int(size.y), engine::TextureFormat::Depth);
  depthTexture_->SetFilter(engine::TextureFilter::Point);
  // Shaders find the textures under these global names, which have to be set anew because each
  // call makes new objects.
  GlobalProperties().SetTexture(Property<"_TargetRenderTexture">, renderTex_.get());
  GlobalProperties().SetTexture(Property<"_TargetDepthTexture">, depthTexture_.get());
  GlobalProperties().SetTexture(Property<"_CameraDepthTexture">, depthTexture_.get());

  cameraEffect->Initialize(renderTex_.get(), depthTexture_.get(), mainCamera.Get());
  mainCamera->SetEnabled(true);
  autoFocus->SetEnabled(true);
  ApplyDepthOfFieldDefaultParams();
  ChangeBloomDefaultParams();
  SetFXAAQuality(defaultParams.fxaa.preset);
  // Stage is the section that StageEffects() edits and Switch() turns on and off.
  Effects().SetSoloSection(Section::Stage);
  // Comes last because ChangeBloomDefaultParams may have switched bloom on; whoever wants main
  // effects switches them on after this method.
  EnablePostProcess(false);

  if (HairShadowRenderer::isValid()) {
    HairShadowRenderer::instance()->SetEnabled(true);
  } else {
    Object().Add<HairShadowRenderer>();
  }
}

// With the shape of the screen, and never finer than it.
engine::Vector2 RenderManager::FitToScreen() {
  fittedTo_ = engine::Screen::Current().Size();
  // The inner max keeps the upper limit from falling below the lower one, which std::clamp
  // requires.
  const float width = std::clamp(float(wantedWidth_), 1.0f, std::max(fittedTo_.x, 1.0f));
  renderScale = width / fittedTo_.x;
  // On a screen of 1920 by 1080 a wanted width of 1280 gives a scale of 0.667 and a height of 720.
  // Rounding up keeps a broken height from losing its last row.
  return {width, std::ceil(fittedTo_.y / fittedTo_.x * width)};
}

// In a window the player changes the size at any time. The textures stay the same ones for all who have them.
void RenderManager::OnFrame() {
  // Between ClearRenderTexture and the next InitializeRender there is nothing to fit. Otherwise
  // FitToScreen stores the new size, so the work below is done once for each change.
  if (!renderTex_ || fittedTo_ == engine::Screen::Current().Size()) return;
  const engine::Vector2 size = FitToScreen();
  renderTex_->Resize(int(size.x), int(size.y));
  depthTexture_->Resize(int(size.x), int(size.y));
  cameraEffect->Rebuild();
  if (HairShadowRenderer::isValid()) HairShadowRenderer::instance()->Rebuild();
  if (!mainCamera->IsEnabled()) mainCamera->Render(); // what it drew last is gone
}

void RenderManager::ClearRenderTexture() {
  // The order matters: the camera and the effect let go of the textures before these are
  // destroyed.
  mainCamera->SetEnabled(false); // nobody sees what it draws
  autoFocus->SetEnabled(false);
  cameraEffect->Cleanup();
  depthTexture_.reset();
  renderTex_.reset();
  if (HairShadowRenderer::isValid()) HairShadowRenderer::instance()->SetEnabled(false);
}

// Effects

void RenderManager::Switch(CameraEffectType type, bool on, float time) const {
  // Acts on the same section the setters write to, so a switch takes up the values set before it.
  Effects().SetActive(Section::Stage, type, on, time);
}

void RenderManager::EnablePostProcess(bool enable) {
  ChangeFXAA(enable);
  ChangeBloom(enable);
  ChangeDepthOfField(enable);
}

void RenderManager::DisableCameraEffects(bool with_main_effects) {
  using enum CameraEffectType;
  for (int i = 0; i < int(sizeOf); i++) {
    const auto type = CameraEffectType(i);
    // These three are the ones EnablePostProcess controls.
    const bool isMain = type == DepthOfField || type == Bloom || type == Fxaa;
    if (with_main_effects || !isMain) Switch(type, false);
  }
}

// Bloom

bool RenderManager::SetBloomParams(float threshold, float intensity, float fxDynamicRangeScale) {
  camera_effect::Bloom& bloom = StageEffects().bloom;
  // The comparison is exact and leaves out dynamicRangeScale, which this overload keeps as it is.
  const bool isSame =
      bloom.threshold == threshold && bloom.intensity == intensity && bloom.fxDynamicRangeScale == fxDynamicRangeScale;
  if (!isSame) SetBloomParams(threshold, intensity, bloom.dynamicRangeScale, fxDynamicRangeScale);
  return !isSame;
}

void RenderManager::SetBloomParams(float threshold, float intensity, float dynamicRangeScale,
                                   float fxDynamicRangeScale) {
  camera_effect::Bloom& bloom = StageEffects().bloom;
  bloom.threshold = threshold;
  bloom.intensity = intensity;
  bloom.dynamicRangeScale = dynamicRangeScale;
  bloom.fxDynamicRangeScale = fxDynamicRangeScale;
}

void RenderManager::SetBloomRadius(float radius) {
  // A negative radius means the default of 4, while 0 is kept as a real value.
  StageEffects().bloom.radius = radius < 0 ? DefaultBloomRadius : radius;
}

void RenderManager::ChangeBloom(bool is_active, float time) {
  Switch(CameraEffectType::Bloom, is_active, time);
}

void RenderManager::ChangeBloomDefaultParams() {
  const ScreenPostProcessDefaultParams::Bloom& usual = defaultParams.bloom;
  SetBloomParams(usual.threshold, usual.intensity, usual.dynamicRangeScale, usual.fxDynamicRangeScale);
  ChangeBloom(usual.enabled);
}

// FXAA

void RenderManager::SetFXAAQuality(camera_effect::FxaaQuality quality) {
  if (int(quality) >= 0) StageEffects().fxaa.quality = quality; // below 0: the player's quality names none
}

void RenderManager::ChangeFXAA(bool is_active) {
  Switch(CameraEffectType::Fxaa, is_active);
}

// Depth of field

void RenderManager::ApplyDepthOfFieldDefaultParams() {
  const ScreenPostProcessDefaultParams::Dof& usual = defaultParams.dof;
  // Neither overload of SetDepthOfFieldParams covers the minimum, so it is written directly.
  StageEffects().depthOfField.focusDistanceMin = usual.focusDistanceMin;
  SetDepthOfFieldParams(usual.focusDistance, usual.linearMaxRate, usual.linearMaxExp, usual.exponential,
                        usual.backBlurRate);
  // Both overloads write the back blur rate; passing the same value twice keeps the second call
  // from undoing the first.
  SetDepthOfFieldParams(usual.backBlurRate, usual.isFrontBlur, usual.frontBlurRate);
  // The fields alone change nothing on the screen until the controller is told; this does so
  // without switching the effect on or off.
  Effects().Change(CameraEffectType::DepthOfField, 0);
}

void RenderManager::SetDepthOfFieldParams(float focusDistance, float linearMaxRate, float linearMaxExp,
                                          float exponential, float back_rate) {
  camera_effect::DepthOfField& effect = StageEffects().depthOfField;
  effect.focusDistance = focusDistance;
  effect.linearMaxRate = linearMaxRate;
  effect.linearMaxExp = linearMaxExp;
  effect.exponential = exponential;
  effect.backBlurRate = back_rate;
}

void RenderManager::SetDepthOfFieldParams(float back_rate, bool enable_front, float front_rate) {
  camera_effect::DepthOfField& effect = StageEffects().depthOfField;
  effect.backBlurRate = back_rate;
  effect.isFrontBlur = enable_front;
  effect.frontBlurRate = front_rate;
}

void RenderManager::ChangeDepthOfField(bool is_active) {
  Switch(CameraEffectType::DepthOfField, is_active);
}

void RenderManager::SetDepthOfFieldFocusDistance(float distance) {
  camera_effect::DepthOfField& effect = StageEffects().depthOfField;
  // Gets the material as well, so unlike the other setters this one does not wait for the next
  // switch. The copies below take the value from the effect, not from the argument.
  effect.SetFocusDistance(cameraEffect->material(CameraMaterial::DepthOfField), distance);
  // Who writes the material next agrees, and so does a blend that is under way.
  cameraEffect->model.depthOfField.focusDistance = effect.focusDistance;
  for (const auto section : {camera_effect::Section::Start, camera_effect::Section::End}) {
    Effects().GetEffects(section).depthOfField.focusDistance = effect.focusDistance;
  }
}

float RenderManager::GetDepthOfFieldFocusDistance() const {
  return StageEffects().depthOfField.focusDistance;
}
