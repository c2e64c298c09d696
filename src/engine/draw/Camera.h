#pragma once

#include <memory>
#include <optional>
#include <vector>

#include "engine/base/Signal.h"
#include "engine/draw/CommandList.h"
#include "engine/draw/DrawList.h"
#include "engine/draw/RenderTexture.h"
#include "engine/math/Rect.h"
#include "engine/objects/Component.h"

namespace engine {

// What a camera clears before it draws.
enum class CameraClear : uint8_t { Color, Depth, Nothing };
ENUM_NAMES(CameraClear, Color, Depth, Nothing)

// Where in a camera's frame its command lists run.
enum class CameraPoint : uint8_t { BeforeOpaque, AfterOpaque, AfterTransparent, AfterEverything };

struct Ray {
  Vector3 origin;
  Vector3 direction; // of length 1
};

// Looks along its object's forward direction and draws what it sees: all enabled cameras do so once a frame, those of
// less depth first. Screen points count pixels of its target from the lower left corner.
class Camera : public Component {
 public:
  float fieldOfView = 60; // from bottom to top, in degrees
  bool isOrthographic = false;
  float orthographicSize = 5; // half the height that it sees
  float nearPlane = 0.3f;
  float farPlane = 1000;
  float depth = 0;
  CameraClear clear = CameraClear::Color;
  Color backgroundColor = Color::Black;
  uint32_t layers = UINT32_MAX; // one bit a layer
  Vector2 viewportCorner{0, 0}; // the part of the target that it fills, as shares of its size
  Vector2 viewportSize{1, 1};
  Ref<RenderTexture> target;      // null: the screen
  Ref<RenderTexture> depthTarget; // null: that of the target

  // In place of those that follow from the fields and the object's place. Both look forward along z.
  std::optional<Matrix4> ownProjection;
  std::optional<Matrix4> ownView;

  RenderTarget Target() const { return {target.Get(), depthTarget.Get()}; }
  Rect PixelRect() const;
  Matrix4 Projection() const;
  Matrix4 WorldToView() const;
  Matrix4 WorldToClip() const { return Projection() * WorldToView(); }
  // Its projection with a near plane that lies anywhere: a normal and a distance, in view space; what is on the
  // normal's side is seen.
  Matrix4 ObliqueProjection(const Vector4& plane) const;

  // z is the distance along the camera's direction, negative behind it.
  Vector3 WorldToScreen(const Vector3& point) const;
  Vector3 ScreenToWorld(const Vector3& point) const;
  Ray ScreenToRay(const Vector2& point) const; // from the near plane
  float DistanceTo(const Vector3& point) const;

  // Lists run at their point in the order in which they were added, until they are removed or gone.
  void AddCommands(CameraPoint point, CommandList& commands);
  void RemoveCommands(CameraPoint point, CommandList& commands);

  // Draws now, also when it is not enabled.
  void Render();
  // Around each drawing of any camera. A listener to the first may still change the camera, or let another one draw.
  static inline Signal<void(Camera&)> onBeforeRender;
  static inline Signal<void(Camera&)> onAfterRender;

  void OnObjectEnabled() override;
  void OnObjectDisabled() override;

 private:
  void BindTarget() const;
  void Clear() const;
  void PublishValues() const;
  void RunCommands(CameraPoint point);

  std::vector<Ref<CommandList>> commands_[4];
  std::unique_ptr<DrawList> drawList_; // kept for its memory

  COMPONENT(Camera, Component, fieldOfView, isOrthographic, orthographicSize, nearPlane, farPlane, depth, clear,
            backgroundColor, layers, viewportCorner, viewportSize, target, depthTarget)
};

} // namespace engine
