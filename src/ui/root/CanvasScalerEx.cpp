/*
 * Picks the scale factor in a fixed order: constant pixel size wins, then the size of the effect
 * picture, and the base class's screen scaling is left for the rest.
 */
#include "ui/root/CanvasScalerEx.h"

#include "engine/draw/Camera.h"
#include "engine/ui/Canvas.h"

void CanvasScalerEx::SetConstantPixelSize(bool constant) {
  isConstantPixelSize_ = constant;
  ForceUpdate();
}

void CanvasScalerEx::HandleScaleWithScreenSize() {
  auto* canvas = Get<engine::Canvas>();
  if (!canvas) return;
  if (isConstantPixelSize_) {
    canvas->SetScaleFactor(1);
  } else if (effectCamera && canvas->GetCamera() == effectCamera.Get()) {
    canvas->SetScaleFactor(ScaleFor(effectScreenSize));
  } else {
    CanvasScaler::HandleScaleWithScreenSize();
  }
}
