#pragma once

#include "engine/tasks/Task.h"
#include "engine/ui/RectTransform.h"

class TweenGroup;

// Celebrates, above the map, that the player's battle has taken a place back.
class RecaptureBattleDone : public engine::Component {
 public:
  engine::Ref<TweenGroup> twn_Anim;
  engine::Ref<engine::RectTransform> rt_EFAnchor;

  engine::Task<> Play();

  COMPONENT_CLASS(RecaptureBattleDone, Component)
};
