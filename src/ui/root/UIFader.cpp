/*
 * Counts the requests for the cover of the screen and moves its opacity towards 1 or 0. The first
 * FadeOut switches the canvas on, the last FadeIn turns the motion round, and Update, or the
 * controller in its place, advances it. The canvases below are worked out again when the cover is
 * complete and when it starts to lift, because a complete cover can leave them undrawn.
 */
#include "ui/root/UIFader.h"

#include "engine/ui/Graphic.h"
#include "ui/root/Blocker.h"
#include "ui/root/UISystemManager.h"

void FaderController::DefaultGraphicUpdate(UIFader& fader, float) {
  fader.ShowAlpha();
}

void FaderController::DefaultUpdate(UIFader& fader, float dt) {
  if (!fader.canvas.gameObject->IsActiveSelf()) return;
  fader.alpha.Update(dt);
  DefaultGraphicUpdate(fader, dt);
  if (fader.alpha.isMoving()) return;
  if (fader.alpha.target != 0) {
    fader.UpdateNoRendering();
    fader.Report(true);
  } else {
    fader.canvas.gameObject->SetActive(false);
    OnFadeInEnd();
  }
}

UIFader::UIFader(UISystemManager& manager) : manager_(manager) {
  canvas = manager.canvasContainer->Get("Fader", UISystemManager::faderSortID, true, true);
  auto& blocker = canvas.gameObject->Add<Blocker>();
  blocker.SetColor({0, 0, 0, 0});
  blocker.expand = 8;
  graphic = &blocker;
  canvas.gameObject->SetActive(false);
}

UIFader::~UIFader() {
  if (controller) controller->Clear();
}

void UIFader::SetController(std::unique_ptr<FaderController> new_controller) {
  if (controller) controller->Clear();
  controller = std::move(new_controller);
  if (controller) controller->Initialize(*this);
}

void UIFader::FadeOut(int fade_type, bool is_instant) {
  const int before = count;
  if (controller) controller->FadeOut(fade_type, *this);
  count++;
  // Only the step from 0 to 1 starts the motion. Two FadeOuts make 2: the first FadeIn leaves 1
  // and the cover stays, the second reaches 0 and lifts it.
  if (before > 0) return;
  canvas.gameObject->SetActive(true);
  alpha.target = 1;
  if (is_instant) {
    alpha.now = 1;
    ShowAlpha();
  }
  // An instant cover, or one already complete, has no motion whose end Update could report, so it
  // is reported here.
  if (!alpha.isMoving()) {
    UpdateNoRendering();
    Report(true);
  } else if (controller) {
    controller->StartFadeOut(fade_type, *this, is_instant);
  }
}

void UIFader::FadeIn(int fade_type) {
  if (controller) controller->FadeIn(fade_type, *this);
  // FadeOutStart leaves a cover with count 0; this path lets a single FadeIn lift it.
  if (count < 1) return Lift();
  if (--count > 0) return;
  Report(false);
  if (count == 0) Lift(); // unless a listener asked for the cover again
  if (controller) controller->StartFadeIn(fade_type, *this);
}

void UIFader::Lift() {
  if (alpha.target <= 0) return;
  alpha.target = 0;
  // With the target at 0 the cover no longer counts as hiding, so the canvases below are drawn
  // before it thins.
  UpdateNoRendering();
}

void UIFader::FadeOutStart() {
  FadeOut(0, true);
  count = 0;
}

void UIFader::Update(float dt) {
  if (controller) return controller->OnUpdate(*this, dt);
  if (!canvas.gameObject->IsActiveSelf()) return;
  if (alpha.isMoving()) {
    alpha.Update(dt);
    ShowAlpha();
    if (alpha.isMoving()) return;
    if (alpha.target != 0) {
      UpdateNoRendering();
      Report(true);
    }
  }
  if (!alpha.isMoving() && alpha.target == 0) canvas.gameObject->SetActive(false);
}

void UIFader::ShowAlpha() {
  if (!graphic) return;
  engine::Color color = graphic->GetColor();
  color.a = alpha.now;
  graphic->SetColor(color);
}

void UIFader::Report(bool is_covered) {
  if (controller) controller->Callback(is_covered);
  callback.Emit(is_covered);
}

void UIFader::UpdateNoRendering() {
  manager_.UpdateNoRenderingCanvases();
}
