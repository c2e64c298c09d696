#pragma once

#include "engine/math/Vectors.h"

namespace engine {

// Angles are in degrees. Euler angles turn about z first, then x, then y.
Quaternion FromEuler(const Vector3& degrees);
// Each angle from 0 up to 360. Looking straight up or down, the whole turn is put into y.
Vector3 ToEuler(const Quaternion& rotation);

// No rotation for an axis without direction.
Quaternion AngleAxis(float degrees, const Vector3& axis);
// Turns z to the direction, with y as near to up as that allows. No rotation for a zero direction.
Quaternion LookRotation(const Vector3& direction, const Vector3& up = Up);
// The shortest turn from one direction to the other.
Quaternion FromToRotation(const Vector3& from, const Vector3& to);
// Along the shorter arc, t from 0 to 1.
Quaternion Slerp(const Quaternion& from, const Quaternion& to, float t);
// The same for a vector, whose length changes evenly meanwhile.
Vector3 Slerp(const Vector3& from, const Vector3& to, float t);

// Degrees from 0 to 180.
float AngleBetween(const Vector3& from, const Vector3& to);
float AngleBetween(const Quaternion& from, const Quaternion& to);

} // namespace engine
