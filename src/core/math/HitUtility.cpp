/*
 * Tests segments, points and triangles against each other by the sign of a cross product. Two
 * segments meet when each has its ends on opposite sides of the other, and the triangle tests
 * combine this with a point test. The isHitSameLine flag is handed down to decide whether merely
 * touching counts.
 */
#include "core/math/HitUtility.h"

namespace HitUtility {

namespace {

// On which side of the line from r to q the point p lies; 0 on the line itself.
float Side(const Vector2& p, const Vector2& q, const Vector2& r) {
  return (p.x - r.x) * (q.y - r.y) - (p.y - r.y) * (q.x - r.x);
}

bool AreOpposite(float side1, float side2, bool isHitSameLine) {
  const float product = side1 * side2;
  return isHitSameLine ? product <= 0 : product < 0;
}

} // namespace

bool IsHitLineToLine(const Vector2& a, const Vector2& b, const Vector2& c, const Vector2& d, bool isHitSameLine) {
  // Both checks are needed: a and b may lie on opposite sides of the line through c and d, yet
  // cross it beyond those ends.
  return AreOpposite(Side(a, b, c), Side(a, b, d), isHitSameLine) &&
         AreOpposite(Side(c, d, a), Side(c, d, b), isHitSameLine);
}

bool CalcHitPosLineToLine(Vector2& pos, const Vector2& a, const Vector2& b, const Vector2& c, const Vector2& d,
                          bool isHitSameLine) {
  pos = Vector2(0);
  if (!IsHitLineToLine(a, b, c, d, isHitSameLine)) return false;
  const float sideA = Side(c, d, a);
  const float sideB = Side(c, d, b);
  // Equal sides after a hit mean that both are 0, with a and b on the line, and a is the answer.
  // Otherwise sides 2 and -6 give u = 0.25, a quarter of the way to b.
  const float u = sideA == sideB ? 0 : sideA / (sideA - sideB);
  pos = a + (b - a) * u;
  return true;
}

bool IsHitPointToTriangle(const Vector2& p, const Vector2& a, const Vector2& b, const Vector2& c, bool isHitSameLine) {
  const float side1 = Side(a, p, c);
  const float side2 = Side(b, p, a);
  const float side3 = Side(c, p, b);
  // Either sign will do as long as all three agree, so the corners may run in either direction.
  if (isHitSameLine) return (side1 <= 0 && side2 <= 0 && side3 <= 0) || (side1 >= 0 && side2 >= 0 && side3 >= 0);
  return (side1 < 0 && side2 < 0 && side3 < 0) || (side1 > 0 && side2 > 0 && side3 > 0);
}

bool IsHitLineToTriangle(const Vector2& p1, const Vector2& p2, const Vector2& a, const Vector2& b, const Vector2& c,
                         bool isHitSameLine) {
  // The point test catches a segment that lies wholly inside and crosses no edge.
  return IsHitPointToTriangle(p1, a, b, c, isHitSameLine) || IsHitLineToLine(p1, p2, a, b, isHitSameLine) ||
         IsHitLineToLine(p1, p2, b, c, isHitSameLine) || IsHitLineToLine(p1, p2, c, a, isHitSameLine);
}

bool IsHitTriangleToTriangle(const Vector2& a, const Vector2& b, const Vector2& c, const Vector2& d, const Vector2& e,
                             const Vector2& f, bool isHitSameLine) {
  // The edges start at e, d and f, so each corner of the second triangle is also tested as a
  // point.
  return IsHitLineToTriangle(e, d, a, b, c, isHitSameLine) || IsHitLineToTriangle(d, f, a, b, c, isHitSameLine) ||
         IsHitLineToTriangle(f, e, a, b, c, isHitSameLine);
}

} // namespace HitUtility
