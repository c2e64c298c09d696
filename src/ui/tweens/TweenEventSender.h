#pragma once

#include "ui/tweens/TweenEvent.h"
#include "ui/tweens/TweenSounds.h"

// Plays timed events without tweens, from the first frame of its object on.
class TweenEventSender : public engine::Component, public TweenEvent::IHandler {
 public:
  TweenEvents tweenEvents;
  // Begins anew whenever its object is enabled. Otherwise it plays when asked to, and is enabled only meanwhile.
  bool resetOnDisable = true;

  void PlayEvents();
  void ResetEvents();
  bool isPlaying() const { return tweenEvents.isPlaying(); }

  void OnTweenEvent(TweenEvent& event) override { loopSoundWork_.OnTweenEvent(event); }

  void OnFirstFrame() override { PlayEvents(); }
  void OnFrame() override;
  void OnObjectDisabled() override;

 private:
  TweenSounds loopSoundWork_;

  COMPONENT(TweenEventSender, Component, tweenEvents, resetOnDisable)
};
