#pragma once

#include "ui/tweens/TweenAction.h"

// Animates one property of its object, from the object's first frame on. Code can play it again with other values:
//
//   cursor->tween.from = cursor->tween.value;
//   cursor->tween.to = placeOfTab;
//   cursor->Play();
class TweenComponentBase : public engine::Component {
 public:
  TweenAction tween;
  // Begins anew whenever its object is enabled. Otherwise it plays when asked to, and is enabled only meanwhile.
  bool resetOnDisable = true;
  bool applyDelayed = true; // shows the start value at once, not only when the delay is over

  TweenComponentBase() = default;
  TweenComponentBase(TweenAction::ActionType type, const Float4& from, const Float4& to);

  void Play();
  void ResetTween();
  bool isPlaying() const { return tween.isPlaying(); }

  void OnFirstFrame() override { Play(); }
  void OnFrame() override;
  void OnObjectDisabled() override;

  COMPONENT(TweenComponentBase, Component, tween, resetOnDisable, applyDelayed)
};
