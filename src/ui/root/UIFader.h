#pragma once

#include "core/math/MoveFloat.h"
#include "engine/base/Signal.h"
#include "ui/root/CanvasItem.h"

namespace engine {
class Graphic;
}

class UIFader;
class UISystemManager;

// Draws the cover of the screen in its own way, and hears when it comes and goes. The counting stays with the fader.
class FaderController {
 public:
  virtual ~FaderController() = default;

  virtual void Initialize(UIFader&) {}
  virtual void Clear() {}
  virtual void FadeOut(int /*fade_type*/, UIFader&) {} // each time that somebody asks for the cover
  virtual void StartFadeOut(int /*fade_type*/, UIFader&, bool /*is_instant*/) {}
  virtual void FadeIn(int /*fade_type*/, UIFader&) {}
  virtual void StartFadeIn(int /*fade_type*/, UIFader&) {}
  virtual void OnFadeOutEnd() {}
  virtual void OnFadeInEnd() {}
  virtual void Callback(bool is_covered) {
    if (is_covered) OnFadeOutEnd();
  }
  virtual void OnUpdate(UIFader& fader, float dt) { DefaultUpdate(fader, dt); }
  virtual void DefaultGraphicUpdate(UIFader& fader, float dt);

 protected:
  // Tells the listeners of the cover in every frame that it lasts.
  void DefaultUpdate(UIFader& fader, float dt);
};

// Covers the whole screen between pages and during long work. Counted: it lifts when everybody who asked for it has let
// go.
class UIFader {
 public:
  explicit UIFader(UISystemManager& manager);
  ~UIFader();

  CanvasItem canvas;
  engine::Ref<engine::Graphic> graphic;
  MoveFloat alpha{0, 0, 4}; // 0 open, 1 covered
  int count = 0;
  std::unique_ptr<FaderController> controller;
  // True when the screen is covered, false when the cover begins to lift. The same may be told again.
  engine::Signal<void(bool is_covered)> callback;

  void FadeOut(int fade_type, bool is_instant);
  void FadeIn(int fade_type);
  // Covers the screen at once; one FadeIn lifts it, whoever asked before.
  void FadeOutStart();
  void SetController(std::unique_ptr<FaderController> new_controller);

  void Update(float dt);
  void ShowAlpha();
  void Report(bool is_covered);
  void UpdateNoRendering();

 private:
  void Lift();

  UISystemManager& manager_;
};
