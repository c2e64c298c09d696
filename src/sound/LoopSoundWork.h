#pragma once

#include "ui/tweens/TweenEvent.h"

// The looping sounds that timed events have started for one owner, by their keys.
class LoopSoundWork {
 public:
  // Whether the event was one of its two.
  bool OnTweenEvent(const TweenEvent& event) { return event.name() == "PlayLoopSE" || event.name() == "StopLoopSE"; }
  void Clear() {}
};
