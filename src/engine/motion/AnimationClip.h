#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "engine/math/Curve.h"
#include "engine/objects/Asset.h"

namespace engine {

// How one object below the animated one is placed in its parent. Each list is empty (the clip leaves that alone), has
// one element (it doesn't change) or one for each of the clip's times.
struct PlaceTrack {
  std::string path; // "Root/Hip"; empty for the animated object itself
  std::vector<Vector3> positions;
  std::vector<Quaternion> rotations;
  std::vector<Vector3> scales;
  DESCRIBE(PlaceTrack, path, positions, rotations, scales)
};

// A number that changes. With a component class it is one of its described fields, "fieldOfView", an element of a list,
// "blendShapeWeights[3]", or a part of a colour or vector, "color.a"; without one a parameter of the animator.
struct NumberTrack {
  std::string path;
  std::string component;
  std::string field;
  Curve curve;
  DESCRIBE(NumberTrack, path, component, field, curve)
};

// Told to the IClipEventHandlers of the animated object when its time has come.
struct ClipEvent {
  float time = 0;
  std::string function;
  std::string text;
  float number = 0;
  DESCRIBE(ClipEvent, time, function, text, number)
};

// A motion: where the parts of an object are at each time, in seconds. Between two times they go straight from one
// place to the other. The track of the animated object itself moves it through the world: see Animator.
class AnimationClip : public Asset {
 public:
  float length = 1;
  bool loops = false;
  std::vector<float> times; // in their order; all places have theirs at these
  std::vector<PlaceTrack> places;
  std::vector<NumberTrack> numbers;
  std::vector<ClipEvent> events; // in the order of their times

  // Drops tracks whose lists don't fit the times, and brings all into its order. Who fills a clip by hand calls it too.
  void OnCreated() override;

  // Where a time lies among the clip's: between the element `index` and the next one.
  struct Moment {
    size_t index = 0;
    float share = 0;
  };
  Moment At(float seconds) const;
  // Into the clip: a time beyond its end goes on at its start when it loops, else stays at the end.
  float Wrap(float seconds) const;

  // The track of the animated object itself, which stands first; null when there is none.
  const PlaceTrack* OwnTrack() const {
    return !places.empty() && places.front().path.empty() ? &places.front() : nullptr;
  }

  DESCRIBE(AnimationClip, length, loops, times, places, numbers, events)
};

// The values of a track at a moment.
template <class T>
std::pair<const T&, const T&> Around(const std::vector<T>& values, const AnimationClip::Moment& moment) {
  if (values.size() == 1) return {values[0], values[0]};
  return {values[moment.index], values[moment.index + 1 < values.size() ? moment.index + 1 : moment.index]};
}
Vector3 ValueAt(const std::vector<Vector3>& values, const AnimationClip::Moment& moment);
Quaternion ValueAt(const std::vector<Quaternion>& values, const AnimationClip::Moment& moment);

// Stands beside an animator or a clip player and does what clips call by name.
class IClipEventHandler {
 public:
  virtual void OnClipEvent(const ClipEvent& event) = 0;

 protected:
  ~IClipEventHandler() = default;
};

} // namespace engine
