#pragma once

namespace engine {
class SceneObject;
}

// Darkens the screen around one control of the page below, or around several, and points at it. It closes when the
// player has used the control.
class IAdventureModal {
 public:
  int modalFrameNum = 1; // so many controls may show at once

  virtual void Init() = 0; // shows it
  // In three forms: a copy of the control, a hole above it, a copy of a toggle.
  virtual void Setup(engine::SceneObject& origin) = 0;
  virtual void SetupMask(engine::SceneObject& origin, bool with_arrow, bool is_focus) = 0;
  virtual void SetupToggle(engine::SceneObject& origin) = 0;
  virtual void SetupTimer(float timer) = 0; // above 0 nobody can tap it through the hole
  virtual void FinishModal() = 0;
  virtual bool WaitModal() = 0; // whether it shows

  virtual void SetEnabledScreenTap(bool is_enabled) = 0;
  virtual void SetEnabledHoleImage(bool is_enabled) = 0; // whether the dark takes touches
  virtual void SetColorHoleImage(bool is_enabled) = 0;

 protected:
  ~IAdventureModal() = default;
};
