/*
 * Keeps a half-size depth map of faces and hair and publishes it as a global texture. Enabling
 * creates the map and connects to the camera events; before a camera renders, the draw commands
 * are recorded anew and attached to it, and afterwards they are taken off again. Disabling undoes
 * this and puts a black texture in the map's place.
 */
#include "stage/model/HairShadowRenderer.h"

#include <algorithm>

#include "engine/device/Screen.h"
#include "engine/draw/Property.h"
#include "engine/draw/SkinnedMeshRenderer.h"
#include "stage/model/CharaModel.h"
#include "stage/render/InGameQualitySettings.h"
#include "stage/render/RenderManager.h"
#include "ui/root/UIUtility.h"

using RendererType = CharaModel::RendererType;

namespace {

// Without a map no hair casts a shadow.
void PublishNone() {
  engine::GlobalProperties().SetTexture(engine::Property<"_HairShadowMap">, &engine::Texture::Black());
}

} // namespace

void HairShadowRenderer::OnObjectEnabled() {
  // Published first, so that the early return below also leaves a valid texture behind.
  PublishNone();
  const bool isPossible = engine::RenderTexture::IsSupported(engine::TextureFormat::RFloat);
  if (!isPossible || InGameQualitySettings::isQualityLow()) return;
  const engine::RenderTexture* picture = RenderManager::isValid() ? RenderManager::instance()->renderTex() : nullptr;
  int width = renderTexWidth, height = renderTexHeight;
  // One unset side is enough for both to come from the picture. Without a picture, each unset side
  // falls back to the screen by itself.
  if (picture && (width < 1 || height < 1)) {
    width = picture->Width();
    height = picture->Height();
  }
  if (width < 1) width = engine::Screen::Current().width;
  if (height < 1) height = engine::Screen::Current().height;

  // Half of each side, at least one pixel: 1920 x 1080 gives 960 x 540.
  shadowMap_ = std::make_unique<engine::RenderTexture>(std::max(width / 2, 1), std::max(height / 2, 1),
                                                       engine::TextureFormat::RFloat);
  shadowMap_->SetFilter(engine::TextureFilter::Point);
  if (!hairShadowMaterial_) hairShadowMaterial_ = std::make_unique<engine::Material>("Hidden/HairShadow");
  // Connected only once the map and the material exist, since the handlers use both without a
  // test.
  beforeRender_ = engine::Camera::onBeforeRender.Connect({this, &HairShadowRenderer::OnCameraPreRender});
  afterRender_ = engine::Camera::onAfterRender.Connect({this, &HairShadowRenderer::OnCameraPostRender});
  isDirty_ = true;
}

void HairShadowRenderer::OnObjectDisabled() {
  beforeRender_.Disconnect();
  afterRender_.Disconnect();
  shadowMap_.reset();
  // The global property may still name the map just freed.
  PublishNone();
}

void HairShadowRenderer::Rebuild() {
  if (!IsEnabled()) return;
  // Off and on again frees the old map and reads the sizes anew. A disabled renderer needs
  // nothing, as enabling it does the same.
  SetEnabled(false);
  SetEnabled(true);
}

void HairShadowRenderer::OnCameraPreRender(engine::Camera& camera) {
  // Cameras that draw the UI layer never get the commands.
  if (!isDirty_ || camera.layers & 1u << UIUtility::uiLayer) return;
  cmd_.Clear();
  cmd_.SetTarget(shadowMap_.get());
  cmd_.ClearTarget(engine::Color::Clear, true);
  cmd_.SetGlobalTexture(engine::Property<"_HairShadowMap">, shadowMap_.get());
  for (const CharaModel* model : CharaModel::activeList()) {
    const int layer = model->hairShadowCullLayer;
    // Layer 0 means every camera; otherwise the camera must draw that layer, so layer 10 needs bit
    // 10 of its mask.
    if (layer == 0 || camera.layers >> (layer & 31) & 1) AddModel(*model);
  }
  camera.AddCommands(engine::CameraPoint::BeforeOpaque, cmd_);
  // When the last model has gone, this pass has still cleared the map; after it the work rests
  // until SetDirty.
  isDirty_ = !CharaModel::activeList().empty();
}

void HairShadowRenderer::OnCameraPostRender(engine::Camera& camera) {
  // Without this, a camera would gather another copy of the commands with each frame.
  camera.RemoveCommands(engine::CameraPoint::BeforeOpaque, cmd_);
}

void HairShadowRenderer::AddModel(const CharaModel& model) {
  engine::Renderer* hair = model.GetRenderer(RendererType::Hair);
  // Without shown, skinned hair there is no shadow to cast, so the faces are left out as well.
  if (!hair || !hair->As<engine::SkinnedMeshRenderer>() || !hair->IsEnabled()) return;
  for (RendererType part : {RendererType::Face, RendererType::FaceEye, RendererType::FaceMouth}) {
    if (engine::Renderer* face = model.GetRenderer(part)) cmd_.DrawRenderer(*face, *hairShadowMaterial_, 0, 0);
  }
  const size_t parts = hair->ShownMesh() ? hair->ShownMesh()->submeshes.size() : 0;
  // Hair may have several submeshes, and each is drawn with pass 1; the faces above use submesh 0
  // and pass 0.
  for (size_t part = 0; part < parts; part++) cmd_.DrawRenderer(*hair, *hairShadowMaterial_, part, 1);
}
