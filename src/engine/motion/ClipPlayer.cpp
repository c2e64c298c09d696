/*
 * Plays a single clip by time alone. Play binds the puppet and sets the clock to 0; each late
 * frame then moves the time on, samples and writes the pose, places the object by the clip's own
 * track, and last tells the events passed since the frame before.
 */
#include "engine/motion/ClipPlayer.h"

#include "engine/device/Clock.h"
#include "engine/motion/OwnMotion.h"
#include "engine/objects/FramePlace.h"

namespace engine {
namespace {

// Before all that builds on what it poses.
const PlacedInFrame<ClipPlayer> clipPlayerPlace(FramePlace::Motions);

void Place(SceneObject& object, const AnimationClip& clip, float seconds) {
  const PlaceTrack* own = clip.OwnTrack();
  if (!own) return;
  AnimationClip::Moment moment = clip.At(clip.Wrap(seconds));
  // Channels without keys leave that part of the object's place untouched.
  if (!own->positions.empty()) object.SetLocalPosition(ValueAt(own->positions, moment));
  if (!own->rotations.empty()) object.SetLocalRotation(ValueAt(own->rotations, moment));
  if (!own->scales.empty()) object.SetLocalScale(ValueAt(own->scales, moment));
}

} // namespace

void ClipPlayer::OnObjectEnabled() {
  if (playsAtStart) Play();
}

void ClipPlayer::Play() {
  playing_ = clip;
  time_ = 0;
  isFirst_ = true;
  puppet_.Bind(Object());
}

void ClipPlayer::OnLateFrame() {
  Ref<AnimationClip> playing = playing_;
  if (!playing) return;
  float before = time_;
  bool isFirst = std::exchange(isFirst_, false);
  // The first frame shows the clip at 0, however long that frame took, so its beginning isn't
  // skipped.
  if (!isFirst) time_ += Clock::Current().FrameTime() * speed;
  puppet_.Fit(pose_);
  pose_.Clear();
  puppet_.Sample(*playing, time_, false, pose_);
  puppet_.Write(pose_);
  Place(Object(), *playing, time_);
  if (!playing->loops && time_ >= playing->length) Stop(); // who is told of the last event may play it again
  TellClipEvents(Object(), *playing, before, time_, isFirst);
}

} // namespace engine
