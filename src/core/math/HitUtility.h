#pragma once

#include "engine/math/Vectors.h"

// Which lines and triangles meet in the plane. Touching and lying on one line count as well unless isHitSameLine is
// cleared.
namespace HitUtility {

using engine::Vector2;

bool IsHitLineToLine(const Vector2& a, const Vector2& b, const Vector2& c, const Vector2& d, bool isHitSameLine = true);
// The point where ab meets cd, (0, 0) where they don't.
bool CalcHitPosLineToLine(Vector2& pos, const Vector2& a, const Vector2& b, const Vector2& c, const Vector2& d,
                          bool isHitSameLine = true);
bool IsHitPointToTriangle(const Vector2& p, const Vector2& a, const Vector2& b, const Vector2& c,
                          bool isHitSameLine = true);
bool IsHitLineToTriangle(const Vector2& p1, const Vector2& p2, const Vector2& a, const Vector2& b, const Vector2& c,
                         bool isHitSameLine = true);
// Whether an edge or a corner of def meets abc: not when abc lies wholly within def.
bool IsHitTriangleToTriangle(const Vector2& a, const Vector2& b, const Vector2& c, const Vector2& d, const Vector2& e,
                             const Vector2& f, bool isHitSameLine = true);

} // namespace HitUtility
