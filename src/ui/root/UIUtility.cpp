/*
 * Gives the UI its common geometry and building blocks: safe area to anchors, cameras and canvases
 * with matching distances, sprites fitted into rectangles, and rectangles carried from one space
 * to another. The Create functions for cameras and event systems make a child object and pass it
 * to their Add counterparts, which can also equip an existing object. Hooks set from elsewhere can
 * replace the safe area or veto a change of a widget's look.
 */
#include "ui/root/UIUtility.h"

#include "engine/device/Screen.h"
#include "engine/draw/Material.h"
#include "engine/draw/Sprite.h"
#include "engine/math/Scalars.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/EventSystem.h"
#include "engine/ui/InputModule.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/graphics/MeshGraphic.h"
#include "engine/ui/graphics/UiMesh.h"
#include "ui/root/CanvasItem.h"
#include "ui/root/CanvasScalerEx.h"
#include "ui/root/GraphicRaycasterEx.h"

using engine::Rect;
using engine::SceneObject;
using engine::Vector2;

namespace UIUtility {

bool AllowsStateTransition(engine::Selectable& selectable, engine::SelectionState state, bool instant) {
  return !onStateTransition || onStateTransition(selectable, state, instant);
}

// The screen.

Vector2 realScreenSize() {
  return engine::Screen::Current().Size();
}

Rect safeArea() {
  return getSafeAreaFunc ? getSafeAreaFunc() : engine::Screen::Current().safeArea;
}

bool ApplySafeArea(engine::RectTransform* rect, const Rect& area, float left, float bottom, float right, float top) {
  if (!rect) return false;
  Vector2 min{0, 0}, max{1, 1};
  // An empty area leaves the anchors at 0 and 1, the whole screen. On a screen of 2000x1000 with
  // an area from (100, 50) to (1900, 1000) and all shares 1, they become (0.05, 0.05) and (0.95,
  // 1). With left 0 the rectangle would reach the left edge.
  if (area.width > 0 && area.height > 0) {
    const Vector2 screen = realScreenSize();
    min = Vector2(left, bottom) * area.Min() / screen;
    max = 1.0f - Vector2(right, top) * (screen - area.Max()) / screen;
  }
  // The tolerance keeps rounding noise from setting the anchors again and from being reported as a
  // move.
  auto differs = [](const Vector2& a, const Vector2& b) { return glm::distance(a, b) >= 0.00001f; };
  const bool isMoved = differs(rect->AnchorMin(), min) || differs(rect->AnchorMax(), max);
  if (isMoved) rect->SetAnchors(min, max);
  return isMoved;
}

bool ApplySafeArea(engine::RectTransform* rect) {
  return ApplySafeArea(rect, safeArea(), 1, 1, 1, 1);
}

Vector2 CalcResolution(float longSide) {
  const Vector2 screen = realScreenSize();
  // At 2000x1000 a long side of 1136 gives 1136x568. A square screen takes the line below, with
  // the same length on both sides.
  if (screen.x > screen.y) return {longSide, screen.y * longSide / screen.x};
  return {screen.x * longSide / screen.y, longSide};
}

engine::Vector3 ScaleOfWidePicture(const Vector2& place) {
  constexpr float wide = 16.0f / 9;
  const float aspect = place.x / place.y;
  // One factor is 1 and the other at least 1, so no gap is left. A place of 2000x1000 has aspect 2
  // and gives y 1.125: the picture is drawn 2000x1125, which is 16:9 again.
  return aspect >= wide ? engine::Vector3(1, aspect / wide, 1) : engine::Vector3(wide / aspect, 1, 1);
}

// Objects of the UI root.

namespace {

SceneObject& MakeBelow(std::string_view name, SceneObject* parent) {
  return SceneObject::Create(name, parent);
}

} // namespace

void SetDefaultGraphicShader(engine::Shader* shader) {
  // Changes the one shared material, so widgets that already use it are affected too; null leaves
  // it as it is.
  if (shader) engine::MeshGraphic::StandardMaterial().SetShader(shader);
}

engine::EventSystem& CreateEventSystem(SceneObject* parent) {
  return AddEventSystem(MakeBelow("EventSystem", parent));
}

engine::EventSystem& AddEventSystem(SceneObject& object) {
  auto& system = object.Add<engine::EventSystem>();
  system.pixelDragThreshold = pixelDragThreshold;
  object.Add<engine::InputModule>();
  return system;
}

engine::Camera& CreateCameraObject(std::string_view name, SceneObject* parent, float depth, engine::CameraClear clear) {
  return AddCamera(MakeBelow(name, parent), depth, clear);
}

engine::Camera& AddCamera(SceneObject& object, float depth, engine::CameraClear clear) {
  auto& camera = object.Add<engine::Camera>();
  camera.clear = clear;
  camera.backgroundColor = engine::Color::Black;
  camera.isOrthographic = true;
  camera.nearPlane = cameraNearClipPlane;
  camera.farPlane = cameraFarClipPlane;
  // A mask with one bit per layer: layer 5 gives 32. CreateCanvasObject puts its objects on that
  // same layer.
  camera.layers = 1u << uiLayer;
  camera.depth = depth;
  object.SetLocalPosition(cameraLocalPosition);
  return camera;
}

CanvasItem CreateCanvasObject(engine::Camera* camera, SceneObject* parent, engine::ScreenMatchMode matchMode) {
  SceneObject& object = MakeBelow("Canvas", parent);
  object.SetLayer(uiLayer);
  CanvasItem item;
  item.gameObject = &object;
  item.transform = &object.GetOrAdd<engine::RectTransform>();
  auto& canvas = object.Add<engine::Canvas>();
  canvas.SetCamera(camera);
  // The camera's z of -10 gives a distance of 10, which must stay between the near plane 0 and the
  // far plane 50 for the canvas to be seen.
  canvas.SetPlaneDistance(-cameraLocalPosition.z);
  item.canvas = &canvas;
  auto& scaler = object.Add<CanvasScalerEx>();
  scaler.referenceResolution = screenSize;
  scaler.screenMatchMode = matchMode;
  // After the resolution and the mode are set, because it works from them.
  scaler.ForceUpdate();
  item.scaler = &scaler;
  item.raycaster = &object.Add<GraphicRaycasterEx>();
  item.canvasGroup = &object.Add<engine::CanvasGroup>();
  return item;
}

void ResetCanvasItem(CanvasItem& item) {
  item.scaler->SetConstantPixelSize(false);
  item.scaler->referenceResolution = screenSize;
  // Whatever mode the canvas was created with. The camera, the raycaster and the canvas group are
  // left alone, and both the scaler and the canvas must exist.
  item.scaler->screenMatchMode = engine::ScreenMatchMode::Expand;
  item.canvas->SetPlaneDistance(-cameraLocalPosition.z);
  item.SetSortingOrder(0);
}

// Sprites.

engine::Vector4 GetDrawingDimensions(bool shouldPreserveAspect, const engine::Sprite& sprite, const Vector2& pivot,
                                     Rect rect) {
  const engine::Vector4& padding = sprite.Padding();
  const Vector2 size = sprite.Size();
  const Vector2 whole{std::nearbyint(size.x), std::nearbyint(size.y)};
  // A sprite of size zero has no aspect to keep.
  if (shouldPreserveAspect && size != Vector2(0)) {
    const float aspect = size.x / size.y;
    // The rectangle shrinks on one axis, and the pivot shares out what is left over. A sprite of
    // 200x100 in a 100x100 rectangle gets height 50, and with pivot.y 0.5 it moves up by 25.
    if (aspect > rect.width / rect.height) {
      const float height = rect.width / aspect;
      rect.y += pivot.y * (rect.height - height);
      rect.height = height;
    } else {
      const float width = rect.height * aspect;
      rect.x += pivot.x * (rect.width - width);
      rect.width = width;
    }
  }
  // The padding holds the transparent margins as left, bottom, right, top, in the sprite's units.
  // With a width of 100 and margins of 10 and 20, a rectangle 200 wide from x 0 is filled from 20
  // to 160.
  return {rect.x + rect.width * padding.x / whole.x, rect.y + rect.height * padding.y / whole.y,
          rect.x + rect.width * (whole.x - padding.z) / whole.x,
          rect.y + rect.height * (whole.y - padding.w) / whole.y};
}

void AddSimpleSprite(engine::UiMesh& mesh, bool shouldPreserveAspect, const engine::Sprite* sprite,
                     const Vector2& pivot, const Rect& rect, const engine::Color& color) {
  // Without a sprite the whole rectangle is filled, with neither aspect nor padding applied.
  if (!sprite) return mesh.AddQuad(rect, engine::Vector4(0), engine::Color32(color));
  const engine::Vector4 place = GetDrawingDimensions(shouldPreserveAspect, *sprite, pivot, rect);
  mesh.AddQuad(Rect::FromMinMax({place.x, place.y}, {place.z, place.w}), sprite->OuterUv(), engine::Color32(color));
}

// Rectangles.

engine::Bounds CalculateRelativeRectTransformBounds(const SceneObject& root, const SceneObject& child) {
  std::optional<engine::Bounds> bounds;
  for (const engine::RectTransform* rect : child.GetAllBelow<engine::RectTransform>()) {
    for (const engine::Vector3& corner : rect->WorldCorners()) {
      const engine::Vector3 point = root.ToLocal(corner);
      // The first corner starts the bounds; starting from a zero box would always include the
      // root's origin. Without any rectangle the result is that zero box.
      if (!bounds) bounds = engine::Bounds{point, engine::Vector3(0)};
      bounds->Encapsulate(point);
    }
  }
  return bounds.value_or(engine::Bounds{engine::Vector3(0), engine::Vector3(0)});
}

Rect GetTransformRect(const engine::RectTransform* source, const SceneObject* space) {
  if (!source || !space) return {};
  const auto corners = source->WorldCorners();
  // Two opposite corners are enough only while the source is not rotated against the space.
  return Rect::FromMinMax(Vector2(space->ToLocal(corners[0])), Vector2(space->ToLocal(corners[2])));
}

engine::Canvas* GetParentCanvas(const engine::Component& component) {
  engine::Canvas* outermost = nullptr;
  // Starts at the component's own object and climbs to the top without stopping at the first hit,
  // so the last running canvas found wins; null if there is none.
  for (const SceneObject* object = &component.Object(); object; object = object->Parent()) {
    auto* canvas = object->Get<engine::Canvas>();
    if (canvas && canvas->IsRunning()) outermost = canvas;
  }
  return outermost;
}

Rect GetRect(engine::RectTransform* rect) {
  return rect ? rect->LocalRect() : Rect();
}

// Plain textures.

engine::Texture* GetWhiteTexture() {
  return &engine::Texture::White();
}

engine::Texture* GetGrayTexture() {
  // Made at the first call and kept until the program ends; callers do not own the pointer.
  static const auto gray = [] {
    engine::Picture picture;
    picture.width = picture.height = 1;
    picture.pixels = {engine::Color32(128, 128, 128)};
    return std::make_unique<engine::Texture>(picture);
  }();
  return gray.get();
}

engine::Texture* GetBlackTexture() {
  return &engine::Texture::Black();
}

} // namespace UIUtility
