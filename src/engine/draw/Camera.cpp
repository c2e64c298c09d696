/*
 * Draws the enabled cameras once per drawing phase of the world and converts between world, view,
 * clip and screen places. Enabling a camera puts it into a shared list and hooks RenderCameras to
 * the current world; that function then calls Render on each by depth. Render collects what is
 * seen, publishes the camera's values as global properties, and draws opaque and transparent
 * things with command lists in between. The conversions all go through WorldToView, Projection and
 * PixelRect, so they follow the camera's own matrices when these are set.
 */
#include "engine/draw/Camera.h"

#include <algorithm>

#include <glm/gtc/matrix_transform.hpp>

#include "engine/device/Clock.h"
#include "engine/draw/Gl.h"
#include "engine/draw/Light.h"
#include "engine/draw/Properties.h"
#include "engine/draw/RenderCameras.h"
#include "engine/draw/Renderer.h"
#include "engine/math/Scalars.h"
#include "engine/objects/World.h"

namespace engine {
namespace {

// Plain pointers in the order of enabling; OnObjectDisabled must take a camera out before it is
// gone.
std::vector<Camera*> enabledCameras;

// Cameras draw in the world's drawing phase as soon as there is one.
void JoinWorld() {
  static Ref<World> joined;
  static Connection drawing;
  World& world = World::Current();
  // One connection a world: a second camera enabled there must not make all of them draw twice.
  if (joined.Get() == &world) return;
  joined = &world;
  drawing = world.onDraw.Connect(RenderCameras);
}

Vector4 WithInverse(const Vector2& size) {
  return {size.x, size.y, 1 / size.x, 1 / size.y};
}

} // namespace

void RenderCameras() {
  // A copy, since drawing may enable, disable or destroy cameras. The stable sort leaves those of
  // equal depth in the order in which they were enabled.
  std::vector<Ref<Camera>> cameras(enabledCameras.begin(), enabledCameras.end());
  std::ranges::stable_sort(cameras, {}, [](const Ref<Camera>& camera) { return camera->depth; });
  for (const Ref<Camera>& camera : cameras) {
    if (!camera || !camera->IsRunning()) continue; // not since another one drew
    // A failure ends this camera's drawing, not that of the cameras after it.
    try {
      camera->Render();
    } catch (...) {
      ReportFailure("Camera");
    }
  }
  Renderer::TellUnseen();
}

Rect Camera::PixelRect() const {
  Vector2 size = Target().Size();
  // Both edges are rounded, not the size, so that neighbours share an edge: on a target 101 pixels
  // wide, the left half covers 0 to 51 and the right half 51 to 101. The clamps then leave at
  // least one pixel within the target.
  Vector2 min = round(viewportCorner * size), max = round((viewportCorner + viewportSize) * size);
  min = clamp(min, Vector2(0), size - 1.0f);
  return Rect::FromMinMax(min, clamp(max, min + 1.0f, size));
}

Matrix4 Camera::Projection() const {
  if (ownProjection) return *ownProjection;
  Rect pixels = PixelRect();
  float aspect = pixels.width / pixels.height;
  float far = std::max(farPlane, nearPlane + 0.001f);
  if (isOrthographic) {
    // A size of 5 with an aspect of 2 sees from -5 to 5 upwards and from -10 to 10 sideways.
    float height = std::max(orthographicSize, 0.0001f), width = height * aspect;
    return glm::orthoLH_NO(-width, width, -height, height, nearPlane, far);
  }
  float angle = std::clamp(fieldOfView, 0.01f, 179.0f) * DegreesToRadians;
  return glm::perspectiveLH_NO(angle, aspect, std::max(nearPlane, 0.001f), far);
}

// The object's scale does not count.
Matrix4 Camera::WorldToView() const {
  if (ownView) return *ownView;
  Quaternion toView = conjugate(Object().Rotation());
  // The translation applies first: a point is taken relative to the camera and then turned by the
  // inverse rotation.
  return glm::translate(glm::mat4_cast(toView), -Object().Position());
}

// Puts the near plane into the plane and turns the far one so that it touches the corner opposite to it.
Matrix4 Camera::ObliqueProjection(const Vector4& plane) const {
  Matrix4 rows = glm::transpose(Projection());
  Vector4 corner = inverse(Projection()) * Vector4(glm::sign(plane.x), glm::sign(plane.y), 1, 1);
  // Clip space ends at z = -w and z = w, so the near plane is row 2 plus row 3, which here becomes
  // a multiple of the given plane. The factor makes row 3 minus row 2 zero at the corner, which
  // puts the far plane through it.
  rows[2] = plane * (2 * dot(rows[3], corner) / dot(plane, corner)) - rows[3];
  return glm::transpose(rows);
}

float Camera::DistanceTo(const Vector3& point) const {
  return (WorldToView() * Vector4(point, 1)).z;
}

Vector3 Camera::WorldToScreen(const Vector3& point) const {
  Vector4 view = WorldToView() * Vector4(point, 1), clip = Projection() * view;
  // Where w is 0 there is no projection, and the middle of the viewport is given instead.
  Vector2 place = clip.w == 0 ? Vector2(0) : Vector2(clip) / clip.w;
  Rect pixels = PixelRect();
  return Vector3(pixels.Min() + (place + 1.0f) * 0.5f * pixels.Size(), view.z);
}

Vector3 Camera::ScreenToWorld(const Vector3& point) const {
  Ray ray = ScreenToRay(Vector2(point));
  // The depth gained by one unit along the ray is less than 1 away from the middle: at 60 degrees
  // it is 0.5, so 10 more in depth takes 20 units.
  float start = DistanceTo(ray.origin), step = DistanceTo(ray.origin + ray.direction) - start;
  return step == 0 ? ray.origin : ray.origin + ray.direction * ((point.z - start) / step);
}

Ray Camera::ScreenToRay(const Vector2& point) const {
  Rect pixels = PixelRect();
  Vector2 place = (point - pixels.Min()) / pixels.Size() * 2.0f - 1.0f;
  Matrix4 clipToWorld = inverse(WorldToClip());
  Vector4 near = clipToWorld * Vector4(place, -1, 1), far = clipToWorld * Vector4(place, 1, 1);
  Vector3 origin = Vector3(near) / near.w;
  return {origin, Normalized(Vector3(far) / far.w - origin)};
}

void Camera::AddCommands(CameraPoint point, CommandList& commands) {
  commands_[int(point)].push_back(&commands);
}

void Camera::RemoveCommands(CameraPoint point, CommandList& commands) {
  std::erase(commands_[int(point)], Ref<CommandList>(&commands));
}

void Camera::OnObjectEnabled() {
  enabledCameras.push_back(this);
  JoinWorld();
}

void Camera::OnObjectDisabled() {
  std::erase(enabledCameras, this);
}

void Camera::Render() {
  RunningGuard running; // listeners and renderers may destroy what is being drawn, and the camera too
  onBeforeRender.Emit(*this);
  if (!drawList_) drawList_ = std::make_unique<DrawList>(*this);
  drawList_->Collect(WorldToClip());
  PublishValues(); // only now: what it draws may have let another camera draw first

  BindTarget();
  Clear();
  RunCommands(CameraPoint::BeforeOpaque);
  drawList_->DrawOpaque();
  RunCommands(CameraPoint::AfterOpaque);
  drawList_->DrawTransparent();
  RunCommands(CameraPoint::AfterTransparent);
  RunCommands(CameraPoint::AfterEverything);
  if (target) target->UpdateMipmaps();
  onAfterRender.Emit(*this);
}

void Camera::BindTarget() const {
  Target().Bind();
  gl::SetViewport(PixelRect());
}

void Camera::Clear() const {
  if (clear == CameraClear::Nothing) return;
  // Clearing heeds the scissor but not the viewport; without this the whole target would be
  // cleared.
  gl::SetScissor(PixelRect());
  gl::Clear(clear == CameraClear::Color ? std::optional(backgroundColor) : std::nullopt, true);
}

void Camera::PublishValues() const {
  Light::Publish(layers); // first: shadows are drawn from another place
  static const int worldToView = PropertyId("WorldToView"), worldToClip = PropertyId("WorldToClip"),
                   position = PropertyId("CameraPosition"), targetSize = PropertyId("TargetSize"),
                   time = PropertyId("Time");
  const Clock& clock = Clock::Current();
  PropertyBlock& global = GlobalProperties();
  global.SetMatrix(worldToView, WorldToView());
  global.SetMatrix(worldToClip, WorldToClip());
  // The last column of the inverse view is the place of the eye.
  global.SetVector(position, Vector4(ownView ? Vector3(inverse(*ownView)[3]) : Object().Position(), 1));
  global.SetVector(targetSize, WithInverse(Target().Size()));
  global.SetVector(
      time, {float(clock.GameTime()), float(clock.UnscaledGameTime()), clock.FrameTime(), clock.UnscaledFrameTime()});
}

void Camera::RunCommands(CameraPoint point) {
  std::vector<Ref<CommandList>>& lists = commands_[int(point)];
  std::erase(lists, nullptr);
  for (const Ref<CommandList>& list : lists) list->Run(this);
  // The lists may have bound other targets, and what the camera draws next must go to its own.
  if (!lists.empty()) BindTarget();
}

} // namespace engine
