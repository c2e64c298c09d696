/*
 * Makes rotations from angles, axes and directions, blends them and measures the angles between
 * them. Vectors too short to have a direction are caught first and mostly give the identity, which
 * keeps NaN out of the results. Slerp for vectors applies a share of the turn from FromToRotation
 * and blends the length separately.
 */
#include "engine/math/Rotations.h"

#include <cmath>

#include "engine/math/Scalars.h"

namespace engine {
namespace {

// Noise around zero stays there instead of turning into 359.99.
float ToPositiveDegrees(double radians) {
  constexpr float noise = 0.005f;
  float degrees = static_cast<float>(radians * 180 / std::numbers::pi);
  // So -90 becomes 270, while -0.003 stays slightly below 0.
  return degrees < -noise ? degrees + 360 : degrees;
}

} // namespace

Quaternion FromEuler(const Vector3& degrees) {
  // The rightmost factor acts first. ToEuler takes this same order apart, so the two must change
  // together.
  return AngleAxis(degrees.y, Up) * AngleAxis(degrees.x, Right) * AngleAxis(degrees.z, Forward);
}

Vector3 ToEuler(const Quaternion& rotation) {
  glm::dquat q = glm::normalize(glm::dquat(rotation));
  // The cells of the rotation matrix that hold one angle each, named by row and column.
  double m00 = 1 - 2 * (q.y * q.y + q.z * q.z), m20 = 2 * (q.x * q.z - q.w * q.y);
  double m02 = 2 * (q.x * q.z + q.w * q.y), m22 = 1 - 2 * (q.x * q.x + q.y * q.y);
  double m10 = 2 * (q.x * q.y + q.w * q.z), m11 = 1 - 2 * (q.x * q.x + q.z * q.z);
  // cosX is never negative, which keeps x within -90 to 90: an x of 100 comes back as 80, with y
  // and z both 180.
  double sinX = -2 * (q.y * q.z - q.w * q.x), cosX = std::hypot(m02, m22);

  double x = std::atan2(sinX, cosX);
  // Here m02, m22, m10 and m11 are all close to 0 and their angles would be noise; m20 and m00
  // still tell the turn.
  bool upright = cosX < 1e-5;
  double y = upright ? std::atan2(-m20, m00) : std::atan2(m02, m22);
  double z = upright ? 0 : std::atan2(m10, m11);
  return {ToPositiveDegrees(x), ToPositiveDegrees(y), ToPositiveDegrees(z)};
}

Quaternion AngleAxis(float degrees, const Vector3& axis) {
  Vector3 unit = Normalized(axis);
  if (unit == Vector3(0)) return Quaternion();
  float half = degrees * DegreesToRadians / 2;
  return Quaternion(std::cos(half), unit * std::sin(half));
}

Quaternion LookRotation(const Vector3& direction, const Vector3& up) {
  Vector3 forward = Normalized(direction);
  if (forward == Vector3(0)) return Quaternion();
  Vector3 right = Normalized(cross(up, forward));
  // With up along the direction, or zero, there is no right to derive.
  if (right == Vector3(0)) return FromToRotation(Forward, forward);
  return glm::quat_cast(glm::mat3(right, cross(forward, right), forward));
}

Quaternion FromToRotation(const Vector3& from, const Vector3& to) {
  Vector3 a = Normalized(from), b = Normalized(to);
  if (a == Vector3(0) || b == Vector3(0)) return Quaternion();
  float cosine = dot(a, b);
  if (cosine < -0.999999f) {
    // Half a turn: any axis across will do.
    Vector3 across = cross(Right, a);
    // When a lies along x itself, its product with Right vanishes and Up steps in.
    return AngleAxis(180, length(across) > 0.01f ? across : cross(Up, a));
  }
  // This is the wanted quaternion times twice the cosine of half the angle, so normalizing is
  // enough. Near half a turn both parts approach 0, which is why that case is handled above.
  return normalize(Quaternion(1 + cosine, cross(a, b)));
}

Quaternion Slerp(const Quaternion& from, const Quaternion& to, float t) {
  return normalize(glm::slerp(from, to, Clamp01(t)));
}

Vector3 Slerp(const Vector3& from, const Vector3& to, float t) {
  const float length = Lerp(glm::length(from), glm::length(to), t);
  const Vector3 direction = Normalized(from);
  // Without a direction at one end there is nothing to turn.
  if (direction == Vector3(0) || Normalized(to) == Vector3(0)) return Lerp(from, to, t);
  return Slerp(Quaternion(), FromToRotation(from, to), t) * direction * length;
}

float AngleBetween(const Vector3& from, const Vector3& to) {
  // Exact for small angles too, unlike the arc cosine.
  return std::atan2(length(cross(from, to)), dot(from, to)) * RadiansToDegrees;
}

float AngleBetween(const Quaternion& from, const Quaternion& to) {
  Quaternion turn = inverse(from) * to;
  // A quaternion and its negative are the same rotation; without abs a turn of 20 degrees could
  // read as 340.
  return 2 * std::atan2(length(Vector3(turn.x, turn.y, turn.z)), std::abs(turn.w)) * RadiansToDegrees;
}

} // namespace engine
