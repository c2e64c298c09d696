/*
 * Works out how far a clip carries its object within a step of time, and tells which of its events
 * fall into that step. Both take times that run on over the loops of a clip and split them into
 * runs of the clip's length.
 */
#include "engine/motion/OwnMotion.h"

#include <algorithm>
#include <cmath>

#include "engine/math/Scalars.h"

namespace engine {
namespace {

constexpr int mostRuns = 100; // in one step

OwnMotion PlaceAt(const AnimationClip& clip, const PlaceTrack& track, float seconds) {
  AnimationClip::Moment moment = clip.At(seconds);
  return {track.positions.empty() ? Vector3() : ValueAt(track.positions, moment),
          track.rotations.empty() ? Quaternion() : ValueAt(track.rotations, moment)};
}

// The difference is turned back by the rotation at the start, so that pieces can be chained with
// Then.
OwnMotion Within(const AnimationClip& clip, const PlaceTrack& track, float from, float to) {
  OwnMotion start = PlaceAt(clip, track, from), end = PlaceAt(clip, track, to);
  Quaternion back = conjugate(start.turn);
  return {back * (end.way - start.way), normalize(back * end.turn)};
}

} // namespace

OwnMotion OwnMotion::Between(const AnimationClip& clip, float from, float to) {
  const PlaceTrack* track = clip.OwnTrack();
  if (!track || from == to) return {};
  if (!clip.loops) return Within(clip, *track, from, to);
  float run = std::floor(from / clip.length);
  // With a length of 2, from 1.5 to 4.5 crosses two ends: the rest of the first run (1.5 to 2),
  // one whole run, then 0 to 0.5.
  int runs = std::min(ToWhole(std::floor(to / clip.length) - run), mostRuns);
  from -= run * clip.length;
  to = Repeat(to, clip.length);
  if (runs <= 0) return Within(clip, *track, from, to);
  OwnMotion whole = Within(clip, *track, from, clip.length);
  for (int i = 1; i < runs; i++) whole = whole.Then(Within(clip, *track, 0, clip.length));
  return whole.Then(Within(clip, *track, 0, to));
}

OwnMotion OwnMotion::Mirrored() const {
  return {{-way.x, way.y, way.z}, MakeQuaternion(turn.x, -turn.y, -turn.z, turn.w)};
}

void TellClipEvents(const SceneObject& object, const AnimationClip& clip, float from, float to, bool fromToo) {
  std::vector<ClipEvent> due;
  int first = clip.loops ? ToWhole(std::floor(from / clip.length)) : 0;
  int last = clip.loops ? std::min(ToWhole(std::floor(to / clip.length)), first + mostRuns) : 0;
  for (int run = first; run <= last; run++) {
    for (const ClipEvent& event : clip.events) {
      float time = event.time + float(run) * clip.length;
      // The start is left out and the end taken in, so steps that follow each other tell an event
      // at their border once.
      if ((time > from || (fromToo && time == from)) && time <= to) due.push_back(event);
    }
  }
  if (due.empty()) return;
  // Held as Refs, since a handler may destroy another before its turn.
  std::vector<Ref<IClipEventHandler>> handlers;
  for (auto* handler : object.GetAll<IClipEventHandler>()) handlers.push_back(handler);
  for (const ClipEvent& event : due) {
    for (const auto& handler : handlers) {
      if (!handler) continue;
      try {
        handler->OnClipEvent(event);
      } catch (...) {
        ReportFailure(event.function.c_str());
      }
    }
  }
}

} // namespace engine
