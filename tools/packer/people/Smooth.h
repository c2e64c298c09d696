#pragma once

namespace figures {

// On a smooth curve through four points, between the two in the middle.
template <class T>
T Smooth(const T& a, const T& b, const T& c, const T& d, float t) {
  return b + 0.5f * t * (c - a + t * (2.0f * a - 5.0f * b + 4.0f * c - d + t * (3.0f * (b - c) + d - a)));
}

} // namespace figures
