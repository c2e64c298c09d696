/*
 * Makes the simple shapes that things are built of, as lists of points and of faces that index
 * into them. Shapes meant to be uneven draw their numbers from a Chance passed in, so the same
 * state gives the same shape, and one more or one fewer draw changes what follows. Afterwards a
 * Solid can be turned outwards, split into smaller faces or asked whether it is thin.
 */
#include "Solid.h"

#include <algorithm>
#include <cmath>
#include <map>

namespace stages {
namespace {

// A point of an uneven ball, by its longitude and latitude.
Vector3 OnLump(float longitude, float latitude, float radius, float height, const Vector3& bottom, Chance& chance) {
  const Vector3 way(std::sin(longitude) * std::cos(latitude), std::sin(latitude),
                    std::cos(longitude) * std::cos(latitude));
  // Stretches the point by 0.86 to just under 1.1, so a lump may reach somewhat past its radius.
  // One number is drawn per point.
  return bottom + engine::Up * (height / 2) + way * Vector3(radius, height / 2, radius) * (0.86f + 0.24f * Any(chance));
}

} // namespace

uint32_t Solid::Add(const Vector3& point) {
  points.push_back(point);
  return uint32_t(points.size() - 1);
}

// The corners must go around the quad, since it is cut from a to c.
void Solid::AddQuad(uint32_t a, uint32_t b, uint32_t c, uint32_t d) {
  faces.push_back({a, b, c});
  faces.push_back({a, c, d});
}

void Solid::FaceOutwards() {
  // Sums six times the signed volume, which is negative when the faces of a closed solid look
  // inwards. They are swapped together, so they must already agree with each other. A flat solid
  // sums to about 0, which says nothing of its direction.
  float volume = 0;
  for (const auto& [a, b, c] : faces) {
    volume += dot(points[a] - points[0], cross(points[b] - points[0], points[c] - points[0]));
  }
  if (volume >= 0) return;
  for (Face& face : faces) std::swap(face[1], face[2]);
}

// Repeats until no edge is too long, so the limit must be above zero. An edge of 5 with a limit of
// 1 becomes 2.5, 1.25 and 0.625 in three rounds; a last round finds nothing to cut.
void Solid::Split(float longestEdge) {
  while (SplitOnce(longestEdge)) continue;
}

bool Solid::SplitOnce(float longestEdge) {
  std::map<std::pair<uint32_t, uint32_t>, uint32_t> middles;
  const auto middleOf = [&](uint32_t a, uint32_t b) {
    // Sorted, because neighbouring faces run along a shared edge in opposite directions. Both must
    // get the same middle point, or the surface would tear open there.
    const auto [place, isNew] = middles.try_emplace(std::minmax(a, b), 0);
    if (isNew) place->second = Add((points[a] + points[b]) * 0.5f);
    return place->second;
  };
  // Emptied first, since the loop fills `faces` again while it reads the old ones.
  const std::vector<Face> whole = std::exchange(faces, {});
  for (const Face& face : whole) {
    std::array<bool, 3> isLong{};
    for (size_t i = 0; i < 3; i++) isLong[i] = distance(points[face[i]], points[face[(i + 1) % 3]]) > longestEdge;
    const auto count = std::ranges::count(isLong, true);
    if (count == 0) {
      faces.push_back(face);
      continue;
    }
    // Turned so that the first edge is the one that differs: the only long one, or the only short one.
    const size_t first = size_t(std::ranges::find(isLong, count == 1) - isLong.begin()) % 3;
    // With three long edges the search above finds no short one and ends at 3, which the remainder
    // turns into 0. Taking the corners in turn keeps the winding of the face.
    const uint32_t a = face[first], b = face[(first + 1) % 3], c = face[(first + 2) % 3];
    if (count == 1) {
      const uint32_t ab = middleOf(a, b);
      faces.insert(faces.end(), {{a, ab, c}, {ab, b, c}});
    } else if (count == 2) {
      const uint32_t bc = middleOf(b, c), ca = middleOf(c, a);
      faces.insert(faces.end(), {{a, b, bc}, {a, bc, ca}, {ca, bc, c}});
    } else {
      const uint32_t ab = middleOf(a, b), bc = middleOf(b, c), ca = middleOf(c, a);
      faces.insert(faces.end(), {{a, ab, ca}, {ab, b, bc}, {ca, bc, c}, {ab, bc, ca}});
    }
  }
  return !middles.empty();
}

bool Solid::IsThin() const {
  // An inverted box, so that the first point sets both ends.
  Vector3 low(1e9f), high(-1e9f);
  for (const Vector3& point : points) {
    low = min(low, point);
    high = max(high, point);
  }
  const Vector3 size = high - low;
  // Adds up the two smaller extents: a post of 0.3 by 4 by 0.3 gives 0.6 and is thin, a plate of 2
  // by 2 by 0.1 gives 2.1 and is not.
  return size.x + size.y + size.z - std::max({size.x, size.y, size.z}) < 0.7f;
}

float Any(Chance& chance) {
  // From 0 up to, but never quite, 1.
  return float(chance() % 10007) / 10007;
}

// Turns a profile of (radius, height) around the upright axis. It has to run from bottom to top
// for the faces to look outwards, and needs at least one point.
Solid TurnedSolid(int sides, const std::vector<Vector2>& profile) {
  Solid solid;
  for (const Vector2& ring : profile) {
    for (int side = 0; side < sides; side++) {
      // Half a side further, so that four sides make a box square to the axes. The radius reaches
      // its corners, not its sides.
      const float angle = circle * (float(side) + 0.5f) / float(sides);
      solid.Add({std::sin(angle) * ring.x, ring.y, std::cos(angle) * ring.x});
    }
  }
  const auto around = uint32_t(sides);
  for (uint32_t ring = 0; ring + 1 < profile.size(); ring++) {
    for (uint32_t side = 0; side < around; side++) {
      const uint32_t a = ring * around + side, b = ring * around + (side + 1) % around;
      solid.AddQuad(a, b, b + around, a + around);
    }
  }
  constexpr float pointed = 0.002f;
  for (const bool isTop : {false, true}) {
    const Vector2& end = isTop ? profile.back() : profile.front();
    // An end this narrow is closed by its own ring; a lid would only add slivers.
    if (end.x < pointed) continue;
    const uint32_t first = isTop ? uint32_t(profile.size() - 1) * around : 0, middle = solid.Add({0, end.y, 0});
    for (uint32_t side = 0; side < around; side++) {
      const uint32_t a = first + side, b = first + (side + 1) % around;
      solid.faces.push_back(isTop ? Solid::Face{a, b, middle} : Solid::Face{b, a, middle});
    }
  }
  return solid;
}

Solid BoxSolid(const Vector3& size, const Vector3& bottom) {
  Solid solid;
  constexpr Vector2 corners[] = {{-0.5f, -0.5f}, {0.5f, -0.5f}, {0.5f, 0.5f}, {-0.5f, 0.5f}};
  // `bottom` is the middle of the underside. Points 0 to 3 lie below and 4 to 7 right above them.
  for (const float y : {0.0f, 1.0f}) {
    for (const Vector2& corner : corners) solid.Add(bottom + size * Vector3(corner.x, y, corner.y));
  }
  solid.AddQuad(0, 1, 2, 3);
  solid.AddQuad(7, 6, 5, 4);
  for (uint32_t i = 0; i < 4; i++) solid.AddQuad(i, i + 4, (i + 1) % 4 + 4, (i + 1) % 4);
  return solid;
}

Solid ExtrudedSolid(const std::vector<Vector2>& outline, float thickness) {
  Solid solid;
  const auto count = uint32_t(outline.size());
  Vector2 middle(0);
  // Both lids are fans around this average, so the outline must be visible from there in full, as
  // a star's or a gear's is.
  for (const Vector2& point : outline) middle += point / float(count);
  for (const float z : {-thickness / 2, thickness / 2}) {
    for (const Vector2& point : outline) solid.Add({point.x, point.y, z});
    solid.Add({middle.x, middle.y, z});
  }
  for (uint32_t i = 0; i < count; i++) {
    // Each side has its outline and then its middle, so the far twin of a point is count + 1 on:
    // with four corners, 0 to 3 and middle 4, then 5 to 8 and middle 9.
    const uint32_t next = (i + 1) % count, back = count + 1;
    solid.faces.push_back({i, next, count});
    solid.faces.push_back({next + back, i + back, count + back});
    solid.AddQuad(next, i, i + back, next + back);
  }
  return solid;
}

std::vector<Vector2> GearOutline(int teeth, float radius, float depth) {
  std::vector<Vector2> outline;
  for (int i = 0; i < teeth * 4; i++) { // a tooth, then a gap, each narrower at the top
    const bool isTooth = i % 4 < 2;
    // Moves the two points of a tooth towards each other and those of a gap apart. With 12 teeth a
    // step is 7.5 degrees, so a tooth is 0.76 steps or 5.7 degrees wide at its top and a gap 1.24
    // steps or 9.3 at its floor.
    const float lean = (isTooth ? 0.12f : -0.12f) * (i % 2 ? -1.0f : 1.0f);
    const float angle = circle * (float(i) + lean) / float(teeth * 4);
    outline.push_back(Vector2(std::sin(angle), std::cos(angle)) * (isTooth ? radius : radius - depth));
  }
  return outline;
}

Solid BudSolid(float radius, const Vector3& middle) {
  using engine::Forward, engine::Right, engine::Up;
  Solid solid;
  // The order matters below: 0 is the lower tip, 1 to 4 go around, 5 is the upper tip.
  for (const Vector3& way : {-Up, Right, Forward, -Right, -Forward, Up}) solid.Add(middle + way * radius);
  for (uint32_t i = 0; i < 4; i++) {
    const uint32_t a = 1 + i, b = 1 + (i + 1) % 4;
    solid.faces.push_back({0, a, b});
    solid.faces.push_back({5, b, a});
  }
  return solid;
}

Solid LumpSolid(float radius, float height, const Vector3& bottom, Chance& chance) {
  Solid solid;
  const int sides = radius > 0.7f ? 9 : 7, rows = radius > 0.7f ? 5 : 4;
  const uint32_t low = solid.Add(bottom);
  for (int row = 1; row < rows; row++) {
    for (int side = 0; side < sides; side++) {
      // Odd rows are turned by half a side, so that points don't stand in columns.
      const float longitude = circle * (float(side) + (row % 2 ? 0.5f : 0)) / float(sides);
      solid.Add(OnLump(longitude, circle / 2 * (float(row) / float(rows) - 0.5f), radius, height, bottom, chance));
    }
  }
  const uint32_t high = solid.Add(bottom + engine::Up * height);
  // Rows count from 1, because point 0 is the lowest one. The remainder joins the last side to the
  // first.
  const auto at = [&](int row, int side) { return uint32_t(1 + (row - 1) * sides + side % sides); };
  for (int side = 0; side < sides; side++) {
    solid.faces.push_back({low, at(1, side + 1), at(1, side)});
    solid.faces.push_back({high, at(rows - 1, side), at(rows - 1, side + 1)});
    for (int row = 1; row + 1 < rows; row++) {
      solid.AddQuad(at(row, side), at(row, side + 1), at(row + 1, side + 1), at(row + 1, side));
    }
  }
  return solid;
}

Solid LeavesOnLump(int count, float radius, float height, const Vector3& bottom, Chance& chance) {
  Solid solid;
  const Vector3 middle = bottom + engine::Up * (height / 2);
  for (int i = 0; i < count; i++) {
    // The sine is drawn evenly, which spreads leaves evenly over a ball; starting at -0.5 leaves
    // the part below -30 degrees bare.
    const float longitude = circle * Any(chance), latitude = std::asin(-0.5f + 1.5f * Any(chance));
    const float size = radius * (0.16f + 0.14f * Any(chance)), roll = circle * Any(chance);
    const Vector3 root = OnLump(longitude, latitude, radius, height, bottom, chance);
    const Vector3 out = engine::Normalized(root - middle);
    // The small addition keeps the sum from being zero where `out` points straight up, which could
    // not be normalized.
    const Vector3 x = engine::Normalized(cross(engine::Up, out) + Vector3(0.01f, 0, 0)), y = cross(out, x);
    // `roll` turns the leaf within the surface, and the share of `out` lifts its tip off it.
    const Vector3 tip = root + (x * std::cos(roll) + y * std::sin(roll) + out * 0.7f) * size;
    const Vector3 across = engine::Normalized(cross(tip - root, out)) * size * 0.42f, widest = mix(root, tip, 0.55f);
    // Sunk slightly inwards, so that the leaf doesn't seem to float.
    const uint32_t first = solid.Add(root - out * 0.05f);
    solid.Add(widest + across);
    solid.Add(tip);
    solid.Add(widest - across);
    solid.AddQuad(first, first + 1, first + 2, first + 3);
  }
  return solid;
}

Solid BladesSolid(int count, float radius, float height, Chance& chance) {
  Solid solid;
  for (int i = 0; i < count; i++) {
    // The square root spreads the roots evenly over a disc of half the radius. The tips stand at
    // 0.7 of the radius in the same direction, so the blades lean outwards.
    const float angle = circle * Any(chance), place = radius * std::sqrt(Any(chance)) * 0.5f;
    const float length = height * (0.6f + 0.5f * Any(chance)), turn = circle * Any(chance);
    const Vector3 way(std::sin(angle), 0, std::cos(angle)), root = way * place - engine::Up * 0.02f;
    const Vector3 across = Vector3(std::cos(turn), 0, std::sin(turn)) * (length * 0.09f);
    const uint32_t first = solid.Add(root - across);
    solid.Add(root + across);
    solid.Add(way * (radius * 0.7f) + engine::Up * length);
    solid.faces.push_back({first, first + 1, first + 2});
  }
  return solid;
}

} // namespace stages
