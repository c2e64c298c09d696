#pragma once

#include <functional>
#include <memory>

#include "engine/base/Callback.h"
#include "engine/draw/Camera.h"
#include "engine/math/Bounds.h"
#include "engine/math/Rect.h"
#include "engine/ui/CanvasScaler.h"
#include "engine/ui/widgets/Selectable.h"
#include "ui/WidgetClasses.h"

struct CanvasItem;

namespace engine {
class EventSystem;
class Shader;
class UiMesh;
} // namespace engine

// What the UI root and the widgets share: sizes, cameras, the safe area, rectangles, plain textures.
namespace UIUtility {

inline constexpr int uiLayer = 5;
inline constexpr engine::Vector2 screenSize{1136, 640}; // what every canvas is designed for
inline constexpr float cameraNearClipPlane = 0;
inline constexpr float cameraFarClipPlane = 50;
inline constexpr engine::Vector3 cameraLocalPosition{0, -10, -10};
inline constexpr int pixelDragThreshold = 30;

// When set, the widgets change their look only when it answers true.
inline engine::Callback<bool(engine::Selectable&, engine::SelectionState, bool instant)> onStateTransition;
// Whether a widget may show that state: what the widgets ask before they do.
bool AllowsStateTransition(engine::Selectable& selectable, engine::SelectionState state, bool instant);

inline engine::Callback<engine::Rect()> getSafeAreaFunc; // replaces that of the device

engine::Vector2 realScreenSize();
engine::Rect safeArea();
// Fits a rectangle into the safe area; each share tells how much of the margin on that side is left out. Tells whether
// it moved.
bool ApplySafeArea(engine::RectTransform* rect, const engine::Rect& area, float left, float bottom, float right,
                   float top);
bool ApplySafeArea(engine::RectTransform* rect);
// With the aspect of the screen, and that length on the longer side.
engine::Vector2 CalcResolution(float longSide);
// What makes a picture of 16:9 that is stretched to a place, the screen, cover it in its own shape.
engine::Vector3 ScaleOfWidePicture(const engine::Vector2& place = realScreenSize());

// Of all widgets that have no material of their own.
void SetDefaultGraphicShader(engine::Shader* shader);

engine::EventSystem& CreateEventSystem(engine::SceneObject* parent);
engine::EventSystem& AddEventSystem(engine::SceneObject& object);
// Cameras for canvases: without perspective, they see only the UI's layer.
engine::Camera& CreateCameraObject(std::string_view name, engine::SceneObject* parent, float depth,
                                   engine::CameraClear clear);
engine::Camera& AddCamera(engine::SceneObject& object, float depth, engine::CameraClear clear);
CanvasItem CreateCanvasObject(engine::Camera* camera, engine::SceneObject* parent, engine::ScreenMatchMode matchMode);
void ResetCanvasItem(CanvasItem& item);

// Where the visible part of a sprite lies in a rectangle, as (left, bottom, right, top).
engine::Vector4 GetDrawingDimensions(bool shouldPreserveAspect, const engine::Sprite& sprite,
                                     const engine::Vector2& pivot, engine::Rect rect);
// One quad of it.
void AddSimpleSprite(engine::UiMesh& mesh, bool shouldPreserveAspect, const engine::Sprite* sprite,
                     const engine::Vector2& pivot, const engine::Rect& rect, const engine::Color& color);

// Around the active rectangles on the child and below it, in the root's space.
engine::Bounds CalculateRelativeRectTransformBounds(const engine::SceneObject& root, const engine::SceneObject& child);
engine::Rect GetTransformRect(const engine::RectTransform* source, const engine::SceneObject* space);
engine::Canvas* GetParentCanvas(const engine::Component& component); // the outermost active one
engine::Rect GetRect(engine::RectTransform* rect);                   // laid out where it has to be

engine::Texture* GetWhiteTexture();
engine::Texture* GetGrayTexture();
engine::Texture* GetBlackTexture();

} // namespace UIUtility
