/*
 * Converts points of the world into places on a canvas in front of the stage's picture, and owns
 * the two materials that compare depth there. Initialize has to come first: without a valid canvas
 * the status and position calls return false and OnFrame does nothing. OnFrame gives the materials
 * the same BackDistance that WorldToCanvas scales depth by, so the two must keep to one measure.
 */
#include "battle/screen/InGameBackCanvas.h"

#include "battle/screen/InGamePartyStatus.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Shader.h"
#include "engine/ui/RectTransform.h"
#include "stage/render/RenderManager.h"
#include "stage/settings/InGameSettings.h"
#include "ui/root/UISystemManager.h"

using engine::Vector3;

namespace {

const int parameterId = engine::PropertyId("_ParameterVector"); // near, far, distance of the stage's picture

// The usual one where designers name no other.
std::unique_ptr<engine::Material> CreateMaterial(engine::Shader* shader) {
  if (!shader) shader = engine::Shader::Find("Quorin/UI/AmongFigures");
  // Null when the shader is missing or unsupported, so users of the materials must allow for that.
  return shader && shader->IsSupported() ? std::make_unique<engine::Material>(shader) : nullptr;
}

engine::Camera* MainCamera() {
  return RenderManager::isValid() ? RenderManager::instance()->mainCamera.Get() : nullptr;
}

} // namespace

void InGameBackCanvas::Initialize(const CanvasItem& canvas) {
  canvas_ = canvas;
  const auto& shaders = InGameSettings::Current().shader;
  materialImage_ = CreateMaterial(shaders.depthTestUIImage.Get());
  materialFont_ = CreateMaterial(shaders.depthTestUIFont.Get());
}

void InGameBackCanvas::Finish() {
  materialImage_.reset();
  materialFont_.reset();
}

bool InGameBackCanvas::SetDepthTestMaterialIf(InGamePartyStatus& status) {
  if (!canvas_.isValid() || !status.Object().IsBelow(Object())) return false;
  // The status gets bare pointers; the canvas keeps ownership and destroys the materials in
  // Finish.
  status.SetDepthTestMaterial(materialImage_.get(), materialFont_.get());
  return true;
}

bool InGameBackCanvas::TryGetEnemyStatusLocalPosition(const engine::SceneObject& target, const Vector3& offset,
                                                      Vector3& position) const {
  position = Vector3(0);
  const engine::Camera* camera = MainCamera();
  if (!canvas_.isValid() || !camera) return false;
  // x and y shift along the axes of the world, while a positive offset.z pulls the point towards
  // the camera.
  position = WorldToCanvas(target.Position() + Vector3(offset.x, offset.y, 0) - offset.z * camera->Object().Forward());
  return true;
}

Vector3 InGameBackCanvas::WorldToCanvas(const Vector3& point) const {
  // There must be a main camera here; TryGetEnemyStatusLocalPosition checks for it before the
  // call.
  const engine::Camera& camera = *MainCamera();
  const Vector3 seen = camera.WorldToScreen(point);
  // Pixels become a share counted from the middle of the view: three quarters of the width gives
  // 0.25, a quarter of the canvas to the right.
  const engine::Vector2 share = engine::Vector2(seen) / camera.PixelRect().Size() - 0.5f;
  // Depth shrinks in proportion: a point at half the far plane lies halfway to the picture, one at
  // the far plane on it.
  return {share * canvas_.transform->Size(), BackDistance() * seen.z / camera.farPlane};
}

float InGameBackCanvas::BackDistance() const {
  const CanvasItem& back = UISystemManager::instance()->backScreenCanvas;
  return back.gameObject->LocalPosition().z - canvas_.gameObject->LocalPosition().z;
}

void InGameBackCanvas::OnFrame() {
  const engine::Camera* camera = MainCamera();
  if (!canvas_.isValid() || !camera) return;
  const engine::Vector4 parameters(camera->nearPlane, camera->farPlane, BackDistance(), 0);
  for (engine::Material* material : {materialImage_.get(), materialFont_.get()}) {
    if (material) material->SetVector(parameterId, parameters);
  }
}
