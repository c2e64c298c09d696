/*
 * Puts a clip's data in order, then reads it at given times. OnCreated has to come first, since At
 * searches the times by halves and OwnTrack looks only at the first place. At turns seconds into
 * an index and a share, from which ValueAt blends two neighbouring values.
 */
#include "engine/motion/AnimationClip.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "engine/math/Scalars.h"

namespace engine {

void AnimationClip::OnCreated() {
  auto fits = [this](const auto& values) { return values.size() <= 1 || values.size() == times.size(); };
  size_t count = places.size();
  std::erase_if(places, [&](const PlaceTrack& track) {
    return !fits(track.positions) || !fits(track.rotations) || !fits(track.scales);
  });
  if (places.size() != count || !std::ranges::is_sorted(times)) {
    LogError("motion", "the clip '" + Name() + "' has tracks that don't fit its times");
    std::ranges::sort(times);
  }
  // Also replaces NaN. The length must be above 0 because Wrap has Repeat divide by it.
  if (!(length > 0)) length = times.empty() || !(times.back() > 0) ? 1 : times.back();
  std::ranges::stable_partition(places, [](const PlaceTrack& track) { return track.path.empty(); });
  std::ranges::stable_sort(events, {}, &ClipEvent::time);
}

AnimationClip::Moment AnimationClip::At(float seconds) const {
  if (times.size() < 2 || !(seconds > times.front())) return {};
  if (seconds >= times.back()) return {times.size() - 1, 0};
  // The first time strictly after, so the divisor below isn't 0 even with equal times. With times
  // 0, 1, 3, second 2 gives index 1 and share 0.5.
  size_t next = size_t(std::ranges::upper_bound(times, seconds) - times.begin());
  return {next - 1, (seconds - times[next - 1]) / (times[next] - times[next - 1])};
}

float AnimationClip::Wrap(float seconds) const {
  // Exactly at the end a looping clip stays there; Repeat would send it back to 0.
  if (!loops || (seconds >= 0 && seconds <= length)) return std::clamp(seconds, 0.0f, length);
  return Repeat(seconds, length);
}

Vector3 ValueAt(const std::vector<Vector3>& values, const AnimationClip::Moment& moment) {
  auto [from, to] = Around(values, moment);
  return from + (to - from) * moment.share;
}

Quaternion ValueAt(const std::vector<Quaternion>& values, const AnimationClip::Moment& moment) {
  auto [from, to] = Around(values, moment);
  // Negating one end where the dot product is negative takes the shorter way; the straight blend
  // shortens the quaternion, so it is normalized.
  return normalize(from * (1 - moment.share) + (dot(from, to) < 0 ? -to : to) * moment.share);
}

} // namespace engine
