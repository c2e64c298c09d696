#pragma once

#include "engine/objects/SceneObject.h"
#include "ui/tweens/Tween.h"

// What a tween action writes, and into what.
enum class TweenActionType : int32_t {
  None,

  // Scene objects. Angles are in degrees.
  LocalPosition = 1010,
  LocalPositionX,
  LocalPositionY,
  LocalPositionZ,
  LocalRotation = 1020, // the shorter way
  LocalAngles = 1030,   // all the way, also several turns
  LocalAngleX,
  LocalAngleY,
  LocalAngleZ,
  LocalScale = 1040,
  LocalScaleX,
  LocalScaleY,
  LocalScaleZ,

  // Rectangles. The size keeps the anchors.
  UISize = 1510,
  UISizeX,
  UISizeY,
  UIAnchoredPosition = 1520,
  UIAnchoredPositionX,
  UIAnchoredPositionY,

  // Widgets and their groups. A colour keeps the alpha, an alpha the colour.
  UIGraphicColor = 2010,
  UIGraphicAlpha = 2020,
  UICanvasGroupAlpha = 3010,
  UIImageFillAmount = 3110,
  UIRawImageUVOffset = 3210,

  // A renderer's own material.
  RendererColor = 4010,
  RendererHDRColor = 4011,
  Renderer4Color = 4015,
  RendererAlpha = 4020,
  RendererUVScale = 4030,
  RendererUVOffset = 4040,
  RendererCHShiftR = 4050,
  RendererCHShiftG = 4051,
  RendererCHShiftB = 4052,
  _Renderer = 4053, // writes nothing by itself: for SetCustomAction

  MaterialColor = 5010,
  MaterialAlpha = 5020,
  MaterialUVScale = 5030,
  MaterialUVOffset = 5040,

  SceneObjectActive = 6010, // from 1 on
};
ENUM_NAMES(TweenActionType, None, LocalPosition, LocalPositionX, LocalPositionY, LocalPositionZ, LocalRotation,
           LocalAngles, LocalAngleX, LocalAngleY, LocalAngleZ, LocalScale, LocalScaleX, LocalScaleY, LocalScaleZ,
           UISize, UISizeX, UISizeY, UIAnchoredPosition, UIAnchoredPositionX, UIAnchoredPositionY, UIGraphicColor,
           UIGraphicAlpha, UICanvasGroupAlpha, UIImageFillAmount, UIRawImageUVOffset, RendererColor, RendererHDRColor,
           Renderer4Color, RendererAlpha, RendererUVScale, RendererUVOffset, RendererCHShiftR, RendererCHShiftG,
           RendererCHShiftB, _Renderer, MaterialColor, MaterialAlpha, MaterialUVScale, MaterialUVOffset,
           SceneObjectActive)

// Asked for the alpha that is written in place of a tween's.
class ITweenActionAlphaProcessor {
 public:
  virtual float ProcessAlpha(float alpha) = 0;

 protected:
  ~ITweenActionAlphaProcessor() = default;
};

struct TweenProperty;

// A tween that writes its value into a property of an object. Without a target it doesn't play; a target that is gone
// is left alone.
class TweenAction : public Tween {
 public:
  using ActionType = TweenActionType;

  // What it writes to, or the scene object that carries that.
  engine::Ref<engine::Object> targetObject;
  engine::Ref<ITweenActionAlphaProcessor> alphaProcessor;

  TweenAction() = default;
  explicit TweenAction(ActionType type, engine::Object* target = nullptr) : targetObject(target) {
    SetActionType(type);
  }

  ActionType actionType() const { return actionType_; }
  void SetActionType(ActionType type);
  // Writes by a callback of its own. The type tells what the target is.
  void SetCustomAction(ValueType type, const Action& updateAction, ActionType actionType = ActionType::None);

  // Aims it at what it can write to on that object; for a canvas group also above it.
  void SetupTargetObject(engine::SceneObject& base);
  // Whether its target is there. Stops it where the target has gone.
  bool CheckTargetObject();
  // The target as the class that it writes to; null when it isn't there or has no such component.
  engine::Object* Target();

  float Alpha() const { return alphaProcessor ? alphaProcessor->ProcessAlpha(value.x) : value.x; }

  void CopyParams(const TweenAction& source);
  using Tween::Play;
  void Play() override;
  void Reset(bool applyDelayed = false) override;

  DESCRIBE_FROM(TweenAction, Tween, targetObject, actionType_)

 protected:
  void Apply() override;

 private:
  bool Prepare();

  ActionType actionType_ = ActionType::None;
  const TweenProperty* property_ = nullptr; // of the action type
  engine::Ref<engine::Object> asked_;       // the targetObject to which target_ belongs
  engine::Ref<engine::Object> target_;
};

namespace TweenActionExtensions {

constexpr bool IsAlpha(TweenActionType type) {
  return type == TweenActionType::UIGraphicAlpha || type == TweenActionType::UICanvasGroupAlpha ||
         type == TweenActionType::RendererAlpha || type == TweenActionType::MaterialAlpha;
}

} // namespace TweenActionExtensions
