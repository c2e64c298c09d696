/*
 * Builds a lens flare as a mesh of rectangles, one for each spot, anew for each camera. `Prepare`
 * first moves `shown_` towards 1 or 0, depending on whether the light is in the picture and
 * unobstructed, then places the spots in clip space and takes them back into the world. `shown_`
 * scales their alpha, and at 0 no mesh is shown.
 */
#include "engine/effects/LensFlare.h"

#include <array>

#include "engine/device/Clock.h"
#include "engine/draw/Camera.h"
#include "engine/math/Scalars.h"
#include "engine/objects/World.h"
#include "engine/physics/PhysicsWorld.h"

namespace engine {
namespace {

// Where the light stands in the picture, from -1 to 1; nothing behind the camera.
std::optional<Vector2> PlaceInPicture(const Camera& camera, const Vector3& towardsLight) {
  // With 0 as fourth part this is a direction, so the camera's position doesn't matter, as for a
  // light infinitely far away.
  Vector4 clip = camera.WorldToClip() * Vector4(towardsLight, 0);
  // Written as a negation so that NaN is refused as well. Without perspective w is 0 for a
  // direction, so such a camera gets no flare.
  if (!(clip.w > 1e-5f)) return std::nullopt;
  return Vector2(clip) / clip.w;
}

} // namespace

bool LensFlare::IsLightSeen(const Camera& camera) const {
  Vector3 towardsLight = -Object().Forward();
  std::optional<Vector2> place = PlaceInPicture(camera, towardsLight);
  if (!place || std::abs(place->x) > 1 || std::abs(place->y) > 1) return false;
  std::array<CastHit, 1> hit;
  return World::Current().Physics().RayCast(camera.Object().Position(), towardsLight, hit, {.hitsTriggers = true}) == 0;
}

void LensFlare::Prepare(const Camera* camera) {
  if (!camera) return;
  const Clock& clock = Clock::Current();
  // Fades once a frame, by what the first camera sees; further cameras reuse the value. At a speed
  // of 3 and 1/60 s it moves by 0.05, so a full fade takes 20 frames.
  if (std::exchange(fadedInFrame_, clock.FrameNumber()) != clock.FrameNumber()) {
    shown_ = MoveTowards(shown_, IsLightSeen(*camera) ? 1 : 0, fadeSpeed * clock.UnscaledFrameTime());
  }
  std::vector<MeshVertex> vertices;
  std::vector<uint32_t> indices;
  std::optional<Vector2> light = PlaceInPicture(*camera, -Object().Forward());
  Matrix4 clipToWorld = inverse(camera->WorldToClip());
  Rect pixels = camera->PixelRect();
  for (const FlareSpot& spot : spots) {
    // Leaves the lists empty, which also clears what the mesh held for an earlier camera.
    if (!light || shown_ <= 0) break;
    // With the light at 0.5, a place of 1.5 gives -0.25, across the middle. The width is corrected
    // for the picture's shape: at 1600 by 800 a size of 0.1 becomes 0.05 by 0.1, which is square
    // in pixels.
    Vector2 middle = *light * (1 - spot.place), half(spot.size * pixels.height / pixels.width, spot.size);
    auto first = uint32_t(vertices.size());
    MeshVertex vertex;
    vertex.color = Color32(spot.color * Color(1, 1, 1, brightness * shown_));
    for (Vector2 corner : {Vector2(0, 0), Vector2(0, 1), Vector2(1, 1), Vector2(1, 0)}) {
      // Corners go from 0..1 to -1..1 around the middle. The mesh is drawn with an identity
      // matrix, so its vertices must be in world space.
      Vector4 world = clipToWorld * Vector4(middle + (corner * 2.0f - 1.0f) * half, 0, 1);
      vertex.position = Vector3(world) / world.w;
      vertex.uv0 = spot.corner + corner * spot.extent;
      vertices.push_back(vertex);
    }
    for (uint32_t index : {0, 1, 2, 0, 2, 3}) indices.push_back(first + index);
  }
  if (!mesh_) mesh_ = std::make_unique<Mesh>(MeshUse::Changes);
  mesh_->SetVertices(vertices);
  mesh_->SetIndices(indices);
}

} // namespace engine
