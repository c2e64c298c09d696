#pragma once

#include <array>

#include "core/math/MoveFloat.h"
#include "ui/root/CanvasItem.h"

class Blocker;
class UISystemManager;

// What keeps touches from the canvases below the one that wants it: three sheets that move to just below the topmost
// open canvas that asks for their kind, and one above everything while the client must not be touched at all. A tap on
// one of the three sends "BLOCKER" to the page above it.
class UIBlockers {
 public:
  explicit UIBlockers(UISystemManager& manager);

  static inline engine::Color normalBlockerColor{0, 0, 0, 0.5f};

  CanvasItem clear;
  CanvasItem color;
  CanvasItem effect; // there with the effect screen only
  CanvasItem system;
  MoveFloat colorFade{0, 0, 6};

  // The topmost open canvas for each kind of blocker.
  using Targets = std::array<engine::Ref<engine::Canvas>, 3>;
  Targets GetTargets() const;
  void Update(bool is_update_cameras);
  void FadeColor(float dt);
  // Of two canvases in a row: what the upper one shows, above that blocker.
  engine::SceneObject* GetBlockerParent(const engine::SceneObject& blocker) const;
  CanvasItem Make(const char* name);

 private:
  void UpdateEffect(const Targets& targets, bool is_update_cameras);

  UISystemManager& manager_;
  engine::Ref<Blocker> colorGraphic_;
};
