#pragma once

#include "engine/base/Signal.h"
#include "engine/math/Vectors.h"
#include "engine/objects/Component.h"

namespace engine {
class CanvasGroup;
class ScrollRect;
} // namespace engine

// On the scroll view of a drop-down's list: shows the chosen line when the list opens.
class DropdownScrollSync : public engine::Component {
 public:
  void OnFirstFrame() override;

  COMPONENT(DropdownScrollSync, Component)
};

// Fades the arrows at the edges of a scroll view in and out, by how much lies beyond each edge.
class ScrollPositionPrompts : public engine::Component {
 public:
  engine::Ref<engine::ScrollRect> lst_target;
  engine::Ref<engine::CanvasGroup> cvs_Left; // any of the four may be missing
  engine::Ref<engine::CanvasGroup> cvs_Right;
  engine::Ref<engine::CanvasGroup> cvs_Top;
  engine::Ref<engine::CanvasGroup> cvs_Bottom;
  float left_threshold = 20; // from there on the arrow is seen whole
  float right_threshold = 20;
  float top_threshold = 20;
  float bottom_threshold = 20;

  virtual void onValueChanged(const engine::Vector2& position);
  void OnCreated() override;
  void OnTeardown() override { scrolled_ = {}; }

  COMPONENT_CLASS(ScrollPositionPrompts, Component)

 private:
  engine::Connection scrolled_;
};
