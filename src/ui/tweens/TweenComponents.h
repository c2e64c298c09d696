/*
 * Declares ready-made components, each of which fixes the action type and the first `from` and
 * `to` of its tween. Playing, resetting and writing come from TweenComponentBase and the tween in
 * it. The macro makes those that need nothing else; the two classes after it have constructors of
 * their own to set up more.
 */
#pragma once

#include "ui/tweens/TweenComponentBase.h"

// A component for each property, with the start and the end that it has until somebody sets others.

#define TWEEN_COMPONENT(Class, actionType, from, to)                                             \
  class Class : public TweenComponentBase {                                                      \
   public:                                                                                       \
    Class() : TweenComponentBase(TweenAction::ActionType::actionType, Float4 from, Float4 to) {} \
    COMPONENT(Class, TweenComponentBase)                                                         \
  };

// The parentheses keep the commas of a value within one macro argument and then become the call of
// the constructor: (0, 0, 0) turns into Float4 (0, 0, 0).
TWEEN_COMPONENT(TweenSceneObjectActive, SceneObjectActive, (0), (1))
TWEEN_COMPONENT(TweenLocalAngles, LocalAngles, (0, 0, 0), (180, 0, 0))
TWEEN_COMPONENT(TweenLocalPosition, LocalPosition, (0, 0, 0), (1, 0, 0))
TWEEN_COMPONENT(TweenLocalRotation, LocalRotation, (0, 0, 0), (180, 0, 0))
TWEEN_COMPONENT(TweenLocalScale, LocalScale, (1, 1, 1), (2, 1, 1))
TWEEN_COMPONENT(TweenRendererAlpha, RendererAlpha, (1), (0))
TWEEN_COMPONENT(TweenRendererColor, RendererColor, (1, 1, 1, 1), (0, 0, 0, 1))
TWEEN_COMPONENT(TweenRendererHDRColor, RendererHDRColor, (1, 1, 1, 1), (0, 0, 0, 1))
TWEEN_COMPONENT(TweenRendererUVOffset, RendererUVOffset, (0, 0), (1, 1))
TWEEN_COMPONENT(TweenRendererUVScale, RendererUVScale, (1, 1), (2, 2))
TWEEN_COMPONENT(TweenUIAnchoredPosition, UIAnchoredPosition, (0, 0, 0), (100, 0, 0))
TWEEN_COMPONENT(TweenUICanvasGroupAlpha, UICanvasGroupAlpha, (1), (0))
TWEEN_COMPONENT(TweenUIGraphicAlpha, UIGraphicAlpha, (1), (0))
TWEEN_COMPONENT(TweenUIGraphicColor, UIGraphicColor, (1, 1, 1, 1), (0, 0, 0, 1))
TWEEN_COMPONENT(TweenUIImageFillAmount, UIImageFillAmount, (1), (0))
TWEEN_COMPONENT(TweenUIRawImageUVOffset, UIRawImageUVOffset, (0, 0), (1, 1))
TWEEN_COMPONENT(TweenUISize, UISize, (100, 100), (200, 200))

#undef TWEEN_COMPONENT

// Through four colours: red, green, blue and white.
class TweenRenderer4Color : public TweenComponentBase {
 public:
  // Gives the tween its key colours as well, which the macro has no place for. The end value holds
  // their times, not a colour.
  TweenRenderer4Color();

  COMPONENT(TweenRenderer4Color, TweenComponentBase)
};

// Writes "_Alpha" where the material has that, otherwise the alpha of its colour.
class TweenRendererAlphaZun : public TweenComponentBase {
 public:
  // Keeps the RendererAlpha type, so that the target is still searched for as a renderer, but puts
  // Write in place of the usual writer.
  TweenRendererAlphaZun();

  COMPONENT(TweenRendererAlphaZun, TweenComponentBase)

 private:
  // Runs as the tween's onUpdate, after each new value. It does nothing while the renderer or its
  // material is missing.
  void Write();
};
