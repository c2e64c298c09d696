/*
 * Gathers lines about the ground into hills, spots and rivers, then builds a grid of cells and the
 * water surfaces from them. Read comes first, once per line; AddTo then fixes middleHeight_, which
 * At subtracts, so heights asked of At earlier lack that shift. A river is kept twice: in rivers_,
 * which carves the bed and shapes the water, and in spots_, which paints the bed. Height and
 * colour are computed afresh for the place asked, from noise that depends on nothing but the
 * place.
 */
#include "Ground.h"

#include <cmath>

#include "engine/math/Scalars.h"

namespace stages {

// Also falls when `from` is the larger: Smooth(5, 2, x) is 1 up to 2 and 0 from 5 on, which hills,
// banks and spots rely on. The two must differ, since their difference is the divisor.
float Smooth(float from, float to, float x) {
  const float t = engine::Clamp01((x - from) / (to - from));
  return t * t * (3 - 2 * t);
}

namespace {

// Unsigned arithmetic wraps on overflow and takes negative corners too; the lowest 16 bits then
// give 0 to 1, both included.
float NoiseAtCorner(int x, int z) {
  uint32_t hash = uint32_t(x) * 374761393u + uint32_t(z) * 668265263u;
  hash = (hash ^ hash >> 13) * 1274126177u;
  return float((hash ^ hash >> 16) & 0xffff) / 65535;
}

} // namespace

float Noise(float x, float z, int period) {
  const float left = std::floor(x), near = std::floor(z);
  // Only the right-hand corner wraps: with a period of 20, cell 19 ends at corner 0. So x should
  // lie from 0 to below the period. floor, unlike a plain cast, keeps cells equally wide below
  // zero.
  const int i = int(left), k = int(near), next = period > 0 ? (i + 1) % period : i + 1;
  const float u = Smooth(0, 1, x - left), v = Smooth(0, 1, z - near);
  return std::lerp(std::lerp(NoiseAtCorner(i, k), NoiseAtCorner(next, k), u),
                   std::lerp(NoiseAtCorner(i, k + 1), NoiseAtCorner(next, k + 1), u), v);
}

bool Ground::Read(std::string_view word, TextLine& line, const Palette& palette) {
  if (word == "ground") {
    size_ = line.TakeNumber();
    color_ = palette.TakeColor(line);
    // At least 1, because AddTo divides by it; at most 400, which already means 401 * 401 points.
    if (line.Skips("cells")) cells_ = std::clamp(engine::ToWhole(line.TakeNumber()), 1, 400);
  } else if (word == "rough") {
    roughFrom_ = line.TakeNumber();
    roughness_ = line.TakeNumber();
  } else if (word == "hill") {
    const Vector2 middle = line.TakeTwoNumbers(), size = line.TakeTwoNumbers();
    hills_.push_back({middle, size.x, size.y, line.Skips("flat") ? line.TakeNumber() : 0});
  } else if (word == "paint" || word == "way" || word == "river") {
    const Color color = palette.TakeColor(line);
    Spot spot{color, line.TakeNumber(), {}};
    while (line.HasMore()) spot.way.push_back(line.TakeTwoNumbers());
    const bool isRiver = word == "river";
    // A river needs two points to have a direction, other spots just one, which DistanceTo reads
    // unasked.
    if (spot.way.size() < (isRiver ? 2 : 1)) line.Fail("where does it lie?");
    // Copied before the colour is darkened, so that the water keeps the full colour while the bed
    // gets the dark one.
    if (isRiver) rivers_.push_back(spot);
    if (isRiver) spot.color = color * 0.45f; // its bed
    spots_.push_back(std::move(spot));
  } else {
    return false;
  }
  return true;
}

float Ground::HeightAt(const Vector2& place) const {
  // Flat up to roughFrom_, fully rough from 2.5 times as far: with 20, from 50 on. The bumps range
  // from -0.7 to 1.3 times roughness_.
  float height = roughness_ * Smooth(roughFrom_, roughFrom_ * 2.5f, length(place)) *
                 (Noise(place.x * 0.13f + 7, place.y * 0.13f) * 2 - 0.7f);
  for (const Hill& hill : hills_) {
    height += hill.height * Smooth(hill.radius, hill.flatRadius, distance(place, hill.middle));
  }
  return height;
}

Vector3 Ground::At(const Vector2& place) const {
  constexpr float bank = 2.2f, depth = 0.7f;
  float height = HeightAt(place) - middleHeight_;
  for (const Spot& river : rivers_) {
    // The bed is level up to 0.6 of the radius and meets the land 2.2 beyond it: for a radius of
    // 3, at 1.8 and 5.2. It is pulled to a fixed height of -0.95, not lowered by an amount, so it
    // stays level through hills.
    const float share = Smooth(river.radius + bank, river.radius * 0.6f, river.DistanceTo(place));
    height = std::lerp(height, waterHeight - depth, share);
  }
  return {place.x, height, place.y};
}

float Ground::Spot::DistanceTo(const Vector2& place) const {
  float nearest = distance(place, way[0]);
  for (size_t i = 0; i + 1 < way.size(); i++) {
    const Vector2 along = way[i + 1] - way[i];
    // Two equal points in a row would divide by zero; the share of 0 measures to the point itself.
    const float share = dot(along, along) > 0 ? dot(place - way[i], along) / dot(along, along) : 0;
    nearest = std::min(nearest, distance(place, way[i] + along * engine::Clamp01(share)));
  }
  return nearest;
}

Color Ground::ColorAt(const Vector2& place) const {
  const float light =
      0.86f + 0.16f * Noise(place.x * 0.35f, place.y * 0.35f) + 0.12f * Noise(place.x * 1.7f, place.y * 1.7f);
  Color color = color_ * light;
  for (const Spot& spot : spots_) {
    // Frays the edge by up to 0.35 either way, less for spots with a radius under 2, so that small
    // ones keep their shape.
    const float wobble = 0.35f * (Noise(place.x * 1.1f + 3, place.y * 1.1f) - 0.5f) * std::min(spot.radius, 2.0f);
    const float share = Smooth(spot.radius + 0.25f, spot.radius - 0.25f, spot.DistanceTo(place) + wobble);
    color = engine::Lerp(color, spot.color * light, share);
  }
  color.a = 1;
  return color;
}

bool Ground::IsOnWay(const Vector2& place) const {
  // Round spots have one point and don't count; rivers do, as their beds are among the spots.
  return std::ranges::any_of(
      spots_, [&](const Spot& spot) { return spot.way.size() > 1 && spot.DistanceTo(place) < spot.radius + 0.3f; });
}

// Its cells are small in the middle.
void Ground::AddTo(StageMesh& mesh) {
  // Must come before the first At below, and before the return, so that At is right even for a
  // stage without a ground to draw.
  middleHeight_ = HeightAt({0, 0});
  if (size_ <= 0) return;
  const auto at = [&](int line) {
    const float u = float(line) / float(cells_) * 2 - 1;
    // With a size of 100 and 48 cells, a cell is about 0.9 wide in the middle and 10.3 at the rim.
    return size_ * (0.22f * u + 0.78f * u * u * u);
  };
  Solid solid;
  for (int row = 0; row <= cells_; row++) {
    for (int column = 0; column <= cells_; column++) solid.Add(At({at(column), at(row)}));
  }
  const auto width = uint32_t(cells_ + 1);
  for (uint32_t row = 0; row + 1 < width; row++) {
    for (uint32_t column = 0; column + 1 < width; column++) {
      const uint32_t a = row * width + column;
      // In this order the cross product of the edges points up.
      solid.AddQuad(a, a + width, a + width + 1, a + 1);
    }
  }
  mesh.Add(std::move(solid), Matrix4(1),
           {.color =
                [this](const Vector3& place) {
                  return ColorAt({place.x, place.z});
                },
            .sharpness = 60});
}

// Somewhat wider than they are told: the banks cut off the rest.
StageMesh Ground::Water() const {
  StageMesh water;
  for (const Spot& river : rivers_) {
    Solid surface;
    for (size_t i = 0; i < river.way.size(); i++) {
      // At either end the point stands in for its missing neighbour, so the direction is that of
      // the one stretch there.
      const Vector2 before = river.way[i > 0 ? i - 1 : 0], after = river.way[std::min(i + 1, river.way.size() - 1)];
      const Vector2 along = engine::Normalized(after - before),
                    across = Vector2(-along.y, along.x) * (river.radius + 1.5f);
      for (const Vector2& place : {river.way[i] - across, river.way[i] + across}) {
        surface.Add({place.x, 0, place.y});
      }
    }
    // Each point of the way gave two points, left and right, hence the step of 2: three points of
    // the way make two quads.
    for (uint32_t i = 0; i + 3 < surface.points.size(); i += 2) surface.AddQuad(i, i + 1, i + 3, i + 2);
    water.Add(std::move(surface), Matrix4(1), {.color = [&](const Vector3&) { return river.color; }});
  }
  return water;
}

} // namespace stages
