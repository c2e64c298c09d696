/*
 * Draws the scene as mirrored in one plane into a square picture that all mirrors share. Each
 * enabled mirror listens for the moment before a camera renders; when it is the main camera, the
 * first mirror called picks the nearest visible one for the whole frame, and only that one renders
 * with its own camera and puts the picture into its material. The shared state in mirrors holds
 * plain pointers, so a mirror that is disabled takes itself out of the lists and out of current.
 */
#include "stage/scene/SinglePlanarReflection.h"

#include <algorithm>
#include <vector>

#include "engine/base/Hold.h"
#include "engine/device/Clock.h"
#include "engine/draw/Light.h"
#include "engine/draw/Material.h"
#include "engine/draw/Property.h"
#include "engine/objects/SceneObject.h"
#include "stage/render/RenderManager.h"

namespace Kavik {
namespace {

using engine::Matrix4;
using engine::Property;
using engine::Vector3;
using engine::Vector4;

struct Mirrors {
  std::vector<SinglePlanarReflection*> all;
  std::vector<SinglePlanarReflection*> visible;
  SinglePlanarReflection* current = nullptr; // gets the picture in this frame
  int chosenInFrame = 0;
  std::unique_ptr<engine::RenderTexture> picture;
  int size = 512;

  // Once a frame; of equally near ones the first.
  void Choose(const Vector3& viewer) {
    const int frame = engine::Clock::Current().FrameNumber();
    // The frame number is stored and compared in one step: the first call in a frame chooses, the
    // others leave current as it is.
    if (std::exchange(chosenInFrame, frame) == frame) return;
    const auto distance = [&](const SinglePlanarReflection* mirror) {
      const Vector3 way = mirror->Object().Position() - viewer;
      // The squared distance orders mirrors as the distance would, without a root.
      return dot(way, way);
    };
    const auto nearest = std::ranges::min_element(visible, {}, distance);
    current = nearest == visible.end() ? nullptr : *nearest;
  }
} mirrors;

// Brings each point to the other side of a plane.
Matrix4 ReflectionAt(const Vector3& place, const Vector3& normal) {
  // normal must have length 1. For a place at height 1 and a normal of (0, 1, 0) the plane is (0,
  // 1, 0, -1), and the matrix turns y into 2 - y: a point at 3 goes to -1.
  const Vector4 plane(normal, -dot(normal, place));
  Matrix4 reflection(1);
  for (int column = 0; column < 4; column++) reflection[column] -= Vector4(normal * (2 * plane[column]), 0);
  return reflection;
}

} // namespace

int SinglePlanarReflection::renderTexSize() {
  return mirrors.size;
}

void SinglePlanarReflection::SetRenderTexSize(int size) {
  mirrors.size = size;
  // Setup makes the picture anew in the new size before the next reflection.
  if (mirrors.picture && mirrors.picture->Width() != size) mirrors.picture = nullptr;
}

engine::RenderTexture* SinglePlanarReflection::renderTex() {
  return mirrors.picture.get();
}

void SinglePlanarReflection::Setup() {
  if (!mirrors.picture && mirrors.size > 0) {
    mirrors.picture = std::make_unique<engine::RenderTexture>(mirrors.size, mirrors.size, engine::TextureFormat::Rgba8,
                                                              engine::DepthBuffer::Yes, engine::Mipmaps::Yes);
    mirrors.picture->SetName("reflection");
  }
  if (reflectionCamera) return;
  reflectionCamera = &Object().Add<engine::Camera>();
  // Disabled, since Render runs it by hand; a change of cullMask after this doesn't reach it.
  reflectionCamera->SetEnabled(false);
  reflectionCamera->layers = cullMask;
}

void SinglePlanarReflection::OnObjectEnabled() {
  mirrors.all.push_back(this);
  beforeRender_ = engine::Camera::onBeforeRender.Connect({this, &SinglePlanarReflection::OnBeforeRender});
}

void SinglePlanarReflection::OnObjectDisabled() {
  beforeRender_.Disconnect();
  std::erase(mirrors.all, this);
  std::erase(mirrors.visible, this);
  if (mirrors.current == this) mirrors.current = nullptr;
  if (material) material->SetTexture(Property<"_PlanarRefTex">, nullptr);
  // The last mirror to go frees the picture.
  if (mirrors.all.empty()) mirrors.picture = nullptr;
}

void SinglePlanarReflection::OnBecameVisible(engine::Renderer&) {
  if (IsRunning() && !std::ranges::count(mirrors.visible, this)) mirrors.visible.push_back(this);
}

void SinglePlanarReflection::OnBecameInvisible(engine::Renderer&) {
  std::erase(mirrors.visible, this);
}

// Not only when the mirror itself is about to be drawn: particles and the like would then already face the main camera,
// and be turned away again for the reflection.
void SinglePlanarReflection::OnBeforeRender(engine::Camera& camera) {
  if (!RenderManager::isValid() || RenderManager::instance()->mainCamera.Get() != &camera) return;
  Setup();
  mirrors.Choose(camera.Object().Position());
  const auto* renderer = Get<engine::Renderer>();
  if (!material && renderer) material = renderer->MaterialAt();
  if (!material || mirrors.current != this) return;
  if (isEnabled && mirrors.picture) {
    Render(camera);
    material->SetTexture(Property<"_PlanarRefTex">, mirrors.picture.get());
  } else {
    material->SetTexture(Property<"_PlanarRefTex">, &engine::Texture::Black());
  }
}

void SinglePlanarReflection::Render(const engine::Camera& main) {
  const Vector3 place = Object().Position(), up = Object().Up();
  const Matrix4 view = main.WorldToView() * ReflectionAt(place, up);
  // 1 as the last component lets the place be moved by the view, 0 lets the direction only be
  // turned.
  const Vector3 placeInView(view * Vector4(place, 1)), upInView(view * Vector4(up, 0));
  engine::Camera& camera = *reflectionCamera;
  camera.ownView = view;
  // What lies behind the mirror must not stand in the way.
  camera.ownProjection = main.ObliqueProjection({upInView, -dot(placeInView, upInView)});
  camera.target = mirrors.picture.get();
  // Shadows can be turned off for the reflection but not on, and the old value returns when this
  // scope ends.
  const engine::ScopedValue<bool> shadows(engine::Light::areShadowsOn, engine::Light::areShadowsOn && enableShadow);
  camera.Render();
}

} // namespace Kavik
