/*
 * Sets up the two tween components that need more than a start and an end.
 */
#include "ui/tweens/TweenComponents.h"

#include "engine/draw/Renderer.h"

TweenRenderer4Color::TweenRenderer4Color()
    : TweenComponentBase(TweenAction::ActionType::Renderer4Color, {}, {0, 0.33f, 0.66f, 1}) {
  // Red is reached at 0, green at 0.33, blue at 0.66 and white at 1.
  tween.keyColors = {{1, 0, 0, 0}, {0, 1, 0, 0}, {0, 0, 1, 0}, {1, 1, 1, 0}};
}

TweenRendererAlphaZun::TweenRendererAlphaZun() : TweenComponentBase(TweenAction::ActionType::RendererAlpha, {1}, {0}) {
  // Float in place of the row's Clamp01_1 lets the alpha leave the range from 0 to 1.
  tween.SetCustomAction(Tween::ValueType::Float, {this, &TweenRendererAlphaZun::Write},
                        TweenAction::ActionType::RendererAlpha);
}

void TweenRendererAlphaZun::Write() {
  // The cast relies on the RendererAlpha type, whose writer takes a renderer.
  auto* renderer = static_cast<engine::Renderer*>(tween.Target());
  engine::Material* material = renderer ? renderer->OwnMaterial() : nullptr;
  if (!material) return;
  static const int alphaId = engine::PropertyId("_Alpha"), colorId = engine::PropertyId("_Color");
  if (material->Has(alphaId)) {
    material->SetFloat(alphaId, tween.Alpha());
  } else {
    engine::Color color = material->GetColor(colorId);
    color.a = tween.Alpha();
    material->SetColor(colorId, color);
  }
}
