/*
 * Gives points on the surface of a head from an angle or a sideways distance, and a height above
 * its middle. A table of outlines is smoothed over the height, and At bends one outline round the
 * head. The other functions build on At, so a change there moves face and hair together.
 */
#include "Skull.h"

#include <algorithm>
#include <cmath>

#include "Smooth.h"

using engine::Vector3;

namespace figures {
namespace {

struct Profile {
  float y, width, front, back;
};

// The heights have to rise, as the search in ProfileAt relies on it. A negative back lies before
// the middle: in the lowest row the surface at 180 degrees stands at z +0.08.
constexpr Profile profile[] = {
    {-0.190f, 0.026f, 0.120f, -0.080f}, {-0.178f, 0.064f, 0.139f, -0.045f}, {-0.150f, 0.106f, 0.152f, 0.025f},
    {-0.110f, 0.139f, 0.161f, 0.090f},  {-0.060f, 0.157f, 0.167f, 0.140f},  {0.000f, 0.171f, 0.171f, 0.172f},
    {0.050f, 0.173f, 0.170f, 0.185f},   {0.100f, 0.162f, 0.159f, 0.180f},   {0.145f, 0.133f, 0.133f, 0.152f},
    {0.178f, 0.088f, 0.090f, 0.102f},   {0.197f, 0.035f, 0.038f, 0.040f},   {0.200f, 0, 0, 0}};

// A smooth curve through the table.
Profile ProfileAt(float y) {
  const int count = int(std::size(profile));
  int next = 1;
  while (next + 1 < count && profile[next].y < y) next++;
  // Row -1 and row 0 enclose the height, and the end rows repeat beyond the table. For 0.075 those
  // are 0.05 and 0.1, and t is 0.5.
  const auto row = [&](int k) { return profile[std::clamp(next + k, 0, count - 1)]; };
  const float t = std::clamp((y - row(-1).y) / (row(0).y - row(-1).y), 0.0f, 1.0f);
  const auto curve = [&](float Profile::*part) {
    return Smooth(row(-2).*part, row(-1).*part, row(0).*part, row(1).*part, t);
  };
  return {y, std::max(curve(&Profile::width), 0.0f), curve(&Profile::front), curve(&Profile::back)};
}

} // namespace

Vector3 Skull::At(float degrees, float y, float outside) {
  const Profile here = ProfileAt(std::clamp(y, bottom, top));
  const float angle = glm::radians(degrees), side = std::sin(angle);
  float ahead = std::cos(angle);
  if (ahead > 0) ahead = std::pow(ahead, 0.9f); // somewhat flatter in front
  const float depth = ahead > 0 ? here.front : here.back;
  return middle + Vector3(side * (here.width + outside), y, ahead * (depth + outside));
}

Vector3 Skull::InFront(float x, float y, float outside) {
  // The sine that At multiplies by the width again, so x comes out as asked, up to 0.99 of the
  // width.
  const float side = std::clamp(x / ProfileAt(y).width, -0.99f, 0.99f);
  return At(glm::degrees(std::asin(side)), y, 0) + Vector3(0, 0, outside);
}

Vector3 Skull::NormalInFront(float x, float y) {
  constexpr float step = 0.004f;
  const Vector3 across = InFront(x + step, y, 0) - InFront(x - step, y, 0);
  const Vector3 upwards = InFront(x, y + step, 0) - InFront(x, y - step, 0);
  return normalize(cross(across, upwards));
}

Vector3 Skull::HairAt(float degrees, float y, float outside) {
  constexpr float widest = -0.01f, crown = 0.15f;
  Vector3 place = At(degrees, std::max(y, widest), outside);
  // Undoes the limits on the height, so that below the widest place only y changes.
  place.y = middle.y + y;
  // At moves outwards only sideways; near the crown hair has to rise too: by half of `outside` at
  // 0.175, by all of it at 0.2.
  if (y > crown) place.y += outside * (y - crown) / (top - crown);
  return place;
}

} // namespace figures
