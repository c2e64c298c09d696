/*
 * Copies the target's tint alpha each frame, keeping the widget's own colour.
 */
#include "ui/images/UIFollowCanvasAlpha.h"

void UIFollowCanvasAlpha::OnFrame() {
  auto* own = Get<engine::MeshGraphic>();
  if (!own || !target) return;
  engine::Color tint = own->Tint();
  tint.a = target->Tint().a;
  own->SetTint(tint);
}
