#pragma once

#include "engine/motion/AnimationClip.h"
#include "engine/objects/SceneObject.h"

namespace engine {

// How a clip moves the animated object itself: a way, and the turn at its end, both as seen from where it stood before.
struct OwnMotion {
  Vector3 way;
  Quaternion turn;

  // Between two times since the clip's start, in seconds; a looping clip goes on from where its last run ended.
  static OwnMotion Between(const AnimationClip& clip, float from, float to);
  OwnMotion Then(const OwnMotion& next) const { return {way + turn * next.way, turn * next.turn}; }
  OwnMotion Mirrored() const;
};

// Tells the clip's events after `from`, up to `to`, to all IClipEventHandlers of the object; with `fromToo` also those
// at `from`. A looping clip has them in each run.
void TellClipEvents(const SceneObject& object, const AnimationClip& clip, float from, float to, bool fromToo);

} // namespace engine
