#pragma once

// Ways through keys that are given at some times, for motions and cameras.
namespace SmoothWay {

// How fast a value changes at the middle one of three keys: not at all where it turns back.
inline float SlopeAt(float before, float after, float timeBefore, float timeAfter) {
  if (before * after <= 0) return 0;
  const float first = 2 * timeAfter + timeBefore, second = timeAfter + 2 * timeBefore;
  return (first + second) / (first / before + second / after);
}

// The value at a share of the time between two keys. `start` and `end` are how far it would come in that time at the
// speeds that it has there.
inline float Between(float from, float to, float start, float end, float share) {
  const float t = share, t2 = t * t, t3 = t2 * t;
  return from * (2 * t3 - 3 * t2 + 1) + start * (t3 - 2 * t2 + t) + to * (3 * t2 - 2 * t3) + end * (t3 - t2);
}

} // namespace SmoothWay
