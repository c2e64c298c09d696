#pragma once

#include "engine/math/Bounds.h"
#include "engine/math/Rect.h"
#include "engine/math/Scalars.h"
#include "engine/math/Vectors.h"

// What moving pictures need by the thousand: blends, curves through points and quick estimates. Nothing clamps t.
namespace Kavik::Math {

template <int Size>
using Vector = glm::vec<Size, float>;

// Whether the points lie at most r apart; by default so near that they count as one.
bool NearEqual(const engine::Vector3& p, const engine::Vector3& q, float r = 1e-5f);

// Estimates 1 / √f to about 0.2 %.
float RSqrt(float f);
// Of about length 1; a zero vector stays zero.
void Normalize(engine::Vector3& v);
// Estimates the distance in whole steps of 0.00001; up to some 6 % off.
float Distance(const engine::Vector3& p, const engine::Vector3& q);

engine::Rect Lerp(const engine::Rect& a, const engine::Rect& b, float t);
engine::Bounds Lerp(const engine::Bounds& a, const engine::Bounds& b, float t);
template <int Size>
void Lerp(Vector<Size>& out, const Vector<Size>& s, const Vector<Size>& e, float t) {
  out = engine::LerpUnclamped(s, e, t);
}

// The control point with which the curve of CalcSpline goes through middle halfway.
void CalcWayOfSpline(engine::Vector3& out, const engine::Vector3& begin, const engine::Vector3& middle,
                     const engine::Vector3& end);
// A point of the quadratic curve from begin to end with the control point middle.
void CalcSpline(engine::Vector3& out, const engine::Vector3& begin, const engine::Vector3& middle,
                const engine::Vector3& end, float t);
// A point of the cubic curve from s to e with the control points p1 and p2.
template <int Size>
void CalcBezier(Vector<Size>& out, const Vector<Size>& s, const Vector<Size>& e, const Vector<Size>& p1,
                const Vector<Size>& p2, float t) {
  using engine::LerpUnclamped;
  const Vector<Size> b = LerpUnclamped(p1, p2, t);
  out = LerpUnclamped(LerpUnclamped(LerpUnclamped(s, p1, t), b, t), LerpUnclamped(b, LerpUnclamped(p2, e, t), t), t);
}

// The clockwise turn from p to q with y up, in radians from 0 to 2π; NaN for a vector without length.
float CalcAngle(const engine::Vector2& p, const engine::Vector2& q);

} // namespace Kavik::Math
